import { expert } from './education-guides.ts';

/** Facts that change a price: see `surcharges`. */
export type Trait =
  | `age-${16 | 25 | 35 | 50 | 65}`
  | `score-${'excellent' | 'good' | 'fair' | 'bad'}`
  | 'women'
  | 'men'
  | 'owner'
  | 'uninsured'
  | 'accident'
  | 'dui'
  | 'sr_22'
  | 'license';

/** The factor by which a company usually changes its price. Traits that aren't listed change nothing. */
export const surcharges: Partial<Record<Trait, number>> = {
  'age-16': 2.1,
  'age-25': 1.15,
  'age-50': 0.9,
  'age-65': 1.02,
  'score-excellent': 0.88,
  'score-fair': 1.18,
  'score-bad': 1.45,
  women: 0.97,
  owner: 0.95,
  uninsured: 1.12,
  accident: 1.4,
  dui: 1.75,
  sr_22: 1.2,
  license: 1.3,
};

/** Cars cost more to insure in large cities. The factors go by the first digits of the ZIP code. */
export const cities: Record<string, number> = { 10: 1.35, 11: 1.35, 60: 1.1, 77: 1.15, 94: 1.2 };

/** Insurance for the homes of older people costs a little less. */
export const home_ages: Record<string, number> = { 50: 0.96, 65: 0.92 };

export interface Insurer {
  /** The name of an institution, which has the reviews and the profile. */
  name: string;
  headline: string;
  points: string[];
  /** What the company says about insurance for homes. */
  homes?: { headline: string; points: string[] };
  /** Dollars a month: for a driver of about forty with good credit, for an owned home, and for a rented one. */
  car: number;
  home?: number;
  renter?: number;
  /** Traits for which the company is cheaper or more expensive than others. */
  knack: Partial<Record<Trait, number>>;
  declines?: Trait[];
}

export const insurers: Insurer[] = [
  {
    name: 'Evergreen Mutual',
    headline: 'Owned by the people it insures',
    points: ['Pays back what is left at the end of the year', 'Less with a home and a car together'],
    homes: {
      headline: 'Owned by the people it insures',
      points: ['Pays back what is left at the end of the year', 'Less with a home and a car together'],
    },
    car: 104,
    home: 118,
    renter: 16,
    knack: { 'age-50': 0.95, 'age-65': 0.86, owner: 0.94, dui: 1.2 },
    declines: ['sr_22', 'license'],
  },
  {
    name: 'Wrenfield Auto & Home',
    headline: 'Pay for the miles you drive',
    points: ['Every mile that you don’t drive counts', 'A free tow within 20 miles'],
    homes: {
      headline: 'Less for homes that look after themselves',
      points: ['Smoke and water sensors lower the price', 'A plumber within two hours'],
    },
    car: 98,
    home: 126,
    knack: { 'age-35': 0.97, men: 0.96, accident: 1.15, dui: 1.25 },
    declines: ['license'],
  },
  {
    name: 'Foxglove Direct',
    headline: 'A policy in six minutes, on your phone',
    points: ['Cancel any month', 'Less for good grades'],
    homes: {
      headline: 'Everything in your apartment, insured in six minutes',
      points: ['Cancel any month', 'Bicycles and laptops count outside, too'],
    },
    car: 108,
    renter: 12,
    knack: { 'age-16': 0.78, 'age-25': 0.88, uninsured: 0.9, accident: 1.1 },
    declines: ['sr_22', 'license', 'dui'],
  },
  {
    name: 'Mossridge Mutual',
    headline: 'Your first accident changes nothing',
    points: ['The first accident is forgiven', 'A new car in place of a wreck in its first two years'],
    homes: {
      headline: 'Your first claim changes nothing',
      points: ['The first claim is forgiven', 'Replacement cost, up to ten years back'],
    },
    car: 112,
    home: 109,
    knack: { accident: 0.74, women: 0.95, 'age-65': 0.97 },
    declines: ['license'],
  },
  {
    name: 'Pennant & Vale',
    headline: 'Home and car on one bill',
    points: ['Up to 18% less with two policies', 'Claims in the app, with an answer the same day'],
    homes: {
      headline: 'Home and car on one bill',
      points: ['Up to 18% less with two policies', 'Claims in the app, with an answer the same day'],
    },
    car: 106,
    home: 121,
    renter: 14,
    knack: { 'score-excellent': 0.87, women: 0.93, 'score-bad': 1.1 },
    declines: ['sr_22', 'license', 'dui'],
  },
  {
    name: 'Copperline Auto',
    headline: 'For drivers others turn away',
    points: ['SR-22 filed the same day', 'Pay by the week'],
    car: 129,
    knack: { 'score-bad': 0.72, 'score-fair': 0.86, dui: 0.64, sr_22: 0.85, uninsured: 0.88 },
  },
];

export const intro =
  'The same driver can pay twice as much at one company as at the next. We compare what insurers charge people of all ages and records, so that you know where to ask first.';

export const footer_data = {
  title: 'How We Rank Car Insurance',
  content:
    'We work out what each company charges a driver of about 40 with good credit and no accidents, and put the cheapest first. For a category, we change one thing about that driver and look again. What companies pay us changes none of it.',
};

export const insuranceExperts = [
  expert(
    'Rosalind Baker',
    'Independent insurance agent',
    'How often should I compare?',
    'Every year, a month before your policy renews. Companies raise prices for those who stay, and nobody calls to tell you.',
  ),
  expert(
    'Marcus Thornbury',
    'Credit counselor',
    'Why does my credit matter?',
    'In most states insurers may use it, and they do. From fair to good credit, the price falls by about a sixth.',
  ),
  expert(
    'Wilhelmina Park',
    'Teaches accounting',
    'How high should my deductible be?',
    'As high as what you could pay tomorrow without borrowing. Put the difference in price aside until you have it twice.',
  ),
];
