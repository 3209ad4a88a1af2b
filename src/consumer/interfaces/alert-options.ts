/** Keys of the texts of a dialog; whatever is missing or empty takes the dialog's own text. */
export interface IAlertOptions {
  ContinueText?: string;
  CancelText?: string;
  /** The illustration, as HTML, where the dialog has one in place of a title. */
  title?: string;
}
