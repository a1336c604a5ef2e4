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
  const failures = [new HttpFailure(200, { message: 'Not today.' }), new HttpFailure(500)];
  const switches = TestBed.runInInjectionContext(() =>
    savedAtOnce(() => ({ mails: false, texts: false }), {
      send: () => Promise.reject(failures.shift() ?? new Error('A third request')),
      says: ['your choices', 'were saved'],
    }),
  );
  expect(await Promise.all([switches.save({ mails: true }), switches.save({ texts: true })])).toEqual([false, false]);
  expect(failures).toEqual([]);
  expect(Renew).toHaveBeenCalledOnce();
});
