/** The result of a dialog's `save` function. */
export interface SaveOutcome {
  error: boolean;
  message?: string;
}
