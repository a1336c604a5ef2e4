/*
 * Sells digital products on the member's credit account and hands them out as PDFs. A purchase is
 * an entry in `account.purchases`, which uses up available credit and makes autopay plan anew.
 * What a member owns is derived from the purchases of the open and the closed accounts together,
 * so products stay available after an account is closed.
 */
import type { StoreItem } from '../../contract/credit-builder.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { available, overdue, planAutopay } from '../figures/credit-account.ts';
import { refuse } from '../core/errors.ts';
import { pdfOf } from '../core/pdf.ts';
import { on } from '../calls/registry.ts';
import { storeItems } from '../seed/store.ts';
import type { Member } from '../state.ts';
import { hasFeature } from '../figures/plan.ts';

/** A product without the details that only its buyers get. */
function shown(sold: (typeof storeItems)[number]): StoreItem {
  const { id, name, displayPrice, logoUrl, tag, type, description } = sold;
  // Names the fields one by one, so the `content` that buyers pay for never gets into a list. An
  // empty logo or tag is left out altogether.
  return { id, name, displayPrice, type, description, ...(logoUrl && { logoUrl }), ...(tag && { tag }) };
}

/** All products that the member has bought, also with accounts that are closed now. */
const bought = ({ creditBuilder: { account, closed } }: Member) =>
  [account, ...closed]
    .flatMap((account) => account?.purchases ?? [])
    .sort((a, b) => b.day.localeCompare(a.day))
    .flatMap(({ product }) => storeItems.find(({ id }) => id === product) ?? []);

on('GET creditaccount/store', 'viewer', ({ member }) => {
  const { account } = member.creditBuilder;
  // Stays falsy without an account or an overdue payment, and then the spread below adds nothing.
  const late = account && overdue(account);
  return {
    products: storeItems.map(shown),
    purchases_products: bought(member).map(shown),
    ...(late && { pastDueSinceStr: showDay(late.since) }),
    hasAccount: !!account,
    affordable: Object.fromEntries(storeItems.map(({ id, cents }) => [id, !!account && cents <= available(account)])),
  };
});

on('POST creditaccount/BuyProduct', 'owner', ({ member, data: { productId, requestId } }) => {
  const { account } = member.creditBuilder;
  const item = storeItems.find(({ id }) => id === productId) ?? refuse('This product isn’t sold anymore.');
  if (!account) refuse('You need a Quillfin Credit Account to buy in the store.');
  if (overdue(account)) refuse('A payment is overdue. Please make it first.');
  if (!hasFeature(member, 'credit-builder')) refuse('Accounts on the Basic plan aren’t allowed to buy.');
  // `includes` compares objects, which works because `bought` returns the very entries of
  // `storeItems`.
  if (bought(member).includes(item)) refuse('You already own this. It’s in your past purchases.');
  // A price that equals the available credit is still accepted.
  if (item.cents > available(account)) refuse('Your available credit is insufficient to make this purchase.');
  account.purchases.push({ id: requestId, day: dayFromNow(0), cents: item.cents, product: item.id, name: item.name });
  // Has to follow the push, so that the plan takes the new purchase into account.
  planAutopay(account);
});

on('POST creditaccount/DownloadProduct', 'viewer', ({ member, data: { productId } }) => {
  // Needs neither an open account nor a plan, only a past purchase of a product that is still in
  // `storeItems`.
  const item = bought(member).find(({ id }) => id === productId) ?? refuse('Please buy this first.');
  return { fileName: `${item.id}.pdf`, type: 'application/pdf', base64: pdfOf([item.name, '', item.content]) };
});
