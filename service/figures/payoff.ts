/** Calculates how debts are paid off, in whole cents and months. Month 1 is the next one. */

export interface Debt {
  id: string;
  cents: number;
  /** The yearly rate in percent. */
  rate: number;
  /** Applies instead of `rate` for the first `months` months. */
  intro?: { rate: number; months: number };
  /** The smallest monthly payment. */
  minimum: number;
  /** The part of the payments that pays for something else, such as taxes. It goes on once the debt is paid off. */
  aside?: number;
  /** What is due now, if earlier payments are missing. It is paid in the first month, on top of the `budget`. */
  due?: number;
}

export interface Payoff {
  /** The month in which each debt is paid off, by its id. */
  months: Map<string, number>;
  /** What is paid on each debt in the first month, by its id. */
  first: Map<string, number>;
  last: number;
  interest: number;
}

/** The constant monthly payment that pays off a debt in this many months, not rounded. */
export function levelPayment(cents: number, rate: number, months: number): number {
  const monthly = rate / 1_200;
  return monthly ? (cents * monthly) / (1 - (1 + monthly) ** -months) : cents / months;
}

/** The same payment in whole cents, rounded up so that nothing is left in the end. */
export const paymentFor = (cents: number, rate: number, months: number): number =>
  Math.ceil(levelPayment(cents, rate, months));

const longest = 360;

/** The smallest payment that ends a debt within thirty years. Payments below the interest would never end it. */
export const enough = ({ cents, rate, intro, minimum, aside = 0 }: Debt): number =>
  Math.max(minimum, aside + paymentFor(cents, Math.max(rate, intro?.rate ?? 0), longest));

const rateIn = (month: number, { rate, intro }: Debt): number => (intro && month <= intro.months ? intro.rate : rate);

/**
 * Simulates the payments month by month. Every debt gets its minimum. With a `budget`, the same total is paid each
 * month until the end, and what the minimums leave of it goes to the debt with the highest rate. It must cover the
 * minimums. At very high rates, rounded interest takes up the whole payment: the last one then takes whatever is left.
 */
export function payOff(debts: readonly Debt[], budget = 0): Payoff {
  const open = debts.map((debt) => ({ debt, owed: debt.cents, minimum: enough(debt) }));
  const months = new Map(debts.flatMap(({ id, cents }) => (cents > 0 ? [] : [[id, 0]])));
  const first = new Map<string, number>();
  let interest = 0;
  let month = 0;
  while (months.size < debts.length && month < longest) {
    month += 1;
    let left = budget;
    const pay = (loan: (typeof open)[number], amount: number): void => {
      const paid = Math.max(0, Math.min(loan.owed, amount));
      loan.owed -= paid;
      if (month === 1) first.set(loan.debt.id, (first.get(loan.debt.id) ?? 0) + paid);
      left -= paid;
    };
    for (const loan of open) {
      const { aside = 0 } = loan.debt;
      left -= aside;
      if (month === 1 && aside) first.set(loan.debt.id, aside);
      const added = Math.round((loan.owed * rateIn(month, loan.debt)) / 1_200);
      interest += added;
      loan.owed += added;
      const missing = month === 1 ? Math.max(0, (loan.debt.due ?? 0) - loan.minimum) : 0;
      left += missing;
      pay(loan, loan.minimum - aside + missing);
    }
    const dearest = open.toSorted((a, b) => rateIn(month, b.debt) - rateIn(month, a.debt) || a.owed - b.owed);
    for (const loan of dearest) if (left > 0) pay(loan, left);
    for (const { debt, owed } of open)
      if ((owed <= 0 || month === longest) && !months.has(debt.id)) months.set(debt.id, month);
  }
  return { months, first, last: month, interest };
}

const highest = 36;

/** The rate at which this payment pays off a debt in this many months; null if no realistic rate fits. */
export function rateFrom(cents: number, payment: number, months: number): number | null {
  if (months <= 0 || payment < paymentFor(cents, 0, months) || payment > paymentFor(cents, highest, months))
    return null;
  let [low, high] = [0, highest];
  while (high - low > 0.001) {
    const middle = (low + high) / 2;
    if (paymentFor(cents, middle, months) < payment) low = middle;
    else high = middle;
  }
  return Math.round(high * 10) / 10;
}

/** The rate of a card, from its minimum payment: card issuers ask for the month's interest and 1% of the balance. */
export function cardRateOf(cents: number, payment: number): number | null {
  const rate = Math.round((payment / cents - 0.01) * 12_000) / 10;
  return rate >= 0 && rate <= highest ? rate : null;
}
