import type { AccountForLinking, AccountMatch } from '../../../../contract/accounts.ts';
import type { BureauReport, TradelineRecord } from '../../../../contract/report.ts';
import { bankName, canSync, nameOf } from './account-facts';
import { groupName } from './account-groups';

export interface TradelineMatchData {
  reportAccounts: {
    /** The open ones that a bank can know. */
    tradelines: TradelineRecord[];
    report: { tradelines: BureauReport['accounts']['tradelines']['opened']; other: BureauReport['accounts']['other'] };
  };
  /** Synced accounts that aren't matched yet. */
  finAccounts: AccountForLinking[];
}

export interface MatchRow {
  id: string;
  name: string;
  icon?: string;
  /** "credit cards". */
  type: string;
  /** None of this type is synced. */
  lacks: boolean;
  /** What can be chosen, and as in `match` the ids of it; the first is for none. */
  items: string[];
  ids: string[];
  match: string;
}

export function matchRows({ reportAccounts: { tradelines }, finAccounts }: TradelineMatchData): MatchRow[] {
  return tradelines.filter(canSync).map((loan) => {
    const { tradeLineLogicalId: id, Key, creditorSubInfoIcon: icon, budgetingId: match = '' } = loan;
    const matched = tradelines
      .filter((one) => one.Key === Key && one.budgetingId)
      .map((one) => ({ id: one.budgetingId ?? '', name: bankName(one) }));
    const is_likely = (one: AccountForLinking) => one.tradelines.some((other) => other.tradeLineLogicalId === id);
    const likely = [...matched, ...finAccounts.filter(is_likely)];
    // Banks and the bureau don't always see the same kind of loan in one.
    const choices = [...likely, ...finAccounts.filter((one) => !is_likely(one))];
    return {
      id,
      name: nameOf(loan),
      icon,
      type: groupName(Key).toLowerCase(),
      lacks: !likely.length,
      items: ['Not matched', ...choices.map(({ name }) => name)],
      ids: ['', ...choices.map((one) => one.id)],
      match,
    };
  });
}

/** The accounts that more than one row has chosen. */
export function chosenTwice(rows: MatchRow[]): string[] {
  const chosen = rows.flatMap(({ match }) => match || []);
  return chosen.filter((id, i) => chosen.indexOf(id) !== i);
}

export const changedMatches = (before: MatchRow[], now: MatchRow[]): AccountMatch[] =>
  now
    .filter(({ match }, i) => match !== before[i]?.match)
    .map(({ id, match }) => ({ tradeLineLogicalId: id, budgetingId: match || null }));
