/*
 * Holds the facts about each card as plain data, with a few small tables beside it: issuers that
 * ask for a bank login, the lenders' answers by card id, and where each issuer's customers get
 * help. Only `issuerService` is computed. While the module loads, it collects the issuers from
 * `cardSeeds` in the order in which they first appear, so it has to stay below that list. Card ids
 * and issuer names tie the tables together, and the types don't check that they match.
 */
import type { CardNeed } from '../../contract/cards.ts';

/**
 * An optional field that is missing means that the card doesn't have the feature. `partner` and
 * `ended` allow a single value each, so leaving them out means the opposite: the issuer pays, and
 * the card is still open. `fee` and `foreign` are required, and 0 means none. Rates are in percent
 * and not fractions: with `foreign: 2.7`, spending $100 abroad costs $2.70.
 */
export interface CardSeed {
  /**
   * The key under which `lenderOdds`, `earnings` and `searchFacts` know the card. Those tables
   * accept any string, so an entry left under an old id is no longer found, without an error. The
   * list isn't sorted by id: '330' and '382' stand between '313' and '314'. Find a card by its id
   * and not by its position.
   */
  id: string;
  /**
   * None of the tables by card or by issuer goes by this name, so a new name leaves them matching.
   */
  name: string;
  /**
   * Also a key, in `asksForLogin`, `networks`, `issuerCodes` and `issuerService`, so the spelling
   * must be the same everywhere. A variant would count as another issuer. In `issuerService` the
   * phone number ends in 10 plus the issuer's position: Juniper Bank comes second and gets 11. A
   * new issuer in the middle of the list therefore shifts the numbers of those after it. The host
   * is the name in lower case without spaces or signs, so 'Juniper Bank' gives 'juniperbank'.
   */
  issuer: string;
  /**
   * Other fields depend on this. The three secured cards have a `deposit`, and the same rate for
   * the best and the weakest credit. The charge card has null as its `apr`, just like the prepaid
   * ones, so code that reads the rate can't rely on the kind 'PREPAID' alone to rule out null.
   */
  kind: 'CREDIT' | 'SECURED' | 'CHARGE' | 'PREPAID';
  /**
   * Chosen by hand and not derived from the other fields, so keep them in step: each card with
   * 'no-annual-fee' has a fee of 0, and each one with 'balance-transfer' has `transfers`. It
   * doesn't hold the other way round. Larkspur Double Cash Back has `transfers` without that need,
   * and Juniper Allowance costs nothing but doesn't list 'no-annual-fee'. The list may be empty,
   * as for Chase Freedom.
   */
  needs: CardNeed[];
  /** The lowest level that the lender accepts. */
  minimum: 'Limited History' | 'Bad' | 'Fair' | 'Good' | 'Excellent';
  /**
   * Percent a year, for the best and for the weakest credit that the lender accepts. null for prepaid cards, which lend
   * nothing.
   */
  apr: readonly [number, number] | null;
  /** Dollars a year, or for prepaid cards a month. */
  fee: number;
  /** Months without interest: on purchases, and on balances from other cards, with the fee in percent. */
  purchases?: number;
  /**
   * Months come first, then the fee. With [15, 3], moving $2,000 costs $60 once and bears no
   * interest for 15 months. A fee of 0 is a real offer, as in [6, 0], so check whether the field
   * is there and not whether the fee is truthy. It is independent of `purchases`: some cards have
   * only one of the two.
   */
  transfers?: readonly [months: number, fee: number];
  /** Percent of what is spent abroad. */
  foreign: number;
  /** "2%" or "1 mile a dollar". If there are several rates, `rewards` lists them. */
  earns?: string;
  /**
   * Sentences to read, with rates, limits and extras mixed. The numbers to calculate with are in
   * `earnings`, so change both together. Milepost Gas & Go promises 4% on gas up to $4,000 a year,
   * which is `Gas: 4` with a limit of 4,000 there. For $5,000 of gas that makes $160 plus $10 at
   * the base rate of 1%, or $170.
   */
  rewards?: string[];
  /**
   * Also only text, with its numbers repeated in `earnings` for some cards. There the worth is in
   * dollars, and a mile or a point counts as one cent: the 60,000 miles of the Fieldstone Travel
   * Card are `worth: 600`.
   */
  bonus?: string;
  /**
   * In dollars, and separate from `fee`: Clearwater First Step asks for a deposit of 100 and for
   * 25 a year as well.
   */
  deposit?: number;
  /** The ratings by members and by our editors, out of five, and the number of members. */
  rating: number;
  /**
   * `rating` is stored as a finished average, so changing this number doesn't move it.
   */
  votes: number;
  /**
   * A score of its own that isn't part of `rating`, and it can lie on either side of it: 4.6
   * against 4.3 for the Tidewater Transfer Card, 3.2 against 3.4 for Pinewell Rebuild.
   */
  editors: number;
  /** The editors' opinion in a sentence. */
  take: string;
  /** What else the issuer says about the card. */
  description?: string[];
  /** false means that the issuer doesn't pay us. */
  partner?: false;
  /** The card takes no new customers. */
  ended?: true;
  /** An offer for a limited time. It ends this many days after the sample began. */
  promotion?: { title: string; text: string; days: number };
}

/** Issuers that want to see the bank account of everybody who applies. */
export const asksForLogin: readonly string[] = ['Cedar Savings'];

/** The cards and their issuers are invented. Each line holds one group of facts. */
// prettier-ignore
export const cardSeeds: CardSeed[] = [
  { id: '301', name: 'Clearwater Zero Card', issuer: 'Clearwater Credit Union', kind: 'CREDIT',
    needs: ['balance-transfer', 'no-annual-fee', 'low-rate'], minimum: 'Good', apr: [17.9, 24.9], fee: 0, purchases: 6, transfers: [15, 3], foreign: 0,
    rating: 4.6, votes: 1284, editors: 4.7, take: 'The calmest way to pay off another card: no annual fee, and no interest for 15 months.' },
  { id: '302', name: 'Juniper Everyday Card', issuer: 'Juniper Bank', kind: 'CREDIT',
    needs: ['cash-back', 'no-annual-fee', 'balance-transfer'], minimum: 'Good', apr: [19.4, 27.4], fee: 0, purchases: 12, transfers: [12, 3], foreign: 2.7,
    earns: '1.5%', rewards: ['1.5% cash back on everything, without categories to remember', 'Paid out from $1, as often as you like'], bonus: '$150 after spending $500 in 3 months',
    rating: 4.4, votes: 3120, editors: 4.5, take: 'One rate for everything, and nothing to keep track of.' },
  { id: '303', name: 'Fieldstone Travel Card', issuer: 'Fieldstone Bank', kind: 'CREDIT',
    needs: ['travel', 'dining'], minimum: 'Good', apr: [20.9, 28.9], fee: 95, transfers: [12, 4], foreign: 0,
    earns: '2 miles a dollar', rewards: ['2 miles a dollar on everything', '5 miles a dollar on hotels that you book with the bank', 'A mile is worth a cent on any trip'], bonus: '60,000 miles after spending $4,000 in 3 months',
    rating: 4.5, votes: 2207, editors: 4.6, take: 'Pays for itself with one trip a year.',
    description: ['Trips that you pay with it are insured up to $5,000', 'Up to four more cards for your family, at no cost'] },
  { id: '304', name: 'Larkspur Double Cash Back', issuer: 'Larkspur Bank', kind: 'CREDIT',
    needs: ['cash-back', 'no-annual-fee'], minimum: 'Good', apr: [18.9, 28.4], fee: 0, transfers: [18, 3], foreign: 3,
    earns: '2%', rewards: ['1% when you buy, and 1% when you pay', 'No limit to what you can earn'], rating: 4.7, votes: 4015, editors: 4.8,
    take: 'The highest rate that any card pays on everything without a yearly fee.',
    promotion: { title: '$50 for your first month', text: 'On top of the cash back, if you spend $200 in the first 30 days.', days: 40 } },
  { id: '305', name: 'Harvest Table Card', issuer: 'Larkspur Bank', kind: 'CREDIT',
    needs: ['dining', 'cash-back', 'no-annual-fee'], minimum: 'Good', apr: [19.9, 28.9], fee: 0, purchases: 15, foreign: 0,
    earns: '1% to 3%', rewards: ['3% at restaurants and for deliveries', '3% in grocery stores', '1% on all other purchases'], bonus: '$200 after spending $500 in 3 months',
    rating: 4.5, votes: 1730, editors: 4.6, take: 'For people who eat out as often as in.' },
  { id: '306', name: 'Milepost Gas & Go', issuer: 'Juniper Bank', kind: 'CREDIT',
    needs: ['gas', 'cash-back', 'no-annual-fee'], minimum: 'Fair', apr: [21.9, 29.9], fee: 0, foreign: 2.7,
    earns: '1% to 4%', rewards: ['4% on gas and charging, up to $4,000 a year', '2% on tolls, parking and trains', '1% on all other purchases'],
    rating: 4.1, votes: 862, editors: 4.2, take: 'Worth it if you fill up twice a month.' },
  { id: '307', name: 'Meridian Reserve', issuer: 'Meridian Trust', kind: 'CREDIT',
    needs: ['travel', 'dining'], minimum: 'Excellent', apr: [21.5, 28.5], fee: 395, foreign: 0,
    earns: '1 to 5 points', rewards: ['5 points a dollar on flights', '3 points a dollar at restaurants', '1 point a dollar on all other purchases', '$300 a year back on travel', 'Lounges at 600 airports'], bonus: '75,000 points after spending $5,000 in 3 months',
    rating: 4.6, votes: 1490, editors: 4.5, take: 'Expensive until you count the $300 that comes back each year.' },
  { id: '308', name: 'Tidewater Transfer Card', issuer: 'Tidewater Federal', kind: 'CREDIT',
    needs: ['balance-transfer', 'no-annual-fee'], minimum: 'Good', apr: [18.2, 28.9], fee: 0, transfers: [21, 5], foreign: 3,
    rating: 4.3, votes: 2051, editors: 4.6, take: 'The longest time without interest, for a higher fee at the start.' },
  { id: '309', name: 'Tidewater Low Rate', issuer: 'Tidewater Federal', kind: 'CREDIT',
    needs: ['low-rate', 'no-annual-fee'], minimum: 'Good', apr: [11.9, 17.9], fee: 0, transfers: [6, 0], foreign: 0,
    rating: 4.4, votes: 734, editors: 4.5, take: 'For people who carry a balance now and then: its rate stays low.' },
  { id: '310', name: 'Northlight Skies', issuer: 'Northlight Bank', kind: 'CREDIT',
    needs: ['travel', 'no-annual-fee'], minimum: 'Good', apr: [19.2, 28.2], fee: 0, purchases: 12, foreign: 0,
    earns: '1.25 miles a dollar', rewards: ['1.25 miles a dollar on everything', 'Miles never expire'], bonus: '20,000 miles after spending $500 in 3 months',
    rating: 4.3, votes: 1108, editors: 4.3, take: 'A first travel card, with nothing to pay for it.' },
  { id: '311', name: 'Cedar Secured', issuer: 'Cedar Savings', kind: 'SECURED',
    needs: ['secured', 'building-credit', 'no-annual-fee'], minimum: 'Bad', apr: [24.9, 24.9], fee: 0, foreign: 3, deposit: 200,
    earns: '1%', rewards: ['1% cash back on everything', 'Your deposit comes back after 7 payments on time'], rating: 4.4, votes: 1966, editors: 4.6,
    take: 'Reports to all three bureaus, and gives the deposit back early.' },
  { id: '312', name: 'Clearwater First Step', issuer: 'Clearwater Credit Union', kind: 'SECURED',
    needs: ['secured', 'building-credit'], minimum: 'Limited History', apr: [18.9, 18.9], fee: 25, foreign: 0, deposit: 100,
    rating: 4.0, votes: 512, editors: 4.1, take: 'A small deposit, and a low rate for a card of its kind.' },
  { id: '313', name: 'Open Door Secured', issuer: 'Pinewell Bank', kind: 'SECURED',
    needs: ['secured', 'building-credit'], minimum: 'Bad', apr: [22.6, 22.6], fee: 35, foreign: 3, deposit: 200,
    rating: 3.8, votes: 1377, editors: 3.9, take: 'It takes people whom others turn away, for a fee each year.' },
  { id: '330', name: 'Harvest Market Card', issuer: 'Juniper Bank', kind: 'CREDIT',
    needs: [], minimum: 'Fair', apr: [28.9, 28.9], fee: 0, foreign: 0,
    earns: '5%', rewards: ['5% back at Harvest Market'], rating: 3.9, votes: 618, editors: 3.6,
    take: 'Only for people who shop there every week: nobody else takes it.' },
  { id: '382', name: 'Chase Freedom', issuer: 'Chase', kind: 'CREDIT',
    needs: [], minimum: 'Good', apr: [19.9, 28.9], fee: 0, purchases: 15, transfers: [15, 3], foreign: 3,
    earns: '1% to 5%', rewards: ['5% cash back in categories that change each quarter, up to $1,500', '1% cash back on all other purchases'], bonus: '$200 after spending $500 in 3 months',
    rating: 4.4, votes: 5210, editors: 4.4, take: 'A lot of cash back for no yearly fee, if you keep an eye on the categories.' },
  { id: '314', name: 'Pinewell Rebuild', issuer: 'Pinewell Bank', kind: 'CREDIT',
    needs: ['building-credit'], minimum: 'Bad', apr: [29.9, 35.9], fee: 49, foreign: 3,
    rating: 3.4, votes: 2890, editors: 3.2, take: 'Without a deposit, but pay it in full: its rate is high.' },
  { id: '315', name: 'Juniper Campus', issuer: 'Juniper Bank', kind: 'CREDIT',
    needs: ['student', 'cash-back', 'no-annual-fee'], minimum: 'Limited History', apr: [18.4, 27.4], fee: 0, purchases: 6, foreign: 0,
    earns: '1% to 3%', rewards: ['3% on streaming and at restaurants', '1% on all other purchases', '$20 a year for good grades'], rating: 4.5, votes: 943, editors: 4.6,
    take: 'Made for a first card: small limits, clear reminders.' },
  { id: '316', name: 'Northlight Student', issuer: 'Northlight Bank', kind: 'CREDIT',
    needs: ['student', 'travel', 'no-annual-fee'], minimum: 'Limited History', apr: [19.9, 28.9], fee: 0, foreign: 0,
    earns: '1 mile a dollar', rewards: ['1 mile a dollar on everything', 'No fees for a semester abroad'], rating: 4.2, votes: 388, editors: 4.3,
    take: 'The one to take to a semester abroad.', partner: false },
  { id: '317', name: 'Fieldstone Business Plus', issuer: 'Fieldstone Bank', kind: 'CREDIT',
    needs: ['business', 'cash-back', 'no-annual-fee'], minimum: 'Good', apr: [18.5, 26.5], fee: 0, purchases: 12, foreign: 3,
    earns: '1% to 5%', rewards: ['5% on phones, internet and office supplies', '2% on gas and at restaurants', '1% on all other purchases'], bonus: '$500 after spending $3,000 in 3 months',
    rating: 4.6, votes: 801, editors: 4.7, take: 'Most small companies spend where it pays most.' },
  { id: '318', name: 'Meridian Business Miles', issuer: 'Meridian Trust', kind: 'CREDIT',
    needs: ['business', 'travel'], minimum: 'Excellent', apr: [20.9, 27.9], fee: 95, foreign: 0,
    earns: '2 miles a dollar', rewards: ['2 miles a dollar on everything', 'Cards for your people at no cost'], bonus: '80,000 miles after spending $6,000 in 3 months',
    rating: 4.4, votes: 467, editors: 4.4, take: 'Simple miles for people who are often on the road.' },
  { id: '319', name: 'Meridian Charge', issuer: 'Meridian Trust', kind: 'CHARGE',
    needs: ['charge', 'dining', 'travel'], minimum: 'Excellent', apr: null, fee: 150, foreign: 0,
    earns: '1 to 4 points', rewards: ['4 points a dollar at restaurants', '4 points a dollar in grocery stores, up to $25,000 a year', '1 point a dollar on all other purchases'], bonus: '50,000 points after spending $4,000 in 6 months',
    rating: 4.5, votes: 1242, editors: 4.4, take: 'It has no preset limit, and no balance to carry.' },
  { id: '320', name: 'Larkspur Rotating 5', issuer: 'Larkspur Bank', kind: 'CREDIT',
    needs: ['cash-back', 'gas', 'no-annual-fee'], minimum: 'Good', apr: [19.2, 27.9], fee: 0, purchases: 15, transfers: [15, 3], foreign: 3,
    earns: '1% to 5%', rewards: ['5% on what is new each quarter, up to $1,500', '1% on all other purchases'], bonus: '$200 after spending $500 in 3 months',
    rating: 4.5, votes: 3544, editors: 4.5, take: 'The most cash back, if you remember to choose each quarter.' },
  { id: '321', name: 'Tidewater Rewards', issuer: 'Tidewater Federal', kind: 'CREDIT',
    needs: ['cash-back', 'no-annual-fee'], minimum: 'Fair', apr: [22.9, 29.9], fee: 0, foreign: 3,
    earns: '1%', rewards: ['1% cash back on everything', '1.25% after six payments on time'], rating: 4.0, votes: 1213, editors: 4.1,
    take: 'Rewards while your credit is still on its way up.' },
  { id: '322', name: 'Harbor Hotels Card', issuer: 'Northlight Bank', kind: 'CREDIT',
    needs: ['travel'], minimum: 'Good', apr: [20.4, 28.9], fee: 95, foreign: 0,
    earns: '1 to 10 points', rewards: ['10 points a dollar at Harbor Hotels', '2 points a dollar on gas and at restaurants', '1 point a dollar on all other purchases', 'A free night each year'], bonus: 'Three free nights after spending $3,000 in 3 months',
    rating: 4.2, votes: 655, editors: 4.2, take: 'The free night is worth more than the fee.' },
  { id: '323', name: 'Cedar Simple', issuer: 'Cedar Savings', kind: 'CREDIT',
    needs: ['low-rate', 'building-credit', 'no-annual-fee'], minimum: 'Fair', apr: [14.9, 21.9], fee: 0, foreign: 1,
    rating: 4.1, votes: 420, editors: 4.2, take: 'No rewards, no tricks, and a fair rate for fair credit.', partner: false },
  { id: '324', name: 'Pocket Prepaid', issuer: 'Pinewell Bank', kind: 'PREPAID',
    needs: ['prepaid'], minimum: 'Limited History', apr: null, fee: 5, foreign: 3,
    rating: 3.7, votes: 2316, editors: 3.6, take: 'For people who only want to spend what they have. It builds no credit.' },
  { id: '325', name: 'Juniper Allowance', issuer: 'Juniper Bank', kind: 'PREPAID',
    needs: ['prepaid', 'student'], minimum: 'Limited History', apr: null, fee: 0, foreign: 0,
    rating: 4.3, votes: 879, editors: 4.4, take: 'Parents see what it is used for, and top it up from their phone.' },
  { id: '326', name: 'Fieldstone Classic', issuer: 'Fieldstone Bank', kind: 'CREDIT',
    needs: [], minimum: 'Good', apr: [21.9, 27.9], fee: 39, foreign: 3,
    earns: '1%', rewards: ['1% cash back on everything'], rating: 3.6, votes: 1105, editors: 3.4, partner: false, ended: true,
    take: 'If you have it, you can keep it. There are better ones without a fee.' },
];

/** What lenders said after they looked at the members' reports, by card. */
export const lenderOdds: Record<string, string> = { '301': 'Pre-Approved', '304': 'Pre-Selected' };

/** Where the customers of an issuer get help: a phone number in digits, and the page to sign in. */
export const issuerService: Record<string, { phone: string; url: string }> = Object.fromEntries(
  [...new Set(cardSeeds.map(({ issuer }) => issuer))].map((issuer, i) => [
    issuer,
    { phone: `80055501${10 + i}`, url: `https://www.${issuer.toLowerCase().replace(/\W+/g, '')}.example/login` },
  ]),
);
