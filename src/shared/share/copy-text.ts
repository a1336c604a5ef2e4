import type { Toast } from '../overlay/toast';

/** Copies a text for the member, and tells them if the browser refuses that. Returns whether it was copied. */
export async function copyText(text: string, toast: Toast): Promise<boolean> {
  const { CopyToClipboard } = await import('../../native/app-utilities');
  try {
    await CopyToClipboard(text);
    return true;
  } catch {
    void toast.Show("This couldn't be copied.");
    return false;
  }
}
