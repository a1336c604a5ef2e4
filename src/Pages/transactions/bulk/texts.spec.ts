/*
 * Checks the wording of the questions at the counts where it changes: none, one, some or all of
 * the transactions.
 */
import { expect, test } from 'vitest';
import { deleteQuestion, ignoreQuestion } from './texts';

// The patterns with a count go on past the noun, so that a wrong plural fails.
test.each([
  [3, 0, 'Oops... We cannot delete the selected transactions.', /are eligible for deletion\.$/],
  [1, 1, 'Are you sure you want to delete this transaction?', /delete 1 selected transaction from/],
  [2, 2, 'Are you sure you want to delete these transactions?', /delete 2 selected transactions from/],
  [5, 2, '2 of the 5 selected transactions are eligible for deletion.', /only 2 manual transactions /],
  [5, 1, '1 of the 5 selected transactions are eligible for deletion.', /only 1 manual transaction /],
])('%i selected, %i of them added manually: %s', (selected, by_hand, title, content) => {
  const question = deleteQuestion(selected, by_hand);
  expect(question.title).toBe(title);
  expect(question.content).toMatch(content);
  // The field is set only when nothing can be deleted. Elsewhere it is undefined, which has to
  // become false for the comparison.
  expect(question.hideDeleteBtn ?? false).toBe(by_hand === 0);
});

test('mentions a single transaction without a number', () => {
  expect(ignoreQuestion(1, true).title).toBe('Are you sure you want to mark the selected transaction as "Ignored"?');
  expect(ignoreQuestion(4, false).title).toMatch(/"Ignore" status from the 4 selected transactions\?$/);
});
