/*
 * Turns a deposit product record into labelled facts, split into main figures and further details.
 * A row function takes one record and returns a label with formatted text, or null when the record
 * has nothing to show for it, so whoever runs the rows has to expect nulls. The table at the end
 * picks the rows by account type, which is where an account type gains or loses a fact.
 */
import type { ProductRecord } from '../../../contract/products.ts';
import { cents, formatTotal } from '../util/money';
import { type Fact, fee, percent, termText } from './facts';

const tips = {
  signature:
    'Some cards will charge a fee whenever you use them to buy something that requires a signature on the receipt and does NOT require your card’s PIN.<br><br>Signature-based transactions are by far the most popular type of transaction.',
  atm: 'What the bank charges when you take out cash at another bank’s ATM. The owner of the ATM may charge a fee of its own.',
};

type Row = (product: ProductRecord) => Fact | null;

const apy: Row = (product) => (product.apy === null ? null : { label: 'APY', value: percent(product.apy) });
/**
 * The label contains the term, so products with different terms would never share a row when
 * compared. The compared pair moves the term into the value: a 6-month and a 12-month CD with the
 * same balance then meet under one label. A null term counts as 12 months, and earnings of 0 still
 * give a row.
 */
const earnings: Row = ({ earnings: dollars, term, balance }) => {
  if (dollars === null) return null;
  const [value, time, deposit] = [formatTotal(cents(dollars)), termText(term ?? 12), formatTotal(cents(balance))];
  return {
    label: `Earns in ${time} on ${deposit}`,
    value,
    compared: [`Earns on ${deposit}`, `${value} in ${time}`],
  };
};
/**
 * The waiving balance is mentioned only while due_fee is 0 or null. Otherwise the due amount
 * shows.
 */
const monthly_fee: Row = ({ due_fee, min_balance_to_avoid_monthly_fee: free_from }) => ({
  label: 'Monthly Fee',
  value: free_from !== null && !due_fee ? `None with a ${formatTotal(cents(free_from))} balance` : fee(due_fee),
});
const to_open: Row = (product) => ({ label: 'Minimum to Open', value: formatTotal(cents(product.min_to_open)) });
const atm_fee: Row = (product) => ({ label: 'ATM Fee', value: fee(product.atmFee), tip: tips.atm });
const signature_fee: Row = (product) => ({
  label: 'Signature Fee',
  value: fee(product.sigTxnFee),
  tip: tips.signature,
});
const avoids_fee: Row = ({ monthly_fee: dollars, min_balance_to_avoid_monthly_fee: balance }) =>
  dollars && balance !== null
    ? { label: 'Minimum balance to avoid monthly fee', value: formatTotal(cents(balance)) }
    : null;
/**
 * Null leaves the row out, whereas 0 is a known fee and reads "None".
 */
const foreign_fee: Row = (product) =>
  product.foreign_fee === null
    ? null
    : { label: 'Foreign Transaction Fee', value: product.foreign_fee ? `${product.foreign_fee}%` : 'None' };

/**
 * For each type of account: the three most important figures, the first one being the main one, and all other details.
 */
export const depositRows: Record<ProductRecord['pdtType'], [figures: Row[], details: Row[]]> = {
  Savings: [
    [apy, earnings, monthly_fee],
    [to_open, avoids_fee],
  ],
  'Money Market': [
    [apy, earnings, monthly_fee],
    [to_open, avoids_fee],
  ],
  CD: [[apy, earnings, to_open], []],
  Checking: [
    [monthly_fee, atm_fee, apy],
    [to_open, avoids_fee, foreign_fee],
  ],
  'Prepaid Card': [
    [monthly_fee, signature_fee, atm_fee],
    [to_open, foreign_fee],
  ],
};
