/*
 * Checks how the rows for a new card change once its purchases earn something.
 */
import { expect, it } from 'vitest';
import type { CardFigures } from '../../../contract/card-savings.ts';
import { comparedRows, moreRows } from './savings-rows';

/**
 * Stands for the member's card. With zeros throughout, a row appears only if the other card has an
 * amount in it.
 */
const nothing: CardFigures = {
  totalMembershipFees: 0,
  totalInterest: 0,
  balanceTransferFeeAmount: 0,
  rewards: 0,
  rewardsBonus: 0,
  ongoingRewards: 0,
  totalCost: 0,
  payoffMonth: 0,
  amortizationTable: [],
  monthlyRewards: 0,
  monthlyRewardsBy: { Gas: 0, Travel: 0, Grocery: 0, Restaurant: 0, Other: 0 },
};
/**
 * With monthlyRewards still 0, purchases don't count and there is nothing to split up.
 */
const bonus = { ...nothing, rewards: 200, rewardsBonus: 200, totalCost: -200 };
/**
 * Two dollars a month make 48 in 24 months; with the bonus of 200 that is 248.
 */
const earning = { ...bonus, rewards: 248, ongoingRewards: 48, monthlyRewards: 2, totalCost: -248 };

it.each([
  ['isn’t said to earn nothing on purchases that aren’t compared', bonus, ['Bonus Value', 'Two Year Total'], []],
  [
    'is compared by all that it earns',
    earning,
    ['Rewards Value', 'Two Year Total'],
    ['Bonus Value', 'Ongoing Rewards Value'],
  ],
])('a new card %s', (_, card, compared, more) => {
  expect(comparedRows([nothing, card], false).map(({ label }) => label)).toEqual(compared);
  expect(moreRows([nothing, card]).map(({ label }) => label)).toEqual(more);
});
