import { Device } from './device';
import { bytesOf } from '../shared/util/bytes';
import { decoded } from '../shared/util/query-text';

/** The file name at the end of a path or address. */
const nameOf = (path: string): string => decoded(path.slice(path.lastIndexOf('/') + 1) || 'content');

const fromBase64 = (text: string): Blob => new Blob([bytesOf(text)], { type: 'application/octet-stream' });

/** Reads a file of the phone, so that it can be sent. */
export async function OpenFile(path: string): Promise<File> {
  const whole = /^(file|content):\/\//.test(path);
  // In a path, "?" and "#" are ordinary characters. In an address they would end the path, so they are encoded.
  const address = whole ? path : `file://${encodeURI(path).replace(/[?#]/g, encodeURIComponent)}`;
  try {
    const read = await Device.files.read(address);
    const data = typeof read === 'string' ? fromBase64(read) : read;
    // Plugins replace the web view's `File`, and keep the original here.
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

/** The name comes from outside, so folders are removed from it. */
export const SaveBase64File = (content: string, name: string, type: string): Promise<SavedFile> =>
  Device.files.save(name.split(/[/\\]/).pop()?.replace(/^\.+/, '') || 'file', content, type);

export const OpenSavedFile = (path: string, uri: string, type: string): Promise<void> =>
  Device.files.view({ path, uri }, type);
