/*
 * Shows one shared transaction as an HTML page to whoever has its link, and applies what the form
 * on that page sends back. Both ways begin with the same search for the link's id, so a share that
 * has ended is noticed at the next request. The form also carries the values it was rendered with,
 * and the edit compares against them to tell a change from an untouched field. A refused edit
 * comes back as text, which the page can show as its status message.
 */
import type { ServerResponse } from 'node:http';
import type { CategoryRecord } from '../../contract/categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { showDay } from '../core/clock.ts';
import { Refusal } from '../core/errors.ts';
import { escapeHtml } from '../core/html.ts';
import { dayOf } from '../figures/spending.ts';
import { type Member, state } from '../state.ts';
import { edit } from './intake.ts';
import { checkWhole } from './transactions.ts';

interface Shared {
  member: Member;
  transaction: TransactionRecord;
  allow_edits: boolean;
}

function find(id: string): Shared | undefined {
  for (const member of state.members) {
    // The entries are keyed by the transaction's id, but the link carries the id inside the entry.
    // Without a match both names are undefined, and the search goes on with the next member.
    const [key, shared] = Object.entries(member.money.shared ?? {}).find(([, shared]) => shared.id === id) ?? [];
    const transaction = member.money.transactions.find((transaction) => transaction.id === key);
    if (shared && transaction) return { member, transaction, allow_edits: shared.allow_edits };
  }
  return undefined;
}

/**
 * Whoever has the link can change the name and the category, if the member has allowed it. What they have left as it was
 * shown to them stays as it is now. Returns what went wrong.
 */
export function editShared(id: string, { name, category, ...shown }: Record<string, unknown>): string {
  const { member, transaction, allow_edits } = find(id) ?? {};
  if (!member || !transaction || !allow_edits) return 'This transaction can’t be edited anymore.';
  try {
    // A page opened before the split can still post its form, so hiding the form isn't enough.
    checkWhole(transaction);
    // If the page showed "Cafe", the member has since renamed it "Lunch" and the visitor changes
    // only the category, then `name` equals `shown_name`, is left out, and "Lunch" stays.
    edit(member, transaction.id, {
      ...(name !== shown['shown_name'] && { userDisplayMerchantName: String(name ?? '') }),
      ...(category !== shown['shown_category'] && { userSubcategoryId: Number(category) }),
    });
  } catch (refusal) {
    if (refusal instanceof Refusal) return refusal.message;
    throw refusal;
  }
  member.changes += 1;
  return '';
}

function formFor({ member, transaction }: Shared): string {
  const option = ({ userCategoryId: id, userCategoryName: name }: CategoryRecord): string =>
    `<option value="${id}"${id === transaction.userSubcategoryId ? ' selected' : ''}>${escapeHtml(name)}</option>`;
  // A hidden category is still offered if the transaction has it. Otherwise the browser would
  // preselect another one, and saving would change the category unasked.
  const isOffered = ({ isDeleted, isHidden, userCategoryId: id }: CategoryRecord): boolean =>
    !isDeleted && (!isHidden || id === transaction.userSubcategoryId);
  const groups = member.money.categories
    .filter(({ isDeleted }) => !isDeleted)
    .map(({ userCategoryName: name, group }) => [name, group.filter(isOffered).map(option).join('')] as const)
    .filter(([, options]) => options)
    .map(([name, options]) => `<optgroup label="${escapeHtml(name)}">${options}</optgroup>`);
  // The browser decodes the escaped text before it posts, so `name` and `shown_name` both come
  // back as plain text.
  const name = escapeHtml(transaction.userDisplayMerchantName);
  return `<form method="post">
<input type="hidden" name="shown_name" value="${name}">
<input type="hidden" name="shown_category" value="${transaction.userSubcategoryId}">
<label>Name<input name="name" required maxlength="100" value="${name}"></label>
<label>Category<select name="category">${groups.join('')}</select></label>
<button>Save</button></form>`;
}

/** The page behind the link to a shared transaction. It shows neither the account nor the member's notes. */
export function sendShared(id: string, response: ServerResponse, message = ''): void {
  const shared = find(id);
  const { transaction, allow_edits } = shared ?? {};
  const body = transaction
    ? `<h1>${escapeHtml(transaction.userDisplayMerchantName)}</h1><p><b>${showMoney(centsOf(transaction.amount))}</b></p>
<p>${escapeHtml(transaction.userSubcategoryName)} · ${showDay(dayOf(transaction))}</p>`
    : '<h1>This transaction is no longer shared</h1>';
  response.writeHead(transaction ? 200 : 404, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
  }).end(`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Quillfin</title><style>:root{color-scheme:light dark;font:16px/1.5 system-ui}body{margin:20vh auto;max-width:24rem;padding:0 1rem}
label{display:block;margin:1rem 0}input,select,button{display:block;box-sizing:border-box;width:100%;padding:.6rem;font:inherit}</style>
${body}<p role="status">${escapeHtml(message)}</p>${shared && allow_edits && !transaction?.isSplit ? formFor(shared) : ''}</html>`);
}
