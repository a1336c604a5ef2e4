import { setHouseholdSize } from '../figures/household.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { withNotes } from '../money/notes.ts';
import { largest_household, trimmerData, trimmerTransactions } from '../money/trimmer.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;

on('POST spending-trimmer/data', ({ member, data }) => trimmerData(member, data.displayDate), viewer);

on(
  'POST spending-trimmer/transactions',
  ({ member, data }) => ({
    transactions: withNotes(member.money, trimmerTransactions(member, data)),
  }),
  viewer,
);

on(
  'POST spending-trimmer/household-size',
  ({ member, data: { size } }) => {
    if (!Number.isInteger(size) || size < 1 || size > largest_household)
      refuse('Choose how many people live in your household.');
    setHouseholdSize(member, size);
    return {};
  },
  { by: 'editor', plan: 'basic' },
);
