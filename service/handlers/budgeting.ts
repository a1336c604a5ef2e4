/*
 * Registers the calls for single transactions, searches, merchant notes, sharing and receipts.
 * Most handlers look up a transaction by its id, pass it to a money module and add the notes to
 * the answer, since notes are joined on by `withNote` and `withNotes`. Where one request makes
 * several changes, the order matters: checks come first, and a refusal halfway undoes the earlier
 * step or runs within `wholly`. Amounts are summed in cents and divided by 100 for the summary.
 */
import { randomUUID } from 'node:crypto';
import { isUpcoming, sums } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { keepReceipt, receiptAccess } from '../money/receipts.ts';
import { keepManually } from '../accounts/linking.ts';
import { on } from '../calls/registry.ts';
import { settle } from '../days/live.ts';
import { add, edit, deleteTransaction } from '../money/intake.ts';
import { separate, unmerge } from '../money/merges.ts';
import { setNote, withNote, withNotes } from '../money/notes.ts';
import { changeAll, makeRecurring } from '../money/rules.ts';
import { checkDates } from '../money/schedule.ts';
import { merchants, search } from '../money/search.ts';
import { changeMany } from '../money/transaction-bulk.ts';
import { detailsOf, split, splitOf, unpair, unsplit } from '../money/transaction-groups.ts';
import { checkWhole, remove, transactionOf, wholly } from '../money/transactions.ts';
import type { Member } from '../state.ts';
import { planFeatures } from '../../contract/plan-features.ts';
import type { SplitTransaction, TransactionSummary } from '../../contract/transactions.ts';

on('GET budgeting/categories/auto-complete-list', 'viewer', ({ member }) => member.money.categories);

on('GET budgeting/categories/transaction-counts', 'viewer', ({ member: { money } }) => {
  // Transactions marked as split and virtual transfers are not counted. A subcategory without
  // transactions is missing from the answer rather than listed with 0.
  const groups = Map.groupBy(
    money.transactions.filter(({ isSplit, virtualTransfer }) => !isSplit && !virtualTransfer),
    ({ userSubcategoryId }) => userSubcategoryId,
  );
  return { counts: Object.fromEntries([...groups].map(([id, list]) => [id, list.length])) };
});

on('POST budgetingsearch/filter', 'viewer', ({ member, data }) => search(member, data));

on('POST budgetingsearch/merchants', 'viewer', ({ member, data }) => ({ merchants: merchants(member, data) }));

on('POST budgetingsearch/summary', 'viewer', ({ member, data }) => {
  // Limit and offset are cleared after the spread, so the sums cover all matches and not just one
  // page.
  const { transactions, total } = search(member, { ...data, limit: undefined, offset: undefined });
  // The order of the two flags has to match the names on the left: upcoming transactions first,
  // then the others.
  const [planned, past] = [true, false].map((is_planned) => {
    const { income, expenses, savings } = sums(
      member,
      transactions.filter((transaction) => isUpcoming(transaction) === is_planned),
    );
    return { income: income / 100, expenses: expenses / 100, savings: savings / 100 };
  }) as [TransactionSummary['upcoming'], TransactionSummary['upcoming']];
  // The count includes upcoming transactions, but the three totals next to it don't. Upcoming
  // money is reported separately.
  return {
    totalTransactions: total,
    totalIncome: past.income,
    totalExpenses: past.expenses,
    totalSavings: past.savings,
    upcoming: planned,
  };
});

// Looks for the merchant's `qfDisplayMerchantName`, so transactions are still found after their
// display name was changed.
on(
  'POST budgetingsearch/merchant-transactions',
  'viewer',
  ({ member: { money }, data: { qfDisplayMerchantName: name } }) => ({
    transactions: withNotes(
      money,
      money.transactions.filter((transaction) => !transaction.isSplit && transaction.qfDisplayMerchantName === name),
    ),
  }),
);

on('GET budgeting/transactions/review/settings', 'viewer', ({ member: { money } }) => {
  // Settings hold the original merchant names. The first transaction with that name supplies the
  // one to display, and without a transaction the original name is shown.
  const nameOf = (merchant: string): string =>
    money.transactions.find(({ qfDisplayMerchantName: ours }) => ours === merchant)?.userDisplayMerchantName ??
    merchant;
  const names = Object.fromEntries(money.review.excludedMerchants.map((merchant) => [merchant, nameOf(merchant)]));
  return { ...money.review, names };
});

/** A card that is only in the credit report is kept manually from its first purchase on. */
const inAccount = <T extends { accountId?: string }>(member: Member, data: T): T =>
  data.accountId === undefined ? data : { ...data, accountId: keepManually(member, data.accountId) };

on('POST budgeting/transactions', 'editor', ({ member, data: { recurring, ...data } }) => {
  // Wrong dates are refused before anything is added, so there is nothing to undo in that case.
  if (recurring) checkDates(recurring);
  // The account is resolved first, because `inAccount` can replace the sent id by the one that
  // `keepManually` returns.
  const transaction = add(member, inAccount(member, data));
  try {
    if (recurring) makeRecurring(member, transaction, recurring);
  } catch (refusal) {
    // If the new entry was merged with an existing transaction, the entry itself is in
    // `mergedTransaction`; otherwise it is `transaction`. It is read before `unmerge` and removed
    // afterwards, so that only what this call added goes away.
    const { mergedTransaction: entry = transaction } = transaction;
    unmerge(member, transaction);
    remove(member, entry.id);
    // The caller still gets the original reason for the refusal.
    throw refusal;
  }
  return { transactions: [withNote(member.money, transaction)] };
});
on('DELETE budgeting/transactions/:id', 'editor', ({ member, params }) => void deleteTransaction(member, params.id));
on('GET budgeting/transactions/:id', 'viewer', ({ member, params }) =>
  withNote(member.money, detailsOf(member, params.id)),
);

on('POST budgeting/transactions/:id', 'editor', ({ member, params, data: { rule, ...data } }) => {
  const transaction = transactionOf(member, params.id);
  // Checked before the rule runs, so a refusal here changes nothing.
  checkWhole(transaction);
  return wholly(member, [transaction], () => {
    // The rule is applied before the edit, and `changeAll` returns the function that takes it
    // back. Without a rule, there is nothing to undo.
    const undo = rule && changeAll(member, rule);
    // The rule can bring money into another account, which this edit puts aside for a goal there.
    if (rule) settle(member);
    try {
      return withNote(member.money, edit(member, params.id, inAccount(member, data)));
    } catch (refusal) {
      // If the edit is refused, the rule is taken back too, so the two changes take effect
      // together or not at all.
      undo?.();
      throw refusal;
    }
  });
});

/**
 * Adds the notes to the whole and to its parts, which the split calls return together.
 */
const noted = ({ money }: Member, { item, children }: SplitTransaction): SplitTransaction => ({
  item: withNote(money, item),
  children: children.map((part) => withNote(money, part)),
});

on('GET budgeting/transactions/:id/split', 'viewer', ({ member, params }) => noted(member, splitOf(member, params.id)));
on('POST budgeting/transactions/:id/split', 'editor', ({ member, params, data: { parts, changes } }) => {
  // Without corrections, the transaction is split as it is.
  if (!changes) return noted(member, split(member, params.id, parts));
  // The corrections carry their own id, which names the transaction to edit. The remaining fields
  // are the changes.
  const { id, ...others } = changes;
  // Edit and split run in one callback, so `wholly` covers both steps.
  return wholly(member, [transactionOf(member, id)], () => {
    // After a correction, it can be another transaction.
    return noted(member, split(member, edit(member, id, inAccount(member, others)).id, parts));
  });
});
on('DELETE budgeting/transactions/:id/split', 'editor', ({ member, params }) =>
  noted(member, unsplit(member, params.id)),
);
on('DELETE budgeting/transactions/:id/pair', 'editor', ({ member, params }) =>
  withNote(member.money, unpair(member, transactionOf(member, params.id))),
);
on('DELETE budgeting/transactions/:id/merge', 'editor', ({ member, params }) =>
  withNote(member.money, separate(member, transactionOf(member, params.id))),
);

on('POST budgeting/transactions/bulk-edit', 'editor', ({ member, data: { transactionIds, ...changes } }) =>
  changeMany(member, transactionIds, changes),
);

// Although this is a GET call, it stores the share, which is why it needs an editor.
on('GET budgeting/transactions/create-share/:id', 'editor', ({ member, params, data }) => {
  const { id } = transactionOf(member, params.id);
  const { money } = member;
  const { allow_edits } = data as { allow_edits?: unknown };
  // An existing share is used again, so asking twice for the same transaction returns the same id.
  // A new share doesn't allow edits unless the request says so.
  const shared = money.shared?.[id] ?? { id: randomUUID(), allow_edits: false };
  // The value comes from the address, where everything is text.
  if (allow_edits !== undefined) shared.allow_edits = String(allow_edits) === 'true';
  // The object is rebuilt because `shared` may not exist before the first share.
  money.shared = { ...money.shared, [id]: shared };
  return shared.id;
});

on(
  'POST budgetingsearch/merchant-details/update/note',
  'editor',
  ({ member: { money }, data: { userDisplayMerchantName: name, notes } }) => {
    // Finds the transactions on which the given kind of name equals the sent one.
    const named = (key: 'userDisplayMerchantName' | 'qfDisplayMerchantName') =>
      money.transactions.filter((transaction) => transaction[key] === name);
    // The display name has priority. The original name is only tried if no transaction has this
    // display name.
    const transactions = named('userDisplayMerchantName');
    // Somebody may have renamed the merchant while the note was being written.
    const noted = transactions.length ? transactions : named('qfDisplayMerchantName');
    if (!noted.length) refuse('This merchant has another name now.');
    setNote(money, noted, notes);
  },
);

// Takes an object instead of a role, because storing receipts also depends on the plan.
on('POST attachments/receipts', { by: 'editor', plan: planFeatures.receipts.plan }, ({ member, data }) =>
  keepReceipt(member.money, data.name, data.data),
);

on('POST attachments/cf-cookies', 'viewer', ({ visit }) => receiptAccess(visit));
