/*
 * Checks which pixels are sent, in which order, and which addresses are opened. A stubbed fetch
 * stores the query of each request as a plain record in `sent`, and a stubbed window.open records
 * its calls in `opened`. Both are emptied before each test, so a test can read them as a log of
 * its own actions. The tests about waiting use fake timers, which make their limits exact to the
 * millisecond.
 */
import { ApplicationRef, Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { baseUrl } from '../core/addresses';
import { ScrollerService } from '../directives/scroller-service';
import { AdPixelViewDirective } from './ad-pixel-view';
import { AdPixelViewService } from './ad-pixel-view-service';
import { inViewport } from './in-viewport';
import { sendPixel, withQuery } from './pixel';
import { UpgradeTracking } from './upgrade-tracking';

let sent: Record<string, string>[] = [];
const opened = vi.fn();

beforeEach(() => {
  sent = [];
  opened.mockClear();
  baseUrl(location.origin);
  vi.spyOn(console, 'log').mockReturnValue(undefined); // there is no IntersectionObserver here
  vi.stubGlobal('open', opened);
  // Values from searchParams are text, which is why a group id of 0 is expected as '0' below. A
  // repeated name would keep just its last value.
  vi.stubGlobal('fetch', async (address: URL) => {
    sent.push(Object.fromEntries(address.searchParams));
    return new Response('');
  });
});
// If the clock stayed fake, a later test that awaits a timer would hang.
afterEach(() => vi.useRealTimers());

// Empty text, null and undefined are left out, but 0 is kept.
it.each([
  ['/upgrade', { ref: '/a b', none: '', no: null, group: 0 }, '/upgrade?ref=%2Fa%20b&group=0'],
  ['/upgrade?a=1#top', { ref: 'x' }, '/upgrade?a=1&ref=x#top'],
  ['/upgrade', { none: undefined }, '/upgrade'],
  ['', { ref: 'x' }, ''],
])('adds to the query of "%s": %j', (address, pairs, expected) => expect(withQuery(address, pairs)).toBe(expected));

// On a screen 800 high, the upper half of a box at 700 ends at 700 + 200 * 0.5 = 800, which still
// counts; at 701 it ends at 801. The next slide has its middle at 400 + 150 = 550, beyond the
// width of 390.
it.each<[string, { top?: number; left?: number; height?: number; share?: number }, boolean]>([
  ['its upper half is on the screen', { top: 700 }, true],
  ['less than its upper half is', { top: 701 }, false],
  ['all of it has to be visible', { top: 700, share: 1 }, false],
  ['it was scrolled past', { top: -201 }, false],
  ['it has no height', { height: 0 }, false],
  ['it is the next slide', { left: 400 }, false],
  ['it is the slide before', { left: -310 }, false],
])('counts as seen when %s', (_, { top = 100, left = 45, height = 200, share = 0.5 }, expected) =>
  expect(inViewport({ top, left, height, width: 300, bottom: top + height }, { width: 390, height: 800 }, share)).toBe(
    expected,
  ),
);

it('never waits longer than a second and a half', async () => {
  vi.useFakeTimers();
  // This request never settles, so only the timer in sendPixel can end the wait.
  vi.stubGlobal('fetch', () => new Promise(() => undefined));
  const settled = vi.fn();
  void sendPixel({ a: 1 }).then(settled);
  await vi.advanceTimersByTimeAsync(1_499);
  expect(settled).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(settled).toHaveBeenCalled();
});

it('tracks an upgrade: one view, every click, and the way to the checkout', async () => {
  const tracking = new UpgradeTracking({ section: 'rent', planId: 'premium-year' });
  // The offer's own planId wins over 'other', and the empty planType is skipped, while a groupId
  // of 0 counts as a value.
  tracking.refreshFromContext({ groupId: 0, planType: '', planId: 'other', page: 'alerts', baseQueries: { a: 1 } });
  const { viewId: upgview_id, clickId: upgclick_id } = tracking;
  await tracking.trackClick({ waitForRequest: true });
  await tracking.trackClick({ waitForRequest: true });
  // The first click has already sent the view, so this call adds no request.
  await tracking.trackView({ waitForRequest: true });
  const view = {
    upgview_id,
    upgview_groupid: '0',
    upgview_page: 'alerts',
    upgview_section: 'rent',
    upgview_plan_id: btoa('premium-year'),
    a: '1',
  };
  expect(sent).toEqual([view, ...Array(2).fill({ upgview_id, upgclick_id, a: '1' })]);

  // Extra queries send the view again although it was sent before, and their `a` replaces the one
  // from baseQueries.
  await tracking.trackView({ queries: { a: 2 }, waitForRequest: true });
  expect(sent.at(-1)).toEqual({ ...view, a: '2' });
  await tracking.openCheckoutUrl('/settings/buy', { checkoutId: 'c1' });
  expect(sent.at(-1)).toMatchObject({ upgcheckout_id: 'c1' });
  expect(opened).toHaveBeenCalledWith(`/settings/buy?upgview_id=${upgview_id}&upgclick_id=${upgclick_id}`, '_top');
  expect(tracking.buildFlowUrl('/upgrade', {}, { appendViewId: false })).toBe('/upgrade');
});

@Component({
  imports: [AdPixelViewDirective],
  template: `
    <button
      ad-pixel
      ad-type="upgrade"
      adview-section="sync"
      click-url="/offer#a"
      [ad-disabled]="disabled()"
      [addl-queries]="{ upgview_plan_type: 'premium' }"
    >
      Sync
    </button>
  `,
})
class Offer {
  readonly disabled = signal(false);
  /**
   * Reading a required view child before the template has rendered throws, so the tests await
   * whenStable first.
   */
  readonly ad = viewChild.required(AdPixelViewDirective);
}

it('sends the view of an upgrade button before its first click, and opens the page only on request', async () => {
  const { ad } = TestBed.createComponent(Offer).componentInstance;
  await TestBed.inject(ApplicationRef).whenStable();
  expect(sent).toEqual([]); // it has no size in this test, so it doesn't count as seen

  await ad().TriggerClickPixel({ should_return: true });
  expect(ad().is_clicked).toBe(true);
  expect(opened).not.toHaveBeenCalled();
  await ad().TriggerClickPixel({ from: 'x' });
  const [view, ...clicks] = sent;
  expect(view).toMatchObject({ upgview_id: ad().viewId, upgview_section: 'sync', upgview_plan_type: 'premium' });
  // Here a click repeats all data of the view, whereas a click of UpgradeTracking carries just the
  // ids and the base queries.
  expect(clicks).toEqual(Array(2).fill({ ...view, upgclick_id: ad().clickId }));
  expect(opened).toHaveBeenCalledWith(`/offer?clickId=${ad().clickId}&viewId=${ad().viewId}&from=x#a`, '_blank');
});

it('sends nothing if the offer is disabled', async () => {
  const { componentInstance: page } = TestBed.createComponent(Offer);
  page.disabled.set(true);
  await TestBed.inject(ApplicationRef).whenStable();
  await page.ad().TriggerClickPixel();
  expect(sent).toEqual([]);
  expect(opened).toHaveBeenCalledWith('/offer#a', '_blank');
});

it('emits the position once when scrolling has stopped', () => {
  vi.useFakeTimers();
  const service = TestBed.inject(AdPixelViewService);
  const positions: (number | null)[] = [];
  service.AttachEvents();
  // If onScrollEnd were still unset, `?.` would skip the subscription without an error, so
  // AttachEvents has to come first.
  service.onScrollEnd?.subscribe((place) => positions.push(place));
  for (const place of [10, 20, 30]) {
    TestBed.inject(ScrollerService).onScroll.next(place);
    vi.advanceTimersByTime(100);
  }
  // The loop has already let 100 ms pass since 30 was sent, so 399 more make 499, and the next one
  // completes 500. The gaps of 100 ms were too short for 10 or 20 to be emitted.
  vi.advanceTimersByTime(399);
  expect(positions).toEqual([null]);
  vi.advanceTimersByTime(1);
  expect(positions).toEqual([null, 30]);
  service.DetachEvents();
});
