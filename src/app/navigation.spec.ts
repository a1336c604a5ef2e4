/*
 * Runs the real router with `PageReuse` as its reuse strategy and compares component instances:
 * the same instance after a navigation means that the page stayed open, another one that it was
 * built again. The remaining cases send text through `addressOf` and back, and follow a page that
 * `KeepNext` sets aside.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router, RouteReuseStrategy, type UrlSegment } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { beforeEach, expect, it } from 'vitest';
import { addressOf } from '../shared/core/navigate';
import { clearUserInfo } from '../shared/session/user-session';
import { PageReuse } from './page-reuse';

@Component({ template: '' })
class Page {
  readonly typed = signal('');
}

/**
 * Consumes all segments once the first is `home`, so `/home` and `/home/hub` meet the same route.
 * For an empty address `segments[0]` is undefined, and nothing matches.
 */
const home = (segments: UrlSegment[]) => (segments[0]?.path === 'home' ? { consumed: segments } : null);

beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      { provide: RouteReuseStrategy, useClass: PageReuse },
      provideRouter([
        { path: 'accounts/:id', component: Page },
        { matcher: home, component: Page, data: { onePage: true } },
      ]),
    ],
  }),
);

// Another `id` or a new `ts` value rebuilds the page. Changing `sort`, adding a fragment or
// dropping `ts` doesn't.
it.each([
  { from: '/accounts/A', to: '/accounts/B', stays: false },
  { from: '/accounts/A', to: '/accounts/A?sort=date#top', stays: true },
  { from: '/accounts/A?sort=date', to: '/accounts/A?sort=date&ts=1', stays: false },
  { from: '/accounts/A?ts=1', to: '/accounts/A?ts=2', stays: false },
  { from: '/accounts/A?ts=1', to: '/accounts/A?ts=1&sort=date', stays: true },
  { from: '/accounts/A?ts=1', to: '/accounts/A', stays: true },
  { from: '/home', to: '/home/hub', stays: true },
])('from $from to $to the page stays: $stays', async ({ from, to, stays }) => {
  const harness = await RouterTestingHarness.create();
  const page = await harness.navigateByUrl(from, Page);
  expect((await harness.navigateByUrl(to, Page)) === page).toBe(stays);
});

it.each(['AT&T', "Joe's (Deli)", '50% Off', 'A/B', 'a+b;c=d?#'])(
  '%s goes through an address unharmed',
  async (text) => {
    const harness = await RouterTestingHarness.create(addressOf`/accounts/${text}?near=${text}`);
    const { snapshot } = harness.routeDebugElement?.injector.get(ActivatedRoute) ?? {};
    expect([snapshot?.params['id'], snapshot?.queryParams['near']]).toEqual([text, text]);

    // The current address already holds escapes, such as `%26` in the query for `AT&T`. It must be
    // escaped once more to come back as one unchanged value.
    const back = TestBed.inject(Router).parseUrl(addressOf`/sign-in?back=${TestBed.inject(Router).url}`);
    expect(back.queryParams['back']).toBe(TestBed.inject(Router).url);
  },
);

it('sets a page aside when its session ends, until the member comes back or signs out', async () => {
  const reuse = TestBed.inject(RouteReuseStrategy) as PageReuse;
  const harness = await RouterTestingHarness.create();
  const leave = async () => {
    const page = await harness.navigateByUrl('/accounts/A', Page);
    page.typed.set('Half a sentence');
    // This address has a query that the opened one lacks, and the page is still found without it.
    reuse.KeepNext('/accounts/A?sort=date');
    await harness.navigateByUrl('/home');
    return page;
  };
  const page = await leave();
  expect(await harness.navigateByUrl('/accounts/A', Page)).toBe(page);
  // A kept page is handed back once. Leaving again without `KeepNext` means a new instance next
  // time.
  await harness.navigateByUrl('/home');
  expect(await harness.navigateByUrl('/accounts/A', Page)).not.toBe(page);

  const other = await leave();
  clearUserInfo();
  expect(await harness.navigateByUrl('/accounts/A', Page)).not.toBe(other);
});
