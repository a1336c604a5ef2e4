import { changeMerchant, linkMerchant, merchantDetails, unlinkMerchant } from '../money/merchants.ts';
import { on } from '../core/registry.ts';

on('POST budgetingsearch/merchant-details', ({ member, data }) => merchantDetails(member, data));

on(
  'POST budgetingsearch/merchant-details/update',
  ({ member, data: { userDisplayMerchantName, accountIdTo, ...change } }) =>
    changeMerchant(member, { userDisplayMerchantName, accountIdTo }, change),
  { edits: true },
);

on(
  'POST budgeting/rules/link',
  ({ member, data }) => {
    linkMerchant(member, data);
    return {};
  },
  { edits: true },
);

on('POST budgetingsearch/merchant-details/unlink', ({ member, data }) => unlinkMerchant(member, data), { edits: true });
