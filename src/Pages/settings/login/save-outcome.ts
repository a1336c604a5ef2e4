/** What a dialog's `save` tells it. */
export interface SaveOutcome {
  error: boolean;
  message?: string;
}
