import {
  type AccountKind,
  type AccountRule,
  type AlertKind,
  type AlertRule,
  type AlertRules,
  ruleOf,
} from '../../contract/monitoring.ts';
import { daysBetween, shiftDays } from '../../contract/days.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle, showMoney } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf, limitOf, nameOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { hasFeature } from '../figures/plan.ts';
import { dayOf } from '../figures/spending.ts';
import { ruleOfMerchant } from '../money/applied-rules.ts';
import { isCheck } from '../money/merchant-text.ts';
import { send } from '../people/codes.ts';
import { announce } from '../people/texts.ts';
import { firstCategories } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { event } from '../seed/timeline.ts';

type Rule = Partial<Pick<AlertRule, 'dateSnoozeUntil'>> & Omit<AccountRule, 'accountId'>;

export function kindOf({ Key, qfAccountType }: Account): AccountKind | null {
  if (Key === 'credit-card') return 'ccRule';
  if (Key === 'inv') return 'invstgRule';
  if (Key !== 'bank') return null;
  return qfAccountType === 'Savings' ? 'svgRule' : 'chkgRule';
}

/**
 * The rule that applies to an account now; undefined if there is none, or if it is off or paused. `payees` are the accounts
 * that a transaction pays: alerts can be limited to a loan, which is paid from another account.
 */
function ruleFor(rules: AlertRules, account: Account, payees: string[] = []): Rule | undefined {
  const kind = kindOf(account);
  const id = accountId(account);
  if (!kind || rules.accountIds?.every((chosen) => chosen !== id && !payees.includes(chosen))) return undefined;
  const rule: Rule | undefined = ruleOf(rules, { id, kind });
  const paused = rule?.dateSnoozeUntil && Date.parse(`${rule.dateSnoozeUntil}Z`) > now().getTime();
  return rule?.isActive && !paused ? rule : undefined;
}

/** Tells the member about something in the ways that they have chosen in these rules. */
function raise(member: Member, rules: (Rule | undefined)[], alert: TimelineEventRecord): void {
  announce(member, 'transactionAlerts', alert);
  if (rules.some((rule) => rule?.enabledPush)) send('push', 'the phone', alert.description, '/timeline');
}

// Balances

interface Balance {
  account: Account;
  cents: number;
  limit: number;
}

const thresholdCents = ({ comparisonValue }: Rule): number => centsOf(comparisonValue ?? 0);
const isCard = ({ account }: Balance): boolean => kindOf(account) === 'ccRule';

interface BalanceAlert {
  title: string;
  /** Returns the text for a balance that is past the threshold, and null otherwise. */
  past: (state: Balance, rule: Rule) => string | null;
}

const balanceAlerts = {
  ACCOUNT_BALANCE_ALERT: {
    title: 'Account balance',
    past: (state, rule) => {
      const past = isCard(state) ? state.cents > thresholdCents(rule) : state.cents < thresholdCents(rule);
      return past
        ? `is ${showMoney(state.cents)}, ${isCard(state) ? 'above' : 'below'} ${showMoney(thresholdCents(rule))}`
        : null;
    },
  },
  AVAILABLE_SPENDING_ALERT: {
    title: 'Little left to spend',
    past: (state, rule) => {
      // Some banks don't tell the limit of a card. Then it is unknown until the card is matched with the credit report.
      if (isCard(state) && !state.limit) return null;
      const left = isCard(state) ? state.limit - state.cents : state.cents;
      return left < thresholdCents(rule) ? `leaves you ${left > 0 ? showMoney(left) : 'nothing'} to spend` : null;
    },
  },
  CREDIT_UTILIZATION_ALERT: {
    title: 'Credit utilization',
    past: ({ cents, limit }, rule) => {
      const percent = limit ? Math.round((cents / limit) * 100) : 0;
      return percent > (rule.comparisonValue ?? 0) ? `uses ${percent}% of your limit` : null;
    },
  },
} satisfies Partial<Record<AlertKind, BalanceAlert>>;
type BalanceKind = keyof typeof balanceAlerts;

/** Raises an alert when a balance passes a threshold. The next one comes only after the balance has recovered. */
function checkBalances(member: Member, accounts: Account[], day: string): void {
  for (const [type, { title, past }] of Object.entries(balanceAlerts) as [BalanceKind, BalanceAlert][])
    for (const account of accounts) {
      const id = accountId(account);
      const rule = ruleFor(member.alertRules[type], account);
      const text = rule && past({ account, cents: balance(member, account, day), limit: limitOf(account) }, rule);
      const prefix = `${type}:${id}:`;
      // Another threshold is a new one to pass.
      const key = `${prefix}${rule?.comparisonValue}`;
      const was_past = member.pastThreshold.includes(key);
      if (!text) member.pastThreshold = member.pastThreshold.filter((other) => !other.startsWith(prefix));
      if (!text || was_past) continue;
      member.pastThreshold.push(key);
      const alert = event(`-${type}-${id}-${day}`, day, {
        category: 'spending',
        eventType: type,
        title,
        description: `The balance of ${nameOf(account)} ${text}.`,
      });
      raise(member, [rule], alert);
    }
}

// Transactions

interface Purchase {
  transaction: TransactionRecord;
  /** Earlier payments to the same merchant, the newest first. */
  before: TransactionRecord[];
  /** The first payment to somebody. Lenders of the member's loans aren't new, and neither are we. */
  first: boolean;
  /** Much more than the member usually pays at once. */
  large: boolean;
  /** Paid regularly, for example every month. */
  recurring: boolean;
}

const isExpense = (transaction: TransactionRecord): boolean =>
  !transaction.income && !transaction.virtualTransfer && !transaction.accountIdTo;
const isMonthly = ([last, first]: TransactionRecord[]): boolean =>
  !!last && !!first && last.amount === first.amount && Math.abs(daysBetween(dayOf(first), dayOf(last)) - 30) < 5;

type TransactionKind = Exclude<AlertKind, BalanceKind>;
interface TransactionAlert {
  title: string;
  applies: (purchase: Purchase) => boolean;
}

/**
 * All the other alerts are about transactions. Each transaction only raises the first one that applies, so the most
 * serious are first.
 */
const transactionAlerts: Record<TransactionKind, TransactionAlert> = {
  SUSPICIOUS_TRANSACTION_ALERT: {
    title: 'Suspicious transaction',
    applies: ({ first, large }) => large && first,
  },
  LARGE_PURCHASE_ALERT: { title: 'Large purchase', applies: ({ large }) => large },
  BANK_FEE_ALERT: {
    title: 'Bank fee',
    applies: ({ transaction }) => transaction.userSubcategoryId === firstCategories.get('Bank Fees'),
  },
  SUBSCRIPTION_ALERT: {
    title: 'Subscription change',
    applies: ({ transaction, before, recurring }) =>
      recurring && isExpense(transaction) && isMonthly(before) && before[0]?.amount !== transaction.amount,
  },
  NEW_MERCHANT_ALERT: {
    title: 'New merchant',
    applies: ({ transaction, first }) => isExpense(transaction) && first,
  },
  INCOME_ALERT: { title: 'Income', applies: ({ transaction }) => transaction.income && !transaction.accountIdFrom },
  NEW_TRANSACTION_ALERT: { title: 'New transaction', applies: () => true },
};
const mostSeriousFirst = Object.entries(transactionAlerts) as [TransactionKind, TransactionAlert][];

function describe({ transaction, before, first }: Purchase, account: Account, type: TransactionKind): string {
  const { income, userDisplayMerchantName: merchant } = transaction;
  const amount = showMoney(centsOf(transaction.amount));
  if (income) return `${amount} from ${merchant} came into ${nameOf(account)}.`;
  const paid = `You paid ${amount} to ${merchant}${first ? ' for the first time' : ''}, from ${nameOf(account)}.`;
  const [last] = type === 'SUBSCRIPTION_ALERT' ? before : [];
  return last ? `${paid} Before, it was ${showMoney(centsOf(last.amount))}.` : paid;
}

/** Whether two transactions have the same merchant. Banks only know the numbers of checks, so the amount has to tell it. */
const isToSame = (transaction: TransactionRecord, other: TransactionRecord): boolean =>
  other.userDisplayMerchantName === transaction.userDisplayMerchantName ||
  (other.amount === transaction.amount && isCheck(transaction) && isCheck(other));

const muchMore = 8;

/** Transactions that are this many days old raise no alerts, nor do those that an account had when it was linked. */
const newsDays = 7;

/**
 * Applies the member's alert rules to transactions that came from their banks, and to the balances after them. Both are
 * stored already. What the member entered raises no alerts.
 */
export function raiseAlerts(member: Member, arrived: TransactionRecord[], day = dayFromNow(0)): void {
  if (!hasFeature(member, 'transaction-alerts') || !arrived.length) return;
  const accounts = new Map(
    accountsOf(member).flatMap((account) =>
      account.tradeLineUserData.financialAccountUserData?.synced ? [[accountId(account), account]] : [],
    ),
  );
  const newest = shiftDays(day, -newsDays);
  const news = arrived.filter((transaction) => {
    const since = accounts.get(transaction.accountId)?.tradeLineUserData.financialAccountUserData?.bank?.since ?? '';
    const is_new = dayOf(transaction) > newest && dayOf(transaction) > since;
    return is_new && !transaction.userCreated && !transaction.isSplit;
  });
  // A new or repaired link also brings older transactions, which show whom the member has paid before.
  const latest = new Set(news);
  const earlier = member.money.transactions.filter((transaction) => !latest.has(transaction));
  const quarter = shiftDays(day, -90);
  const usual = middle(
    earlier.flatMap((transaction) =>
      dayOf(transaction) > quarter && isExpense(transaction) ? centsOf(transaction.amount) : [],
    ),
  );
  const debts = debtsPaid(member);
  for (const transaction of news.toSorted((a, b) => dayOf(a).localeCompare(dayOf(b)))) {
    const account = accounts.get(transaction.accountId);
    if (!account) continue;
    const before = earlier.filter((other) => isToSame(transaction, other));
    const most = Math.max(0, ...before.map(({ amount }) => centsOf(amount)));
    const cents = centsOf(transaction.amount);
    const payees = [transaction.accountIdTo ?? [], debts(transaction).map(accountId)].flat();
    const purchase = {
      transaction,
      before,
      first: !before.length && !payees.length,
      large: isExpense(transaction) && !!usual && cents > usual * muchMore && cents > most * 2,
      recurring: ruleOfMerchant(member.money, transaction.qfDisplayMerchantName)?.subscription === true,
    };
    const ruleOn = (type: AlertKind): Rule | undefined => ruleFor(member.alertRules[type], account, payees);
    const found = mostSeriousFirst.find(([type, { applies }]) => ruleOn(type) && applies(purchase));
    earlier.unshift(transaction);
    if (!found) continue;
    const [type, { title }] = found;
    const alert = event(`-${transaction.id}`, dayOf(transaction), {
      category: 'spending',
      eventType: type,
      title,
      description: describe(purchase, account, type),
      details: [{ name: 'Category', value: transaction.userCategoryName }],
      ...(!transaction.income && { nextSteps: "Don't recognize it? Call your bank at once." }),
    });
    // A notification for every transaction also comes if the transaction raises a more serious alert.
    raise(member, [ruleOn(type), ruleOn('NEW_TRANSACTION_ALERT')], alert);
  }
  const changed = new Set(arrived.map((transaction) => transaction.accountId));
  checkBalances(
    member,
    [...accounts].flatMap(([id, account]) => (changed.has(id) ? account : [])),
    day,
  );
  member.events.sort((a, b) => b.insertionTs - a.insertionTs);
}
