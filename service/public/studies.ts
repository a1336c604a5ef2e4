/*
 * Builds the studies and the card reviews as seed articles, once, when the module loads. The
 * studies start from constants in cents: payOff, repay and grown turn them into interest, table
 * rows and savings, and bar, showMoney and wholeDollars prepare those for display. Sentences with
 * calculated figures read the same arrays as the charts, so they agree. The reviews fill their
 * tabs with facts from the card's record instead.
 */
import type { EduChart, EduTable } from '../../contract/education.ts';
import type { CardRecord } from '../../contract/cards.ts';
import { cardById, cardRecord } from '../offers/cards.ts';
import { showMoney, wholeDollars } from '../core/cents.ts';
import { levelPayment, payOff } from '../figures/payoff.ts';
import type { SeedArticle } from '../seed/education-article.ts';
import { propertyTaxes } from '../seed/property-taxes.ts';
import { interestOf, repay } from './loans.ts';

/** What a monthly payment grows to, in cents. */
function grown(payment: number, rate: number, months: number): number {
  // The rate is in percent a year and must not be 0, which would divide zero by zero. Payments
  // come at the end of each month: two of 10,000 cents at 12% grow to 10,000 * 0.0201 / 0.01 =
  // 20,100, as the first earns interest for a month and the last none.
  const monthly = rate / 1200;
  return Math.round((payment * ((1 + monthly) ** months - 1)) / monthly);
}

/**
 * The value is in dollars, so 12,345 cents become 123; rawValue is the text for the same amount.
 */
const bar = (label: string, cents: number): EduChart['chartData'][number] => ({
  label,
  value: Math.round(cents / 100),
  rawValue: wholeDollars(cents),
});

/**
 * In cents. The order matters: the first two are the $100 and $150 of the text, and the chart
 * pairs each payment with the interest at the same index.
 */
const payments = [10_000, 15_000, 20_000, 25_000, 30_000];
/**
 * The first month costs 500,000 * 20 / 1200 = 8,333 cents. A payment has to be above that, or the
 * debt wouldn't shrink; 10,000 leaves 1,667, the $17 of the text.
 */
const interest = payments.map((minimum) => payOff([{ id: 'card', cents: 500_000, rate: 20, minimum }]).interest);
const [slowest = 0, second = 0] = interest;

const loan = 1_000_000;
/**
 * Eleven rates with two terms each give 22 rows, already in the order of the column that the table
 * marks with sorted_by.
 */
const loans = [4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24].flatMap((rate) =>
  [36, 60].map((months) => {
    // Rounded first, so that the repayment and the cell in the table use the same payment in whole
    // cents.
    const payment = Math.round(levelPayment(loan, rate, months));
    const paid = repay(loan, rate, payment, months) ?? [];
    return [`${rate}%`, String(months), showMoney(payment), wholeDollars(interestOf(paid))];
  }),
);
const table: EduTable = {
  id: 'loans',
  list: {
    headers: [{ text: 'Rate', sorted_by: true }, { text: 'Months' }, { text: 'A month' }, { text: 'Interest' }],
    rows: loans,
  },
  index: 0,
  download: true,
};

const ages = [25, 35, 45, 55];
/**
 * The months left until 65 are 480, 360, 240 and 120. Beginning at 25 puts in 120 * $200 = $24,000
 * more than at 35, but ends with about $305,000 instead of $166,000.
 */
const savings = ages.map((age) => grown(20_000, 5, (65 - age) * 12));
const [at25 = 0, at35 = 0] = savings;

/**
 * The comparison is strict, so the first of two equal rates stays. Without a start value, reduce
 * throws on an empty list.
 */
const dearest = Object.entries(propertyTaxes).reduce((a, b) => (b[1] > a[1] ? b : a));

/**
 * Figures written out in the prose, such as $83 or $24,000, don't follow the constants above and
 * have to be rewritten with them. The ids in the markup must equal those of the chart, table or
 * map in the same article.
 */
export const studies: SeedArticle[] = [
  {
    slug: 'fifty-dollars-more',
    kind: 'studies',
    title: 'What $50 more a month does to a card balance',
    sub_title: `On $5,000 it saves ${wholeDollars(slowest - second)} of interest.`,
    author: 'Tilda Brock',
    checker: 'Wilhelmina Park',
    day: '2026-12-17',
    parts: [
      [
        'The result',
        `<p>We let a debt of $5,000 at 20% run until it was paid, with the same payment each month and nothing new bought. With $100 a month it costs ${wholeDollars(slowest)} in interest. With $150 it is ${wholeDollars(second)}.</p><div data-h-chart-id="extra-payment"></div>`,
      ],
      [
        'Why the first $50 matters most',
        '<p>In the first month the interest alone is $83. Of a payment of $100, only $17 goes to the debt. Of $150 it is $67, four times as much.</p>',
      ],
      [
        'How we worked it out',
        '<p>Interest is a twelfth of the yearly rate each month, on what is still owed, rounded to the cent.</p>',
      ],
    ],
    charts: [
      {
        chartId: 'extra-payment',
        title: 'Interest until the debt is paid',
        chartData: payments.map((payment, i) => bar(`${wholeDollars(payment)} a month`, interest[i] ?? 0)),
        hasToolTip: true,
        tooltipLabel: 'Interest',
      },
    ],
  },
  {
    slug: 'loan-costs-by-rate',
    kind: 'studies',
    title: 'What a loan of $10,000 costs, from 4% to 24%',
    sub_title: 'The rate matters, and so does how long you take.',
    author: 'Samuel Okonjo',
    day: '2026-11-18',
    parts: [
      [
        'All rates',
        '<p>Look for the rate that you were offered. The longer loan always looks cheaper by the month, and always costs more.</p><div data-ts-id="loans"></div>',
      ],
      [
        'How we worked it out',
        '<p>Equal payments at the end of each month, without fees. Ask for the APR, which has the fees in it, and use that as your rate.</p>',
      ],
    ],
    tables: [table],
  },
  {
    slug: 'property-taxes-by-state',
    kind: 'studies',
    title: 'What owning a home costs in taxes, state by state',
    sub_title: `The highest are in ${dearest[0]}: ${dearest[1]}% of the price each year.`,
    author: 'Tilda Brock',
    checker: 'Leland Oakes',
    day: '2026-10-29',
    parts: [
      [
        'The map',
        '<p>The tax comes on top of your mortgage, and doesn’t end with it. Add it before you decide what you can afford.</p><div data-map-id="property-taxes"></div>',
      ],
      [
        'How we worked it out',
        '<p>We divided what owners pay in a year by what their homes would sell for. Within a state, towns differ a lot.</p>',
      ],
    ],
    maps: [
      {
        mapId: 'property-taxes',
        title: 'Property tax in a year, in percent of the price',
        table: [['State', 'Tax'], ...Object.entries(propertyTaxes).filter(([name]) => name !== 'United States')],
      },
    ],
  },
  {
    slug: 'cost-of-waiting',
    kind: 'studies',
    title: 'What waiting ten years costs a saver',
    sub_title: `Beginning at 35 rather than at 25: ${wholeDollars(at25 - at35)}.`,
    author: 'Tilda Brock',
    day: '2026-10-15',
    parts: [
      [
        'The result',
        `<p>$200 a month at 5% a year, until 65. If you begin at 25, you put in $24,000 more than if you begin at 35, and have ${wholeDollars(at25 - at35)} more in the end.</p><div data-h-chart-id="waiting"></div>`,
      ],
      [
        'What it doesn’t say',
        '<p>Nobody knows what the next 40 years bring. No investment pays 5% each year, and prices rise too. The order of the bars stays the same.</p>',
      ],
    ],
    charts: [
      {
        chartId: 'waiting',
        title: 'Savings at 65',
        chartData: ages.map((age, i) => bar(`Begun at ${age}`, savings[i] ?? 0)),
      },
    ],
  },
];

/** A fact about a card, taken from its offer so that both always agree. */
function fact(id: string, key: 'rew_earn_rt' | 'bt_intro_apr' | 'regular_apr' | 'annual_fee'): string {
  const seed = cardById(id);
  const record: Partial<CardRecord> = seed ? cardRecord(seed) : {};
  // With || an empty text falls back too, not just a missing one, so that no sentence is left with
  // a gap.
  return record[key] || (key === 'annual_fee' ? 'None' : '—');
}

/**
 * The name ties a link to its pane: rates becomes both the address #rates and a class, so it must
 * be one word. Index 0 is falsy, which is why the first pane begins as selected.
 */
const tabs = (panes: [name: string, label: string, text: string][]): string =>
  `<div class="cc-section"><div class="main-content"><div class="top-nav"><div class="nav-content">${panes
    .map(([name, label], i) => `<a href="#${name}"${i ? '' : ' class="selected"'}>${label}</a>`)
    .join('')}</div></div>${panes
    .map(([name, , text], i) => `<div class="content ${name}${i ? '' : ' selected'}"><p>${text}</p></div>`)
    .join('')}</div></div>`;

const disclosure = 'Terms are those of the day on which we wrote this. The bank’s own terms decide.';

/**
 * Facts are read from the cards, but sums in the prose are fixed. For the travel card, $95 / 2% =
 * $4,750, and $95 / (2% - 1.5%) = $19,000, which is in the title too. A new fee or rate needs new
 * sentences.
 */
export const reviews: SeedArticle[] = [
  {
    slug: 'juniper-everyday-card-review',
    kind: 'reviews',
    title: 'Juniper Everyday Card: good without any thought',
    sub_title: 'One rate of cash back on everything, and no annual fee.',
    author: 'Edith Marlowe',
    day: '2026-12-11',
    review: {
      card: '302',
      pros: ['No annual fee', 'The same cash back everywhere', 'No interest on transfers in the first year'],
      cons: ['Others give more on groceries', 'A high rate once the first year is over'],
    },
    disclosure,
    parts: [
      [
        'What it costs and brings',
        tabs([
          ['rewards', 'Rewards', `${fact('302', 'rew_earn_rt')}, on everything, without a limit.`],
          ['rates', 'Rates', `Transfers: ${fact('302', 'bt_intro_apr')}. After that ${fact('302', 'regular_apr')}.`],
          ['fees', 'Fees', `Annual fee: ${fact('302', 'annual_fee')}.`],
        ]),
      ],
      [
        'Who it is for',
        '<p>For people who want one card, and pay it in full each month. If you carry a balance, you pay far more in interest than the card gives back.</p>',
      ],
    ],
  },
  {
    slug: 'fieldstone-travel-card-review',
    kind: 'reviews',
    title: 'Fieldstone Travel Card: for people who spend $19,000 a year',
    sub_title: 'Below that, a card without a fee gives you more.',
    author: 'Edith Marlowe',
    day: '2026-11-25',
    review: {
      card: '303',
      pros: ['Two miles for each dollar', 'A low rate on transfers for a year'],
      cons: ['An annual fee, from the first year', 'Miles are worth little outside of travel'],
    },
    disclosure,
    parts: [
      [
        'What it costs and brings',
        tabs([
          ['rewards', 'Rewards', `${fact('303', 'rew_earn_rt')}, on everything.`],
          ['rates', 'Rates', `Transfers: ${fact('303', 'bt_intro_apr')}. After that ${fact('303', 'regular_apr')}.`],
          ['fees', 'Fees', `Annual fee: ${fact('303', 'annual_fee')}.`],
        ]),
      ],
      [
        'When the fee pays',
        '<p>With a mile worth one cent, two miles a dollar are 2%. It takes $4,750 of spending to earn $95. And a free card with 1.5% would have earned you $71 in the meantime, so this one only pays off from $19,000 a year.</p>',
      ],
    ],
  },
];
