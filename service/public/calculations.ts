/*
 * Works out what the money calculators show: payments, savings, debt ratios and taxes, as texts,
 * chart numbers and table rows. `calculate` picks a function by the calculator's name; that
 * function does the sums, mainly in whole cents, and formats them at the end. Loans with a fixed
 * term share `loanOutputs`, which passes its repayments to `planOf`, while the savings calculators
 * share `savingYears`. Input without a sensible result goes to `refuse`, and the code behind it
 * relies on `refuse` not returning. No state is kept between calls, but texts with dates depend on
 * the current month.
 */
import type { CalculatorResults, OutputValue, TableCell } from '../../contract/calculators.ts';
import { monthFromNow } from '../core/clock.ts';
import { centsOf, showMoney, wholeDollars as whole } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { counted } from '../core/texts.ts';
import { byYear, growth, interestOf, type Payment, repay } from './loans.ts';
import { levelPayment } from '../figures/payoff.ts';
import { newTerms } from '../seed/home-loan-terms.ts';
import { propertyTaxes } from '../seed/property-taxes.ts';

type Outputs = CalculatorResults['outputs'];
/** The inputs as numbers: dollars and percents as entered, years and months as counts, and 1 for a ticked box. */
type Entered<Names extends string> = Record<Names, number>;

/**
 * The result is still in cents: 12,345 becomes 12,300 and 12,350 becomes 12,400.
 */
const toDollars = (cents: number): number => Math.round(cents / 100) * 100;

/** Rounds the parts of an amount to whole dollars, so that they add up to the rounded amount. */
function wholeParts(parts: readonly number[]): number[] {
  let total = 0;
  return parts.map((part) => {
    // Each part becomes the difference between two rounded running totals, so rounding errors
    // can't pile up. For 10.4, 10.4 and 10.4 the totals round to 10, 21 and 31, which gives 10, 11
    // and 10.
    const before = Math.round(total);
    total += part;
    return Math.round(total) - before;
  });
}

/** A number of months in words: "2 years and 3 months". */
function span(months: number): string {
  const [years, rest] = [Math.floor(months / 12), months % 12];
  // A zero part is left out, but zero months in all still give a count of months instead of an
  // empty text.
  return [...(years ? [counted(years, 'year')] : []), ...(rest || !years ? [counted(rest, 'month')] : [])].join(
    ' and ',
  );
}

/** The number of the month, counted from the year 0. */
export function monthNumber(month: string): number {
  // January counts as 0, so dividing by 12 gives the year back and the remainder gives the month:
  // "2027-03" is 2027 * 12 + 2 = 24326. A text without a month counts as January.
  const [year = 0, number = 1] = month.split('-').map(Number);
  return year * 12 + number - 1;
}
/**
 * A function and not a constant, so that a process that runs for weeks doesn't keep an old month.
 */
const nextMonth = (): number => monthNumber(monthFromNow(1));
/**
 * The date is built and shown in UTC. With a local time zone west of it, the first of a month
 * would show as the month before.
 */
const monthText = (month: number): string =>
  new Date(Date.UTC(Math.floor(month / 12), month % 12)).toLocaleDateString('en-US', {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });

/** The balance at the end of each year, and the whole plan as a table. */
function planOf(cents: number, payments: readonly Payment[], start: number): Outputs {
  const years = byYear(payments, start);
  const rows = years.map(({ year, principal, interest, balance }): TableCell[] => [
    String(year),
    whole(principal),
    whole(interest),
    whole(balance),
  ]);
  // The chart starts with the full amount, placed in the year before the first payment, so it has
  // one point more than the table has rows. `years` and `balances` have to keep the same length.
  return {
    years: [Math.floor(start / 12) - 1, ...years.map(({ year }) => year)],
    balances: [cents, ...years.map(({ balance }) => balance)].map((amount) => amount / 100),
    plan: [['Year', 'Principal', 'Interest', 'Balance'], ...rows],
  };
}

/**
 * Amounts are in cents, but the rate stays in percent a year, as entered.
 */
interface Loan {
  cents: number;
  rate: number;
  months: number;
  /** The amount paid each month in addition to what is due. */
  extra?: number;
  /**
   * A month as `monthNumber` counts it; next month if it is left out.
   */
  start?: number;
}

/** What a loan with a fixed term costs, and what paying more would save. */
function loanOutputs({ cents, rate, months, extra = 0, start = nextMonth() }: Loan): { payment: number } & Outputs {
  // Nobody can pay fractions of a cent, so the plans below are built on the rounded payment.
  const payment = Math.round(levelPayment(cents, rate, months));
  // The plan without the extra amount is the yardstick for what the extra one saves. If `repay`
  // gives no plan, an empty list stands in for it.
  const due = repay(cents, rate, payment, months) ?? [];
  const paid = repay(cents, rate, payment + extra, months) ?? [];
  // Without an extra amount of the member's own, the tip tries one: $50 for payments below $500,
  // and $100 from $500 on.
  const more = extra || (payment < 50_000 ? 50_00 : 100_00);
  const faster = extra ? paid : (repay(cents, rate, payment + more, months) ?? []);
  // Rounded before it is compared with zero, so a gain of less than 50 cents doesn't lead to a
  // tip.
  const saved = toDollars(interestOf(due) - interestOf(faster));
  const sooner = due.length - faster.length;
  // The wording follows `extra`: a fact if the member already pays more, a suggestion otherwise.
  // With neither gain the list is empty, and so are both tip texts.
  const gains = [
    ...(saved > 0 ? [`${extra ? 'saves' : 'would save'} you ${whole(saved)} of interest`] : []),
    ...(sooner > 0 ? [`${extra ? 'ends' : 'would end'} the loan ${span(sooner)} sooner`] : []),
  ];
  // `payment` is a plain number of cents for the callers to calculate with, and they keep it out
  // of what they return. The first payment falls in `start` itself, so the last one falls in
  // `start` plus the count less one: 12 payments from January end in December.
  return {
    payment,
    amount: whole(cents),
    interest: whole(interestOf(paid)),
    cost: whole(cents + interestOf(paid)),
    // The extra amount isn't part of the payment that is shown above this.
    ends: `${extra ? `With ${whole(extra)} extra: ` : ''}${span(paid.length)}, until ${monthText(start + paid.length - 1)}`,
    ...planOf(cents, paid, start),
    tip_headline: gains.length ? 'Pay a little more' : '',
    tip_text: gains.length ? `${extra ? 'Your' : 'An'} extra ${whole(more)} a month ${gains.join(' and ')}.` : '',
  };
}

function mortgage(
  v: Entered<'price' | 'down' | 'rate' | 'term' | 'tax' | 'insurance' | 'dues' | 'extra' | 'start'>,
): Outputs {
  // An equal down payment is refused as well, since nothing would be left to borrow.
  if (v.down >= v.price) refuse('With this down payment you need no mortgage.');
  const cents = centsOf(v.price) - centsOf(v.down);
  const { payment, ...outputs } = loanOutputs({
    cents,
    rate: v.rate,
    months: v.term * 12,
    extra: centsOf(v.extra),
    start: v.start,
  });
  // Tax and insurance are entered per year. Each is rounded to a cent by itself, so that the
  // monthly sum matches the parts shown beside it: $1,000 a year is 8,333 cents a month.
  const [tax, insurance] = [v.tax, v.insurance].map((dollars) => Math.round((dollars * 100) / 12)) as [number, number];
  const dues = centsOf(v.dues);
  return {
    ...outputs,
    monthly: showMoney(payment + tax + insurance + dues),
    loan: payment / 100,
    tax: tax / 100,
    insurance: insurance / 100,
    dues: dues / 100,
  };
}

/**
 * `payment` is in cents a month, and `months` is how long it is due.
 */
type Installments = Record<'payment' | 'months', number>;

/**
 * When the savings have made up for the costs. If the new loan ends first, the whole old payment is saved from then on. If
 * the old one would have ended first, nothing is.
 */
function recovery(costs: number, now: Installments, then: Installments): string {
  const saved = now.payment - then.payment;
  if (saved <= 0) return 'The new payment is not lower than the one you have.';
  // From here on `saved` is above zero, which makes the division by it further down possible.
  if (!costs) return 'From the first month on.';
  const both = Math.min(now.months, then.months);
  // What is left of the costs when the first of the two loans ends. Zero or less means that the
  // lower payment alone has made up for them.
  const rest = costs - saved * both;
  // Costs of $3,000 and a payment that falls from $1,000 to $900 take 30 months. If the new loan
  // ends after 24 months, $600 are still open then, and one whole old payment covers them: 25
  // months.
  const needed = rest > 0 ? both + Math.ceil(rest / now.payment) : Math.ceil(costs / saved);
  // Savings exist only while the old payment would have been due. If the old loan ends first with
  // costs still open, `needed` is above `now.months` and lands here too.
  return needed > now.months
    ? 'That is too little to recover the costs.'
    : `You recover the costs after ${span(needed)}.`;
}

function refinance(v: Entered<'balance' | 'rate' | 'years' | 'new_rate' | 'new_term' | 'costs'>): Outputs {
  const [cents, costs] = [centsOf(v.balance), centsOf(v.costs)];
  // Both loans start from the same balance: the costs are paid separately and not borrowed.
  const now = loanOutputs({ cents, rate: v.rate, months: v.years * 12 });
  const then = loanOutputs({ cents, rate: v.new_rate, months: v.new_term * 12 });
  const saved = now.payment - then.payment;
  // `loanOutputs` gives the interest only as text, so this repeats its plan without an extra
  // amount to get cents that can be compared.
  const interest = (rate: number, years: number): number => {
    const payment = Math.round(levelPayment(cents, rate, years * 12));
    return interestOf(repay(cents, rate, payment, years * 12) ?? []);
  };
  const total_now = interest(v.rate, v.years);
  const total_then = interest(v.new_rate, v.new_term) + costs;
  // True if one of the offered terms that are shorter than the chosen one would cost less than the
  // present loan, with the costs included.
  const has_better = newTerms.some((years) => years < v.new_term && interest(v.new_rate, years) + costs < total_now);
  const better = total_then < total_now;
  const same = total_then === total_now;
  // The difference between the two rounded totals above, so that the member can check it.
  const apart = Math.abs(Math.round(total_now / 100) - Math.round(total_then / 100)) * 100;
  const total = `Over the whole term, you pay ${same ? 'the same' : `${whole(apart)} ${better ? 'less' : 'more'}`}.`;
  // Equal payments or totals set neither of the two flags in their pair. The tip mentions a
  // shorter term only when the new loan costs more and such a term would turn that around.
  return {
    saved: saved >= 0 ? showMoney(saved) : `-${showMoney(-saved)}`,
    after: recovery(
      costs,
      { payment: now.payment, months: v.years * 12 },
      { payment: then.payment, months: v.new_term * 12 },
    ),
    payment_now: showMoney(now.payment),
    payment_then: showMoney(then.payment),
    lower_now: saved < 0,
    lower_then: saved > 0,
    total_now: whole(total_now),
    total_then: whole(total_then),
    less_now: total_now < total_then,
    less_then: better,
    tip_headline: better ? 'It pays off in the long run' : 'Look at the whole time',
    tip_text: !better && !same && has_better ? `${total} A shorter term would change that.` : total,
  };
}

/** The form asks for only one of the two taxes. */
type Affordability = Entered<'income' | 'debts' | 'down' | 'rate' | 'term' | 'state_tax' | 'tax' | 'insurance'>;

/** Lenders usually want housing to take at most 28% of the income, and all debts together at most 36%. */
function affordability(v: Affordability): Outputs {
  // The sums in this function are in dollars, and amounts are multiplied by 100 only where `whole`
  // formats them.
  const monthly = v.income / 12;
  const insurance = v.insurance / 12;
  // With $10,000 a month and debts of $1,000, the limits are $2,800 and $2,600, so $2,600 counts.
  const limit = Math.min(monthly * 0.28, monthly * 0.36 - v.debts);
  // This asks whether the income would be too low even without debts. It has to come first,
  // because the next check puts the blame on the debts.
  if (monthly * 0.28 <= insurance)
    refuse('This income leaves no room for a home loan. Please enter what you earn in a year.');
  if (limit <= insurance) refuse('Your debts leave no room for a home loan yet. Paying them down comes first.');
  // The monthly payment for one borrowed dollar, left unrounded. Multiplied by a loan, it gives
  // the payment for that loan.
  const factor = levelPayment(1, v.rate, v.term * 12);
  // Percent a year becomes a share a month: 100 times 12. The tax that the form didn't ask for has
  // to be 0 here.
  const tax = (v.state_tax + v.tax) / 1_200;
  // Solves limit = factor * (price - down) + insurance + tax * price for the price. With a limit
  // of 2,600, insurance of 100, a factor of 0.006, 50,000 down and a tax of 0.001, that is 2,800 /
  // 0.007 = 400,000.
  const with_loan = (limit - insurance + factor * v.down) / (factor + tax);
  // For somebody who pays in cash, only the taxes and the insurance limit the price.
  const price = with_loan >= v.down ? with_loan : Math.min(v.down, tax ? (limit - insurance) / tax : v.down);
  // Rounded down to a full hundred, because rounding up could exceed the limit.
  const rounded = Math.floor(price / 100) * 100;
  // The rounded price can be below the down payment, and then there is no loan rather than a
  // negative one.
  const loan = Math.max(0, rounded - v.down);
  // The order of the parts matters, as the result below reads them by position.
  const parts = wholeParts([loan * factor, insurance, rounded * tax]);
  return {
    price: whole(rounded * 100),
    monthly: `${whole(parts.reduce((sum, dollars) => sum + dollars, 0) * 100)} a month, with taxes and insurance`,
    loan: parts[0] ?? 0,
    insurance: parts[1] ?? 0,
    tax: parts[2] ?? 0,
    amount: whole(loan * 100),
    tip_headline: 'How we count',
    tip_text:
      'Lenders like a home to take at most 28% of what you earn before taxes, and all your debts together at most 36%. ' +
      `For you that is ${whole(limit * 100)} a month.`,
  };
}

function carLoan(v: Entered<'price' | 'down' | 'rate' | 'months' | 'trade' | 'sales_tax'>): Outputs {
  // The trade-in lowers the price that is taxed, but not below zero; the down payment doesn't
  // lower it.
  const taxed = Math.max(0, centsOf(v.price) - centsOf(v.trade));
  const tax = Math.round((taxed * v.sales_tax) / 100);
  // For a price of $30,000, a trade-in of $5,000, $3,000 down and 6% tax, the tax is $1,500 and
  // the loan $23,500.
  const cents = centsOf(v.price) + tax - centsOf(v.trade) - centsOf(v.down);
  if (cents <= 0) refuse(`With this ${v.trade ? 'trade-in' : 'down payment'} you need no loan.`);
  const { payment, ...outputs } = loanOutputs({ cents, rate: v.rate, months: v.months });
  return { ...outputs, monthly: showMoney(payment), tax: whole(tax) };
}

function personalLoan(v: Entered<'amount' | 'rate' | 'years' | 'fee' | 'extra'>): Outputs {
  const cents = centsOf(v.amount);
  const { payment, ...outputs } = loanOutputs({ cents, rate: v.rate, months: v.years * 12, extra: centsOf(v.extra) });
  // The fee is held back from the money paid out and doesn't change the debt: with a 5% fee on
  // $10,000, the member receives $9,500 but repays the full amount.
  const fee = Math.round((cents * v.fee) / 100);
  return { ...outputs, monthly: showMoney(payment), received: whole(cents - fee) };
}

function studentLoan(v: Entered<'amount' | 'rate' | 'years' | 'extra'>): Outputs {
  const { payment, ...outputs } = loanOutputs({
    cents: centsOf(v.amount),
    rate: v.rate,
    months: v.years * 12,
    extra: centsOf(v.extra),
  });
  return { ...outputs, monthly: showMoney(payment) };
}

function cardPayoff(v: Entered<'balance' | 'payment' | 'rate'>): Outputs {
  const [cents, payment] = [centsOf(v.balance), centsOf(v.payment)];
  // No term is given here, so the number of months is the result and not an input.
  const paid = repay(cents, v.rate, payment);
  if (!paid) {
    // The interest of the first month: $5,000 at 24% costs $100. A payment up to that amount never
    // lowers the debt, while a higher one does, only too slowly.
    const interest = Math.round((cents * v.rate) / 1_200);
    const why =
      payment > interest
        ? 'it takes more than 100 years to pay off this debt.'
        : `this debt doesn't end: the interest alone is ${showMoney(interest)} a month.`;
    refuse(`With ${showMoney(payment)} a month ${why} Try a higher payment.`);
  }
  // The same debt with $50 and with $100 more a month. The first plan also feeds the tip.
  const more = [50_00, 100_00].map((extra) => repay(cents, v.rate, payment + extra) ?? []);
  // The difference between the two rounded amounts in the chart.
  const saved = toDollars(interestOf(paid)) - toDollars(interestOf(more[0] ?? []));
  const sooner = paid.length - (more[0]?.length ?? 0);
  const start = nextMonth();
  return {
    months: span(paid.length),
    ends: `Debt-free in ${monthText(start + paid.length - 1)}`,
    interest: whole(interestOf(paid)),
    cost: whole(cents + interestOf(paid)),
    interest_0: interestOf(paid) / 100,
    interest_50: interestOf(more[0] ?? []) / 100,
    interest_100: interestOf(more[1] ?? []) / 100,
    ...planOf(cents, paid, start),
    tip_headline: saved > 0 ? 'Pay a little more' : '',
    tip_text:
      saved > 0
        ? `Another $50 a month would save you ${whole(saved)}${sooner ? `, and you would be done ${span(sooner)} sooner` : ''}.`
        : '',
  };
}

/**
 * Unlike in `Loan`, the amounts here are in dollars.
 */
interface Transfer {
  balance: number;
  payment: number;
  /** The rate in percent a year, after the months without interest. */
  apr: number;
  /**
   * The months without interest, and the fee in percent of the balance.
   */
  transfers?: readonly [months: number, fee: number];
}

/** The fee and the interest until the balance is paid off, in cents. */
export function transferCost({ balance, payment, apr, transfers: [months, fee] = [0, 0] }: Transfer): number {
  const [cents, paid] = [centsOf(balance), centsOf(payment)];
  const taken = Math.round((cents * fee) / 100);
  // The fee joins the debt at once, and each month without interest takes off a full payment.
  // $3,000 with a 3% fee and $100 a month for 12 months leaves $1,890 to repay with interest. A
  // debt that is gone before then stays at zero.
  const rest = repay(Math.max(0, cents + taken - months * paid), apr, paid);
  // Infinity ranks a debt that never ends behind every finite cost, without a special case for
  // callers that compare.
  return rest ? taken + interestOf(rest) : Infinity;
}

const thisYear = (): number => Number(monthFromNow(0).slice(0, 4));

/** The savings at the end of each year, and how much of them was paid in. */
function savingYears(cents: number, monthly: number, rate: number, years: number): Outputs {
  // One entry more than there are years, since the first one is today. Each balance is worked out
  // from the start instead of from the year before.
  const all = Array.from({ length: years + 1 }, (_, year) => ({
    year: thisYear() + year,
    balance: growth(cents, monthly, rate, year * 12),
    paid: cents + monthly * year * 12,
  }));
  // The chart keeps the entry for today, while the table skips it.
  return {
    years: all.map(({ year }) => year),
    balances: all.map(({ balance }) => balance / 100),
    paid_in: all.map(({ paid }) => paid / 100),
    plan: [
      ['Year', 'Paid in', 'Interest', 'Balance'],
      ...all
        .slice(1)
        .map(({ year, balance, paid }) => [String(year), whole(paid), whole(balance - paid), whole(balance)]),
    ],
  };
}

function savings(v: Entered<'start' | 'monthly' | 'rate' | 'years'>): Outputs {
  const [start, monthly] = [centsOf(v.start), centsOf(v.monthly)];
  const balance = growth(start, monthly, v.rate, v.years * 12);
  const paid = start + monthly * v.years * 12;
  // 60 more months, with the monthly deposits going on.
  const later = growth(start, monthly, v.rate, v.years * 12 + 60);
  return {
    balance: showMoney(balance),
    after: `After ${counted(v.years, 'year')}`,
    paid: whole(paid),
    interest: whole(balance - paid),
    ...savingYears(start, monthly, v.rate, v.years),
    tip_headline: 'Time does the work',
    tip_text: `Five more years would make it ${whole(later)}.`,
  };
}

function savingsGoal(v: Entered<'goal' | 'saved' | 'years' | 'rate'>): Outputs {
  const [goal, saved, months] = [centsOf(v.goal), centsOf(v.saved), v.years * 12];
  // What the present savings will grow to without deposits is taken off the goal. The rest is
  // negative if they outgrow it.
  const missing = goal - growth(saved, 0, v.rate, months);
  // What one cent a month adds up to: at 12% over two months, 2.01. Without interest the formula
  // would divide zero by zero, so the number of months takes its place.
  const growth_of_one = v.rate ? ((1 + v.rate / 1_200) ** months - 1) / (v.rate / 1_200) : months;
  // Rounded up, since rounding down would miss the goal. The tiny amount taken off first keeps a
  // floating-point error, such as 100.0000000001, from adding a whole cent.
  const monthly = Math.max(0, Math.ceil(missing / growth_of_one - 1e-6));
  const balance = growth(saved, monthly, v.rate, months);
  return {
    monthly: showMoney(monthly),
    after: monthly
      ? `Each month, until ${monthText(nextMonth() + months - 1)}`
      : 'What you have grows to your goal on its own.',
    paid: whole(saved + monthly * months),
    interest: whole(balance - saved - monthly * months),
    ...savingYears(saved, monthly, v.rate, v.years),
  };
}

function retirement(
  v: Entered<'age' | 'retire' | 'saved' | 'monthly' | 'rate' | 'later_rate' | 'inflation' | 'until'>,
): Outputs {
  // Both checks keep a span of years above zero: first the time of saving, then the time of
  // spending.
  if (v.retire <= v.age) refuse('The age at which you retire has to be higher than your age now.');
  if (v.until <= v.retire) refuse('Choose a later age until which the money should last.');
  const years = v.retire - v.age;
  const [saved, monthly] = [centsOf(v.saved), centsOf(v.monthly)];
  const balance = growth(saved, monthly, v.rate, years * 12);
  // Takes the price rises out again: at 3% inflation, $103,000 in a year are worth $100,000 today.
  const today = balance / (1 + v.inflation / 100) ** years;
  // The interest that is left after inflation, in percent: 5% with 2% inflation gives about 2.94,
  // not 3.
  const real = ((1 + v.later_rate / 100) / (1 + v.inflation / 100) - 1) * 100;
  // Using up savings evenly is the same sum as repaying a loan, so the loan formula gives the
  // monthly income that empties them at the age `until`.
  const income = levelPayment(today, real, (v.until - v.retire) * 12);
  return {
    balance: whole(balance),
    after: `At ${v.retire}. In today's money that is ${whole(today)}.`,
    income: whole(income),
    paid: whole(saved + monthly * years * 12),
    interest: whole(balance - saved - monthly * years * 12),
    ...savingYears(saved, monthly, v.rate, years),
    tip_headline: 'What it means each month',
    tip_text:
      `From ${v.retire} to ${v.until} you could spend ${whole(income)} a month, in today's money. ` +
      'Social Security and pensions come on top.',
  };
}

function emergencyFund(v: Entered<'expenses' | 'saved' | 'months' | 'monthly'>): Outputs {
  const [goal, saved, monthly] = [centsOf(v.expenses) * v.months, centsOf(v.saved), centsOf(v.monthly)];
  const missing = Math.max(0, goal - saved);
  // Without a monthly amount there is no date to give; the 0 then suppresses the tip.
  const months = monthly ? Math.ceil(missing / monthly) : 0;
  const in_time = months <= 100 * 12;
  // The share is rounded down, so 99.9% shows as 99 and not as done. A goal of zero counts as
  // reached, which also avoids dividing by it.
  return {
    goal: whole(goal),
    missing: missing ? `You still need ${whole(Math.ceil(missing / 100) * 100)}` : 'You have it all',
    share: goal ? Math.min(100, Math.floor((saved / goal) * 100)) : 100,
    tip_headline: missing && months ? (in_time ? `Ready in ${span(months)}` : 'That takes more than a lifetime') : '',
    tip_text:
      missing && months
        ? `With ${whole(monthly)} a month you get there in ${in_time ? monthText(nextMonth() + months - 1) : 'more than 100 years'}.`
        : '',
  };
}

function debtToIncome(v: Entered<'income' | 'housing' | 'loans' | 'cards'>): Outputs {
  const all = v.housing + v.loans + v.cards;
  // Keeps one decimal: $2,000 of $5,500 gives 364 / 10 = 36.4.
  const ratio = Math.round((all / v.income) * 1_000) / 10;
  // The rounded ratio decides, so that the text fits the number shown: 36.04% shows as 36% and
  // still counts as good.
  const [headline, text] =
    ratio <= 36
      ? ['That is a good place to be', 'Most lenders like to see 36% or less.']
      : ratio <= 43
        ? ['Lenders will look closely', 'Most like 36% or less. Many home loans stop at 43%.']
        : [
            'New credit may be hard to get',
            'Many home loans stop at 43%. Start with the debt that has the highest rate.',
          ];
  // `share` stops at 100, while the text of `ratio` can go higher.
  return {
    ratio: `${ratio}%`,
    share: Math.min(100, ratio),
    debts: `${whole(centsOf(all))} of ${whole(centsOf(v.income))} a month`,
    housing: v.housing,
    loans: v.loans,
    cards: v.cards,
    tip_headline: headline,
    tip_text: text,
  };
}

/** `state_tax` is the rate of the chosen state, in percent. */
function propertyTax(v: Entered<'price' | 'state_tax'>): Outputs {
  const taxOf = (rate: number): number => Math.round(centsOf(v.price) * (rate / 100));
  // The average of the country is in the same list as the states, and has to come out before they
  // are ranked.
  const { 'United States': average = 0, ...rates } = propertyTaxes;
  // Highest rate first; `highest` and `lowest` below rely on that and take the first and the last
  // entry.
  const all = Object.entries(rates).sort(([, a], [, b]) => b - a);
  const yearly = taxOf(v.state_tax);
  return {
    yearly: whole(yearly),
    monthly: `${whole(yearly / 12)} a month, at ${v.state_tax}% of the price`,
    here: yearly / 100,
    average: taxOf(average) / 100,
    lowest: taxOf(all.at(-1)?.[1] ?? 0) / 100,
    highest: taxOf(all[0]?.[1] ?? 0) / 100,
    states: [['State', 'Rate'], ...all],
    plan: [['State', 'Rate', 'A year'], ...all.map(([name, rate]) => [name, `${rate}%`, whole(taxOf(rate))])],
    tip_headline: 'Look at the county',
    tip_text:
      'These are averages. Within one state the tax of two counties can differ by half, and many charge less if you live in the home, are older or are a veteran.',
  };
}

/** The function behind each calculator, by the calculator's name. */
const calculations = {
  mortgage,
  refinance,
  'home-affordability': affordability,
  'property-tax': propertyTax,
  'car-loan': carLoan,
  'personal-loan': personalLoan,
  'student-loan': studentLoan,
  'credit-card-payoff': cardPayoff,
  'debt-to-income': debtToIncome,
  savings,
  'savings-goal': savingsGoal,
  'emergency-fund': emergencyFund,
  retirement,
};
export type CalculatorName = keyof typeof calculations;

/**
 * The signature ties the input to the named calculator for callers. Inside, the compiler can't
 * follow that link, hence the cast; the values themselves aren't checked here.
 */
export const calculate = <N extends CalculatorName>(
  name: N,
  entered: Parameters<(typeof calculations)[N]>[0],
): Record<string, OutputValue> => calculations[name](entered as never);
