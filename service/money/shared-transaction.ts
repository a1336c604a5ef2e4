import type { ServerResponse } from 'node:http';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayOf } from '../figures/spending.ts';
import { escapeHtml } from '../core/html.ts';
import { state } from '../state.ts';

/** The page behind the link to a shared transaction. It shows neither the account nor the member's notes. */
export function sendShared(id: string, response: ServerResponse): void {
  const transaction = state.members.flatMap(({ money }) => {
    const [key] = Object.entries(money.shared ?? {}).find(([, shared]) => shared.id === id) ?? [];
    return money.transactions.filter((transaction) => transaction.id === key);
  })[0];
  const body = transaction
    ? `<h1>${escapeHtml(transaction.userDisplayMerchantName)}</h1><p><b>${showMoney(centsOf(transaction.amount))}</b></p>
<p>${escapeHtml(transaction.userSubcategoryName)} · ${dayOf(transaction)}</p>`
    : '<h1>This transaction is no longer shared</h1>';
  response.writeHead(transaction ? 200 : 404, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
  }).end(`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Quillfin</title><style>:root{color-scheme:light dark;font:16px/1.5 system-ui}body{margin:20vh auto;max-width:24rem;padding:0 1rem}</style>
${body}</html>`);
}
