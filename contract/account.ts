import type { TradelineRecord, TradelineUserData } from './report.ts';
import { revolvingGroups } from './score.ts';

/** How both sides read the record of an account. Amounts are whole cents. */

const cents = (dollars: number): number => Math.round(dollars * 100);
const centsIn = (text: string): number => cents(Number(text.replace(/[^\d.]/g, '')));

/** The id of an account in addresses and in its transactions. */
export const accountId = ({
  budgetingId,
  tradeLineLogicalId,
}: Pick<TradelineRecord, 'budgetingId' | 'tradeLineLogicalId'>): string => budgetingId ?? tradeLineLogicalId;

export const isDebt = ({ Key }: Pick<TradelineRecord, 'Key'>): boolean => !['bank', 'cash', 'inv'].includes(Key);

/** The id by which goals name a debt: the one in the credit report or, if the debt isn't in there, its own. */
export const debtId = ({
  budgetingId = '',
  tradeLineLogicalId,
}: Pick<TradelineRecord, 'budgetingId' | 'tradeLineLogicalId'>): string => tradeLineLogicalId || budgetingId;

interface Named {
  accountName: string;
  tradeLineUserData: { accountName?: string };
}

/** The member's own name for the account, or else the lender's. It can have markup. */
export const givenName = ({ tradeLineUserData, accountName }: Named): string =>
  tradeLineUserData.accountName || accountName;

/** The current balance, or the amount owed. If that isn't known, it is the last reported balance. */
export const balanceNow = ({ tradeLineUserData, ...record }: TradelineRecord): number =>
  cents(tradeLineUserData.financialAccountUserData?.budgetingBalance ?? record.balanceNow ?? record.currentBalance);

/** The balance that the lender last reported to the bureau. The credit report and the score are based on it. */
export const reportedBalance = ({ currentBalance }: TradelineRecord): number => cents(currentBalance);

/** The limit of a card, or the original amount of a loan; 0 if the report has neither. */
export const limitOf = ({ creditLimit }: Pick<TradelineRecord, 'creditLimit'>): number => centsIn(creditLimit);

/** The minimum monthly payment in the report; 0 if there is none. */
export const reportedPayment = ({ monthlyPayment }: Pick<TradelineRecord, 'monthlyPayment'>): number =>
  centsIn(monthlyPayment);

/** The monthly payment: the one that the member entered, or else the one in the report. */
export const paymentOf = (
  record: Pick<TradelineRecord, 'monthlyPayment'> & { tradeLineUserData: { monthlyPayment?: number | null } },
): number => cents(record.tradeLineUserData.monthlyPayment ?? 0) || reportedPayment(record);

/**
 * "manual": no bank knows the account. "none": a bank knows it, but it isn't linked. "paused": it is linked, but the
 * plan doesn't include updates. "expired": the member must sign in at the bank again. "bank-issue": the bank has a
 * problem, whatever the state of the link.
 */
export type SyncState = 'manual' | 'none' | 'synced' | 'paused' | 'expired' | 'bank-issue';

/** Whether an account is still updated by its bank. */
export function syncState({
  Key,
  tradeLineUserData: { financialAccountUserData: link },
}: Pick<TradelineRecord, 'Key' | 'tradeLineUserData'>): SyncState {
  if (link?.pausedSince) return 'paused';
  if (link?.finicityDetails?.displayStatus === 'Bank Issue') return 'bank-issue';
  if (Key === 'cash') return 'manual';
  if (link?.connectLinkExpired) return 'expired';
  return link?.synced ? 'synced' : 'none';
}

/**
 * Whether the member's expenses can follow this account once it is synced. Members who have turned that on choose the accounts
 * themselves. Until then, it takes a checking account: savings or a card alone don't know of the rent.
 */
export function tellsExpenses(
  { Key, tradeLineUserData }: { Key: string; tradeLineUserData: Linked },
  is_chosen = false,
): boolean {
  if (is_chosen) return ['bank', 'credit-card'].includes(Key);
  return tradeLineUserData.financialAccountUserData?.qfAccountType === 'Checking';
}

interface Linked {
  financialAccountUserData?: { qfAccountType: string };
}

/** Banks don't know about collections, and the credit builder account is our own. */
export const canSync = ({
  Key,
  isCreditBuilderReportAccount,
}: Pick<TradelineRecord, 'Key' | 'isCreditBuilderReportAccount'>): boolean =>
  Key !== 'collections' && !isCreditBuilderReportAccount;

/** Why members exclude a debt from their payoff plan. */
export const reasons: readonly [in_full: string, somebody_else: string, ...others: string[]] = [
  'I pay my bill in full every month',
  "I'm not the one paying this account",
  'This information is not accurate',
  'Balance on this account is already low',
  'Other',
];

export const isCard = (group: string): boolean => group === 'credit-card' || group === 'credit-cards';

/**
 * Cards and credit lines, which can be used again after they were paid. Only they have a credit limit: for a loan, the
 * same field contains the original amount.
 */
export const isRevolving = ({ Key }: Pick<TradelineRecord, 'Key'>): boolean =>
  Key === 'heloc' || revolvingGroups.some((group) => group === Key);

/** Whether the member may use the account, but somebody else has to pay it. */
export const isForeign = ({ responsibility }: Pick<TradelineRecord, 'responsibility'>): boolean =>
  responsibility === 'Authorized User';

/**
 * Whether the balance is a debt of the member, which every total of debts asks. What is owed on the card of an authorized
 * user is somebody else's debt, unless the member has included it in their payoff plan.
 */
export const isOwed = (
  record: Pick<TradelineRecord, 'Key' | 'responsibility'> & { tradeLineUserData: { skipForDebtPayoff?: boolean } },
): boolean => isDebt(record) && (!isForeign(record) || record.tradeLineUserData.skipForDebtPayoff === false);

interface Excluded extends Pick<TradelineRecord, 'Key' | 'responsibility'> {
  tradeLineUserData: Pick<TradelineUserData, 'reasonWhySkipped' | 'payInFull'>;
}

/**
 * The reason why a debt is excluded; empty if there is none. Older records have other texts, and members can also say
 * on a card's own page that they pay it in full.
 */
export function excludeReason({ Key, responsibility, tradeLineUserData }: Excluded): string {
  const { reasonWhySkipped = '', payInFull } = tradeLineUserData;
  if (reasonWhySkipped.toLowerCase() === 'pay in full') return isCard(Key) ? reasons[0] : reasons[1];
  return reasonWhySkipped || (payInFull ? reasons[0] : isForeign({ responsibility }) ? reasons[1] : '');
}
