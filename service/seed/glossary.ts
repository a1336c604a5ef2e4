/** Explanations of the terms on the pages of cards and accounts. */
export const glossary: Record<string, string> = {
  apr: 'The interest on what you buy and don’t pay in full by the due date, as a yearly rate. Your credit decides how low yours is.',
  'intro-apr': 'The rate on new purchases at the beginning. Whatever is left when it ends is charged the regular rate.',
  'transfer-apr': 'The rate on balances that you bring from other cards, for as long as it says.',
  'transfer-fee': 'What moving a balance to this card costs, as a share of the balance. It is added to what you owe.',
  'annual-fee': 'What the card costs each year, whether you use it or not.',
  'monthly-fee': 'What it costs each month, whether you use it or not.',
  'foreign-fee': 'What is added to purchases in another currency, and often to those from a shop abroad.',
  'rewards-rate': 'What you get back from each purchase, in cash, miles or points.',
  bonus: 'What new customers get once, after they have spent a certain amount in the first months.',
  deposit:
    'Money that the bank keeps while you have the card. It is usually your limit, too, and comes back when you close the card in good standing.',
  'setup-fee': 'What is due once, when the account is opened.',
  'min-credit':
    'Applications with a lower score are usually turned down. It isn’t a promise: lenders look at income and debts too.',
  balance: 'What is in the account. Some banks pay more from a certain balance, on all of it.',
  apy: 'The annual percentage yield: what a dollar earns in one year when the interest stays in the account. Banks can change it at any time, except for CDs.',
  'min-to-open': 'What you have to pay in on the first day. Afterwards, you can usually take it out again.',
};

/** The names of terms that aren't just their key in words. */
export const termNames: Record<string, string> = {
  apr: 'APR (annual percentage rate)',
  'intro-apr': 'Intro APR',
  'transfer-apr': 'Transfer APR',
  deposit: 'Security deposit',
  'min-credit': 'Minimum credit',
  apy: 'APY (annual percentage yield)',
  'min-to-open': 'Minimum to open',
};
