/*
 * Serves the comparison of a member's spending with that of other households, and the household
 * size that it can be set to.
 */
import { setHouseholdSize } from '../figures/household.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { withNotes } from '../money/notes.ts';
import { largest_household, trimmerData, trimmerTransactions } from '../money/trimmer.ts';

on('POST spending-trimmer/data', 'viewer', ({ member, data }) => trimmerData(member, data.displayDate));

on('POST spending-trimmer/transactions', 'viewer', ({ member, data }) => ({
  transactions: withNotes(member.money, trimmerTransactions(member, data)),
}));

on('POST spending-trimmer/household-size', 'editor', ({ member, data: { size } }) => {
  // Whole numbers from 1 up to and including the largest household pass; 0, 2.5 and a number sent
  // as text are refused.
  if (!Number.isInteger(size) || size < 1 || size > largest_household)
    refuse('Choose how many people live in your household.');
  setHouseholdSize(member, size);
});
