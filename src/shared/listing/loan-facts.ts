/*
 * Turns a loan into labelled facts. Each `Row` builds one fact from the record, and `loanRows`
 * chooses by loan type which rows are figures and which are details. The table holds functions, so
 * nothing is formatted until a caller runs them with a loan, and that caller has to expect null
 * from some of them.
 */
import type { LoanRecord, LoanType } from '../../../contract/products.ts';
import { cents, formatTotal } from '../util/money';
import { type Fact, fee, percent, termText } from './facts';

/**
 * Takes dollars, not cents, and returns whole dollars: 10349.6 becomes "$10,350".
 */
const total = (dollars: number): string => formatTotal(cents(dollars));

/** Explains the payment of a loan whose fees are added to the loan amount. */
export const EstPaymentTip = (data: {
  /**
   * Has to include `fees` already, because the text states both numbers without adding them up.
   */
  loan: number;
  fees: number;
  apr: number;
  orig_fee: number;
  months: number;
}): string =>
  [
    'The estimated monthly payment assumes the following values: ',
    ` - ${total(data.loan)} Loan Balance (includes ${total(data.fees)} in fees) `,
    ` - ${data.apr}% APR `,
    ` - ${data.orig_fee}% Origination Fee `,
    ` - ${data.months}-Month Loan Term`,
  ].join('<br>');

/**
 * A tip can contain `<br>`, as the one from `EstPaymentTip` does, so the line breaks need a place
 * that renders HTML.
 */
const tips = {
  payment: 'What you pay each month for the loan: interest, and a part of what you owe.',
  interest_only: 'While you can take out money, only the interest is due. Later, you pay back the loan, too.',
  apr: 'The annual percentage rate is what the loan costs in a year, with the lender’s fees. Compare loans by it.',
  rate: 'What the lender charges in a year for lending the money, without any fees.',
  fees: 'These are the fees that are paid to the lender upfront when taking out a loan. It also includes any fees charged for discount points or origination points.<br><br>Lender Fees are also often referred to as "Fees in APR."',
};

/**
 * Null means that the loan has no such value, as opposed to a value of zero.
 */
type Row = (loan: LoanRecord) => Fact | null;

const apr: Row = (loan) => ({ label: 'APR', value: percent(loan.apr), tip: tips.apr });
/**
 * The label is the same for all loans, but the tip isn't: payments for a line of credit are
 * explained as interest only at first.
 */
const payment: Row = ({ monthlyPayment, pdtType }) => ({
  label: 'Monthly Payment',
  value: total(monthlyPayment),
  tip: pdtType === 'Home Equity Line of Credit' ? tips.interest_only : tips.payment,
});
const lender_fees: Row = (loan) => ({ label: 'Lender Fees', value: fee(loan.new_fee), tip: tips.fees });
const rate: Row = (loan) => ({
  label: 'Interest Rate',
  value: `${percent(loan.rate)}, ${loan.apr_details.toLowerCase()}`,
  tip: tips.rate,
});
const amount: Row = (loan) => ({ label: 'Loan Amount', value: total(loan.loan_amt) });
/**
 * Only null omits the fact. A down payment of 0 still shows as an amount.
 */
const down_payment: Row = ({ down_payment: dollars }) =>
  dollars === null ? null : { label: 'Down Payment', value: total(dollars) };
const points: Row = (loan) => (loan.points === null ? null : { label: 'Points', value: String(loan.points) });
/**
 * All payments minus the amount borrowed, so `term` has to be in months. With $500 a month, 60
 * months and a loan of $27,000, it is 30,000 - 27,000 = $3,000. No fee field enters the sum.
 */
const interest: Row = ({ monthlyPayment, term, loan_amt }) => ({
  label: 'Total Interest',
  value: total(monthlyPayment * term - loan_amt),
});
const closing: Row = (loan) => ({ label: 'Closing Fees', value: fee(loan.cls_fee) });
const application: Row = (loan) => ({ label: 'Application Fee', value: fee(loan.app_fee) });
const early_closure: Row = (loan) => ({ label: 'Early Closure Fee', value: fee(loan.e_cls_fee) });
/**
 * A period of 0 shows "N/A" as well, not just a missing one.
 */
const early_period: Row = ({ e_cls_period }) => ({
  label: 'Early Closure Period',
  value: e_cls_period ? termText(e_cls_period) : 'N/A',
});
const type: Row = (loan) => ({ label: 'Loan Type', value: loan.pdtType });
const est_apr: Row = (loan) => ({ label: 'Est. APR', value: percent(loan.apr) });
/**
 * The fee is added to the loan for the tip only: a loan of 10,000 with a fee of 350 states a
 * balance of $10,350. A missing origination fee reads as 0%.
 */
const est_payment: Row = ({ monthlyPayment, loan_amt, new_fee: fees, apr: yearly, orig_fee, term: months }) => ({
  label: 'Est. Payment',
  value: total(monthlyPayment),
  tip: EstPaymentTip({ loan: loan_amt + fees, fees, apr: yearly, orig_fee: orig_fee ?? 0, months }),
});
const est_fee: Row = (loan) => ({ label: 'Est. Fee', value: fee(loan.new_fee) });

/**
 * The keys have to match the level names exactly, including upper and lower case. `accepted` shows
 * a level that isn't listed here under its own name.
 */
const level_texts: Record<string, string> = {
  Excellent: 'Excellent Credit',
  Good: 'Good Credit',
  Fair: 'Fair Credit',
  Bad: 'Bad Credit',
  'Limited History': 'Limited History/No Credit',
};
/**
 * Splits the comma-separated levels, trims them and drops empty parts: "Good, Fair," gives "Good"
 * and "Fair". `ngProduct` uses these plain names, while `accepted` replaces them with longer
 * texts.
 */
export const acceptedLevels = ({ minStanding }: Pick<LoanRecord, 'minStanding'>): string[] =>
  minStanding
    .split(',')
    .map((level) => level.trim())
    .filter(Boolean);
const accepted: Row = (loan) => ({
  label: 'Accepted Credit Scores',
  value: acceptedLevels(loan)
    .map((level) => level_texts[level] ?? level)
    .join(', '),
});

/** For each type of loan: the three most important figures, the first one being the main one, and all other details. */
export const loanRows: Record<LoanType, [figures: Row[], details: Row[]]> = {
  Mortgage: [
    [apr, payment, lender_fees],
    [rate, amount, down_payment, points, accepted],
  ],
  'Home Equity Loan': [
    [apr, payment, closing],
    [rate, application, early_closure, early_period, type, accepted],
  ],
  'Home Equity Line of Credit': [
    [apr, payment, closing],
    [rate, application, early_closure, early_period, type, accepted],
  ],
  'Car Loan': [
    [apr, payment, interest],
    [amount, down_payment, accepted],
  ],
  'Personal Loan': [
    [est_apr, est_payment, est_fee],
    [rate, accepted],
  ],
};

/**
 * What the figures apply to, such as "$5,000 Loan • 36 Months". Only personal loans need the term, because others have
 * it in their name.
 */
export const extraname = ({ pdtType, loan_amt, term }: LoanRecord): string =>
  `${total(loan_amt)} Loan${pdtType === 'Personal Loan' ? ` • ${term} Months` : ''}`;
