import type { ProductRecord, ProductType } from '../../contract/products.ts';

/** An offer before anybody names a balance. */
export interface ProductSeed extends Omit<ProductRecord, 'apy' | 'earnings'> {
  branches: ('online' | 'traditional')[];
  students?: boolean;
  /** Its place when the list is sorted by what is featured. */
  place: number;
  rewards?: boolean;
  /** Kind of its card, if it has one. */
  card?: string;
  features: number[];
}

interface Institution {
  slug: string;
  name: string;
  type: 'bank' | 'cu';
  branches: ProductSeed['branches'];
  /** Of what it offers, by our editors and by its customers. */
  stars: [qf: number, users: number, reviews: number];
}

const bank = (
  slug: string,
  name: string,
  where: 'online' | 'traditional' | 'both',
  ...stars: Institution['stars']
): Institution => ({
  slug,
  name,
  type: slug.endsWith('credit-union') ? 'cu' : 'bank',
  branches: where === 'both' ? ['online', 'traditional'] : [where],
  stars,
});

const institutions = [
  bank('harborlight-bank', 'Harborlight Bank', 'both', 4.6, 4.4, 1284),
  bank('quarry-street-bank', 'Quarry Street Bank', 'traditional', 4.1, 3.9, 412),
  bank('northfen-direct', 'Northfen Direct', 'online', 4.8, 4.6, 3071),
  bank('tallgrass-credit-union', 'Tallgrass Credit Union', 'both', 4.5, 4.7, 655),
  bank('ember-and-oak-bank', 'Ember & Oak Bank', 'traditional', 3.8, 3.6, 238),
  bank('bluewicket-bank', 'Bluewicket Bank', 'online', 4.7, 4.3, 1922),
  bank('saltmarsh-savings', 'Saltmarsh Savings', 'both', 4.2, 4.1, 540),
  bank('copperline-bank', 'Copperline Bank', 'both', 4, 3.7, 1176),
  bank('juniper-hill-credit-union', 'Juniper Hill Credit Union', 'traditional', 4.4, 4.5, 303),
  bank('ninepin-bank', 'Ninepin Bank', 'online', 4.3, 4, 867),
  bank('oldbridge-trust', 'Oldbridge Trust', 'traditional', 3.7, 3.5, 1508),
  bank('windrow-credit-union', 'Windrow Credit Union', 'both', 4.3, 4.6, 191),
  bank('larkfield-bank', 'Larkfield Bank', 'online', 4.5, 4.2, 734),
  bank('pennant-federal-credit-union', 'Pennant Federal Credit Union', 'both', 4.6, 4.4, 2210),
];

const at = (slug: string): Institution => {
  const found = institutions.find((one) => one.slug === slug);
  if (!found) throw new Error(`No institution "${slug}"`);
  return found;
};

/** The yearly rate that, paid monthly, comes to this yield. */
const rateOf = (apy: number): string => (1200 * ((1 + apy / 100) ** (1 / 12) - 1)).toFixed(2);

export const open_end = 99_999_999;

/** Yields by the balance from which they hold. */
type Yields = [from: number, apy: number][];
const tiers = (yields: Yields): string[] =>
  yields.map(([from, apy], i) => {
    const next = yields[i + 1]?.[0];
    return [from, next ? next - 0.01 : open_end, rateOf(apy), apy.toFixed(2)].join('|');
  });

const steps = [0.2, 0, -0.3, 0.1];
/** A rating and what it is made of, around its total. */
function ratingsOf(type: ProductType, [total]: Institution['stars'], term: number | null): string {
  const need = {
    Savings: 'savings',
    'Money Market': 'savings',
    CD: 'cd',
    Checking: 'checking',
    'Prepaid Card': 'prepaid',
  }[type];
  const keys = type === 'Prepaid Card' ? ['cost', 'otherFeatures', 'fees'] : ['interest', 'fees', 'otherFeatures'];
  return [['total', total] as const, ...keys.map((key, i) => [key, Math.min(5, total + (steps[i] ?? 0))] as const)]
    .map(([key, value]) => [need, key, value.toFixed(1), ...(term ? [term] : [])].join('|'))
    .join(', ');
}

type Own = Pick<ProductSeed, 'name' | 'min_to_open' | 'description'> & Partial<ProductSeed> & { yields?: Yields };

const list: ProductSeed[] = [];

function add(type: ProductType, slug: string, { yields = [], ...own }: Own): void {
  const { name, type: inst_type, branches, stars } = at(slug);
  const id = 4101 + list.length;
  list.push({
    id,
    inst_name: name,
    inst_slug: slug,
    inst_type,
    branches,
    pdtType: type,
    webLink: `https://www.${slug}.example/apply?product=${id}`,
    phone: `800555${String(100 + institutions.findIndex((one) => one.slug === slug)).padStart(4, '0')}`,
    sponsored: 'N',
    rating: stars[1],
    reviews: stars[2],
    qf_ratings: ratingsOf(type, stars, own.term ?? null),
    disclosure: yields.length ? 'APY is the annual percentage yield. Rates can change at any time.' : '',
    rateInfos: tiers(yields),
    term: null,
    monthly_fee: 0,
    min_balance_to_avoid_monthly_fee: null,
    sigTxnFee: null,
    atmFee: null,
    foreign_fee: null,
    features: [],
    // Those who pay stand first, then by how good we find them.
    place: (own.sponsored === 'Y' ? 0 : 100) - stars[0],
    ...own,
  });
}

// Bank, name, yields, minimum to open, monthly fee, balance that avoids it.
const savings: [string, string, Yields, number, number?, number?][] = [
  ['northfen-direct', 'High-Yield Savings', [[0, 4.35]], 0],
  [
    'bluewicket-bank',
    'Wicket Savings',
    [
      [0, 3.9],
      [5_000, 4.4],
    ],
    100,
  ],
  [
    'harborlight-bank',
    'Harbor Saver',
    [
      [0, 0.5],
      [10_000, 2.1],
    ],
    25,
    5,
    300,
  ],
  ['tallgrass-credit-union', 'Member Savings', [[0, 3.25]], 5],
  ['larkfield-bank', 'Growth Savings', [[0, 4.2]], 1],
  [
    'saltmarsh-savings',
    'Tide Savings',
    [
      [0, 2.75],
      [25_000, 3.1],
    ],
    50,
    4,
    500,
  ],
  ['ninepin-bank', 'Everyday Savings', [[0, 4.05]], 0],
  ['copperline-bank', 'Statement Savings', [[0, 0.1]], 100, 6, 400],
  ['quarry-street-bank', 'Passbook Savings', [[0, 0.25]], 50, 3, 250],
  [
    'juniper-hill-credit-union',
    'Share Savings',
    [
      [0, 1.5],
      [2_500, 2.4],
    ],
    5,
  ],
  ['oldbridge-trust', 'Classic Savings', [[0, 0.05]], 300, 8],
  ['windrow-credit-union', 'First Savings', [[0, 3.6]], 10],
  ['pennant-federal-credit-union', 'Pennant Savings', [[0, 3]], 5],
  ['ember-and-oak-bank', 'Hearth Savings', [[0, 0.75]], 100, 5, 1_000],
  ['harborlight-bank', 'Harbor Kids Savings', [[0, 1.75]], 5],
  ['saltmarsh-savings', 'Spring Tide Savings', [[0, 3.85]], 500],
  ['larkfield-bank', 'Lark Goal Savings', [[0, 3.7]], 0],
  ['copperline-bank', 'Copper Online Savings', [[0, 3.3]], 0],
  ['quarry-street-bank', 'Quarry Club Savings', [[0, 1.1]], 10],
  ['juniper-hill-credit-union', 'Juniper Plus Savings', [[0, 2.9]], 250],
];
const money_market: typeof savings = [
  [
    'northfen-direct',
    'Money Market Direct',
    [
      [0, 4.1],
      [50_000, 4.3],
    ],
    1_000,
  ],
  [
    'harborlight-bank',
    'Premier Money Market',
    [
      [0, 1.25],
      [25_000, 2.9],
      [100_000, 3.4],
    ],
    2_500,
    12,
    5_000,
  ],
  ['bluewicket-bank', 'Wicket Money Market', [[0, 4.25]], 500],
  [
    'saltmarsh-savings',
    'Money Market Plus',
    [
      [0, 2.2],
      [10_000, 3.05],
    ],
    1_000,
    10,
    2_500,
  ],
  [
    'copperline-bank',
    'Money Market Select',
    [
      [0, 0.4],
      [100_000, 1.75],
    ],
    5_000,
    15,
    10_000,
  ],
  [
    'pennant-federal-credit-union',
    'Share Money Market',
    [
      [0, 2.6],
      [25_000, 3.35],
    ],
    2_000,
  ],
  ['ninepin-bank', 'Flex Money Market', [[0, 3.95]], 100],
  ['oldbridge-trust', 'Trust Money Market', [[0, 0.6]], 10_000, 20],
  ['larkfield-bank', 'Lark Money Market', [[0, 4.15]], 2_500],
  ['quarry-street-bank', 'Quarry Money Market', [[0, 1.3]], 1_000, 8, 2_000],
  ['tallgrass-credit-union', 'Prairie Money Market', [[0, 2.8], [10_000, 3.5]], 500],
  ['windrow-credit-union', 'Windrow Money Market', [[0, 3.15]], 1_000],
];
for (const [type, rows] of [
  ['Savings', savings],
  ['Money Market', money_market],
] as const)
  for (const [slug, name, yields, min_to_open, monthly_fee = 0, avoid] of rows)
    add(type, slug, {
      name,
      yields,
      min_to_open,
      monthly_fee,
      min_balance_to_avoid_monthly_fee: avoid ?? null,
      sponsored: ['northfen-direct', 'bluewicket-bank'].includes(slug) ? 'Y' : 'N',
      description:
        type === 'Savings'
          ? ['Interest is paid each month.', 'Move money to and from your checking account at any time.']
          : ['Interest is paid each month.', 'Comes with checks and a debit card.'],
    });

const terms = [3, 6, 12, 24, 36, 60];
/** Yields for those terms; null where there is none. */
const certificates: [string, number, (number | null)[]][] = [
  ['northfen-direct', 0, [3.8, 4.3, 4.5, 4.1, 3.95, 3.9]],
  ['bluewicket-bank', 500, [null, 4.35, 4.45, 4.05, null, 3.85]],
  ['harborlight-bank', 1_000, [2.1, 3.4, 3.75, 3.2, 3.1, 3]],
  ['tallgrass-credit-union', 500, [null, 3.9, 4.25, 4, 3.9, null]],
  ['larkfield-bank', 1_000, [null, 4.2, 4.4, null, 4, 4.05]],
  ['pennant-federal-credit-union', 1_000, [3.5, 4, 4.3, 4.15, null, 4.1]],
  ['copperline-bank', 100_000, [null, null, 4.55, 4.2, null, null]],
];
for (const [slug, min_to_open, yields] of certificates)
  yields.forEach((apy, i) => {
    const term = terms[i];
    if (!apy || !term) return;
    const length = term < 12 ? `${term}-Month` : `${term / 12}-Year`;
    add('CD', slug, {
      name: `${length} ${min_to_open >= 100_000 ? 'Jumbo ' : ''}CD`,
      yields: [[0, apy]],
      min_to_open,
      term,
      sponsored: slug === 'northfen-direct' ? 'Y' : 'N',
      description: [
        'The rate is fixed for the whole term.',
        `Money taken out early costs ${term < 12 ? 'three' : 'six'} months of interest.`,
      ],
      disclosure: 'APY is the annual percentage yield. It assumes that interest stays in the account until the end.',
    });
  });

/** Numbers of the features: interest, free machines, checks by photo, early pay, overdraft protection. */
type Checking = [
  slug: string,
  name: string,
  fee: number,
  avoid: number | null,
  open: number,
  features: number[],
  Partial<Own>?,
];
const checking: Checking[] = [
  [
    'northfen-direct',
    'Direct Checking',
    0,
    null,
    0,
    [0, 1, 2, 3],
    { yields: [[0, 0.5]], sponsored: 'Y', foreign_fee: 0 },
  ],
  ['bluewicket-bank', 'Wicket Checking', 0, null, 0, [1, 2, 3, 4], { rewards: true, sponsored: 'Y', foreign_fee: 0 }],
  ['harborlight-bank', 'Harbor Checking', 10, 1_500, 25, [1, 2, 4], {}],
  [
    'harborlight-bank',
    'Harbor Premier Checking',
    25,
    15_000,
    100,
    [0, 1, 2, 4],
    {
      yields: [
        [0, 0.05],
        [15_000, 0.4],
      ],
      foreign_fee: 0,
    },
  ],
  ['harborlight-bank', 'Harbor Student Checking', 0, null, 25, [1, 2], { students: true }],
  ['quarry-street-bank', 'Main Street Checking', 6, 500, 50, [2], { atmFee: 3 }],
  ['quarry-street-bank', 'Quarry Interest Checking', 12, 2_500, 100, [0, 2, 4], { yields: [[0, 0.15]], atmFee: 3 }],
  ['ember-and-oak-bank', 'Hearth Checking', 8, 750, 50, [2, 4], { atmFee: 2.5 }],
  ['ember-and-oak-bank', 'Basic Checking', 4, null, 25, [], { atmFee: 2.5, card: 'chip' }],
  ['saltmarsh-savings', 'Tide Checking', 7, 1_000, 25, [1, 2], {}],
  [
    'saltmarsh-savings',
    'High Tide Checking',
    15,
    5_000,
    100,
    [0, 1, 2, 4],
    {
      yields: [
        [0, 0.1],
        [10_000, 1.1],
      ],
    },
  ],
  ['copperline-bank', 'Copper Checking', 12, 1_500, 25, [2, 4], { atmFee: 3 }],
  ['copperline-bank', 'Copper Rewards Checking', 14, 3_000, 50, [2, 3, 4], { rewards: true, atmFee: 3 }],
  ['copperline-bank', 'Campus Checking', 0, null, 0, [2, 3], { students: true, atmFee: 3 }],
  ['ninepin-bank', 'Ninepin Checking', 0, null, 0, [1, 2, 3], { foreign_fee: 1 }],
  ['ninepin-bank', 'Ninepin Cash Back', 5, 1_000, 0, [1, 2, 3], { rewards: true, foreign_fee: 1 }],
  ['oldbridge-trust', 'Trust Checking', 15, 2_500, 100, [4], { atmFee: 3.5 }],
  ['oldbridge-trust', 'Trust Checks Only', 5, null, 100, [], { card: '' }],
  [
    'oldbridge-trust',
    'Trust Relationship Checking',
    30,
    25_000,
    100,
    [0, 1, 2, 4],
    { yields: [[0, 0.02]], foreign_fee: 0 },
  ],
  ['larkfield-bank', 'Lark Checking', 0, null, 0, [0, 1, 2, 3, 4], { yields: [[0, 0.8]], foreign_fee: 0 }],
  ['larkfield-bank', 'Lark Student Checking', 0, null, 0, [0, 1, 2, 3], { yields: [[0, 0.8]], students: true }],
  ['tallgrass-credit-union', 'Prairie Checking', 0, null, 5, [1, 2, 4], {}],
  [
    'tallgrass-credit-union',
    'Prairie Rewards Checking',
    0,
    null,
    5,
    [0, 1, 2, 3],
    {
      yields: [
        [0, 3.5],
        [15_000, 0.25],
      ],
      rewards: true,
    },
  ],
  ['juniper-hill-credit-union', 'Share Checking', 3, 300, 5, [2], { atmFee: 1.5 }],
  ['juniper-hill-credit-union', 'Juniper Interest Checking', 0, null, 25, [0, 2], { yields: [[0, 0.3]], atmFee: 1.5 }],
  ['windrow-credit-union', 'Windrow Free Checking', 0, null, 10, [1, 2], {}],
  ['pennant-federal-credit-union', 'Pennant Checking', 0, null, 5, [1, 2, 3, 4], { foreign_fee: 1 }],
  [
    'pennant-federal-credit-union',
    'Pennant Flagship Checking',
    9,
    1_500,
    25,
    [0, 1, 2, 3],
    {
      yields: [
        [0, 0.35],
        [10_000, 0.45],
      ],
      foreign_fee: 0,
    },
  ],
  ['quarry-street-bank', 'Second Chance Checking', 9, null, 25, [2], { atmFee: 3, card: 'chip' }],
  ['ember-and-oak-bank', 'Oak Gold Checking', 18, 10_000, 100, [0, 2, 4], { yields: [[0, 0.2]], foreign_fee: 0 }],
  ['bluewicket-bank', 'Wicket Student Checking', 0, null, 0, [1, 2, 3], { students: true, foreign_fee: 0 }],
  ['saltmarsh-savings', 'Harbor Town Checking', 0, null, 50, [2], { atmFee: 2 }],
  ['windrow-credit-union', 'Windrow Dividend Checking', 5, 2_000, 25, [0, 1, 2], { yields: [[0, 0.6]] }],
];
const feature_texts = [
  'Pays interest on your balance.',
  'Free withdrawals at more than 30,000 machines.',
  'Deposit checks with your phone’s camera.',
  'Your pay arrives up to two days early.',
  'An overdraft can be covered from your savings.',
];
for (const [slug, name, monthly_fee, avoid, min_to_open, features, more] of checking)
  add('Checking', slug, {
    name,
    monthly_fee,
    min_balance_to_avoid_monthly_fee: avoid,
    min_to_open,
    features,
    sigTxnFee: 0,
    atmFee: 0,
    foreign_fee: 3,
    card: 'contactless',
    description: features.map((feature) => feature_texts[feature] ?? ''),
    ...more,
  });

// Monthly fee, price of a purchase, of a withdrawal, abroad; whether it can be loaded again, and pays rewards.
const prepaid: [string, string, number, number, number, number, boolean, boolean?][] = [
  ['bluewicket-bank', 'Wicket Go Card', 0, 0, 0, 0, true, true],
  ['ninepin-bank', 'Ninepin Prepaid', 0, 0, 2.5, 3, true],
  ['northfen-direct', 'Northfen Pocket Card', 3, 0, 0, 0, true],
  ['harborlight-bank', 'Harbor Prepaid', 4.95, 0, 2, 3, true],
  ['harborlight-bank', 'Harbor Gift Card', 0, 0, 2, 3, false],
  ['copperline-bank', 'Copper Reload Card', 7.95, 0, 2.5, 3, true],
  ['copperline-bank', 'Copper Pay As You Go', 0, 1, 2.5, 3, true],
  ['quarry-street-bank', 'Quarry Everyday Card', 5, 0, 3, 3, true],
  ['quarry-street-bank', 'Quarry Gift Card', 0, 0, 3, 3, false],
  ['ember-and-oak-bank', 'Hearth Family Card', 4, 0, 2, 2, true],
  ['ember-and-oak-bank', 'Hearth Teen Card', 2, 0, 1.5, 2, true],
  ['saltmarsh-savings', 'Tide Travel Card', 2.95, 0, 1, 0, true],
  ['saltmarsh-savings', 'Tide Prepaid', 3.95, 0, 2, 3, true],
  ['larkfield-bank', 'Lark Prepaid', 0, 0, 0, 1, true, true],
  ['larkfield-bank', 'Lark Gift Card', 0, 0, 1.5, 3, false],
  ['oldbridge-trust', 'Trust Travel Money Card', 0, 0.5, 3.5, 0, true],
  ['oldbridge-trust', 'Trust Prepaid', 9.95, 0, 3.5, 3, true],
  ['oldbridge-trust', 'Trust Gift Card', 0, 0, 3.5, 3, false],
  ['tallgrass-credit-union', 'Prairie Prepaid', 0, 0, 1, 1, true],
  ['tallgrass-credit-union', 'Prairie Gift Card', 0, 0, 1, 1, false],
  ['juniper-hill-credit-union', 'Juniper Reload Card', 2, 0, 1.5, 2, true],
  ['juniper-hill-credit-union', 'Juniper Starter Card', 1, 0.25, 1.5, 2, true],
  ['windrow-credit-union', 'Windrow Budget Card', 1.5, 0, 0, 2, true],
  ['windrow-credit-union', 'Windrow Gift Card', 0, 0, 2, 2, false],
  ['pennant-federal-credit-union', 'Pennant Prepaid', 0, 0, 2, 1, true],
  ['pennant-federal-credit-union', 'Pennant Cash Back Card', 4.95, 0, 1, 1, true, true],
  ['ninepin-bank', 'Ninepin Gift Card', 0, 0, 2.5, 3, false],
  ['ninepin-bank', 'Ninepin Rewards Prepaid', 5.95, 0, 2.5, 3, true, true],
  ['northfen-direct', 'Northfen Travel Card', 0, 0, 1.5, 0, true],
  ['bluewicket-bank', 'Wicket Gift Card', 0, 0, 1, 1, false],
];
for (const [slug, name, monthly_fee, sigTxnFee, atmFee, foreign_fee, reloadable, rewards] of prepaid)
  add('Prepaid Card', slug, {
    name,
    monthly_fee,
    sigTxnFee,
    atmFee,
    foreign_fee,
    min_to_open: reloadable ? 10 : 25,
    rewards,
    card: reloadable ? 'reload' : 'once',
    sponsored: slug === 'bluewicket-bank' && reloadable ? 'Y' : 'N',
    description: [
      'No credit check and no overdraft: you spend what is on it.',
      reloadable ? 'Load it in the app, or with your pay.' : 'It is loaded once and can’t be loaded again.',
      ...(rewards ? ['Pays some of each purchase back.'] : []),
    ],
  });

export const products: readonly ProductSeed[] = list;
