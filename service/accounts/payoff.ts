/** How debts are paid off, in whole cents and months. Month 1 is the next one. */

export interface Debt {
  id: string;
  cents: number;
  /** Percent a year. */
  rate: number;
  /** Holds through its last month, in place of `rate`. */
  intro?: { rate: number; months: number };
  /** What is paid each month at least. */
  minimum: number;
}

export interface Payoff {
  /** The month in which each debt is gone, by its id. */
  months: Map<string, number>;
  /** What is paid on each debt in the first month, by its id. */
  first: Map<string, number>;
  last: number;
  interest: number;
}

/** The same payment each month for so many months, before it is rounded. */
export function levelPayment(cents: number, rate: number, months: number): number {
  const monthly = rate / 1_200;
  return monthly ? (cents * monthly) / (1 - (1 + monthly) ** -months) : cents / months;
}

/** The payment that pays a debt off in so many months. */
export const paymentFor = (cents: number, rate: number, months: number): number =>
  Math.ceil(levelPayment(cents, rate, months));

const longest = 360;

/** No smaller payment ends a debt within thirty years: one that doesn't cover the interest would never do. */
export const enough = ({ cents, rate, intro, minimum }: Debt): number =>
  Math.max(minimum, paymentFor(cents, Math.max(rate, intro?.rate ?? 0), longest));

const rateIn = (month: number, { rate, intro }: Debt): number => (intro && month <= intro.months ? intro.rate : rate);

/**
 * Every debt gets its minimum. With a `budget`, which must cover the minimums, the same sum is paid each month until the end,
 * and what is left of it goes to the debt with the highest rate; without one, payments end with their debts.
 */
export function payOff(debts: readonly Debt[], budget = 0): Payoff {
  const open = debts.map((debt) => ({ debt, owed: debt.cents, minimum: enough(debt) }));
  const months = new Map(debts.flatMap(({ id, cents }) => (cents > 0 ? [] : [[id, 0]])));
  const first = new Map<string, number>();
  let interest = 0;
  let month = 0;
  while (months.size < debts.length) {
    month += 1;
    let left = budget;
    const pay = (one: (typeof open)[number], amount: number): void => {
      const paid = Math.max(0, Math.min(one.owed, amount));
      one.owed -= paid;
      if (month === 1) first.set(one.debt.id, (first.get(one.debt.id) ?? 0) + paid);
      left -= paid;
    };
    for (const one of open) {
      const added = Math.round((one.owed * rateIn(month, one.debt)) / 1_200);
      interest += added;
      one.owed += added;
      pay(one, one.minimum);
    }
    const dearest = open.toSorted((a, b) => rateIn(month, b.debt) - rateIn(month, a.debt) || a.owed - b.owed);
    for (const one of dearest) if (left > 0) pay(one, left);
    for (const { debt, owed } of open) if (owed <= 0 && !months.has(debt.id)) months.set(debt.id, month);
  }
  return { months, first, last: month, interest };
}

const highest = 36;

/** The rate at which a payment pays a debt off in so many months; null where no usual one does. */
export function rateOf(cents: number, payment: number, months: number): number | null {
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

/** Lenders ask for the month's interest and a hundredth of what is owed. */
export function cardRateOf(cents: number, payment: number): number | null {
  const rate = Math.round((payment / cents - 0.01) * 12_000) / 10;
  return rate >= 0 && rate <= highest ? rate : null;
}
