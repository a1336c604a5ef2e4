import { dateOf, shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { noise } from '../accounts/stocks.ts';
import { sum } from '../core/cents.ts';
import type { Member } from '../state.ts';
import { paymentsOn } from '../figures/credit-account.ts';
import { accountId, accountsOf, everyAccount, isDebt, isWorking, limitOf, repaidBy } from '../figures/account.ts';
import { balance, daysToPay, isRepaid } from '../figures/balances.ts';
import { dayOf, spent } from '../figures/spending.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import { row, type Row, varied } from '../seed/money-months.ts';
import { linkedLoans } from '../seed/report.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { type BankMonth, bankMonthsOf } from './months.ts';

/**
 * A transaction as the bank reports it, and how many cents the account that it goes to gets: of a payment to a debt, the
 * part that lowers it.
 */
export interface Movement {
  record: TransactionRecord;
  repaid: number;
}

/** Always the same number for the same member and day, between -1 and 1. */
export const chance = ({ privateId }: Member, about: string): number => noise(`${privateId} ${about}`);

/** What happens on a day. Each month also has one thing that doesn't happen every month. */
function rowsOn(member: Member, { days, rare }: BankMonth, day: string): Row[] {
  const date = dateOf(day);
  const [year = 0, month = 0] = day.split('-').map(Number);
  const first = Math.floor((chance(member, 'rare') + 1) * rare.length);
  const special = rare[(first + year * 12 + month) % rare.length];
  return [...(special?.day === date ? [special] : []), ...(days.get(date) ?? [])];
}

/** Purchases differ from month to month; bills and pay don't. */
function centsOn(member: Member, { name, category, cents = 0 }: Row, day: string): number {
  return varied.test(category) ? Math.round(cents * (1 + chance(member, `${day} ${name}`) / 4)) : cents;
}

/** What the bank says about the balance of an account, in cents. Until its link is repaired, the member sees less. */
const knownBalance = (member: Member, account: Account): number =>
  account.tradeLineUserData.financialAccountUserData?.bank?.cents ?? balance(member, account);

/** What is still open of the statement of a card that is due on this day. */
function statement(member: Member, card: Account, day: string): number {
  const closed = shiftDays(day, -daysToPay);
  let cents = knownBalance(member, card);
  for (const transaction of member.money.transactions) {
    if (dayOf(transaction) <= closed) break;
    if (transaction.accountId === accountId(card) && !transaction.userCreated && !transaction.isSplit)
      cents -= spent(transaction);
  }
  return Math.max(0, cents);
}

/** For cards whose balance isn't known: what they are used for in a usual month. */
const usualUse = ({ days }: BankMonth, card: string): number =>
  sum([...days.values()].flat(), ({ from, cents = 0 }) => (from === card ? cents : 0));

/** The same for a card in the credit report, whether it is linked or not. It is nothing once the member no longer uses it. */
export function usualUseOf({ privateId }: Member, { accountName, tradeLineUserData }: Account): number {
  if (tradeLineUserData.cardInUse === false) return 0;
  const linked = linkedLoans(privateId)[accountName];
  return sum(
    bankMonthsOf(privateId, () => true),
    (month) => sum(Object.entries(month.accountIds), ([key, id]) => (id && id === linked ? usualUse(month, key) : 0)),
  );
}

/** The amounts of a transaction; null if it doesn't happen, because the debt is paid or the card has no limit left. */
function amountsOf(
  member: Member,
  row: Row,
  { month, day, own, other }: { month: BankMonth; day: string; own?: Account; other?: Account },
): { cents: number; repaid: number } | null {
  const { to = '' } = row;
  // Loans that aren't linked are known from the credit report.
  const lender = other ?? everyAccount(member).find(({ accountName }) => accountName === to);
  if (lender && isRepaid(member, lender, day)) return null;
  const link = other?.tradeLineUserData.financialAccountUserData;
  const known = other && link && isWorking(member, link);
  const cents = row.cents ? centsOn(member, row, day) : known ? statement(member, other, day) : usualUse(month, to);
  const limit = own?.Key === 'credit-card' && limitOf(own) ? limitOf(own) - knownBalance(member, own) : Infinity;
  const owed = known && isDebt(other) ? knownBalance(member, other) : Infinity;
  const repaid = other && isDebt(other) ? repaidBy(other, cents, knownBalance(member, other), day) : cents;
  return cents > 0 && cents <= limit && owed > 0 ? { cents, repaid: Math.min(repaid, owed) } : null;
}

/**
 * The payments to our own credit accounts. They are made at the end of a day, so the bank reports them on the next, or
 * once its link works again: the account may be closed by then.
 */
const creditPayments = ({ creditBuilder: { account, closed } }: Member, day: string): BankMonth[] =>
  [account, ...closed].flatMap((own) => {
    if (!own) return [];
    const rows = paymentsOn(own, shiftDays(day, -1)).map(({ cents }) =>
      row(0, 'Quillfin Credit Account', 'Debt Payments', cents, 'checking'),
    );
    return { accountIds: { checking: own.payer }, days: new Map([[dateOf(day), rows]]), rare: [] };
  });

/** The id of a transaction that a bank has reported begins with this. */
const idsOf = (payer: string): string => `x${payer.slice(1)}-`;

export const isReportedBy = (id: string, payer: string): boolean => id.startsWith(idsOf(payer));

/** The day of a transaction that a bank has reported, by its id. */
export const reportedOn = (id: string): string => id.split('-').slice(-4, -1).join('-');

/** What an account has paid and received on a day. With the side "to", it is what other accounts have paid to this one. */
export function movementsOn(member: Member, id: string, day: string, side: 'from' | 'to' = 'from'): Movement[] {
  const accounts = new Map(accountsOf(member).map((account) => [accountId(account), account]));
  const months = [...bankMonthsOf(member.privateId, (own) => accounts.has(own)), ...creditPayments(member, day)];
  const happened = months.flatMap((month) => rowsOn(member, month, day).map((row) => ({ month, row })));
  return happened.flatMap(({ month, row }, place): Movement[] => {
    const { name, from = '', to = '', category, more = {} } = row;
    const [payer, payee] = [month.accountIds[from], month.accountIds[to]];
    if (!payer || id !== (side === 'to' ? payee : payer)) return [];
    const [own, other] = [accounts.get(payer), accounts.get(payee ?? '')];
    const recordId = `${idsOf(payer)}${day}-${place}`;
    const received = other?.tradeLineUserData.financialAccountUserData?.bank?.received?.[recordId];
    const amounts = received ? { cents: received, repaid: 0 } : amountsOf(member, row, { month, day, own, other });
    if (!amounts) return [];
    const goal = member.money.goals.find((goal) => goal.id === more.goalId && goal.accountId === month.accountIds[to]);
    const record = transaction(name, {
      id: recordId,
      // Keeps the order within the day, and is never later than now.
      transactionDatetime: `${day}T00:${String(59 - place).padStart(2, '0')}:00`,
      amount: amounts.cents / 100,
      income: more.income ?? false,
      merchantName: `${name.toUpperCase()} ALBANY NY`,
      qfDisplaySubcategoryId: firstCategories.get(category) ?? roles.uncategorized,
      ...(more.priority && { priority: more.priority }),
      accountId: payer,
      ...(other && { accountIdTo: accountId(other) }),
      ...(goal && { goalId: goal.id, goalName: goal.name, isAddToGoal: true }),
    });
    return [{ record, repaid: amounts.repaid }];
  });
}

/**
 * What the bank reports of an account from one day to another, both included, the oldest first. It depends only on the
 * member and the days, except for the payments of cards.
 */
export const reported = (member: Member, id: string, from: string, to: string): TransactionRecord[] =>
  steps({ from, to }).flatMap((day) =>
    movementsOn(member, id, day)
      .map(({ record }) => record)
      .reverse(),
  );
