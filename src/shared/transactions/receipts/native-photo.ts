import { Device, type Photo } from '../../../native/device';
import { OpenFile } from '../../../native/app-utilities';
import { bytesOf } from '../../util/bytes';

const fromText = (base64: string, type: string): Blob => new Blob([bytesOf(base64)], { type });

/** Turns a photo from the phone into a file. The phone sends the photo's address, or the photo itself. */
export async function photoFile(photo: Photo): Promise<File | null> {
  const kind = (photo.format || 'jpeg').toLowerCase().replace(/^jpg$/, 'jpeg');
  const [name, type] = [`receipt-${Date.now()}.${kind}`, `image/${kind}`];
  const path = photo.path ?? photo.webPath;
  const { BrowserFile = File } = window;
  if (path) {
    const content = await OpenFile(path);
    const is_known = content.type && content.type !== 'application/octet-stream';
    return new BrowserFile([content], name, { type: is_known ? content.type : type });
  }
  const base64 = photo.dataUrl?.split(',')[1] ?? photo.base64String;
  return base64 ? new BrowserFile([fromText(base64, type)], name, { type }) : null;
}

export const lostPhoto = async (): Promise<File | null> => photoFile(await Device.photos.lost());

/** Returns null if the member takes no photo. */
export async function takePhoto(): Promise<File | null> {
  const photo = await Device.photos.pick('camera');
  return photo && photoFile(photo);
}
