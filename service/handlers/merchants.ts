/*
 * Connects the calls about merchants to the functions that do the work: viewers may read the
 * details, while changing, linking and unlinking take an editor.
 */
import { changeMerchant, linkMerchant, merchantDetails, unlinkMerchant } from '../money/merchants.ts';
import { on } from '../calls/registry.ts';

on('POST budgetingsearch/merchant-details', 'viewer', ({ member, data }) => merchantDetails(member, data));

on(
  'POST budgetingsearch/merchant-details/update',
  'editor',
  ({ member, data: { userDisplayMerchantName, accountIdTo, ...change } }) =>
    changeMerchant(member, { userDisplayMerchantName, accountIdTo }, change),
);

// `void` drops what `linkMerchant` returns, so this call answers without data.
on('POST budgeting/rules/link', 'editor', ({ member, data }) => void linkMerchant(member, data));

on('POST budgetingsearch/merchant-details/unlink', 'editor', ({ member, data }) => unlinkMerchant(member, data));
