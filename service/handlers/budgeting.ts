import { randomUUID } from 'node:crypto';
import { sums } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { keepReceipt, receiptAccess } from '../money/receipts.ts';
import { on } from '../core/registry.ts';
import { comeBack } from '../money/rules.ts';
import { checkDates } from '../money/schedule.ts';
import { merchants, search } from '../money/search.ts';
import { changeMany } from '../money/transaction-bulk.ts';
import { detailsOf, split, splitOf, unmerge, unpair, unsplit } from '../money/transaction-groups.ts';
import { add, change, remove, transactionOf } from '../money/transactions.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;
const editor = { by: 'editor', plan: 'basic' } as const;

on('GET budgeting/categories/auto-complete-list', ({ member }) => member.money.categories, viewer);

on(
  'GET budgeting/categories/transaction-counts',
  ({ member: { money } }) => {
    const groups = Map.groupBy(
      money.transactions.filter(({ isSplit, virtualTransfer }) => !isSplit && !virtualTransfer),
      ({ userSubcategoryId }) => userSubcategoryId,
    );
    return { counts: Object.fromEntries([...groups].map(([id, list]) => [id, list.length])) };
  },
  viewer,
);

on('POST budgetingsearch/filter', ({ member, data }) => search(member, data), viewer);

on('POST budgetingsearch/merchants', ({ member, data }) => ({ merchants: merchants(member, data) }), viewer);

on(
  'POST budgetingsearch/summary',
  ({ member, data }) => {
    const { transactions, total } = search(member, { ...data, limit: undefined, offset: undefined });
    const { income, expenses, savings } = sums(member, transactions);
    return {
      totalTransactions: total,
      totalIncome: income / 100,
      totalExpenses: expenses / 100,
      totalSavings: savings / 100,
    };
  },
  viewer,
);

on(
  'POST budgetingsearch/merchant-transactions',
  ({ member, data: { qfDisplayMerchantName: name } }) => ({
    transactions: member.money.transactions.filter((one) => !one.isSplit && one.qfDisplayMerchantName === name),
  }),
  viewer,
);

on('GET budgeting/transactions/review/settings', ({ member }) => member.money.review, viewer);

on(
  'POST budgeting/transactions',
  ({ member, data: { recurring, ...data } }) => {
    if (recurring) checkDates(recurring);
    const made = add(member, data);
    try {
      if (recurring) comeBack(member, made, recurring);
    } catch (refusal) {
      remove(member, made.id);
      throw refusal;
    }
    return { transactions: [made] };
  },
  editor,
);
on('DELETE budgeting/transactions/:id', ({ member, params }) => remove(member, params.id), editor);
on('GET budgeting/transactions/:id', ({ member, params }) => detailsOf(member, params.id), viewer);

on('POST budgeting/transactions/:id', ({ member, params, data }) => change(member, params.id, data), editor);

on(
  'POST budgeting/transactions/:id/viewed',
  ({ member, params, data: { viewed } }) => {
    const found = transactionOf(member, params.id);
    Object.assign(found, { userOpened: viewed, needsConfirmation: !viewed });
    return {};
  },
  editor,
);

on('GET budgeting/transactions/:id/split', ({ member, params }) => splitOf(member, params.id), viewer);
on('POST budgeting/transactions/:id/split', ({ member, params, data }) => split(member, params.id, data.parts), editor);
on('DELETE budgeting/transactions/:id/split', ({ member, params }) => unsplit(member, params.id), editor);
on(
  'DELETE budgeting/transactions/:id/pair',
  ({ member, params }) => unpair(member, transactionOf(member, params.id)),
  editor,
);
on(
  'DELETE budgeting/transactions/:id/merge',
  ({ member, params }) => unmerge(member, transactionOf(member, params.id)),
  editor,
);

on(
  'POST budgeting/transactions/bulk-edit',
  ({ member, data: { transactionIds, ...changes } }) => changeMany(member, transactionIds, changes),
  editor,
);

on(
  'GET budgeting/transactions/create-share/:id',
  ({ member, params, data }) => {
    const { id } = transactionOf(member, params.id);
    const { money } = member;
    const { allow_edits } = data as { allow_edits?: unknown };
    const shared = money.shared?.[id] ?? { id: randomUUID(), allow_edits: false };
    // In an address everything is a text.
    if (allow_edits !== undefined) shared.allow_edits = String(allow_edits) === 'true';
    money.shared = { ...money.shared, [id]: shared };
    return shared.id;
  },
  editor,
);

on(
  'POST budgetingsearch/merchant-details/update/note',
  ({ member: { money }, data: { userDisplayMerchantName: name, notes } }) => {
    if (notes.length > 400) refuse('Note cannot be more than 400 characters');
    for (const one of money.transactions) if (one.userDisplayMerchantName === name) one.merchantNote = notes;
    return {};
  },
  editor,
);

on('POST attachments/receipts', ({ member, data }) => keepReceipt(member.money, data.name, data.data), {
  by: 'editor',
  plan: 'premium',
});

on('POST attachments/cf-cookies', ({ visit }) => receiptAccess(visit), viewer);
