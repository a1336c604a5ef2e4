import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { sendCompressed } from './compress.ts';

const app = join(import.meta.dirname, '../../dist');
const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
};

export async function sendFile(pathname: string, response: ServerResponse): Promise<void> {
  const content = await readFile(join(app, normalize(pathname))).catch(() => null);
  if (!content) return void response.writeHead(404).end('No such file');
  // Built files have a hash of their content in the name, so browsers may keep them.
  const lasting = /-[\w-]{8}\./.test(pathname);
  response.setHeader('Cache-Control', lasting ? 'max-age=31536000, immutable' : 'no-cache');
  response.setHeader('Content-Type', types[extname(pathname)] ?? 'application/octet-stream');
  sendCompressed(response, content, lasting ? pathname : undefined);
}

/**
 * Every page address is answered with `index.html`. The security policy from its `<meta>` tag is also sent as a header,
 * with a nonce that allows the styles that components add at run time.
 */
export async function sendPage(response: ServerResponse, changed = (html: string) => html): Promise<void> {
  const nonce = randomBytes(16).toString('base64');
  const html = changed(await readFile(join(app, 'index.html'), 'utf8')).replaceAll('on-the-phone', nonce);
  const policy = /Content-Security-Policy"\s+content="([^"]+)"/.exec(html)?.[1]?.replace(/\s+/g, ' ');
  response.setHeader('Content-Type', 'text/html; charset=utf-8');
  response.setHeader('Cache-Control', 'no-store');
  // Browsers ignore `frame-ancestors` in a `<meta>` tag.
  response.setHeader('Content-Security-Policy', `frame-ancestors 'self';${policy}`);
  // Not compressed: the page is small, and unpacking it would delay the first paint.
  response.end(html);
}

const pixel = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
);

export function sendPixel(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Type': 'image/png', 'Cache-Control': 'no-store' }).end(pixel);
}
