import { expect, it } from 'vitest';
import { enterAmount, noAmount } from './amount';

it('keeps valid amounts, and shows the error for an excessive one until the next valid amount', () => {
  const over = enterAmount('120.51', '$120.50', noAmount);
  expect(over).toMatchObject({ amount: '', over_balance_error: true });
  expect(enterAmount('', '$120.50', over)).toMatchObject({ amount: '', over_balance_error: true });
  expect(enterAmount('some', '$120.50', over)).toMatchObject({ amount: 'some', over_balance_error: true });
  expect(enterAmount('some', '$120.50', noAmount).over_balance_error).toBe(false);
  expect(enterAmount('120.50', '$120.50', over)).toEqual({ ...noAmount, amount: '120.50' });
  expect(enterAmount('999', 'unknown', over)).toEqual({ ...noAmount, amount: '999' });
});
