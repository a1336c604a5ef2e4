import { canSync } from '../../../../contract/account.ts';
import type { AccountForLinking, AccountMatch } from '../../../../contract/accounts.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { bankName, nameOf } from './account-facts';
import { groupName } from './account-groups';

export interface TradelineMatchData {
  /** Open accounts in the credit report that can also exist at a bank. */
  reported: TradelineRecord[];
  /** Debts without a match in the credit report. */
  unmatched: AccountForLinking[];
}

export interface MatchRow {
  id: string;
  name: string;
  icon?: string;
  /** The type as a text, such as "credit cards". */
  type: string;
  /** There are no accounts of this type to match. */
  lacks: boolean;
  /** The choices and their ids. The first one means "no match" and has an empty id. */
  items: string[];
  ids: string[];
  match: string;
}

export function matchRows({ reported, unmatched }: TradelineMatchData): MatchRow[] {
  return reported.filter(canSync).map((loan) => {
    const { tradeLineLogicalId: id, Key, qfLoanType, creditorSubInfoIcon: icon, budgetingId: match = '' } = loan;
    // An account of this type can be matched with a loan of another one by mistake.
    const matched = reported
      .filter(
        ({ budgetingId, Key: other, tradeLineUserData: { financialAccountUserData: link } }) =>
          budgetingId && (other === Key || (link && link.qfLoanType === qfLoanType)),
      )
      .map((account) => ({ id: account.budgetingId ?? '', name: bankName(account) }));
    const is_likely = (account: AccountForLinking) =>
      account.tradelines.some((tradeline) => tradeline.tradeLineLogicalId === id);
    const likely = [...matched, ...unmatched.filter(is_likely)];
    // A bank and the credit bureau may classify the same loan differently, so accounts of other types come last instead
    // of being left out.
    const others = unmatched.filter((account) => !likely.some((other) => other.id === account.id));
    const choices = [...likely, ...others];
    return {
      id,
      name: nameOf(loan),
      icon,
      type: groupName(Key).toLowerCase(),
      lacks: !likely.length,
      items: ['Not matched', ...choices.map(({ name }) => name)],
      ids: ['', ...choices.map((choice) => choice.id)],
      match,
    };
  });
}

/** The accounts that were chosen in more than one row. */
export function chosenTwice(rows: MatchRow[]): string[] {
  const chosen = rows.flatMap(({ match }) => match || []);
  return chosen.filter((id, i) => chosen.indexOf(id) !== i);
}

export const changedMatches = (before: MatchRow[], now: MatchRow[]): AccountMatch[] =>
  now
    .filter(({ match }, i) => match !== before[i]?.match)
    .map(({ id, match }) => ({ tradeLineLogicalId: id, budgetingId: match || null }));
