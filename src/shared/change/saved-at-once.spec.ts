/*
 * Checks how values that are saved at once cope with failures and with data that arrives at a bad
 * moment. The page and the toasts are replaced by stubs, while the saving itself runs for real.
 * One test queues two changes that both fail, the other lets old data and the answer arrive
 * together.
 */
import { Component, input, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { HttpFailure } from '../api/api';
import { Toast } from '../overlay/toast';
import { CurrentPage } from '../page/current-page';
import { savedAtOnce } from './saved-at-once';

it('the page loads its data again if any answer was lost, also after a refusal', async () => {
  const Renew = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      { provide: CurrentPage, useValue: { leaving: () => false, Renew } },
      { provide: Toast, useValue: { Show: vi.fn() } },
    ],
  });
  // The refusal comes first and the lost answer second, so the page is only renewed if the later
  // failure takes precedence over the first.
  const failures = [new HttpFailure(200, { message: 'Not today.' }), new HttpFailure(500)];
  const switches = TestBed.runInInjectionContext(() =>
    savedAtOnce(() => ({ mails: false, texts: false }), {
      send: () => Promise.reject(failures.shift() ?? new Error('A third request')),
      says: ['your choices', 'were saved'],
    }),
  );
  // The second choice is made while the first is being sent, so it waits and goes out as a request
  // of its own.
  expect(await Promise.all([switches.save({ mails: true }), switches.save({ texts: true })])).toEqual([false, false]);
  expect(failures).toEqual([]);
  expect(Renew).toHaveBeenCalledOnce();
});

it('a saved choice stays if older data arrives right before the answer', async () => {
  let arrive!: () => void;
  const answer = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)));

  @Component({ selector: 'some-switches', template: '' })
  class Switches {
    /**
     * An input only gets the page's new data when the page is rendered, which leaves a gap between
     * arrival and display.
     */
    readonly data = input.required<{ mails: boolean }>();
    readonly switches = savedAtOnce(this.data, { send: () => answer, says: ['your choice', 'was saved'] });
  }
  @Component({ selector: 'some-page', imports: [Switches], template: '<some-switches [data]="data()" />' })
  class Page {
    readonly data = signal({ mails: false });
    readonly part = viewChild.required(Switches);
  }
  TestBed.configureTestingModule({
    providers: [{ provide: CurrentPage, useValue: { leaving: () => false, RenewIfLoading: vi.fn() } }],
  });
  const page = TestBed.createComponent(Page);
  await page.whenStable();
  const { switches } = page.componentInstance.part();

  const saved = switches.save({ mails: true });
  // Not rendered yet when the answer comes. Without the rendering that saving forces first, this
  // older `false` would replace the saved `true` afterwards.
  page.componentInstance.data.set({ mails: false });
  arrive();
  await saved;
  await page.whenStable();
  expect(switches().mails).toBe(true);
});
