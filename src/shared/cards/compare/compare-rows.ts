/*
 * Turns cards into the lines of a comparison table, with one term for each card in a line. A row
 * is a function from a card to a term, and an order is a list of such functions. Rows are told
 * apart by identity, so an order must reuse the constants below: a copy would show up twice.
 */
import type { CreditCard } from '../credit-card';
import type { Term } from '../card-terms';

type Row = (card: CreditCard) => Term;

const annual: Row = (card) => ({ label: 'Annual Fee', value: card.getAnnualFee() });
const purchases: Row = (card) => ({ label: 'Purchase Intro APR', value: card.getPurchaseIntroApr() });
const transfers: Row = (card) => ({ label: 'Transfer Intro APR', value: card.getBtIntroApr() });
/**
 * Asks for the plain fee, since some issuers' cards otherwise give a link to the details.
 */
const transfer_fee: Row = (card) => ({ label: 'Balance Transfer Fee', value: card.getBtFee(true) });
const regular: Row = (card) => ({ label: 'Regular APR', value: card.getRegularPurchaseApr() || 'None' });
const rewards: Row = (card) => ({
  label: 'Rewards Rate',
  value: card.getRewardsEarnRate(true),
  tip: card.getRewardsRateTooltip(),
});
const bonus: Row = (card) => ({
  label: 'Bonus Offer',
  value: card.getRewardsInitialBonus(),
  tip: card.getInitialBonusTooltip(),
});
const deposit: Row = (card) => {
  const value = card.getMinSecurityDeposit();
  return { label: 'Minimum Deposit', value: ['None', 'N/A'].includes(value) ? 'No Deposit Needed' : value };
};
const once: Row = (card) => ({ label: 'One-Time Fees', value: card.getOneTimeSetupFees() });
const monthly: Row = (card) => ({ label: 'Monthly Fee', value: card.getMonthlyFee() });

const orders = {
  intro: [annual, purchases, transfers, regular, rewards, bonus],
  rewards: [annual, rewards, bonus, purchases, transfers, regular],
  deposit: [deposit, once, annual, monthly, regular, rewards],
};

/**
 * The set drops rows that several orders share. The transfer fee is in no order, so it can only
 * appear among the others.
 */
const all_rows = [...new Set([...Object.values(orders).flat(), transfer_fee])];
const isNothing = ({ value }: Term): boolean => ['None', 'N/A', 'No Deposit Needed'].includes(value);

/**
 * The terms of several cards, line by line. The first card decides which terms come first. The others follow if one of
 * the cards has them, such as a deposit.
 */
export function compareRows(cards: readonly CreditCard[]): Term[][] {
  const [first] = cards;
  if (!first) return [];
  const order = first.isSecured() || first.isPrepaid() ? 'deposit' : first.hasRewards() ? 'rewards' : 'intro';
  const others = all_rows.filter((row) => !orders[order].includes(row)).map((row) => cards.map(row));
  // Rows of the chosen order stay even if each card has "None" there. Only the added ones are
  // filtered.
  return [...orders[order].map((row) => cards.map(row)), ...others.filter((terms) => !terms.every(isNothing))];
}
