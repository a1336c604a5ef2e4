import { dayFromNow } from '../core/clock.ts';
import { dayOf } from '../figures/spending.ts';
import type { Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { notMerged } from '../records/money-transaction.ts';
import { categoryFields, insert } from './transactions.ts';
import { paidTo, transactionsFor } from './payments.ts';
import { leftToPay, nextPayment } from './due.ts';

// The transactions that stand for the next payments until these are made.

/** Removes what a rule has created in advance. */
export function dropPlanned({ money }: Member, rule: Rule): void {
  if (!rule.plannedFor) return;
  money.transactions = money.transactions.filter(
    ({ id, parentId = id }) => !parentId.startsWith(`upcoming-${rule.id}-`),
  );
  delete rule.plannedFor;
}

/**
 * Creates the next payment in advance, for rules that do so, unless the member has entered it. It isn't a payment yet:
 * once its day has come, only a real one counts.
 */
export function planAhead(member: Member): void {
  for (const rule of member.money.rules) if (rule.subscriptionCreateTransactions || rule.plannedFor) plan(member, rule);
}

function plan(member: Member, rule: Rule): void {
  const [newest = paidTo(member, rule)[0]] = transactionsFor(member, rule);
  const has_own = paidTo(member, rule).some((payment) => dayOf(payment) > dayFromNow(0));
  const is_wanted = rule.subscriptionCreateTransactions && !has_own;
  const due = is_wanted ? nextPayment(member, rule, undefined, dayFromNow(0)) : null;
  const amount = due && leftToPay(member, rule, due);
  const planned = due && amount && `${due} ${amount}`;
  if (planned && planned === rule.plannedFor) return;
  dropPlanned(member, rule);
  if (!planned || !newest) return;
  rule.plannedFor = planned;
  insert(member.money, {
    ...structuredClone(newest),
    userDisplayMerchantName: rule.userDisplayMerchantName,
    ...(rule.userSubcategoryId > -1 && categoryFields(member.money, rule.userSubcategoryId)),
    id: `upcoming-${rule.id}-${due}`,
    transactionDatetime: `${due}T23:59:59`,
    amount,
    status: 'posted',
    note: '',
    labels: rule.labels,
    ignored: rule.ignored,
    attachments: null,
    ...notMerged,
    parentId: undefined,
    subscription: true,
    subscriptionFrequency: rule.subscriptionFrequency ?? null,
    userCreated: true,
    imported: false,
    userOpened: true,
    needsConfirmation: false,
  });
}
