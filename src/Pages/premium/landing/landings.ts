/*
 * Finds the content of a landing page by the name in its address. landingOf looks in the table of
 * written pages first, then featurePage builds a page from the tile whose id matches, and a name
 * that fits neither gives undefined, which the caller has to handle. The written pages share the
 * group arrays below by reference, so whoever receives a Landing must not change its runs in
 * place.
 */
import { type Tile, type TileId, tiles, type Wording } from './tiles';

/**
 * As it extends Wording, a page carries its own product and is_premium_plus, and can itself serve
 * as the words for tileText.
 */
export interface Landing extends Wording {
  title: string;
  text: string;
  /** The tiles, in groups that belong together. */
  runs: TileId[][];
  /** Only for budget offers: the page shows the price at the top, and visitors can join on the page itself. */
  offer?: {
    lead: string;
    /** The promoted plan. The checkout offers it as well. */
    planId?: string;
    /** The terms of the offer, shown before the visitor leaves for the checkout. */
    terms?: string;
  };
  /** The page presents one feature with related ones, instead of all features. */
  is_feature?: true;
  tips?: { title: string; tips: string[] };
}

const wallet = 'Your wallet will thank you.';

/**
 * Other lists pick groups from here by position, so moving or inserting one changes them too. The
 * money list takes groups 0, 2, 3 and 6 to 8, with its own version of group 1 that leaves out
 * creditBuilder. The plus page moves groups 4 and 5 to the front.
 */
const general: TileId[][] = [
  ['budgeting', 'subscription_manager', 'savings_goals'],
  ['spending_tracker', 'creditBuilder', 'transaction_alerts'],
  ['net_worth', 'spendingTrimmer', 'portfolio_page'],
  ['budgeting_reports', 'investment'],
  ['credit_lock', 'dark_web_monitoring', 'identity_theft_restoration'],
  ['bank_account_monitoring', 'criminal_activity_monitoring'],
  ['automatic_financial_account_sync', 'account_sharing'],
  ['ai_enhanced_transactions', 'custom_dashboard', 'payment_validator'],
  ['personalized_experience', 'transaction_importer'],
];

/** Visitors who want to budget aren't looking for credit features. */
const money: TileId[][] = [
  general[0] ?? [],
  ['spending_tracker', 'transaction_alerts'],
  ...general.slice(2, 4),
  ...general.slice(6),
];

/**
 * featurePage searches these groups before the general ones, so a tile in both lists gets its
 * neighbours from here.
 */
const credit: TileId[][] = [
  ['credit_lock', 'loan_monitoring', 'credit_score_goals'],
  ['credit_report_insights', 'daily_updates', 'credit_timeline'],
  ['dark_web_monitoring', 'identity_theft_insurance', 'identity_theft_restoration'],
  ['lost_wallet_assistance', 'usps_address_monitoring'],
  ['bank_account_monitoring', 'criminal_activity_monitoring'],
  ['checking_savings_alerts', 'ofac_sanctions_monitoring'],
  ['personalized_experience'],
];

const budgetTips = {
  title: 'Five tips for a budget that lasts',
  tips: [
    'Begin with what you spent last month, not with what you wish you had.',
    'Plan for the yearly bills too: a twelfth of each, every month.',
    'Leave something for nothing in particular.',
    'Look at it once a week, for five minutes.',
    'When a category is always over, the plan is wrong, not you.',
  ],
};

/**
 * The product goes into the text as it is, except that 'budgeting app' becomes 'budgeting tools'
 * and undefined becomes 'tools'. Pages that spread the result must put their own title, tips or
 * offer after it, or the defaults would win. Their tips replace the whole object, not single
 * entries.
 */
const budgetPage = (product: Wording['product']): Landing => ({
  title: 'Boost Your Finances with Quillfin Premium',
  text: `Leverage Quillfin's award-winning ${product === 'budgeting app' ? 'budgeting tools' : (product ?? 'tools')} to the fullest extent. ${wallet}`,
  product,
  runs: money,
  tips: budgetTips,
});

/**
 * The empty key is the page for an address without a name. A key here hides a feature page with
 * the same slug. The type promises a Landing for any string, so look names up through landingOf,
 * which checks that they exist.
 */
const all: Record<string, Landing> = {
  '': {
    title: 'Boost Your Finances with Quillfin Premium',
    text: `Get Quillfin Premium and leverage the award-winning personal finance software to the fullest extent. ${wallet}`,
    runs: general,
  },
  plus: {
    title: 'Boost Your Finances with Quillfin Premium+',
    text: `Leverage Quillfin's award-winning tools to the fullest extent. ${wallet}`,
    is_premium_plus: true,
    runs: [...general.slice(4, 6), ...general.slice(0, 4), ...general.slice(6)],
  },
  'credit-monitoring': {
    title: 'Get Premium Credit & Identity Monitoring',
    text: `Leverage Quillfin's award-winning tools to protect your credit and grow your finances. ${wallet}`,
    runs: credit,
  },
  'budgeting-app': budgetPage('budgeting app'),
  'budget-planner': budgetPage('budget planner'),
  'personal-finance': {
    ...budgetPage('personal finance software'),
    tips: {
      title: 'Five tips for finances in order',
      tips: [
        'Put all accounts in one place, even those that you would rather not see.',
        'Pay the debt with the highest rate first.',
        'Save on payday, not on what is left.',
        'Look at your credit report for what isn’t yours.',
        'Write down what you own and owe once a month.',
      ],
    },
  },
  'how-to-budget': {
    ...budgetPage('budget planner'),
    title: 'How to Budget, Without a Spreadsheet',
    tips: {
      title: 'How to begin',
      tips: [
        'Add up what comes in each month.',
        'List what has to be paid: rent, bills, debts.',
        'Decide what you want to save.',
        'Divide the rest among the things that you choose every day.',
        'Compare with what happened, and move what doesn’t fit.',
      ],
    },
  },
  'from-another-app': {
    ...budgetPage('budgeting app'),
    title: 'Bring Your Budget with You',
    tips: {
      title: 'Moving from another app',
      tips: [
        'Export your transactions as a file while the old app still lets you.',
        'Import the file here: categories come along.',
        'Link your accounts, so that new transactions arrive automatically.',
        'Look over the categories that both apps name differently.',
        'Close the old account once a month has gone well.',
      ],
    },
  },
  budgeting: {
    ...budgetPage('budgeting app'),
    title: 'Know Where Your Money Goes',
    offer: { lead: 'Sign up now for only' },
  },
  'first-month-free': {
    ...budgetPage('budgeting app'),
    title: 'Get one month for free',
    offer: {
      lead: 'Exclusive Offer: one month free, then',
      planId: 'budget',
      terms:
        'You pay nothing for the first month, and can cancel at any time. After that, Premium continues at the price on this page.',
    },
  },
};

/**
 * Turns an id into a part of the address: "dark_web_monitoring" into "dark-web-monitoring", "creditBuilder" into
 * "credit-builder".
 */
const slugOf = (id: string): string => id.replace(/_/g, '-').replace(/[A-Z]/g, (sign) => `-${sign.toLowerCase()}`);

/**
 * Each feature page ends with this group, without the feature itself.
 */
const everywhere: TileId[][] = [['personalized_experience', 'automatic_financial_account_sync', 'account_sharing']];

/** The page of a single feature, together with the features that other pages show next to it. */
function featurePage(slug: string): Landing | undefined {
  // Compares in the direction from id to slug because the way back is ambiguous: "credit-builder"
  // could stem from "creditBuilder" or "credit_builder".
  const id = (Object.keys(tiles) as TileId[]).find((tile_id) => slugOf(tile_id) === slug);
  if (!id) return undefined;
  const tile: Tile = tiles[id];
  // The first group that contains the feature supplies its neighbours: dark_web_monitoring gets
  // the two identity theft tiles from the credit list, not credit_lock from the general one. A
  // tile in no group gets an empty list.
  const beside = [...credit, ...general].find((run) => run.includes(id)) ?? [];
  // Bullets A and B become the text "A. B"; a tile without bullets uses its own text, with no
  // product named. Groups left empty are dropped: personalized_experience stands alone in its
  // credit group, so its page has only the shared group, with two tiles.
  return {
    title: tile.heading,
    text: tile.bullets?.join('. ') ?? tileText(tile, {}),
    is_feature: true,
    runs: [
      beside.filter((tile_id) => tile_id !== id),
      ...everywhere.map((run) => run.filter((tile_id) => tile_id !== id)),
    ].filter((run) => run.length),
  };
}

/**
 * A text is either fixed or a function of the words. featurePage can use this constant from above
 * because it runs only when called, after the module has loaded.
 */
export const tileText = ({ text }: Tile, words: Wording): string => (typeof text === 'string' ? text : text(words));

/**
 * Object.hasOwn keeps inherited names such as "constructor" from passing as pages; they go to
 * featurePage, which finds no tile for them.
 */
export const landingOf = (name: string): Landing | undefined =>
  Object.hasOwn(all, name) ? all[name] : featurePage(name);
