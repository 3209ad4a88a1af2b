/** The last completed order or menu, while it waits for its rating. */
export interface ILastCompleted {
  id: number;
  isRated: boolean;
  /** The rating page was shown and closed. */
  isProcessed: boolean;
}
