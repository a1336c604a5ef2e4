import type { TransactionRecord } from '../../contract/transactions.ts';
import { stopPayments } from '../figures/credit-account.ts';
import { leavePayments } from '../money/budget-amounts.ts';
import { everyGoal } from '../money/goals.ts';
import { showAll } from '../people/dashboards.ts';
import type { Member } from '../state.ts';
import { everyRecord } from '../records/money-transaction.ts';

/**
 * Updates everything that refers to an account that was deleted or has a new id. `next` is the new id; without it, the
 * references are removed. The account's own transactions and holdings aren't moved.
 */
export function replaceAccount(member: Member, gone: string, next?: string): void {
  const { money, dashboards, alertRules, creditBuilder } = member;
  const renamed = (id: string): string[] => (id === gone ? (next ? [next] : []) : [id]);
  const all = (ids: string[]): string[] => [...new Set(ids.flatMap(renamed))];
  const renamedId = (id: string | undefined): string | undefined => (id === gone ? next : id);

  const follow = (transaction: Partial<TransactionRecord>): void => {
    for (const side of ['accountIdTo', 'accountIdFrom'] as const)
      if (transaction[side] === gone) {
        transaction[side] = next;
        // The other half of the transfer was deleted together with the account.
        if (!next) delete transaction.paired;
      }
  };
  everyRecord(money).forEach(follow);

  for (const rule of money.rules) {
    rule.accountIdTo = renamedId(rule.accountIdTo);
    rule.accountIdFrom = renamedId(rule.accountIdFrom);
    rule.subscriptionEffectiveAccountId = renamedId(rule.subscriptionEffectiveAccountId);
  }
  if (!next) leavePayments(member, gone);
  money.budget = money.budget.flatMap((amount) =>
    amount.account === undefined ? amount : renamed(amount.account).map((account) => ({ ...amount, account })),
  );
  if (creditBuilder.opening.financialAccountId === gone)
    creditBuilder.opening = { ...creditBuilder.opening, financialAccountId: next ?? '' };
  if (creditBuilder.account?.payer === gone) {
    if (next) creditBuilder.account.payer = next;
    else stopPayments(creditBuilder.account);
  }
  for (const cards of money.plan.cards) cards.accounts = all(cards.accounts);
  for (const asset of money.assets) asset.loans = all(asset.loans);
  for (const goal of everyGoal(member)) goal.accountId = renamedId(goal.accountId);
  const rekeyed = <T>(byAccount: Map<string, T>): Map<string, T> =>
    new Map([...byAccount].flatMap(([id, value]) => renamed(id).map((key) => [key, value] as const)));
  money.bills = rekeyed(money.bills);
  money.merchants = rekeyed(money.merchants);
  money.fileAccounts &&= new Map(
    [...money.fileAccounts].flatMap(([name, id]) => renamed(id).map((account) => [name, account] as const)),
  );

  for (const { widgets, customizationOptions: options } of dashboards) {
    if (options) options.accounts = all(options.accounts);
    for (const card of widgets) {
      const { sett } = card;
      if (sett.hiddenAccountIds) sett.hiddenAccountIds = all(sett.hiddenAccountIds);
      if (sett.accountId !== gone) continue;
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
}
