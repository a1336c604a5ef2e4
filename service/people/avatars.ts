import type { ServerResponse } from 'node:http';
import { keepUpload, uploadAt } from '../core/uploads.ts';

/** The longest picture that is accepted, in characters of Base64: 512 × 512 pixels that can't be compressed. */
const longest = 1_500_000;

/** Stores a picture and returns its address. */
export function keepAvatar(publicId: string, image: string): string | null {
  const [, data] = /^data:image\/png;base64,([\w+/=]+)$/.exec(image) ?? [];
  if (!data || data.length > longest) return null;
  const path = `/media/avatar/${publicId}.png`;
  keepUpload(path, { type: 'image/png', content: Buffer.from(data, 'base64') });
  return `${path}?v=${data.length}`;
}

export function sendAvatar(pathname: string, response: ServerResponse): void {
  const picture = uploadAt(pathname);
  if (!picture) return void response.writeHead(404).end('No such picture');
  response.writeHead(200, { 'Content-Type': picture.type }).end(picture.content);
}
