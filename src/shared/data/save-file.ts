import { isNativeApp } from '../util/platform';
import { bytesOf } from '../util/bytes';

/** Saves a file that is given in Base64. A browser downloads it; on a phone, the member chooses a place or an app. */
export async function saveFile(content: string, name: string, type: string): Promise<void> {
  if (!isNativeApp()) {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(new Blob([bytesOf(content)], { type }));
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return;
  }
  const { SaveBase64File, ShareFile } = await import('../../native/app-utilities');
  const { uri } = await SaveBase64File(content, name, type);
  await ShareFile(name, uri);
}
