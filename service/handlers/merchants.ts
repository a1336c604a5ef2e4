import { changeMerchant, linkMerchant, merchantDetails, unlinkMerchant } from '../money/merchants.ts';
import { on } from '../calls/registry.ts';

const editor = { by: 'editor', plan: 'basic' } as const;

on('POST budgetingsearch/merchant-details', ({ member, data }) => merchantDetails(member, data), {
  by: 'viewer',
  plan: 'basic',
});

on(
  'POST budgetingsearch/merchant-details/update',
  ({ member, data: { userDisplayMerchantName, accountIdTo, ...change } }) =>
    changeMerchant(member, { userDisplayMerchantName, accountIdTo }, change),
  editor,
);

on(
  'POST budgeting/rules/link',
  ({ member, data }) => {
    linkMerchant(member, data);
    return {};
  },
  editor,
);

on('POST budgetingsearch/merchant-details/unlink', ({ member, data }) => unlinkMerchant(member, data), editor);
