import { sums } from '../derive.ts';
import { receiptAccess } from '../receipts.ts';
import { on } from '../registry.ts';
import { merchants, search } from '../search.ts';
import { add, change, remove, transactionOf } from '../transactions.ts';

on('GET budgeting/categories/auto-complete-list', ({ member }) => member.money.categories);
on('GET budgeting/rules', ({ member }) => member.money.rules);

on('POST budgetingsearch/filter', ({ member, data }) => search(member, data));

on('POST budgetingsearch/merchants', ({ member, data }) => ({ merchants: merchants(member, data) }));

on('POST budgetingsearch/summary', ({ member, data }) => {
  const { transactions, total } = search(member, { ...data, limit: undefined, offset: undefined });
  const { income, expenses, savings } = sums(member, transactions);
  return {
    totalTransactions: total,
    totalIncome: income / 100,
    totalExpenses: expenses / 100,
    totalSavings: savings / 100,
  };
});

on('POST budgetingsearch/merchant-transactions', ({ member, data: { qfDisplayMerchantName: name } }) => ({
  transactions: member.money.transactions.filter((one) => !one.isSplit && one.qfDisplayMerchantName === name),
}));

on('GET budgeting/transactions/review/settings', ({ member }) => member.money.review);

on('POST budgeting/transactions', ({ member, data }) => ({ transactions: [add(member, data)] }), { edits: true });
on('DELETE budgeting/transactions/:id', ({ member, params }) => remove(member, params.id), { edits: true });
on('GET budgeting/transactions/:id', ({ member, params }) => transactionOf(member, params.id));

on('POST budgeting/transactions/:id', ({ member, params, data }) => change(member, params.id, data), { edits: true });

on(
  'POST budgeting/transactions/:id/viewed',
  ({ member, params, data: { viewed } }) => {
    const found = transactionOf(member, params.id);
    Object.assign(found, { userOpened: viewed, needsConfirmation: !viewed });
    return {};
  },
  { edits: true },
);

on('GET investments/holdings', ({ member: { money } }) => ({
  holdings: money.holdings.map((holding) => ({
    ...holding,
    transactions: money.activities.filter(
      ({ accountId, ticker }) => accountId === holding.accountId && ticker === holding.symbol,
    ),
  })),
}));

on('POST attachments/cf-cookies', ({ visit }) => receiptAccess(visit));
