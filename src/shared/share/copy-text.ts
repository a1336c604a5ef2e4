import type { Toast } from '../overlay/toast';
import { isOnPhone } from '../util/platform';

/** Safari only allows this during the tap, which would be over once a module has been loaded. */
export async function copy(text: string): Promise<void> {
  if (!isOnPhone()) return navigator.clipboard.writeText(text);
  const { CopyToClipboard } = await import('../../native/app-utilities');
  return CopyToClipboard(text);
}

/** Copies a text for the member, and tells them if the browser refuses that. Returns whether it was copied. */
export async function copyText(text: string, toast: Toast): Promise<boolean> {
  try {
    await copy(text);
    return true;
  } catch {
    void toast.Show("This couldn't be copied.");
    return false;
  }
}
