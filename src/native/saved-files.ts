import { Device } from './device';

/** The last part of an address, read as an address where it is one. */
function nameOf(path: string): string {
  const name = path.slice(path.lastIndexOf('/') + 1) || 'content';
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // a "%" of its own
  }
}

const fromBase64 = (text: string): Blob =>
  new Blob([Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0))], { type: 'application/octet-stream' });

/** A file of the phone, ready to be sent. */
export async function OpenFile(path: string): Promise<File> {
  const whole = /^(file|content):\/\//.test(path);
  // The two signs end the path of an address, but not that of a file.
  const address = whole ? path : `file://${encodeURI(path).replace(/[?#]/g, encodeURIComponent)}`;
  try {
    const read = await Device.files.read(address);
    const data = typeof read === 'string' ? fromBase64(read) : read;
    // Plugins put a class of their own in place of the web view's.
    const { BrowserFile = File } = window;
    return new BrowserFile([data], nameOf(path), { type: data.type, lastModified: Date.now() });
  } catch (cause) {
    throw new Error(`Error reading file: ${cause instanceof Error ? cause.message : String(cause)}`, { cause });
  }
}

interface SavedFile {
  path: string;
  uri: string;
}

/** The name comes from outside: it chooses no folder. */
export const SaveBase64File = (content: string, name: string, type: string): Promise<SavedFile> =>
  Device.files.save(name.split(/[/\\]/).pop()?.replace(/^\.+/, '') || 'file', content, type);

export const OpenSavedFile = (path: string, uri: string, type: string): Promise<void> =>
  Device.files.view({ path, uri }, type);
