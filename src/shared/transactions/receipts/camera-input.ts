import { LocalStorage } from '../../core/stored';

const quarter_hour = 15 * 60_000;

/**
 * Android may end the app while the camera is open. Until the camera closes, this keeps what was typed into the form that
 * opened it; null removes it. `form` is the id of an existing transaction, or the name of the form.
 */
export const keepInput = (form: string, input: object | null): void =>
  LocalStorage.set('camera_input', input && { form, input }, quarter_hour);

/** What was typed into a form before the app was ended. Its photo comes now; see `resumes` in the uploader. */
export function lostInput(form: string): object | null {
  const kept = LocalStorage.get('camera_input');
  if (kept?.form !== form) return null;
  LocalStorage.remove('camera_input');
  return kept.input;
}
