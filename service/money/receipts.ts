/*
 * Takes in receipt files, ties them to the account that uploaded them, and sends them back to
 * members who may see that account. An upload gets a random address that is noted in the account's
 * money records, and both the check on a transaction's receipts and the search for an owner rely
 * on that note. Reading needs a signed policy that carries the session id; the session leads to
 * the member, and the member to an owner of the address.
 */
import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { CfCookies, Receipt } from '../../contract/transactions.ts';
import { refuse } from '../core/errors.ts';
import { keepUpload, uploadAt } from '../core/uploads.ts';
import type { Money } from '../records/money-records.ts';
import { type Member, state, type Visit } from '../state.ts';
import { memberById, sessionById } from '../people/visits.ts';
import { shareWith } from '../people/members.ts';

/**
 * Drawn anew at each start of the process, so cookies signed before a restart no longer match.
 */
const secret = randomBytes(32);
const sign = (policy: string): string => createHmac('sha256', secret).update(policy).digest('base64url');

/** Gives access to the receipts of all accounts that the member may see, until their session ends. */
export function receiptAccess({ session }: Visit): CfCookies {
  // The signature covers this encoded text, not the bare id, so sendReceipt has to compare before
  // it decodes.
  const policy = Buffer.from(session?.id ?? '').toString('base64url');
  return { 'CloudFront-Policy': policy, 'CloudFront-Signature': sign(policy), 'CloudFront-Key-Pair-Id': 'sample' };
}

export const receiptCookies = (visit: Visit): string[] =>
  Object.entries(receiptAccess(visit)).map(([name, value]) => `${name}=${value}; Path=/media/private; HttpOnly`);

const kinds: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'application/pdf': 'pdf',
};
const room = '/media/private/';
const most_receipts = 3;
const most_bytes = 10_000_000;

/** Stores a receipt that was uploaded as a data URL. */
export function keepReceipt(money: Money, name: string, content: string): Receipt {
  // Content that doesn't match leaves the type empty, which has no entry in `kinds` and is refused
  // below.
  const [, type = '', base64 = ''] = /^data:([\w/]+);base64,([\w+/=]+)$/.exec(content) ?? [];
  const kind = kinds[type] ?? refuse('Choose a picture or a PDF.');
  // Four base64 characters hold three bytes, so the size is known before decoding: 13,333,336
  // characters give 10,000,002 and are refused.
  if (base64.length * 0.75 > most_bytes) refuse('Choose a file of at most 10 MB.');
  const url = `${room}${randomUUID()}.${kind}`;
  keepUpload(url, { type, content: Buffer.from(base64, 'base64') });
  money.receipts = [...(money.receipts ?? []), url];
  return { url, name: name.slice(0, 100) };
}

/** Refuses receipts that neither belong to the transaction already nor were uploaded to this account. */
export function checkReceipts({ receipts = [] }: Money, wanted?: Receipt[] | null, before?: Receipt[] | null): void {
  const own = new Set(before?.map(({ url }) => url));
  const added = (wanted ?? []).filter(({ url }) => !own.has(url));
  // Removing receipts or keeping the same ones passes without the checks below, which apply once
  // something is added. The limit then counts the whole list: two kept and two new make four,
  // which is refused.
  if (!wanted || !added.length) return;
  if (wanted.length > most_receipts) refuse(`A transaction holds ${most_receipts} receipts.`);
  if (added.some(({ url }) => !receipts.includes(url))) refuse('This receipt no longer exists.');
}

/** The owner of a receipt, if `self` may see their account. */
const ownerOf = (url: string, self: Member): Member | undefined =>
  state.members.find(
    (member) =>
      (member === self || shareWith(member, self)) &&
      (member.money.receipts?.includes(url) ||
        member.money.transactions.some(({ attachments }) => attachments?.some((receipt) => receipt.url === url))),
  );

/** Sends a receipt. Access is granted by the cookies, or by the same values in the address. */
export function sendReceipt(
  cookies: Record<string, string>,
  { pathname, searchParams: query }: URL,
  response: ServerResponse,
): void {
  const policy = query.get('Policy') ?? cookies['CloudFront-Policy'] ?? '';
  const signature = query.get('Signature') ?? cookies['CloudFront-Signature'];
  // The session is looked up only after the signature matches; without one, the comparison fails
  // and the answer is 403.
  const session = sign(policy) === signature && sessionById(Buffer.from(policy, 'base64url').toString());
  const self = session && memberById(session.member);
  const owner = self && ownerOf(pathname, self);
  if (!owner) return void response.writeHead(403).end('No access');
  const uploaded = uploadAt(pathname);
  if (uploaded)
    return void response
      .writeHead(200, { 'Content-Type': uploaded.type, 'Cache-Control': 'no-store' })
      .end(uploaded.content);
  // A receipt that a transaction lists but for which no upload is found is shown as this drawing.
  response.writeHead(200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'no-store' }).end(drawing);
}

const lines = [70, 100, 130, 160].map((y) => `<path d="M30 ${y}h90M180 ${y}h30"/>`).join('');
const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 320"><path d="M0 0h240v320l-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12-20-12-20 12z" fill="#fff"/><g stroke="#555b70" stroke-width="6">${lines}<path d="M30 210h180" stroke-width="2"/></g><text x="210" y="250" text-anchor="end" font-family="sans-serif" font-size="28" fill="#121a36">$214.00</text></svg>`;
