/** Work for a page that may not exist yet. */
export interface ITask {
  /** The page it is for: "TABSPAGE" or "ENTRY_POINT". */
  identifier: string;
  action: string;
  data?: unknown;
}
