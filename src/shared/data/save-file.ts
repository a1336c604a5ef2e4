import { isNativeApp } from '../util/platform';

/** A file in Base64. On the phone it is saved and opened, in a browser it goes where downloads go. */
export async function saveFile(content: string, name: string, type: string): Promise<void> {
  if (!isNativeApp()) {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(new Blob([Uint8Array.from(atob(content), (sign) => sign.charCodeAt(0))], { type }));
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return;
  }
  const { OpenSavedFile, SaveBase64File } = await import('../../native/app-utilities');
  const { path, uri } = await SaveBase64File(content, name, type);
  // Without a viewer it is saved all the same.
  await OpenSavedFile(path, uri, type).catch(() => undefined);
}
