import type { ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';

const texts = /^text\/|json|javascript|svg/;
/** Files whose names change with their content, by name. */
const held = new Map<string, Buffer>();

/** Ends the answer. Texts are compressed if the browser accepts that; with a `name`, only the first time. */
export function sendCompressed(response: ServerResponse, content: string | Buffer, name?: string): void {
  const isAccepted = /\bgzip\b/.test(String(response.req.headers['accept-encoding']));
  if (!isAccepted || !texts.test(String(response.getHeader('Content-Type')))) return void response.end(content);
  const packed = (name && held.get(name)) || gzipSync(content);
  if (name) held.set(name, packed);
  response.setHeader('Content-Encoding', 'gzip');
  response.setHeader('Vary', 'Accept-Encoding');
  response.end(packed);
}
