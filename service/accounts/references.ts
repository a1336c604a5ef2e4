/*
 * Goes through the member's money, dashboards, alert rules, credit builder and investment info,
 * and edits them in place wherever they hold one account id. These fields pass through `isMeant`,
 * which decides whether an id is affected and notes its place; the small helpers built on it fit
 * the answer to a single field, a list or a map. Places with a name end up in the result, while
 * those given as an empty string change without being reported.
 */
import type { QuillmarkRecord } from '../../contract/quillmark.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { stopPayments } from '../figures/credit-account.ts';
import { leavePayments } from '../money/budget-amounts.ts';
import { everyGoal } from '../money/goals.ts';
import { showAll } from '../people/dashboards.ts';
import type { Member } from '../state.ts';
import { everyRecord } from '../records/money-transaction.ts';

/**
 * Updates everything that refers to an account that was deleted or has a new id. `next` is the new id; without it, the
 * references are removed. The account's own transactions and holdings aren't moved. Returns the names of the places that
 * have referred to it. With `only`, the other places stay as they are.
 */
export function replaceAccount(member: Member, gone: string, next?: string, only?: Set<string>): string[] {
  const { money, dashboards, alertRules, creditBuilder, quillmark } = member;
  const places = new Set<string>();
  const isMeant = (id: string | null | undefined, place: string): boolean => {
    if (id !== gone || (only && !only.has(place))) return false;
    // A set for `only` that is built from reported names can't contain the empty string, so such a
    // call leaves the unnamed places untouched.
    if (place) places.add(place);
    return true;
  };
  // Gives no id or one, so that a `flatMap` over it drops a deleted account, swaps a renamed one
  // and keeps the rest.
  const renamed = (id: string, place = ''): string[] => (isMeant(id, place) ? (next ? [next] : []) : [id]);
  // The set matters if the list already has the new id: with a renamed to b, [a, b] becomes [b]
  // and not [b, b].
  const all = (ids: string[], place?: string): string[] => [...new Set(ids.flatMap((id) => renamed(id, place)))];
  const renamedId = (id: string | undefined, place = ''): string | undefined => (isMeant(id, place) ? next : id);

  const follow = (transaction: Partial<TransactionRecord>): void => {
    for (const side of ['accountIdTo', 'accountIdFrom'] as const)
      if (isMeant(transaction[side], transaction.id ?? '')) {
        transaction[side] = next;
        // The other half of the transfer was deleted together with the account.
        if (!next) delete transaction.paired;
      }
  };
  everyRecord(money).forEach(follow);

  for (const rule of money.rules) {
    // The three fields share one name, so a rule is reported once however many of them matched.
    const place = `rule ${rule.id}`;
    rule.accountIdTo = renamedId(rule.accountIdTo, place);
    rule.accountIdFrom = renamedId(rule.accountIdFrom, place);
    rule.subscriptionEffectiveAccountId = renamedId(rule.subscriptionEffectiveAccountId, place);
  }
  if (!next) leavePayments(member, gone);
  money.budget = money.budget.flatMap((amount) =>
    amount.account === undefined
      ? amount
      : renamed(amount.account, 'budget').map((account) => ({ ...amount, account })),
  );
  if (isMeant(creditBuilder.opening.financialAccountId, ''))
    creditBuilder.opening = { ...creditBuilder.opening, financialAccountId: next ?? '' };
  if (creditBuilder.account && isMeant(creditBuilder.account.payer, '')) {
    if (next) creditBuilder.account.payer = next;
    else stopPayments(creditBuilder.account);
  }
  for (const cards of money.plan.cards) cards.accounts = all(cards.accounts);
  for (const asset of money.assets) asset.loans = all(asset.loans, asset.id);
  for (const goal of everyGoal(member)) goal.accountId = renamedId(goal.accountId);
  // If the new id has an entry of its own, the later one in the map's order wins: with a renamed
  // to b, a: 1 and b: 2 end as b: 2.
  const rekeyed = <T>(byAccount: Map<string, T>, place: string): Map<string, T> =>
    new Map([...byAccount].flatMap(([id, value]) => renamed(id, place).map((key) => [key, value] as const)));
  money.bills = rekeyed(money.bills, 'bill');
  money.merchants = rekeyed(money.merchants, 'lender');
  money.fileEnds &&= rekeyed(money.fileEnds, '');
  money.fileAccounts &&= new Map(
    [...money.fileAccounts].flatMap(([name, id]) => renamed(id).map((account) => [name, account] as const)),
  );

  // What the member puts into the account each month.
  const saved: Partial<NonNullable<QuillmarkRecord['investmentInfo']>> = quillmark.investmentInfo ?? {};
  // Without investment info, `saved` is a new empty object and nothing is written to the member.
  saved.investmentSources &&= saved.investmentSources.flatMap((source) =>
    renamed(source.id).map((id) => ({ ...source, id })),
  );

  for (const { widgets, customizationOptions: options } of dashboards) {
    if (options) options.accounts = all(options.accounts);
    for (const card of widgets) {
      const { sett } = card;
      if (sett.hiddenAccountIds) sett.hiddenAccountIds = all(sett.hiddenAccountIds);
      if (!isMeant(sett.accountId, '')) continue;
      // A widget on the deleted account falls back to 'all'; after a mere renaming, `showAll` must
      // not touch the card.
      sett.accountId = next ?? 'all';
      if (!next) showAll(card);
    }
  }
  for (const rules of Object.values(alertRules)) {
    if (rules.accountIds) rules.accountIds = all(rules.accountIds);
    rules.accountRules = rules.accountRules?.flatMap((rule) =>
      renamed(rule.accountId).map((accountId) => ({ ...rule, accountId })),
    );
  }
  return [...places];
}
