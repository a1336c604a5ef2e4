/*
 * Holds the marketing tiles of the paid features, keyed by id, together with the types that
 * describe them. A tile is mostly fixed data: an icon, a title, a heading and a text. Where the
 * text depends on how the visitor arrived, it is a function of Wording instead, and some of these
 * functions share the inProduct helper for the end of their sentence. Feature names that come from
 * planFeatures are read once, when the module loads. The keys of the table also form the TileId
 * type, so adding or renaming an entry changes which ids the compiler accepts.
 */
import { planFeatures } from '../../../../contract/plan-features.ts';
import accounts from '@phosphor-icons/core/regular/bank.svg';
import alert from '@phosphor-icons/core/regular/bell-ringing.svg';
import bill from '@phosphor-icons/core/regular/receipt.svg';
import budget from '@phosphor-icons/core/regular/chart-donut.svg';
import clean from '@phosphor-icons/core/regular/sparkle.svg';
import dashboard from '@phosphor-icons/core/regular/squares-four.svg';
import growth from '@phosphor-icons/core/regular/trend-up.svg';
import help from '@phosphor-icons/core/regular/lifebuoy.svg';
import lock from '@phosphor-icons/core/regular/lock-key.svg';
import mail from '@phosphor-icons/core/regular/mailbox.svg';
import people from '@phosphor-icons/core/regular/users.svg';
import report from '@phosphor-icons/core/regular/file-magnifying-glass.svg';
import search from '@phosphor-icons/core/regular/moon-stars.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import target from '@phosphor-icons/core/regular/target.svg';
import trim from '@phosphor-icons/core/regular/scissors.svg';

/** How a landing page words its offer. */
export interface Wording {
  /**
   * Set for Premium+ wording and left out otherwise. The type has no false, so callers omit the
   * field instead of passing a boolean; the text that uses it tests only whether it is truthy.
   */
  is_premium_plus?: true;
  /** The product that the visitor was looking for. */
  product?: 'budgeting app' | 'budget planner' | 'personal finance software';
}

/**
 * The common shape that every entry of the table is checked against. The optional fields are used
 * sparingly: bullets appear on the credit lock, page on the credit builder, and with_plan on the
 * bank account and criminal activity tiles.
 */
export interface Tile {
  /**
   * The default export of an SVG import. Several tiles can share one icon, as both restoration and
   * lost wallet use the lifebuoy, so it can't serve to tell tiles apart.
   */
  icon: string;
  /**
   * Often taken from planFeatures, so that renaming a feature in the contract renames its tile
   * too. Titles written out here have to be changed by hand.
   */
  title: string;
  /**
   * A plain string, so unlike the text it can't vary with the Wording.
   */
  heading: string;
  /**
   * Either the finished text or a function that builds it. Code that shows a tile has to check
   * which one it got and call the function with a Wording; an empty object is valid there and
   * gives the general wording.
   */
  text: string | ((words: Wording) => string);
  /**
   * Short points in display order. Absent on nearly all tiles, so readers of this field must cope
   * with undefined.
   */
  bullets?: string[];
  /** The page with more information. */
  page?: string;
  /** Names the plan that the page presents. */
  with_plan?: true;
}

/**
 * Ends a sentence with the place where something happens, preposition included, so callers add
 * neither "in" nor "to" themselves. The budget planner is tested first because it takes "to",
 * while the other products take "in". For example, 'budgeting app' gives "in Quillfin's budgeting
 * app", and a missing product gives "in one convenient place".
 */
const inProduct = ({ product }: Wording): string =>
  product === 'budget planner'
    ? "to Quillfin's budget planner"
    : product
      ? `in Quillfin's ${product}`
      : 'in one convenient place';

/** A tile for each feature of the paid plans. */
export const tiles = {
  credit_lock: {
    icon: lock,
    title: planFeatures['credit-lock'].name,
    heading: 'Lock & unlock your credit report easily',
    text: '',
    bullets: [
      'Stop inquiries that you didn’t ask for',
      'Get an alert when anyone tries to access your credit file',
      'Unlock your report when a lender needs it',
      'Choose how long it stays unlocked',
    ],
  },
  loan_monitoring: {
    icon: alert,
    title: planFeatures['loan-monitoring'].name,
    heading: 'Get alerts about loans not on your credit report',
    text: 'Fraudsters take out payday loans and others that never reach a credit report. We look for those too.',
  },
  credit_score_goals: {
    icon: target,
    title: 'Credit Score Goals',
    heading: 'Achieve your credit score target',
    text: 'Set the score that you want to reach, and follow your progress toward it.',
  },
  credit_report_insights: {
    icon: report,
    title: 'Enhanced Credit Report Insights',
    heading: 'Get Alerts for Suspicious Credit Activity',
    text: 'We watch your report for key changes, suspicious activity and inquiries that you didn’t allow.',
  },
  identity_theft_insurance: {
    icon: shield,
    title: planFeatures['identity-insurance'].name,
    heading: 'Get $1 million in coverage',
    text: 'If your identity is stolen, you are covered for up to $1 million.',
  },
  identity_theft_restoration: {
    icon: help,
    title: planFeatures['identity-restoration'].name,
    heading: 'Access U.S. based identity restoration experts',
    text: 'A restoration expert helps you get your name back.',
  },
  dark_web_monitoring: {
    icon: search,
    title: planFeatures['dark-web-monitoring'].name,
    heading: 'Shine a light on the dark web',
    text: 'Quillfin scans billions of data points every day, and tells you when your information is exposed.',
  },
  lost_wallet_assistance: {
    icon: help,
    title: 'Lost Wallet Assistance',
    heading: 'Get help when you are most vulnerable',
    text: 'Experts guide you through every step after a lost or stolen wallet.',
  },
  usps_address_monitoring: {
    icon: mail,
    title: planFeatures['usps-address-monitoring'].name,
    heading: 'Protect your mailing address',
    text: 'Keep fraudsters from rerouting your mail.',
  },
  bank_account_monitoring: {
    icon: accounts,
    title: planFeatures['bank-account-monitoring'].name,
    heading: 'Keep your cash safe from fraud',
    text: 'We watch your bank accounts for changes that fraudsters make.',
    with_plan: true,
  },
  criminal_activity_monitoring: {
    icon: shield,
    title: planFeatures['criminal-monitoring'].name,
    heading: 'Keep your criminal record clean',
    text: 'Get an alert when a crime is committed in your name.',
    with_plan: true,
  },
  personalized_experience: {
    icon: dashboard,
    title: 'Personalized Experience',
    heading: 'Get more with personalized settings',
    // Puts the plus sign directly after the plan name. With is_premium_plus set the text begins
    // "Premium+ members", and with an empty Wording "Premium members". The product plays no part
    // here.
    text: ({ is_premium_plus }: Wording) =>
      `Premium${is_premium_plus ? '+' : ''} members make Quillfin their own: a personal dashboard, alerts by text message, and score updates without signing in.`,
  },
  spending_tracker: {
    icon: budget,
    title: 'Spending Tracker',
    heading: 'Track all your spending in one dashboard',
    // Only the budget planner changes this text. The other two products get "in one place", the
    // same as no product, which is why this doesn't go through inProduct.
    text: (words: Wording) =>
      `See your spending and income ${words.product === 'budget planner' ? 'on your budget planner' : 'in one place'}. It updates itself from your synced accounts.`,
  },
  subscription_manager: {
    icon: bill,
    title: planFeatures.recurring.name,
    heading: 'Manage your subscriptions with ease',
    // The helper supplies the last words before the full stop. With 'budgeting app' the sentence
    // ends "when it renews, in Quillfin's budgeting app."
    text: (words: Wording) => `Every subscription, what it costs and when it renews, ${inProduct(words)}.`,
  },
  savings_goals: {
    icon: target,
    title: planFeatures.goals.name,
    heading: 'Save for what matters to you',
    text: 'Name what you are saving for, and see how far you are with every deposit.',
  },
  budgeting: {
    icon: budget,
    title: planFeatures.budget.name,
    heading: 'A budget that keeps itself',
    // Swaps the whole second sentence, since a named product becomes its subject. 'budget planner'
    // gives "Quillfin's budget planner categorizes your expenses automatically."; without a
    // product the sentence turns passive and names none.
    text: (words: Wording) =>
      `Get a budget that is made for you. ${words.product ? `Quillfin's ${words.product} categorizes your expenses automatically.` : 'Your expenses will automatically be categorized.'}`,
  },
  net_worth: {
    icon: growth,
    title: planFeatures['net-worth'].name,
    heading: 'Grow your net worth',
    text: 'See what you own and owe over time, updated from your synced accounts.',
  },
  automatic_financial_account_sync: {
    icon: accounts,
    title: planFeatures['automatic-sync'].name,
    heading: 'Monitor all your accounts in one place',
    // This sentence shows why inProduct varies its preposition: accounts are linked "to Quillfin's
    // budget planner", but "in Quillfin's budgeting app".
    text: (words: Wording) => `Link your bank, card, loan and investment accounts ${inProduct(words)}.`,
  },
  transaction_alerts: {
    icon: alert,
    title: planFeatures['transaction-alerts'].name,
    heading: 'Get notified for suspicious activity',
    text: 'Choose alerts for suspicious transactions, large purchases and new merchants.',
  },
  transaction_importer: {
    icon: report,
    title: 'Transaction Importer',
    heading: 'Quickly import your transactions',
    // With 'personal finance software' this ends "see them in Quillfin's personal finance
    // software."
    text: (words: Wording) => `Bring years of transactions from a file, and see them ${inProduct(words)}.`,
  },
  ai_enhanced_transactions: {
    icon: clean,
    title: 'AI-enhanced Transactions',
    heading: 'Leverage clean & helpful data',
    text: 'AI turns what your bank writes into names, logos and categories that you know.',
  },
  payment_validator: {
    icon: bill,
    title: 'Payment Validator',
    heading: 'Stop getting overcharged',
    text: 'Get an alert when a charge isn’t what you expected, tip included.',
  },
  account_sharing: {
    icon: people,
    title: planFeatures['account-sharing'].name,
    heading: 'Collaborative budgeting & credit monitoring',
    text: 'Run the family’s finances together, teach your children, help a parent, or ask a professional. You decide who may look, and who may change something.',
  },
  custom_dashboard: {
    icon: dashboard,
    title: planFeatures['custom-dashboards'].name,
    heading: 'Your dashboards, your way!',
    text: 'Keep several dashboards, and choose the one that you see first.',
  },
  budgeting_reports: {
    icon: budget,
    title: 'Budgeting Reports',
    heading: 'Visualize your financial journey',
    text: 'Reports show what your figures mean.',
  },
  investment: {
    icon: growth,
    title: 'Investment Monitoring',
    heading: 'Track and grow your investments',
    text: 'All your investments in one place, updated from your synced accounts.',
  },
  spendingTrimmer: {
    icon: trim,
    title: 'Spending Trimmer',
    heading: 'Easily cut unnecessary expenses and boost savings',
    text: 'Find what you can save, and compare your spending with that of people like you.',
  },
  creditBuilder: {
    icon: growth,
    title: planFeatures['credit-builder'].name,
    heading: 'Build credit history with your rent and everyday bills',
    text: 'We report your rent, phone and utility payments to TransUnion.',
    page: '/premium/credit-builder',
  },
  portfolio_page: {
    icon: growth,
    title: 'Portfolio Tracker',
    heading: 'One stop for all your investments',
    text: 'The holdings of all your investment accounts in one list.',
  },
  checking_savings_alerts: {
    icon: accounts,
    title: 'Checking & Savings Account Application Alerts',
    heading: 'Safeguard your income, benefits and tax refunds',
    text: 'Get an alert when somebody opens a bank account in your name to divert your money.',
  },
  ofac_sanctions_monitoring: {
    icon: shield,
    title: 'OFAC Sanctions List Monitoring',
    heading: 'Receive alerts if your name appears on the list',
    text: 'Quillfin watches the list of the Office of Foreign Assets Control for names like yours.',
  },
  daily_updates: {
    icon: report,
    title: 'Daily Updates to Scores & Reports',
    heading: 'Stay on Top of Your Credit, Every Day',
    text: 'Your VantageScore 3.0 and your TransUnion report, new every day.',
  },
  credit_timeline: {
    icon: growth,
    title: 'Credit Timeline',
    heading: 'Visualize Your Credit Journey',
    text: 'Every change and milestone of your credit on one line.',
  },
} satisfies Record<string, Tile>;

/**
 * The union of the exact keys above. It works because the table is checked with satisfies; an
 * annotation of Record<string, Tile> would widen the keys to string, and a misspelled id would
 * then compile.
 */
export type TileId = keyof typeof tiles;
