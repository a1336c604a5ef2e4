import { isNativeApp } from '../util/platform';
import { bytesOf } from '../util/bytes';

/** Saves a file that is given in Base64. A phone also opens it; a browser downloads it. */
export async function saveFile(content: string, name: string, type: string): Promise<void> {
  if (!isNativeApp()) {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(new Blob([bytesOf(content)], { type }));
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return;
  }
  const { OpenSavedFile, SaveBase64File } = await import('../../native/app-utilities');
  const { path, uri } = await SaveBase64File(content, name, type);
  // The file is saved even if the phone has no app to open it.
  await OpenSavedFile(path, uri, type).catch(() => undefined);
}
