import { type CreditCode, creditCodes, type LoanPageKind, type LoanRecord } from '../../contract/products.ts';
import { type Listed, offeredBy } from './offered-by.ts';

type Figures = 'loan_amt' | 'down_payment' | 'rate' | 'apr' | 'monthlyPayment' | 'new_fee';
type Ratings = 'rating' | 'reviews';

export interface LoanSeed extends Listed {
  page: LoanPageKind;
  /** The offer without the ratings, and without the figures that depend on the requested amount. */
  offer: Omit<LoanRecord, Figures | Ratings>;
  /** The smallest and the largest loan. */
  amounts: [number, number];
  /** The rate for the best credit, and how much each lower level adds. */
  rate: number;
  step: number;
  credit: readonly CreditCode[];
  /** The lender's fee in dollars, which is the same for every amount. */
  fee: number;
  /** Fees are added to the loan instead of being paid at the start. */
  fees_added: boolean;
  /** Only the interest is due each month. */
  interest_only: boolean;
  /** "p" to buy something new, "u" to buy something used, "r" to replace another loan. Only for houses and cars. */
  use?: 'p' | 'u' | 'r';
  /** The code of this kind of loan in the filters. */
  kind: string;
  /** The smallest down payment in percent of the price; null if nothing is bought. */
  min_down: number | null;
  min_income: number;
  /** Purposes for which the lender gives no loan. */
  not_for: readonly string[];
  partners: readonly string[];
  pre_approval: boolean;
}

type Own = Pick<LoanSeed, 'page' | 'amounts' | 'rate' | 'step' | 'kind'> &
  Partial<Omit<LoanSeed, 'offer' | 'credit'>> & {
    bank: string;
    /** The codes of the credit levels that the lender accepts. */
    takes: string;
    sponsored?: 'Y' | 'N';
    offer: Pick<LoanSeed['offer'], 'name' | 'pdtType' | 'term' | 'description' | 'disclosure'> &
      Partial<LoanSeed['offer']>;
  };

const codes = Object.keys(creditCodes) as CreditCode[];
const list: LoanSeed[] = [];

function add({ bank, takes, sponsored, offer, ...own }: Own): void {
  const credit = codes.filter((code) => takes.includes(code));
  const common = offeredBy(bank, { id: 6101 + list.length, need: own.page, sponsored });
  list.push({
    ...common,
    fee: 0,
    fees_added: false,
    interest_only: false,
    min_down: null,
    min_income: 0,
    not_for: [],
    partners: [],
    pre_approval: false,
    ...own,
    credit,
    offer: {
      ...common.offer,
      purpose: '',
      apr_details: 'Fixed',
      points: null,
      orig_fee: null,
      app_fee: null,
      cls_fee: null,
      e_cls_fee: null,
      e_cls_period: null,
      minStanding: credit.map((code) => creditCodes[code]).join(', '),
      ...offer,
    },
  });
}

const house = 'The payment doesn’t include property taxes or homeowners insurance.';
const mortgage_kinds = [
  { kind: '30f', name: '30-Year Fixed', term: 360, text: 'The rate and the payment stay the same for 30 years.' },
  { kind: '15f', name: '15-Year Fixed', term: 180, text: 'Higher payments, and the house is yours in half the time.' },
  { kind: '7a', name: '7/1 ARM', term: 360, text: 'The rate is fixed for seven years. Then it can change each year.' },
  { kind: '5a', name: '5/1 ARM', term: 360, text: 'The rate is fixed for five years. Then it can change each year.' },
];
// Lender, credit, smallest down payment in percent, points, fees, and then the rate for each kind.
// prettier-ignore
const mortgages: [string, string, number, number, number, (number | null)[]][] = [
  ['Beacon Home Lending', 'ex gd fr', 3, 0.5, 995, [5.95, 5.3, 5.7, 5.6]],
  ['Harbor Bank', 'ex gd fr', 5, 0, 1_250, [6.1, 5.45, 5.85, 5.75]],
  ['Threshold Mortgage', 'ex gd fr bd', 0, 1, 850, [5.85, 5.25, null, 5.55]],
  ['Clearwater Credit Union', 'ex gd fr', 5, 0, 600, [6, 5.35, 5.8, null]],
  ['Slate & Gable Home Loans', 'ex gd', 20, 0.25, 1_495, [5.9, 5.2, 5.55, 5.45]],
  ['Bayline Savings', 'ex gd', 10, 0, 900, [6.05, 5.4, 5.75, 5.65]],
  ['Fieldstone Bank', 'ex gd fr', 10, 0, 1_100, [6.3, 5.65, null, null]],
  ['Old Mill Savings Bank', 'ex gd fr nc', 15, 0, 450, [6.35, 5.6, null, null]],
  ['Summit Bank', 'ex gd', 20, 0.75, 1_350, [5.8, 5.15, 5.5, 5.4]],
];
for (const [use, purpose, more] of [
  ['p', 'Purchase', 0],
  ['r', 'Refinance', 0.1],
] as const)
  for (const [bank, takes, min_down, points, fee, rates] of mortgages)
    for (const [i, { kind, name, term, text }] of mortgage_kinds.entries()) {
      const rate = rates[i];
      if (!rate) continue;
      add({
        page: 'mrtg-rates',
        bank,
        takes,
        sponsored: bank === 'Beacon Home Lending' ? 'Y' : 'N',
        use,
        kind,
        rate: rate + more,
        step: 0.2,
        amounts: [50_000, bank.startsWith('Slate') || bank === 'Summit Bank' ? 3_000_000 : 806_500],
        min_down: use === 'p' ? min_down : null,
        fee,
        offer: {
          name,
          pdtType: 'Mortgage',
          purpose,
          term,
          points,
          apr_details: kind.endsWith('f') ? 'Fixed' : 'Variable',
          description: [
            text,
            ...(use === 'p' && min_down < 10
              ? [min_down ? `You can buy with ${min_down}% of the price.` : 'Veterans can buy without a down payment.']
              : []),
          ],
          disclosure: house,
        },
      });
    }

// Lender, credit, rate for a new car, smallest and largest loan, smallest down payment in percent, months.
// prettier-ignore
const cars: [string, string, number, [number, number], number, number[]][] = [
  ['Lakeside Credit Union', 'ex gd fr nc', 4.9, [3_000, 75_000], 0, [36, 48, 60, 72]],
  ['Clearwater Credit Union', 'ex gd fr', 5.1, [5_000, 100_000], 0, [36, 48, 60]],
  ['Prairie Light Credit Union', 'ex gd fr nc', 5.25, [2_500, 60_000], 5, [48, 60]],
  ['Sentry Post Credit Union', 'ex gd fr bd', 4.75, [1_000, 80_000], 0, [36, 60, 72]],
  ['Harbor Bank', 'ex gd', 5.6, [7_500, 100_000], 10, [48, 60, 72]],
  ['Juniper Bank', 'ex gd fr', 5.35, [5_000, 100_000], 5, [36, 48, 60, 72]],
  ['Summit Bank', 'ex gd', 5.5, [10_000, 150_000], 20, [36, 60]],
  ['Copperfield Trust', 'ex gd fr bd', 7.9, [4_000, 50_000], 10, [48, 72]],
];
for (const [use, purpose, more] of [
  ['p', 'New Car', 0],
  ['u', 'Used Car', 0.75],
  ['r', 'Refinance', 0.4],
] as const)
  for (const [bank, takes, rate, amounts, min_down, terms] of cars)
    for (const term of terms)
      add({
        page: 'car-loans',
        bank,
        takes,
        sponsored: bank === 'Juniper Bank' ? 'Y' : 'N',
        use,
        kind: purpose,
        // The longer the term, the less the car is worth when the loan ends. So long terms cost more.
        rate: rate + more + (term > 60 ? 0.5 : 0),
        step: 1.1,
        amounts,
        min_down: use === 'r' ? null : min_down,
        offer: {
          name: `${term}-Month ${purpose} Loan`,
          pdtType: 'Car Loan',
          purpose,
          term,
          description: [
            use === 'r' ? 'The new lender pays the old one.' : 'You know your rate before you choose the car.',
            'Paying it back early costs nothing.',
          ],
          disclosure: '',
        },
      });

// Lender, credit, rates of a loan and of a line of credit, fees for the application and for closing, fee for ending it
// early, and the months during which that applies.
// prettier-ignore
const equity: [string, string, number | null, number | null, number, number, number, number][] = [
  ['Bayline Savings', 'ex gd', 7.4, 7.75, 0, 0, 350, 36],
  ['Harbor Bank', 'ex gd fr', 7.6, 8.1, 0, 450, 0, 0],
  ['Clearwater Credit Union', 'ex gd fr', 7.2, 7.5, 0, 295, 250, 24],
  ['Slate & Gable Home Loans', 'ex gd', 7.1, 7.35, 125, 600, 0, 0],
  ['Fieldstone Bank', 'ex gd fr', 7.9, null, 75, 500, 0, 0],
  ['Old Mill Savings Bank', 'ex gd fr nc', 8.1, 8.4, 0, 200, 200, 13],
  ['Summit Bank', 'ex gd', 7.25, 7.6, 0, 0, 500, 36],
  ['Fenwick Bank', 'ex', null, 7.2, 95, 0, 450, 30],
  ['Beacon Home Lending', 'ex gd fr bd', 7.8, null, 0, 750, 0, 0],
];
for (const [bank, takes, loan, line, app_fee, cls_fee, e_cls_fee, e_cls_period] of equity)
  for (const [kind, rate] of [
    ['hl', loan],
    ['he', line],
  ] as const) {
    if (!rate) continue;
    const is_line = kind === 'he';
    add({
      page: 'heloc',
      bank,
      takes,
      sponsored: bank === 'Bayline Savings' ? 'Y' : 'N',
      kind,
      rate,
      step: 0.5,
      amounts: [10_000, 500_000],
      interest_only: is_line,
      offer: {
        name: is_line ? 'Home Equity Line of Credit' : '15-Year Home Equity Loan',
        pdtType: is_line ? 'Home Equity Line of Credit' : 'Home Equity Loan',
        term: is_line ? 120 : 180,
        apr_details: is_line ? 'Variable' : 'Fixed',
        app_fee,
        cls_fee,
        e_cls_fee,
        e_cls_period: e_cls_period || null,
        description: is_line
          ? ['Take out what you need, when you need it, for ten years.', 'The rate can change each month.']
          : ['The whole amount at once, at a rate that stays.'],
        disclosure: 'Your home secures this loan: if you don’t pay, you can lose it.',
      },
    });
  }

// Lender, name, credit, rate, smallest and largest loan, fee in percent, months, yearly income, excluded purposes, who
// else can apply.
// prettier-ignore
const personal: [string, string, string, number, [number, number], number, number[], number, string[], string[], boolean][] = [
  ['Juniper Bank', 'Juniper Personal Loan', 'ex gd fr', 7.9, [2_000, 50_000], 0, [36, 60], 25_000, ['Business'], ['joint'], true],
  ['Larkspur Online Bank', 'Lark Flex Loan', 'ex gd fr bd', 8.75, [1_000, 40_000], 3, [24, 36, 60], 15_000, [], ['cosigner'], true],
  ['Harbor Bank', 'Harbor Personal Loan', 'ex gd', 9.25, [3_000, 35_000], 0, [24, 48], 30_000, ['Business', 'Moving'], ['cosigner', 'joint'], false],
  ['Clearwater Credit Union', 'Signature Loan', 'ex gd fr nc', 8.4, [500, 25_000], 0, [12, 36, 48], 0, ['Business'], ['cosigner', 'joint'], false],
  ['Sentry Post Credit Union', 'Sentry Ready Loan', 'ex gd fr bd nc', 8.9, [250, 30_000], 0, [12, 24, 36, 60], 0, [], ['cosigner', 'joint'], true],
  ['Prairie Light Credit Union', 'First Step Loan', 'gd fr bd nc', 10.5, [500, 5_000], 0, [12, 24], 0, ['Business', 'Home Improvement'], ['cosigner'], false],
  ['Summit Bank', 'Summit Select Loan', 'ex gd', 7.5, [15_000, 100_000], 1.5, [36, 60, 72], 60_000, [], ['joint'], true],
  ['Bayline Savings', 'Bayline Fresh Start Loan', 'ex gd fr bd', 9.9, [5_000, 35_000], 4, [36, 60], 20_000, ['Business', 'Wedding'], [], true],
  ['Copperfield Trust', 'Copper Personal Loan', 'ex gd fr bd', 12.5, [2_500, 20_000], 5, [24, 36], 18_000, [], ['cosigner'], false],
  ['Lakeside Credit Union', 'Lakeside Household Loan', 'ex gd fr nc', 8.6, [1_000, 20_000], 0, [24, 36, 48], 12_000, ['Business'], ['joint'], false],
];
for (const [bank, name, takes, rate, amounts, orig_fee, terms, min_income, not_for, partners, pre_approval] of personal)
  for (const term of terms)
    add({
      page: 'personal-loans',
      bank,
      takes,
      sponsored: bank === 'Juniper Bank' || bank === 'Larkspur Online Bank' ? 'Y' : 'N',
      kind: '',
      rate: rate + (term > 36 ? 0.75 : 0),
      step: 2.4,
      amounts,
      fees_added: true,
      min_income,
      not_for,
      partners,
      pre_approval,
      offer: {
        name,
        pdtType: 'Personal Loan',
        term,
        orig_fee,
        description: [
          pre_approval ? 'See your rate without affecting your credit report.' : 'A person looks at each application.',
          orig_fee ? `A fee of ${orig_fee}% is added to the loan.` : 'No fees, even if you pay it back early.',
        ],
        disclosure: 'Your own rate depends on your credit and your income.',
      },
    });

export const loans: readonly LoanSeed[] = list;
