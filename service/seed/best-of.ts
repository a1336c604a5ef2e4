/*
 * Holds the editorial content behind the "best of" pages: which pages there are, what each says,
 * and where the picks of its sections come from. The needs table is used twice, once for a page
 * per kind of card and once for the sections of the general credit card page. The other pages name
 * a product list, a kind of institution or the budget apps as their source. A page's pdtType leads
 * through familyOf to the explanation and the questions that suit it. Notes and highlights are
 * kept apart from the pages and are looked up by card id or by name. All of it is built once, when
 * the module loads.
 */
import type { BestOfPageData, BestOfProduct, BudgetCompare } from '../../contract/best-of.ts';
import type { CardNeed } from '../../contract/cards.ts';
import type { ExpertAnswer, ExpertEntry } from '../../contract/experts.ts';
import { planFeatures } from '../../contract/plan-features.ts';
import type { ProductListRequest } from '../../contract/products.ts';
import { expert } from './education-guides.ts';

/** Where the picks of a section come from. */
export type Source =
  | { need: CardNeed }
  | { list: Omit<ProductListRequest, 'page'>; at: string }
  | { kind?: 'bk' | 'cu'; speciality?: string }
  | { apps: true };

/**
 * One block of picks on a page. It holds no products, only the words around them and a source that
 * says how to find them. So the picks can change with the data behind the source, while the text
 * here stays as it is. A comment that promises something about the picks, such as a balance or a
 * term, has to be kept in step with its source by hand.
 */
export interface SectionSeed {
  /**
   * Tells the sections of one page apart, and has to be unique only there: "lowest-apr" occurs on
   * three loan pages, and "credit-unions" on the pages for savings, banks and credit unions. Use
   * it together with the page's name when sections of several pages meet.
   */
  key: string;
  name: string;
  /**
   * The reason for the choice, in a line or less. On card pages it comes from the last column of
   * needs, so the same sentence stands on the page of its own and in the section on the general
   * page.
   */
  comment: string;
  /**
   * Source has no tag field, so its variants are told apart by the keys they have: need, list or
   * apps. What has none of these is the institution variant, where both keys are optional. Test
   * for the other three first, because an empty object would fit that one as well.
   */
  from: Source;
}

/**
 * One page with its texts and its sections in order. The same shape serves cards, accounts, loans,
 * institutions and apps; what differs between them is pdtType and the kind of source that the
 * sections use.
 */
export interface PageSeed {
  /** The part of the page's address after "best-". */
  name: string;
  /**
   * The full heading. It is written out for each page except those made from needs, where it is
   * put together from the short name.
   */
  title: string;
  /** The name in the breadcrumbs. */
  short: string;
  /**
   * Decides which family the page belongs to, by way of familyOf. Empty means credit cards, so it
   * must not be left empty on any other page. The spelling counts: "Personal Loan", "Auto Loan",
   * "Mortgage" and "Institution" are compared letter by letter, and any other text that isn't
   * empty makes it a page about accounts.
   */
  pdtType: string;
  /**
   * Plain text, unlike the texts in methods and the answers in questions, which carry their own
   * HTML tags. On the pages made from needs it comes from the fourth column.
   */
  about: string;
  /**
   * Never empty in the seeds below. Pages about one need, one purpose or one kind of institution
   * have a single section; the general card page has seven.
   */
  sections: SectionSeed[];
}

// For each page: its address, the need, its name, what to look for, and why these cards were chosen.
// prettier-ignore
const needs: [name: string, need: CardNeed, short: string, about: string, comment: string][] = [
  ['cash-back-credit-cards', 'cash-back', 'Cash Back',
    'A cash back card pays you some of what you spend. One rate for everything is the easiest to live with; cards with categories pay more to those who keep track of them. Either way it only pays off when the balance is paid in full: a month of interest costs more than a year of rewards.',
    'The rate on everyday purchases decides, before any bonus.'],
  ['travel-credit-cards', 'travel', 'Travel',
    'A good travel card earns miles on what you buy anyway, costs nothing abroad, and doesn’t tie you to one airline. Look at the yearly fee last: a card that pays for its fee with one trip is cheaper than a free one that earns half as much.',
    'What a mile is worth on any trip, less the yearly fee.'],
  ['balance-transfer-credit-cards', 'balance-transfer', 'Balance Transfer',
    'Moving a balance to a card without interest gives you time: all that you pay goes to the debt. Count the months, then the fee, and divide what you owe by the months. If you can pay that much, the debt is gone before interest comes back.',
    'Months without interest, weighed against the fee for moving the balance.'],
  ['low-interest-credit-cards', 'low-rate', 'Low Interest',
    'If you carry a balance now and then, the rate matters more than any reward. The cards below stay cheap after their first year, when other cards’ offers end.',
    'The regular rate, because introductory ones end.'],
  ['no-annual-fee-credit-cards', 'no-annual-fee', 'No Annual Fee',
    'A card without a yearly fee can stay open for good, and the age of your accounts helps your score. You give up less than you may think: some of the best rewards cost nothing.',
    'Everything you get for no fee at all.'],
  ['student-credit-cards', 'student', 'Students',
    'A first card should be easy to get, free to keep, and hard to get wrong. These take students without a credit history, and report to all three bureaus.',
    'Open to people without a score yet, and free to keep.'],
  ['secured-credit-cards', 'secured', 'Secured',
    'A secured card asks for a deposit, and lends you about as much. Used a little and paid in full, it rebuilds a score in months. The best ones give the deposit back early.',
    'Small deposits, low fees, and how soon the money comes back.'],
  ['business-credit-cards', 'business', 'Business',
    'A card for the company keeps its spending apart from yours, which your accountant will like. Choose the one that pays most where your company spends most.',
    'Rewards on what small companies buy most.'],
];

/**
 * Turns each row of needs into a page with one section. The columns are taken by position, so a
 * new column in the table has to be added at the same place here and where the general page reads
 * it. The title is made from the short name, and one of them needs mending: "Students" would give
 * "Best Students Credit Cards", which the replace turns into "Best Student Credit Cards". The
 * other titles don't contain that phrase and pass unchanged. The short name itself stays
 * "Students". With pdtType empty, familyOf puts all of these pages among the cards.
 */
const cardPages = needs.map(([name, need, short, about, comment]): PageSeed => ({
  name,
  title: `Best ${short} Credit Cards`.replace('Students Credit Cards', 'Student Credit Cards'),
  short,
  pdtType: '',
  about,
  sections: [{ key: 'editors-picks', name: 'Editors’ Picks', comment, from: { need } }],
}));

/**
 * Shorthand that keeps the long list below readable. Key, name and comment are all strings, so the
 * compiler won't notice if two of them change places: mind the order. As a const it has to stand
 * above bestOfPages, which calls it while the module loads.
 */
const section = (key: string, name: string, comment: string, from: Source): SectionSeed => ({
  key,
  name,
  comment,
  from,
});

/**
 * All pages, the general one for cards first, then one for each need, then the rest. The sections
 * of the general page come from needs as well: eight rows less "no-annual-fee" make seven. Each
 * takes its page's name as key, so the section "travel-credit-cards" and the page of that name
 * belong together; rename one and the other follows. A new row in needs therefore adds a page and
 * a section at once, unless the filter leaves it out. Sources with a list name both the filters
 * and, in at, the list they apply to. Filter values are strings, numbers included, as in da:
 * '500'.
 */
export const bestOfPages: PageSeed[] = [
  {
    name: 'credit-cards',
    title: 'Best Credit Cards',
    short: '',
    pdtType: '',
    about:
      'There is no best card for everybody. There is one that fits how you pay, and what your credit allows. Our editors compare rates, fees and rewards of every card that we know, and choose one winner for each purpose, with a good second beside it. Say what credit you have, and what you want from a card, and see the ones that you can get.',
    // Cards without an annual fee have no section here, because the best of them already win another one.
    sections: needs
      .filter(([, need]) => need !== 'no-annual-fee')
      .map(([key, need, short, , comment]) => section(key, short, comment, { need })),
  },
  ...cardPages,
  {
    name: 'savings-accounts',
    title: 'Best Savings Accounts',
    short: 'Savings Accounts',
    pdtType: 'Savings',
    about:
      'Most savings earn next to nothing, because they sit where they always have. The accounts below pay many times that, are insured in the same way, and let you take your money out at any time.',
    sections: [
      section('highest-rates', 'Highest Rates', 'What $10,000 earns, whichever the bank.', {
        list: { srt: 'apy' },
        at: 'savings-accounts',
      }),
      section('small-balances', 'Small Balances', 'The most for the first $500, after all fees.', {
        list: { srt: 'as', da: '500' },
        at: 'savings-accounts',
      }),
      section('credit-unions', 'Credit Unions', 'They belong to their members. Check first that you can join.', {
        list: { pr: 'cu', srt: 'apy' },
        at: 'savings-accounts',
      }),
    ],
  },
  {
    name: 'cd-rates',
    title: 'Best CD Rates',
    short: 'CDs',
    pdtType: 'CD',
    about:
      'A certificate of deposit pays a fixed rate for a fixed time. It suits money that you know you won’t need until then: taking it out early costs some of the interest.',
    sections: [
      section('6-months', '6 Months', 'For money you’ll need again in half a year.', {
        list: { term: '6,6', srt: 'apy' },
        at: 'cd-rates',
      }),
      section('1-year', '1 Year', 'The term with the highest rates at the moment.', {
        list: { term: '12,12', srt: 'apy' },
        at: 'cd-rates',
      }),
      section('5-years', '5 Years', 'A rate that holds, whatever happens to the others.', {
        list: { term: '60,60', srt: 'apy' },
        at: 'cd-rates',
      }),
    ],
  },
  {
    name: 'money-market-accounts',
    title: 'Best Money Market Accounts',
    short: 'Money Market',
    pdtType: 'Money Market',
    about:
      'A money market account pays like savings, and comes with checks and a card. It suits an emergency fund: it earns while nothing happens, and is there when something does.',
    sections: [
      section('highest-rates', 'Highest Rates', 'What $10,000 earns in a year.', {
        list: { srt: 'apy' },
        at: 'money-market-accounts',
      }),
      section('large-balances', 'Large Balances', 'Some pay more from $50,000 on.', {
        list: { srt: 'apy', da: '50000' },
        at: 'money-market-accounts',
      }),
    ],
  },
  {
    name: 'checking-accounts',
    title: 'Best Checking Accounts',
    short: 'Checking Accounts',
    pdtType: 'Checking',
    about:
      'A checking account shouldn’t cost anything. The good ones pay a little, too, and charge no fee at other banks’ ATMs. Switching takes an afternoon, and most banks help with it.',
    sections: [
      section('everyday', 'Everyday', 'No monthly fee, free ATMs, and an app that works.', {
        list: { ftr: '1,2,3' },
        at: 'checking-accounts',
      }),
      section('interest', 'Interest', 'Those that pay most on a usual balance of $1,500.', {
        list: { ftr: '0', srt: 'apy' },
        at: 'checking-accounts',
      }),
      section('travel', 'Travel', 'You pay nothing extra in another country.', {
        list: { ft: 'n' },
        at: 'checking-accounts',
      }),
    ],
  },
  {
    name: 'prepaid-cards',
    title: 'Best Prepaid Cards',
    short: 'Prepaid Cards',
    pdtType: 'Prepaid Card',
    about:
      'You spend what is on a prepaid card, and not a cent more. It needs no credit check and builds no credit. What differs are the fees: for each month, each withdrawal, sometimes each purchase.',
    sections: [
      section('everyday', 'Everyday', 'Reloadable, and cheap to keep.', {
        list: { dc: 'reload', srt: 'mfee' },
        at: 'prepaid-debit-cards',
      }),
      section('travel', 'Travel', 'No fee on what you buy abroad.', {
        list: { ft: 'n' },
        at: 'prepaid-debit-cards',
      }),
    ],
  },
  {
    name: 'personal-loans',
    title: 'Best Personal Loans',
    short: 'Personal Loans',
    pdtType: 'Personal Loan',
    about:
      'A personal loan has a fixed rate, a fixed payment and an end. That makes it a good way out of balances on cards, and a bad way to pay for a vacation. Borrow what you need, not what you are offered.',
    sections: [
      section('lowest-apr', 'Lowest APR', 'What $10,000 costs with good credit, all fees included.', {
        list: { srt: 'apr' },
        at: 'personal-loans',
      }),
      section('small-loans', 'Small Loans', 'What $1,000 costs, which many lenders don’t offer.', {
        list: { amt: '1000', srt: 'apr' },
        at: 'personal-loans',
      }),
    ],
  },
  {
    name: 'debt-consolidation-loans',
    title: 'Best Debt Consolidation Loans',
    short: 'Debt Consolidation',
    pdtType: 'Personal Loan',
    about:
      'One loan in place of several balances saves money if its APR is below what your cards charge, and if the cards then stay empty. Work out both before you sign.',
    sections: [
      section('lowest-apr', 'Lowest APR', 'From lenders that know what the loan is for.', {
        list: { pur: 'Debt Consolidation', srt: 'apr' },
        at: 'personal-loans',
      }),
    ],
  },
  {
    name: 'personal-loans-for-bad-credit',
    title: 'Best Personal Loans for Bad Credit',
    short: 'Bad Credit',
    pdtType: 'Personal Loan',
    about:
      'Some lenders look at income and work, not only at the score. Their loans cost more, so keep them small and short. Paid on time, such a loan makes the next one cheaper.',
    sections: [
      section('lowest-apr', 'Lowest APR', 'What is left when others say no, the cheapest first.', {
        list: { crd: 'bd', srt: 'apr' },
        at: 'personal-loans',
      }),
    ],
  },
  {
    name: 'car-loans',
    title: 'Best Car Loans',
    short: 'Car Loans',
    pdtType: 'Auto Loan',
    about:
      'The dealer’s loan is rarely the cheapest. Arrive with an offer of your own: then the price of the car is all that is left to talk about. A short loan costs more each month and much less in the end.',
    sections: [
      section('new-cars', 'New Cars', 'What $25,000 costs with good credit, all fees included.', {
        list: { srt: 'apr' },
        at: 'car-loans',
      }),
      section('used-cars', 'Used Cars', 'Lenders take a little more for them, and some much more.', {
        list: { li: 'u', srt: 'apr' },
        at: 'car-loans',
      }),
      section('refinancing', 'Refinancing', 'Worth a look if your credit has improved since you bought the car.', {
        list: { li: 'r', srt: 'apr' },
        at: 'car-loans',
      }),
    ],
  },
  {
    name: 'mortgages',
    title: 'Best Mortgages',
    short: 'Mortgages',
    pdtType: 'Mortgage',
    about:
      'A quarter of a percent is worth thousands over the life of a mortgage. Ask three lenders within two weeks: your credit report counts that as one request.',
    sections: [
      section('30-years-fixed', '30 Years Fixed', 'The same payment for as long as most people keep a house.', {
        list: { lt: '30f', srt: 'apr' },
        at: 'mortgage-rates',
      }),
      section(
        '15-years-fixed',
        '15 Years Fixed',
        'For people who can pay more each month and want to be done sooner.',
        {
          list: { lt: '15f', srt: 'apr' },
          at: 'mortgage-rates',
        },
      ),
      section('refinancing', 'Refinancing', 'For a mortgage from a year with higher rates.', {
        list: { li: 'r', srt: 'apr' },
        at: 'mortgage-rates',
      }),
    ],
  },
  {
    name: 'banks',
    title: 'Best Banks',
    short: 'Banks',
    pdtType: 'Institution',
    about:
      'Rates change, and how a bank treats you doesn’t. These are the banks that their own customers rate highest. The more people rated a bank, the more their rating counts.',
    sections: [
      section('banks', 'Banks', 'What customers say, after fees and rates.', { kind: 'bk' }),
      section('credit-unions', 'Credit Unions', 'Owned by their members, often cheaper, not open to everybody.', {
        kind: 'cu',
      }),
    ],
  },
  {
    name: 'credit-unions',
    title: 'Best Credit Unions',
    short: 'Credit Unions',
    pdtType: 'Institution',
    about:
      'A credit union belongs to those who save there. That shows in its rates, and in how much time they take for you. Each one says who can join: where you live or work is often enough.',
    sections: [section('credit-unions', 'Credit Unions', 'What their members say.', { kind: 'cu' })],
  },
  {
    name: 'banks-for-students',
    title: 'Best Banks for Students',
    short: 'Banks for Students',
    pdtType: 'Institution',
    about: 'A student’s account should cost nothing, work on a phone, and forgive a first mistake.',
    sections: [
      section('banks-for-students', 'Students', 'All of them have accounts for students.', {
        speciality: 'student-accounts',
      }),
    ],
  },
  {
    name: 'banks-for-small-business',
    title: 'Best Banks for Small Businesses',
    short: 'Small Business',
    pdtType: 'Institution',
    about: 'A small company needs a bank that decides quickly, and somebody there who knows what it does.',
    sections: [
      section('banks-for-small-business', 'Small Businesses', 'Banks that lend to small companies.', {
        speciality: 'business-banking',
      }),
    ],
  },
  {
    name: 'budget-apps',
    title: 'Best Budget Apps',
    short: 'Budget Apps',
    pdtType: 'Institution',
    about:
      'The best budget is the one you still look at in March. We make one of these apps ourselves. So we say what the others do better, and you can try each of them for free.',
    sections: [section('budget-apps', 'Budget Apps', 'How little work they are, and what they cost.', { apps: true })],
  },
];

/** The editors' notes on cards, by card id. */
export const cardNotes: Record<string, string> = {
  '301':
    'Fifteen months without interest on what you bring along, and no yearly fee afterwards. If you owe $3,000, $206 a month pays it off, transfer fee included. It earns nothing on purchases, so keep another card for those.',
  '302':
    'One rate for everything, paid out from the first dollar. It’s the card we would give to somebody who doesn’t want to think about cards. There is no interest on purchases in the first year, which helps if you are planning a large one.',
  '303':
    'Two miles on every dollar, and a mile is worth a cent on any trip. The bonus alone pays for six years of its fee. You are only better off with a free card if you never travel.',
  '304':
    'Two percent on everything: half when you buy, half when you pay. Over a year that is $480 on spending of $2,000 a month, and there is nothing to choose or to activate. Abroad it costs 3%, so leave it at home.',
  '307':
    'It looks expensive until you count. $300 comes back on travel each year, which leaves $95 for lounges, five points on flights and a bonus that is worth a long weekend. For people who fly at least four times a year.',
  '308':
    'Twenty-one months is the longest time without interest that we know of. The fee of 5% is high: on $4,000 it is $200 at the start. It pays off for a debt that you can’t clear in fifteen months.',
  '309':
    'A rate from 11.9% is about half of what most cards charge. There are no rewards, and you don’t need it if you pay in full each month. If you carry a balance, you save more here than any cash back would bring.',
  '311':
    'It asks for $200, pays 1% back, and returns the deposit after seven payments on time. All three bureaus hear about each of them. Pay it in full: its rate is higher than others of its kind.',
  '315':
    'Made for a first card: a small limit, clear reminders, and no fee if you forget it in a drawer. No credit history is needed. Three percent on streaming and at restaurants fits how students spend.',
  '317':
    'Five percent on phones, internet and office supplies is where most small companies spend most, and there is no yearly fee. Abroad it takes 3%.',
};

/** What the first lines of a card's box point out. */
export const features: Record<string, Partial<BestOfProduct>> = {
  '301': {
    SPECIAL_FEATURE_TYPE: 'Custom',
    SPECIAL_FEATURE_HEADLINE: 'No interest for 15 months',
    SPECIAL_FEATURE: 'On balances that you transfer in the first 60 days.',
  },
  '304': {
    SPECIAL_FEATURE_TYPE: 'Use Card Promotional Data',
    PROMOTIONAL_HEADLINE: '$480 a year back',
    MAIN_MARKETING_BULLET: 'For spending of $2,000 a month, whatever it is for.',
  },
};

/** The editors' notes on loans, by loan name. */
export const loanNotes: Record<string, string> = {
  'Juniper Personal Loan':
    'Few loans are cheaper, and none is quicker: the money is there the next day. You need a regular income, and a phone.',
  'Signature Loan':
    'Takes members without a credit history, and asks no fee. Teachers in New York can join, and their families.',
  'Sentry Ready Loan':
    'Its rate is the same for a small loan as for a large one. Made for people who have served, and for their families.',
  'Lakeside Household Loan': 'For a new roof or an old car. Somebody there goes through your budget with you first.',
  'Harbor Personal Loan': 'A branch you can walk into, and no fee. It takes longer than the others: about a week.',
  'First Step Loan': 'Small and short, for people starting over. Each payment is reported to all three bureaus.',
  'Lark Flex Loan': 'You can move one payment a year to the end of the loan. There is a fee of 3% at the start.',
};

/** The editors' notes on institutions, by name. */
export const bankNotes: Record<string, string> = {
  'Bayline Savings':
    'Bayline pays the same rate to new customers and old ones, which is rarer than it should be. Transfers to other banks arrive the next day.',
  'Juniper Bank':
    'Everything happens on the phone, and all of it is quick. There are no branches: if you deposit cash, you need a second bank.',
  'Larkspur Online Bank':
    'Sets a part of each payment aside before you miss it. For people who never got around to saving.',
  'Lakeside Credit Union':
    'No fee for anything that you do every week, and somebody who picks up the phone. You have to live, work or study in the Capital Region.',
  'Harbor Bank': 'Branches where you need them, and an everyday account that costs nothing.',
  'Clearwater Credit Union':
    'Call and you’ll get an answer, not a menu. Teachers in New York can join, and their families.',
};

/**
 * A budget app with everything that is said about it. Products in other sections are found through
 * a need or a list, but apps have no such source: a section with apps: true refers to them as a
 * whole, so what is missing here can't be filled in from elsewhere.
 */
export interface AppSeed {
  /**
   * The name in lower case for all three entries, but written out and not derived. Keep it when an
   * app's name changes, if anything refers to it.
   */
  id: string;
  /**
   * For Tallybrook, the same text stands in budgetCompare as the competitor. Nothing ties the two
   * together, so a new name has to be entered in both places.
   */
  name: string;
  maker: string;
  /**
   * Typed in by hand, like the number of reviews beside it. Neither is worked out from anything
   * here, so change them together: a rating means little without the number of people behind it.
   */
  rating: number;
  reviews: number;
  /**
   * Either a path on this site, as for our own app, or a full address, as for the others. Code
   * that reads it can't count on finding a host.
   */
  website: string;
  notes: string;
  /**
   * Short labels in no fixed vocabulary. "Free" is one of them and says the same as the notes do,
   * so a change of price touches both.
   */
  tags: string[];
  /**
   * Set only on our own app and left out for the others, so that it reads as undefined there and
   * not as false. Test whether it is truthy instead of comparing it with false.
   */
  is_own?: boolean;
}

/** Budget apps. All are invented except our own. */
export const apps: AppSeed[] = [
  {
    id: 'quillfin',
    name: 'Quillfin',
    maker: 'Our own app',
    rating: 4.7,
    reviews: 2140,
    website: '/upgrade',
    notes:
      'Budget, bills, credit score and identity in one place, so that you see what a payment does to all of them. You don’t pay to keep a budget. Accounts that update themselves and identity monitoring come with Premium. If all you want is envelopes, it may be more than you need.',
    tags: ['Free', 'Credit score', 'Net worth'],
    is_own: true,
  },
  {
    id: 'tallybrook',
    name: 'Tallybrook',
    maker: 'Tallybrook Labs',
    rating: 4.4,
    reviews: 960,
    website: 'https://tallybrook.example',
    notes:
      'Gives every dollar a job before the month begins. It takes an hour a week, and people who keep at it swear by it. $9 a month.',
    tags: ['Envelopes', 'Shared budgets'],
  },
  {
    id: 'pocketfern',
    name: 'Pocketfern',
    maker: 'Fern & Daughters',
    rating: 4.1,
    reviews: 388,
    website: 'https://pocketfern.example',
    notes: 'One number: what you can spend today. That is all it does, and for many it is enough.',
    tags: ['Free', 'No account needed'],
  },
];

/**
 * Makes one row of the comparison. The argument competitor says whether the other app has the
 * feature; our own plan is looked up in planFeatures, so that the table follows the plans without
 * being edited. premium is true when the feature's plan is anything but "basic". Without a feature
 * it is false, and the check for undefined has to come first, because planFeatures can't be
 * indexed with undefined. So false has two meanings: the feature is in the basic plan, or the row
 * isn't about a plan at all.
 */
const compared = (name: string, competitor: boolean, feature?: keyof typeof planFeatures) => ({
  name,
  competitor,
  premium: feature !== undefined && planFeatures[feature].plan !== 'basic',
});

/**
 * Our app beside one other, ten rows in all. The other app has five of them, and those are facts
 * entered by hand. "Free to use" names no feature, since no single one stands for it, and its
 * premium is therefore false. Two rows may share a feature: the credit score and the credit report
 * both follow "credit-score", and can't end up in different plans. A new row needs a key that
 * planFeatures has, or none.
 */
export const budgetCompare: BudgetCompare = {
  competitor: 'Tallybrook',
  rows: [
    compared('Budget by category', true, 'budget'),
    compared('Linked bank accounts', true, 'automatic-sync'),
    compared('Shared with a partner', true, 'account-sharing'),
    compared('Bills and due dates', true, 'recurring'),
    compared('Free to use', false),
    compared('Credit score', false, 'credit-score'),
    compared('Credit report', false, 'credit-score'),
    compared('Identity monitoring', false, 'dark-web-monitoring'),
    compared('Savings goals', true, 'goals'),
    compared('Investments', false, 'manual-accounts'),
  ],
};

/**
 * The groups of pages that share an explanation and a set of questions. Both methods and questions
 * are records over this type, so a family added here won't compile until each of them has an entry
 * for it. familyOf needs a branch as well, and that the compiler doesn't ask for.
 */
type Family = 'cards' | 'accounts' | 'loans' | 'companies';
/**
 * Sorts a page into its family by pdtType alone; name and title play no part. It asks for nothing
 * but that one field, so a whole page isn't needed to call it. The order of the tests matters,
 * because the last line takes whatever the first two leave over. "Auto Loan" gives loans, "CD"
 * gives accounts, and an empty string gives cards.
 */
export function familyOf({ pdtType }: Pick<BestOfPageData, 'pdtType'>): Family {
  // This includes the budget apps, whose page has the type "Institution" too. They get the text
  // about customers' ratings, and no questions.
  if (pdtType === 'Institution') return 'companies';
  // The list has to grow with each new type of loan. One that is missing here raises no error: it
  // falls through to the next line and is explained as an account, with questions about insured
  // money.
  if (['Personal Loan', 'Auto Loan', 'Mortgage'].includes(pdtType)) return 'loans';
  // Only the empty string means cards. "Prepaid Card" isn't empty, so prepaid cards count as
  // accounts, next to savings, CDs, money market and checking, and get the text about balances
  // instead of the one about rewards.
  return pdtType ? 'accounts' : 'cards';
}

/**
 * One explanation for each family, found with the result of familyOf. These are pieces of HTML
 * with their own heading and paragraph, so a character such as & or < has to be written as an
 * entity. The text is shared by all pages of the family: the one for loans has to be true of
 * mortgages and car loans as well as personal loans, and the one for companies of banks, credit
 * unions and apps. Keep anything that holds for a single page in its about text.
 */
export const methods: Record<Family, string> = {
  cards:
    '<h2>How We Choose</h2><p>We rate each card by what it costs and brings in a typical year, by what members say about it, and by how it compares with others of its kind. Issuers can’t pay for a better rating.</p>',
  accounts:
    '<h2>How We Choose</h2><p>We work out what each account earns and costs for the balance that is named, from the rates that its bank publishes. Only insured accounts are considered.</p>',
  loans:
    '<h2>How We Choose</h2><p>We work out what each loan costs until it is paid back, with all fees, for the amount and the credit that are named. What you are offered depends on you: ask for your own rate, which doesn’t affect your report.</p>',
  companies:
    '<h2>How We Choose</h2><p>Customers’ ratings decide. A rating from few people counts less than the same one from many.</p>',
};

/**
 * Common questions by family, under the same keys as methods. The question is plain text and the
 * answer is HTML in a paragraph. Companies have an empty list and not a missing key, so a lookup
 * gives an array for each family and can be looped over without a check; whoever shows a heading
 * above the questions should look at the length first. As with methods, an answer appears for the
 * whole family: what is said under accounts has to suit a CD and a prepaid card alike.
 */
export const questions: Record<Family, ExpertAnswer[]> = {
  cards: [
    {
      QUESTION: 'How many cards should I have?',
      ANSWER:
        '<p>Two are enough for most people: one that earns on everything, and one as a reserve. More only pay off if you enjoy keeping track of them.</p>',
    },
    {
      QUESTION: 'Does applying hurt my score?',
      ANSWER:
        '<p>A little, and for about a year. Apply for the one card that you want, and let some months pass before the next one.</p>',
    },
  ],
  accounts: [
    {
      QUESTION: 'Is my money safe at an online bank?',
      ANSWER: '<p>Yes, if it is insured: then up to $250,000 is protected, as at any other bank.</p>',
    },
    {
      QUESTION: 'Do I have to close my old account?',
      ANSWER: '<p>No. Keep it for a few months, until all payments have moved.</p>',
    },
  ],
  loans: [
    {
      QUESTION: 'Why is the APR higher than the interest rate?',
      ANSWER:
        '<p>It includes the fees. Compare loans by their APR: a low rate with a high fee can cost more than a higher rate without one.</p>',
    },
    {
      QUESTION: 'Is a longer loan cheaper?',
      ANSWER: '<p>By the month, yes. Overall, no: you pay interest for longer.</p>',
    },
  ],
  companies: [],
};

/** What experts answered about cards. */
export const cardExperts: ExpertEntry[] = [
  expert(
    'Ottilie Brandt',
    'Teaches consumer economics',
    'What do people overlook when they choose a card?',
    'The regular rate. Everybody reads the bonus, and one balance that is carried for three months eats it up.',
  ),
  expert(
    'Jerome Whitlock',
    'Credit counselor',
    'When is a yearly fee worth it?',
    'When you can name what you get for it, in dollars, without looking it up. Otherwise take the free one.',
  ),
  expert(
    'Samira Holm',
    'Plans trips for a living',
    'Miles or cash?',
    'Cash, unless you fly at least twice a year. Miles that wait for a trip lose a little each year.',
  ),
];
