import type { DebtFact } from '../../../../contract/debt-payoff.ts';
import type { LoanGroup, TradelineUserData } from '../../../../contract/report.ts';
import type { Debt } from '../../../shared/goals/debt/debt-cache-service';
import { type RateInput, rateFacts, rateInput, rateProblems } from '../../../shared/credit/rate-rules';
import { reasons } from '../../../../contract/account.ts';

/** A question about one debt, or about several cards at once. */
export interface Question {
  fact: DebtFact;
  debts: Debt[];
}

/** The answers, by the id of the debt. */
export interface Answers {
  /** The ids of cards that are paid in full every month. */
  payInFull: string[];
  type: Record<string, LoanGroup>;
  monthly: Record<string, number | null>;
  apr: Record<string, RateInput>;
}

export const noAnswers: Answers = { payInFull: [], type: {}, monthly: {}, apr: {} };

/**
 * The questions in their order. Cards that are paid in full aren't part of the plan, so there are no more questions
 * about them.
 */
export function questionsFor(debts: readonly Debt[], { payInFull }: Answers): Question[] {
  const lacking = (fact: DebtFact): Debt[] => debts.filter(({ standing }) => standing.lacks.includes(fact));
  const each = (fact: DebtFact): Question[] =>
    lacking(fact)
      .filter(({ standing }) => !payInFull.includes(standing.logicalId))
      .map((debt) => ({ fact, debts: [debt] }));
  const cards = lacking('payInFull');
  return [
    ...(cards.length ? [{ fact: 'payInFull' as const, debts: cards }] : []),
    ...each('type'),
    ...each('monthly'),
    ...each('apr'),
  ];
}

/** The error in the answer to a question. */
export function problemsOf({ fact, debts }: Question, answers: Answers): Partial<Record<DebtFact, string>> {
  const id = debts[0]?.standing.logicalId ?? '';
  if (fact === 'type' && !answers.type[id]) return { type: 'Please choose one.' };
  if (fact === 'monthly' && !answers.monthly[id]) return { monthly: 'Please enter your monthly payment.' };
  if (fact !== 'apr') return {};
  const { rate, period } = rateProblems(answers.apr[id] ?? rateInput({ tradeLineLogicalId: id }));
  return { apr: rate ?? period };
}

/** The answers in the format for saving. */
export function factsOf(questions: readonly Question[], answers: Answers): TradelineUserData[] {
  const facts = new Map<string, TradelineUserData>();
  for (const { fact, debts } of questions)
    for (const { standing } of debts) {
      const id = standing.logicalId;
      const in_full = answers.payInFull.includes(id);
      const rate = answers.apr[id];
      const changes: Record<DebtFact, Partial<TradelineUserData>> = {
        payInFull: { payInFull: in_full, ...(in_full && { skipForDebtPayoff: true, reasonWhySkipped: reasons[0] }) },
        type: { loanGroup: answers.type[id] },
        monthly: { monthlyPayment: answers.monthly[id] },
        apr: rate ? rateFacts(rate) : {},
      };
      facts.set(id, { tradeLineLogicalId: id, ...facts.get(id), ...changes[fact] });
    }
  return [...facts.values()];
}
