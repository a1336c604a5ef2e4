import type { ServerResponse } from 'node:http';
import { keepUpload, uploadAt } from '../core/uploads.ts';

/**
 * The longest picture that is accepted, in characters of Base64. This is about 750 kB; the app sends much smaller ones.
 */
const longest = 1_000_000;

/** Stores a picture and returns its address. */
export function keepAvatar(publicId: string, image: string): string | null {
  const [, data] = /^data:image\/jpeg;base64,([\w+/=]+)$/.exec(image) ?? [];
  if (!data || data.length > longest) return null;
  const path = `/media/avatar/${publicId}.jpg`;
  keepUpload(path, { type: 'image/jpeg', content: Buffer.from(data, 'base64') });
  return `${path}?v=${data.length}`;
}

export function sendAvatar(pathname: string, response: ServerResponse): void {
  const picture = uploadAt(pathname);
  if (!picture) return void response.writeHead(404).end('No such picture');
  response.writeHead(200, { 'Content-Type': picture.type }).end(picture.content);
}
