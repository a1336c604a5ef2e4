/*
 * Checks with fake timers when the first rows stop loading, depending on how long the line above
 * them takes.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { API } from '../../shared/api/api';
import { setUserDetails } from '../../shared/session/user-session';
import { askFirst, TransactionPages } from './transaction-pages';

beforeEach(() => {
  vi.useFakeTimers();
  // The line is requested for members who may edit; without this, the rows wouldn't wait for it.
  setUserDetails({ may_edit: true });
});
afterEach(() => void vi.useRealTimers());

// The rows take 300 ms in both cases. A line that takes 400 ms is waited for, so loading ends at
// 400. One that takes 30,000 ms is given up 150 ms after the rows, at 450.
it.each([
  ['is there soon', 400, 400],
  ['takes long', 30_000, 450],
])('on a slow connection, the rows appear together with the line above them, unless it %s', async (_, line, shown) => {
  const after = <T>(time: number, answer: T): Promise<T> => new Promise((end) => setTimeout(end, time, answer));
  vi.spyOn(API, 'fetchV3').mockImplementation(() => after(300, { transactions: [], total: 0 }) as never);
  const loaded = (): Promise<[]> => Promise.resolve([]);
  const GetTransactionToReview = (): Promise<[]> => after(line, []);
  const service = { LoadAccounts: loaded, LoadCategories: loaded, GetTransactionToReview } as never;
  TestBed.configureTestingModule({ providers: [TransactionPages] });
  const pages = TestBed.inject(TransactionPages);

  void askFirst({}, 1, service);
  void pages.Load({}, 1);
  await vi.advanceTimersByTimeAsync(shown - 1);
  expect(pages.isTransactionLoading()).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  expect(pages.isTransactionLoading()).toBe(false);
});
