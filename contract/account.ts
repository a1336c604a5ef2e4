import type { TradelineRecord, TradelineUserData } from './report.ts';

/** How both sides read the record of an account. Amounts are whole cents. */

const cents = (dollars: number): number => Math.round(dollars * 100);
const centsIn = (text: string): number => cents(Number(text.replace(/[^\d.]/g, '')));

/** In addresses, and of its transactions. */
export const accountId = ({
  budgetingId,
  tradeLineLogicalId,
}: Pick<TradelineRecord, 'budgetingId' | 'tradeLineLogicalId'>): string => budgetingId ?? tradeLineLogicalId;

interface Named {
  accountName: string;
  tradeLineUserData: { accountName?: string };
}

/** The member's own name for it comes first. It can have markup. */
export const givenName = ({ tradeLineUserData, accountName }: Named): string =>
  tradeLineUserData.accountName || accountName;

/** What it holds now, or what is owed on it: where nobody knows that, what was last reported. */
export const balanceNow = ({ tradeLineUserData, ...record }: TradelineRecord): number =>
  cents(tradeLineUserData.financialAccountUserData?.budgetingBalance ?? record.balanceNow ?? record.currentBalance);

/** What the lender last told the bureau. Whatever is about the credit report or the score goes by this one. */
export const reportedBalance = ({ currentBalance }: TradelineRecord): number => cents(currentBalance);

/** Of a card; of a loan what was borrowed at first; 0 where the report has none. */
export const limitOf = ({ creditLimit }: Pick<TradelineRecord, 'creditLimit'>): number => centsIn(creditLimit);

/** The minimum that the report has for each month; 0 without one. */
export const reportedPayment = ({ monthlyPayment }: Pick<TradelineRecord, 'monthlyPayment'>): number =>
  centsIn(monthlyPayment);

/** What is paid each month. Members know it better than the report. */
export const paymentOf = (
  record: Pick<TradelineRecord, 'monthlyPayment'> & { tradeLineUserData: { monthlyPayment?: number | null } },
): number => cents(record.tradeLineUserData.monthlyPayment ?? 0) || reportedPayment(record);

/** Why members exclude a debt from their payoff plan. */
export const reasons: readonly [in_full: string, somebody_else: string, ...others: string[]] = [
  'I pay my bill in full every month',
  "I'm not the one paying this account",
  'This information is not accurate',
  'Balance on this account is already low',
  'Other',
];

export const isCard = (group: string): boolean => group === 'credit-card' || group === 'credit-cards';

interface Excluded extends Pick<TradelineRecord, 'Key'> {
  tradeLineUserData: Pick<TradelineUserData, 'reasonWhySkipped' | 'payInFull'>;
}

/**
 * The reason for a debt that is excluded, in today's words. That a card is paid in full can also have been said on its own
 * page.
 */
export function excludeReason({ Key, tradeLineUserData }: Excluded): string {
  const { reasonWhySkipped = '', payInFull } = tradeLineUserData;
  if (reasonWhySkipped.toLowerCase() === 'pay in full') return isCard(Key) ? reasons[0] : reasons[1];
  return reasonWhySkipped || (payInFull ? reasons[0] : '');
}
