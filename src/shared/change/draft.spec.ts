/*
 * Tests drafts, the editable values behind a form, with two small components. One checks its
 * fields, shows a refusal at a field and follows data from a signal; the other keeps unsaved input
 * under a key, where a later instance finds it again. The page frame and the toast are replaced,
 * so a test can pretend that the member has left and see what they are told. The signal and the
 * mocks are shared by the whole file, so the order of the steps matters.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { HttpFailure } from '../api/api';
import { pageParts } from '../forms/page-parts';
import { Toast } from '../overlay/toast';
import { PageFrame } from '../page/page-frame';
import { shownAccount } from '../session/api-session';
import { draft } from './draft';

const data = signal({ name: 'Travel', amount: 5 as number | null });
const send = vi.fn<(input: object) => Promise<object>>(() => Promise.resolve({ id: 1 }));

@Component({
  imports: [pageParts],
  template: `
    <qf-text-field label="Name" [formField]="goal.fields.name" />
    <qf-number-field [formField]="goal.fields.amount">Amount</qf-number-field>
    {{ goal.problem() }}
  `,
})
class Goal {
  readonly goal = draft({
    start: data,
    check: ({ name, amount }) => ({ name: name ? '' : 'Enter a name', amount: amount ? '' : 'Enter an amount' }),
    send: (input): Promise<object> => send(input),
    says: () => ['the goal', 'was saved'],
    // Returns the service's message as the problem of the name field, where the first test reads
    // it back.
    refused: ({ message }) => ({ name: message }),
  });
}

@Component({ template: '' })
class Review {
  readonly review = draft({
    start: () => ({ text: '', stars: 0, code: '' }),
    keep: () => 'review',
    send: ({ code }): Promise<{ needs_code: boolean }> => Promise.resolve({ needs_code: !code }),
    // A send without a code is answered with a request for one, so it counts as unfinished and the
    // typed text must survive it.
    unfinished: ({ needs_code }) => needs_code,
    says: () => ['the review', 'was saved'],
  });
}

const isShown = vi.fn(() => true);
const toast = { Show: vi.fn() };
beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      { provide: PageFrame, useValue: { isShown } },
      { provide: Toast, useValue: toast },
    ],
  }),
);

it('shows an error once a changed field is left, and all of them when it is sent', async () => {
  const page = TestBed.createComponent(Goal);
  const { goal } = page.componentInstance;
  const element = page.nativeElement as HTMLElement;
  await page.whenStable();
  const [name, amount] = element.querySelectorAll('input');
  const type = async (text: string): Promise<void> => {
    if (name) name.value = text;
    name?.dispatchEvent(new Event('input'));
    await page.whenStable();
  };
  // This empties the amount without typing, so leaving its field shows no error yet; sending does.
  goal.patch({ amount: null });
  amount?.dispatchEvent(new Event('blur'));
  await type('');
  expect([goal.problem('name'), goal.problem('amount')]).toEqual(['', '']);
  name?.dispatchEvent(new Event('blur'));
  expect([goal.problem('name'), goal.problem('amount')]).toEqual(['Enter a name', '']);
  expect(await goal.send()).toBeNull();
  expect(goal.problem('amount')).toBe('Enter an amount');
  expect(send).not.toHaveBeenCalled();

  goal.patch({ amount: 7 });
  await type('Work');
  // Fails just the next call; later ones get the default answer with id 1 again.
  send.mockRejectedValueOnce(new HttpFailure(200, { message: 'You have this goal' }));
  expect(await goal.send()).toBeNull();
  expect(goal.problem('name')).toBe('You have this goal');
  await type('Home');
  expect(goal.problem('name')).toBe('');
  expect(await goal.send()).toEqual({ id: 1 });
  expect(send).toHaveBeenLastCalledWith({ name: 'Home', amount: 7 });
  // The draft was just saved, so new data from the signal replaces it.
  data.set({ name: 'Travel 2', amount: 9 });
  expect(goal()).toEqual({ name: 'Travel 2', amount: 9 });

  // Typing something else and then the original name again leaves no difference, so the new amount
  // of 10 must still come through.
  await type('Travel');
  await type('Travel 2');
  data.set({ name: 'Travel 2', amount: 10 });
  expect(goal()).toEqual({ name: 'Travel 2', amount: 10 });
});

it('keeps what was typed until it is saved, also if the page fills in a field itself, or the member has left it', async () => {
  const open = async (stars: number): Promise<Review['review']> => {
    const page = TestBed.createComponent(Review);
    // Stands for a page that fills in a field itself, before the first rendering.
    if (stars) page.componentInstance.review.patch({ stars });
    await page.whenStable();
    return page.componentInstance.review;
  };
  const first = await open(0);
  first.patch({ text: 'Kind people.', stars: 4 });
  await first.send();
  const second = await open(2);
  // The text comes from what the first instance kept, while the 2 stars set on opening win over
  // the kept 4.
  expect(second()).toEqual({ text: 'Kind people.', stars: 2, code: '' });
  second.patch({ code: '246810' });
  await second.send();
  expect((await open(0))()).toEqual({ text: '', stars: 0, code: '' });

  const left = await open(0);
  left.patch({ text: 'Kind people.', code: '246810' });
  isShown.mockReturnValue(false);
  // Not awaited, because a change never resolves once the member has left the page; the toast
  // shows that it is done.
  void left.send();
  await vi.waitFor(() => expect(toast.Show).toHaveBeenCalledWith('The review was saved.'));
  isShown.mockReturnValue(true);
  expect((await open(0))().text).toBe('');

  (await open(0)).patch({ text: 'Slow service.' });
  // Kept text belongs to an account: another one doesn't see it, and it is still there after
  // switching back.
  shownAccount('another account');
  expect((await open(0))().text).toBe('');
  shownAccount(null);
  expect((await open(0))().text).toBe('Slow service.');
});
