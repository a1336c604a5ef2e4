import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
// The first answer loads this list. In the app, that was long before a member changes something.
import '../../../../contract/reading.ts';
import { apiSession } from '../../../shared/api/api';
import { setVisit } from '../../../shared/http/visit';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { BudgetChanges } from './budget-changes';

it('a choice that may have been saved is sent anew after another one, however quickly they follow', async () => {
  const ids: unknown[] = [];
  let status = 200;
  // Reads `status` at each call, so the test can turn failures on and off between requests.
  vi.stubGlobal('fetch', (_: URL, { body }: RequestInit) => {
    ids.push((JSON.parse(String(body)) as { requestId: string }).requestId);
    return Promise.resolve(Response.json({}, { status }));
  });
  setVisit('visit', btoa('k'.repeat(32)));
  apiSession({ pvt_id: '10', sess_id: 's1', qfid: 'visit' });
  const page = { leaving: () => false, Renew: () => Promise.resolve(true) };
  TestBed.configureTestingModule({
    providers: [
      BudgetChanges,
      { provide: CurrentPage, useValue: page },
      { provide: Toast, useValue: { Show: vi.fn() } },
    ],
  });
  const changes = TestBed.inject(BudgetChanges);
  const show = (hideRemainRest: boolean): Promise<boolean> => changes.SavePreference({ hideRemainRest });

  await show(false);
  status = 500;
  expect(await show(true)).toBe(false);
  const lost = ids.at(-1);
  status = 200;
  // Both calls start without waiting for each other, so the second has to queue. Its data equals
  // that of the failed request, but the `false` before it may have undone that one, so the old id
  // must not return.
  expect(await Promise.all([show(false), show(true)])).toEqual([true, true]);
  expect(ids.at(-1)).not.toBe(lost);
});
