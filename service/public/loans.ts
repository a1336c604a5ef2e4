/** Calculates how a loan is repaid, month by month and in whole cents, as lenders do. */

export interface Payment {
  interest: number;
  principal: number;
  /** What is still owed after this payment. */
  balance: number;
}

const longest = 1_200;

/**
 * The payments of a loan. With a term, the last payment takes whatever is left. Without one, the result is null if the
 * payment is too small to ever pay off the debt.
 */
export function repay(cents: number, rate: number, payment: number, term?: number): Payment[] | null {
  const payments: Payment[] = [];
  let balance = cents;
  while (balance > 0) {
    const interest = Math.round((balance * rate) / 1_200);
    const is_last = payments.length + 1 === term;
    if (!is_last && ((!term && payment <= interest) || payments.length === longest)) return null;
    const principal = is_last ? balance : Math.min(balance, payment - interest);
    balance -= principal;
    payments.push({ interest, principal, balance });
  }
  return payments;
}

export const interestOf = (payments: readonly Payment[]): number =>
  payments.reduce((sum, { interest }) => sum + interest, 0);

export interface Year extends Payment {
  year: number;
}

/** The payments by calendar year. Months are counted from the year 0: December 2026 is 2026 * 12 + 11. */
export function byYear(payments: readonly Payment[], start: number): Year[] {
  const years: Year[] = [];
  payments.forEach(({ interest, principal, balance }, i) => {
    const year = Math.floor((start + i) / 12);
    const same = years.at(-1);
    if (same?.year !== year) years.push({ year, interest, principal, balance });
    else Object.assign(same, { interest: same.interest + interest, principal: same.principal + principal, balance });
  });
  return years;
}

/** What savings grow to with a payment at the end of each month. */
export function growth(cents: number, monthly: number, rate: number, months: number): number {
  const factor = (1 + rate / 1_200) ** months;
  return Math.round(cents * factor + (rate ? (monthly * (factor - 1)) / (rate / 1_200) : monthly * months));
}
