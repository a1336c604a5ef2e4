import type { ServerResponse } from 'node:http';
import { keepUpload, uploadAt } from '../core/uploads.ts';

/** The longest picture that is accepted, in characters of Base64: 512 × 512 pixels that can't be compressed. */
const longest = 1_500_000;

/** Stores a picture and returns its address. */
export function keepAvatar(publicId: string, image: string): string | null {
  // Phones send JPEG until they have the app's next update.
  const [, type, data] = /^data:image\/(png|jpeg);base64,([\w+/=]+)$/.exec(image) ?? [];
  if (!type || !data || data.length > longest) return null;
  const path = `/media/avatar/${publicId}`;
  keepUpload(path, { type: `image/${type}`, content: Buffer.from(data, 'base64') });
  return `${path}?v=${data.length}`;
}

export function sendAvatar(pathname: string, response: ServerResponse): void {
  const picture = uploadAt(pathname);
  if (!picture) return void response.writeHead(404).end('No such picture');
  response.writeHead(200, { 'Content-Type': picture.type }).end(picture.content);
}
