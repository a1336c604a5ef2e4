/*
 * Translates a stored loan request into values that a form can hold and back again, and checks
 * those values one step at a time. `fieldsOf` fills the form and `requestOf` turns it into a
 * record. `requestErrors` returns a key for each field it checks, with an empty string where
 * nothing is wrong, so look at the values and not at the keys. The phone number may stay empty,
 * and an income of 0 passes because only null counts as missing.
 */
import { loanRange, type LoanRequestRecord } from '../../../contract/offers.ts';
import { numberToCurrency } from '../../shared/util/numbers';
import { isPhoneNumber, phoneDigits, showPhone } from '../../shared/util/phone-number';

/** The values of the form. */
export interface InputFields {
  /**
   * Null means that nothing was entered, which keeps it apart from 0.
   */
  ideal_loan: number | null;
  ideal_mth: number | null;
  borrow_reason: string;
  employment: string;
  income: number | null;
  own_type: string;
  phone: string;
  direct_deposit: string;
}

export const choices = {
  borrow_reason: [
    'Pay off credit cards',
    'Consolidate debt',
    'Improve my home',
    'Buy a car',
    'A large purchase',
    'Medical costs',
    'Something else',
  ],
  employment: ['Employed', 'Self-employed', 'Retired', 'Student', 'Not employed'],
  own_type: ['I own it', 'I own it with a mortgage', 'I rent', 'Something else'],
};

/**
 * Without a request, this gives an empty form. `??` keeps a stored 0, which `||` would turn into
 * null.
 */
export const fieldsOf = (request: LoanRequestRecord = {}): InputFields => ({
  ideal_loan: request.idealAmount ?? null,
  ideal_mth: request.idealMonthlyPayment ?? null,
  borrow_reason: request.reason ?? '',
  employment: request.employment ?? '',
  income: request.annualIncome ?? null,
  own_type: request.ownership ?? '',
  phone: showPhone(request.phoneForPrequal ?? ''),
  direct_deposit: request.directDeposit ?? '',
});

/**
 * Empty numbers become undefined, but a phone without digits becomes null. Unanswered choices stay
 * empty strings.
 */
export const requestOf = (fields: InputFields): LoanRequestRecord => ({
  idealAmount: fields.ideal_loan ?? undefined,
  idealMonthlyPayment: fields.ideal_mth ?? undefined,
  employment: fields.employment,
  annualIncome: fields.income ?? undefined,
  ownership: fields.own_type,
  reason: fields.borrow_reason,
  phoneForPrequal: phoneDigits(fields.phone) || null,
  directDeposit: fields.direct_deposit,
});

const [least, most] = loanRange;
/**
 * Both limits are possible amounts themselves.
 */
const isPossible = (loan: number | null): boolean => loan !== null && loan >= least && loan <= most;

/** What is wrong with the fields of this step. */
export const requestErrors = (step: 1 | 2, fields: InputFields): Partial<Record<keyof InputFields, string>> =>
  step === 1
    ? {
        ideal_loan: isPossible(fields.ideal_loan)
          ? ''
          : `Enter an amount from ${numberToCurrency(least)} to ${numberToCurrency(most)}.`,
        borrow_reason: fields.borrow_reason ? '' : 'Choose what the loan is for.',
      }
    : {
        employment: fields.employment ? '' : 'Choose your employment.',
        income: fields.income === null ? 'Enter your yearly income, before taxes.' : '',
        own_type: fields.own_type ? '' : 'Choose whether you own or rent.',
        phone: fields.phone && !isPhoneNumber(phoneDigits(fields.phone)) ? 'Enter a phone number with 10 digits.' : '',
      };
