/*
 * Decides which questions to ask about an account, and how many of them are answered.
 * savingsQuestions looks up the builder for the account's group, which returns a fixed order of
 * questions with false in place of those that don't apply, and then removes the false entries. The
 * result depends only on the arguments, so it has to be built again after an answer changes.
 * savingPercent expects the list that was built from the same fields.
 */
import type { AccountAnswers } from '../../../contract/account-pages.ts';
import type { CardTerms } from '../../../contract/card-savings.ts';
import type { TradelineRecord, TradelineUserData } from '../../../contract/report.ts';
import { brandOptions, categories, issuerOptions, rewardsOptions } from './terms';

/**
 * The car question covers assetLogicalId. It has no field, and isAnswered reads that id by itself.
 */
export type Field = Exclude<keyof AccountAnswers | keyof CardTerms, 'assetLogicalId'>;

/**
 * The kinds in the last line have no field, because their answer isn't a single plain value.
 * isAnswered tells them apart by that, so a new kind without a field needs its own case there.
 */
export type SavingsQuestion =
  | { kind: 'switch'; field: Field; label: string; on?: string; off?: string; tip?: string }
  | { kind: 'choice'; field: Field; label: string; options: readonly string[]; placeholder?: string }
  | { kind: 'dollars' | 'text' | 'points'; field: Field; label: string }
  | { kind: 'interest' | 'categories' | 'car'; label: string };

/**
 * The texts 'Bill', 'Child Support / Alimony' and 'Other' are compared literally in the function
 * unknown. If one changes only here, its follow-up question disappears.
 */
const accountOptions = ['Credit Card', 'Loan', 'Line of Credit', 'Bill', 'Child Support / Alimony', 'Other'] as const;
const billOptions = ['Phone', 'Internet or TV', 'Electricity, gas or water', 'Medical', 'Rent', 'Other'];
const rePaymentPlanOptions = ['Standard', 'Graduated', 'Extended', 'Income-driven', "I don't know"];
const rateTypeOptions = ['Fixed', 'Variable'];
/**
 * The function education compares with "Bachelor's", so that text must stay the same in both
 * places.
 */
const degreeTypeOptions = ['High School', "Associate's", "Bachelor's", "Master's", 'Doctorate', 'Other'];

const interest: SavingsQuestion = { kind: 'interest', label: 'Interest Rate' };
const rate_type: SavingsQuestion = {
  kind: 'choice',
  field: 'rateType',
  label: 'Rate Type',
  options: rateTypeOptions,
};
const prepayment: SavingsQuestion = {
  kind: 'switch',
  field: 'prepaymentPenalty',
  label: 'Is there a fee for paying off this loan early?',
};

/**
 * An entry is false if its condition isn't met, which lets each builder read as one list in
 * display order.
 */
type MaybeQuestions = (SavingsQuestion | false)[];

/**
 * Only an explicit no to cardInUse hides the question about paying in full; an unknown answer
 * still shows it. The monthly payment doesn't depend on cardInUse, so an unused card is asked
 * about it too, unless payInFull or has_bill is true.
 */
const usage = ({ cardInUse, payInFull }: TradelineUserData, has_bill: boolean): MaybeQuestions => [
  { kind: 'switch', field: 'cardInUse', label: 'Do you still use this card?' },
  cardInUse !== false && { kind: 'switch', field: 'payInFull', label: 'Do you pay it in full every month?' },
  // If the page shows an upcoming payment, the amount is entered there.
  !payInFull && !has_bill && { kind: 'dollars', field: 'monthlyPayment', label: 'How much do you pay each month?' },
];

/**
 * The list grows with the answers. Without any answers or a bill it has 9 questions; a rewards
 * type such as 'Points' makes it 11, and higherRewards makes it 14.
 */
const card = (fields: TradelineUserData, has_bill: boolean): MaybeQuestions => {
  // 'None' is an answer like the others for savingPercent, but it leads to no questions about
  // rates.
  const rewarded = !!fields.rewardsType && fields.rewardsType !== 'None';
  // Depends on rewarded too, so a higherRewards left from an earlier answer has no effect once the
  // type is 'None'.
  const more = rewarded && !!fields.higherRewards;
  return [
    ...usage(fields, has_bill),
    { kind: 'dollars', field: 'annualFee', label: 'Annual Fee' },
    interest,
    { kind: 'choice', field: 'rewardsType', label: 'Rewards Type', options: rewardsOptions },
    rewarded && { kind: 'points', field: 'earnRateBase', label: 'Rewards on all purchases' },
    rewarded && { kind: 'switch', field: 'higherRewards', label: 'Does it give more on some purchases?' },
    more && { kind: 'switch', field: 'rotatingCategories', label: 'Do those purchase categories change quarterly?' },
    more && { kind: 'categories', label: 'Rewards Category' },
    more && { kind: 'points', field: 'earnRateMax', label: 'Highest rewards' },
    { kind: 'choice', field: 'cardIssuer', label: 'Card Issuer', options: issuerOptions },
    { kind: 'switch', field: 'hotelAffinity', label: 'Is it a co-branded airline or hotel card?' },
    !!fields.hotelAffinity && { kind: 'choice', field: 'affinityCompany', label: 'Brand', options: brandOptions },
    { kind: 'switch', field: 'vaLoan', label: 'Is it a secured card?' },
  ];
};

const education = ({ degreeType }: TradelineUserData): MaybeQuestions => [
  { kind: 'choice', field: 'degreeType', label: 'Degree', options: degreeTypeOptions },
  degreeType === "Bachelor's" && { kind: 'text', field: 'schoolAttended', label: 'School Attended' },
  degreeType === "Bachelor's" && { kind: 'text', field: 'major', label: 'Major' },
];

const settlement = ({ willingSettleDebt }: TradelineUserData): MaybeQuestions => [
  { kind: 'switch', field: 'willingSettleDebt', label: 'Would you settle this debt for less than you owe?' },
  !!willingSettleDebt && { kind: 'dollars', field: 'settlementAmount', label: 'How much could you pay at once?' },
];

/**
 * The empty default matches none of the texts below, so at first only the kind of account is
 * asked.
 */
const unknown = ({ accountType = '' }: TradelineUserData): MaybeQuestions => [
  { kind: 'choice', field: 'accountType', label: 'What kind of account is it?', options: accountOptions },
  accountType === 'Bill' && { kind: 'choice', field: 'billType', label: 'Which bill?', options: billOptions },
  ['Child Support / Alimony', 'Other'].includes(accountType) && {
    kind: 'text',
    field: 'otherAccountTypeDescription',
    label: 'What is it for?',
  },
];

/**
 * A group without an entry has no questions, which savingPercent counts as 100. Each builder is
 * passed has_bill, but only the card questions use it.
 */
const of: Partial<Record<TradelineRecord['Key'], (fields: TradelineUserData, has_bill: boolean) => MaybeQuestions>> = {
  'credit-card': card,
  revolv: card,
  home: () => [rate_type, interest, prepayment],
  heloc: () => [rate_type, interest],
  loc: () => [rate_type, interest],
  install: () => [rate_type, interest, prepayment],
  // The answer is stored as a boolean, true for a loan. Interest is left out only for a known
  // lease, not while the answer is missing.
  auto: ({ loanLease }) => [
    { kind: 'switch', field: 'loanLease', label: 'Is this a loan or a lease?', on: 'Loan', off: 'Lease' },
    loanLease !== false && interest,
    { kind: 'car', label: 'Car' },
  ],
  student: (fields) => [
    {
      kind: 'switch',
      field: 'federalStudentLoan',
      label: 'Is this a federal student loan?',
      tip: 'A federal loan comes from the government. Its payments can depend on what you earn; those of private loans can’t.',
    },
    !!fields.federalStudentLoan && {
      kind: 'choice',
      field: 'repaymentPlan',
      label: 'Repayment Plan',
      options: rePaymentPlanOptions,
    },
    rate_type,
    interest,
    ...education(fields),
  ],
  collections: settlement,
  unknown,
};

/**
 * Questions about facts that the credit report doesn't contain, but that help to find cheaper offers. Some answers lead
 * to more questions.
 */
export const savingsQuestions = (
  group: TradelineRecord['Key'],
  fields: TradelineUserData,
  has_bill = false,
): SavingsQuestion[] => (of[group]?.(fields, has_bill) ?? []).filter((question) => question !== false);

/**
 * Must cover each kind of question, since one that never counts as answered would keep the
 * percentage below 100.
 */
function isAnswered(question: SavingsQuestion, fields: TradelineUserData): boolean {
  if ('field' in question) {
    const answer = fields[question.field];
    // Tests for missing values rather than falsy ones, so false and 0 count as answers.
    return answer !== undefined && answer !== null && answer !== '';
  }
  if (question.kind === 'car') return !!fields.assetLogicalId;
  // One category with a rate is enough, and a rate of 0 counts.
  if (question.kind === 'categories') return categories.some(({ value }) => typeof fields[value] === 'number');
  // A promotional rate counts even while the regular rate is unknown.
  return typeof fields.interestRate === 'number' || !!fields.promotionalRate;
}

/** The percentage of the questions that are answered. */
export function savingPercent(questions: readonly SavingsQuestion[], fields: TradelineUserData): number {
  const answered = questions.filter((question) => isAnswered(question, fields)).length;
  // An empty list gives 100 and avoids dividing by zero. The result can fall after an answer: for
  // collections, a no to settling is 1 of 1, or 100, while a yes adds the amount and makes it 1 of
  // 2, or 50.
  return questions.length ? Math.round((answered / questions.length) * 100) : 100;
}
