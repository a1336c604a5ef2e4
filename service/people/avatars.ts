import type { ServerResponse } from 'node:http';
import { state } from '../state.ts';

/**
 * The longest picture that is accepted, in characters of Base64. This is about 750 kB; the app sends much smaller ones.
 */
const longest = 1_000_000;

/** Stores a picture and returns its address. */
export function keepAvatar(publicId: string, image: string): string | null {
  const [, data] = /^data:image\/jpeg;base64,([\w+/=]+)$/.exec(image) ?? [];
  if (!data || data.length > longest) return null;
  state.avatars.set(publicId, data);
  return `/media/avatar/${publicId}.jpg?v=${data.length}`;
}

export function sendAvatar(pathname: string, response: ServerResponse): void {
  const data = state.avatars.get(/(\w+)\.jpg$/.exec(pathname)?.[1] ?? '');
  if (!data) return void response.writeHead(404).end('No such picture');
  response.writeHead(200, { 'Content-Type': 'image/jpeg' }).end(Buffer.from(data, 'base64'));
}
