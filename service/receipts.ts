/*
 * Hands out a signed pair of values for a visit and sends the receipt's drawing to whoever brings
 * a matching pair. Since the signature is calculated anew from the policy, nothing about visits
 * has to be stored or looked up.
 */
import { createHmac, randomBytes } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { CfCookies } from '../contract/transactions.ts';
import { readCookies } from './cookies.ts';
import type { Visit } from './state.ts';

/**
 * New at each start, so pairs from before a restart no longer match.
 */
const secret = randomBytes(32);
const sign = (policy: string): string => createHmac('sha256', secret).update(policy).digest('base64url');

/** What opens the receipts, the same for as long as the service runs. */
export function receiptAccess({ id }: Visit): CfCookies {
  // Depends only on the visit's id and the secret, so a visit gets the same pair each time.
  const policy = Buffer.from(createHmac('sha256', secret).update(id).digest('hex')).toString('base64url');
  return { 'CloudFront-Policy': policy, 'CloudFront-Signature': sign(policy), 'CloudFront-Key-Pair-Id': 'sample' };
}

export const receiptCookies = (visit: Visit): string[] =>
  Object.entries(receiptAccess(visit)).map(([name, value]) => `${name}=${value}; Path=/media/private; HttpOnly`);

/** A receipt, for who has the cookies or the values in the address. */
export function sendReceipt(request: IncomingMessage, query: URLSearchParams, response: ServerResponse): void {
  const cookies = readCookies(request);
  // The address goes before the cookies, for each value separately. A missing signature stays
  // undefined, which equals no text, and ends in 403.
  const policy = query.get('Policy') ?? cookies['CloudFront-Policy'] ?? '';
  const signature = query.get('Signature') ?? cookies['CloudFront-Signature'];
  if (sign(policy) !== signature) return void response.writeHead(403).end('No access');
  response.writeHead(200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'no-store' }).end(drawing);
}

const lines = [70, 100, 130, 160].map((y) => `<path d="M30 ${y}h90M180 ${y}h30"/>`).join('');
const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 320"><path d="M0 0h240v320l-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12z" fill="#fff"/><g stroke="#555b70" stroke-width="6">${lines}<path d="M30 210h180" stroke-width="2"/></g><text x="210" y="250" text-anchor="end" font-family="sans-serif" font-size="28" fill="#121a36">$214.00</text></svg>`;
