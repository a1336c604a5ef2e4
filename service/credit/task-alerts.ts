import type {
  AlertContent,
  AlertStatus,
  ImprovementAlertRecord,
  ImprovementType,
  NamedAccount,
} from '../../contract/programme.ts';
import { scoreBand } from '../../contract/score.ts';
import { debtOf } from '../accounts/debts.ts';
import { isPaidInFull } from '../accounts/paid-in-full.ts';
import { dayFromNow } from '../core/clock.ts';
import { isForeign, isPaidByOthers, limitOf, nameOf, openLoans } from '../figures/account.ts';
import { scoreOf } from '../figures/credit.ts';
import { isNewCard } from '../offers/card-savings.ts';
import { cardFor } from '../offers/cards.ts';
import type { Account } from '../records/money-records.ts';
import type { CardSeed } from '../seed/cards.ts';
import type { Member } from '../state.ts';
import { projectedScore, type Step, stillOwed } from './simulate.ts';

/** What a rule provides for an alert. `alertsOf` makes the complete record of it. */
export interface AlertDraft {
  type: ImprovementType;
  title: string;
  subtitle: string;
  months: number;
  /**
   * What the member would do in these months. An empty list means that the score improves with time alone. Missing if
   * the alert isn't about the score.
   */
  steps?: Step[];
  /** What the steps are compared with, if it isn't to do nothing. */
  instead?: Step[];
  content?: Partial<AlertContent>;
  /** The reasons for dismissing the alert that the member can choose from. null if it can't be dismissed. */
  reasons: string[] | null;
  /** The accounts, the card or the month that the alert is about. The member's answer only counts for these. */
  about: string;
  more?: Partial<ImprovementAlertRecord>;
}

/** A card's balance lowers the score when it is above this share of the limit. */
export const healthy = 0.1;

export type Rule = (member: Member) => AlertDraft | AlertDraft[] | undefined;

/** The score after the alert's months, and how many of the points come from its steps rather than from time alone. */
function projection(member: Member, { months, steps, instead }: AlertDraft): { to: number; rise: number } {
  const to = projectedScore(member, steps ? months : 0, steps);
  return { to, rise: steps ? to - projectedScore(member, steps.length ? months : 0, instead) : 0 };
}

/** What helps members without a score to get their first one, or to keep their report clean until then. */
const beforeScore: ImprovementType[] = [
  'recoverFromDelinquency',
  'addCreditCard',
  'reportRent6Months',
  'reportUtility6Months',
];

export function alertsOf(member: Member, rules: Rule[]): ImprovementAlertRecord[] {
  // Without a credit report, nobody knows what would help.
  if (!member.signon.full) return [];
  const { score, word } = scoreOf(member);
  // Once a loan is paid off, the next report can cost more points than a suggestion brings.
  const current = score ?? 0;
  return rules
    .flatMap((rule) => rule(member) ?? [])
    .filter(({ type, steps }) => score || !steps || beforeScore.includes(type))
    .map((alert) => ({ ...alert, ...projection(member, alert) }))
    .filter(({ type, steps, rise, to }) => !steps || type === 'recoverFromDelinquency' || (rise > 0 && to > current))
    .sort((a, b) => urgency(b) - urgency(a) || b.rise - a.rise)
    .map(
      ({ type, title, subtitle, rise, to, months, content, reasons, about, more: facts }): ImprovementAlertRecord => {
        const uuid = alertId(member, type, about);
        const worth = facts?.creditCardSavingsAlert?.cardSavings ?? rise;
        const { extraInformation, ...more } = content ?? {};
        return {
          uuid,
          alertType: type,
          alertSource: 'CREDIT_IMPROVEMENT',
          alertTitle: title,
          alertSubtitle: subtitle,
          alertReadStatus: uuid in member.programme.said ? 'READ' : 'UNREAD',
          alertStatus: statusOf(member, uuid, worth),
          alertContent: {
            riseInScore: rise,
            timeframe: months,
            creditScoreFrom: score,
            creditScoreTo: to,
            creditStanding: word,
            newCreditStanding: scoreBand(to),
            ...more,
            extraInformation: {
              ...extraInformation,
              ...(reasons && { dismissOptions: reasons.map((text) => ({ text, value: text })) }),
            },
          },
          ...facts,
        };
      },
    )
    .filter(({ alertStatus }) => alertStatus === 'ACTIVE' || alertStatus === 'UNCONFIRMED');
}

/**
 * The id of an alert, which stays the same once some of its accounts are settled. So the member's answer also counts for
 * the others.
 */
export function alertId({ privateId, programme }: Member, type: string, about: string): string {
  const start = `${privateId}-${type}-`;
  const id = start + about;
  if (id in programme.said) return id;
  const isIn = (answered: string): boolean => {
    const parts = answered.slice(start.length).split('+');
    return answered.startsWith(start) && about.split('+').every((part) => parts.includes(part));
  };
  return Object.keys(programme.said).findLast(isIn) ?? id;
}

export const idsOf = (accounts: Account[]): string =>
  accounts.map(({ tradeLineLogicalId }) => tradeLineLogicalId).join('+');

/** The status of an alert. A postponed or dismissed one becomes active again on its day, or when it is worth enough. */
export function statusOf({ programme }: Member, uuid: string, worth: number): AlertStatus {
  const { status = 'ACTIVE', until, least } = programme.said[uuid] ?? {};
  const is_back = (until && until <= dayFromNow(0)) || (least && worth >= least);
  return is_back ? 'ACTIVE' : status;
}

export const isAnswered = (member: Member, uuid: string): boolean =>
  ['EXPIRED', 'DELETED'].includes(statusOf(member, uuid, 0));

/** Sorts alerts: overdue payments come first because waiting makes them worse, and alerts without a task come last. */
const urgency = ({ type }: AlertDraft): number =>
  type === 'recoverFromDelinquency' ? 1 : type === 'timeSimulation' ? -1 : 0;

export const openCards = (member: Member): Account[] =>
  openLoans(member).filter((account) => account.Key === 'credit-card' && !isForeign(account));
/** Whether the member has opened a card in the last year, or has told us that they were approved for one. */
export const hasNewCard = (member: Member): boolean =>
  openCards(member).some(isNewCard) ||
  Object.values(member.programme.said).some(
    ({ card, until, at }) => card && !until && at > Date.parse(dayFromNow(-365)),
  );
export const share = (member: Member, card: Account): number => stillOwed(member, card) / (limitOf(card) || Infinity);

export const named = (record: Account): NamedAccount => ({
  accountName: nameOf(record),
  issuerName: record.creditorSubInfoName ?? record.accountName,
  tradelineLogicalId: record.tradeLineLogicalId,
});
export const theirs = (list: Account[], noun: string): string =>
  list.length === 1 && list[0] ? `your ${nameOf(list[0])}` : `${list.length} of your ${noun}`;

export const later = 'Remind me later';
export const in_full = 'I pay my cards in full each month';
export const too_little = 'Not enough credit score improvement';
export const other = 'Other';
/** The limit that we assume for a new card, in dollars. A secured card has the limit that its holder deposits. */
export const newLimit = 3_000;
export const offers = (member: Member, [first, ...others]: CardSeed[]): Partial<AlertContent> => ({
  cardData: first && [cardFor(member, first)],
  cardIds: others.map(({ id }) => id),
});

/**
 * Cards with a high balance on which the member pays interest, which they don't while a low intro rate lasts. Most new
 * cards have one. No lender takes over a balance that is past due.
 */
export const carried = (member: Member): Account[] =>
  openCards(member).filter((card) => {
    if (card.amountPastDue || isNewCard(card)) return false;
    const { rate, intro } = debtOf(member, card);
    return share(member, card) > healthy && rate > 0 && !intro && !isPaidInFull(member, card) && !isPaidByOthers(card);
  });
