/*
 * Checks which page is offered after a restart, and that reading it also forgets it. The first
 * test goes through page load events, the second through `KeepPage`.
 */
import { expect, it } from 'vitest';
import { registerPages } from '../shared/core/address-kind';
import { events } from '../shared/core/events';
import { setStayLoggedIn } from '../shared/session/user-session';
import { GetLastPage, InitAppPages, KeepPage, ReadLastPage } from './pages';

it.each([
  ['/home/dashboard#top', '/home/dashboard'],
  ['home/dashboard?a=1', 'home/dashboard'],
  ['/settings', '/settings'],
  ['quillmark/retirement/plan?x=1', null],
  ['/upgrade', null],
  ['/join/address', '/join'],
  ['', null],
])('after %s the next start offers %s, once', (url, offered) => {
  registerPages([
    { path: 'quillmark/retirement/:part', kind: 'step' },
    { path: 'upgrade', kind: 'step' },
  ]);
  setStayLoggedIn(true);
  InitAppPages();
  // This stores a page first, so a row that expects null shows that the second load deletes it.
  events.emit('$page:vlm:pageload', { url: '/settings/main' });
  events.emit('$page:vlm:pageload', { url });
  setStayLoggedIn(false);
  // For a member who doesn't stay signed in, `ReadLastPage` looks only in the session, so the
  // stored page is still there for the next line.
  expect(ReadLastPage()).toBeNull();
  expect([GetLastPage(), GetLastPage()]).toEqual([offered, null]);
  // `InitAppPages` subscribes again in each row and returns nothing to unsubscribe with.
  events.terminate('$page:vlm:pageload');
});

it("after a restart of the app, members who don't stay signed in get their page back, too", () => {
  setStayLoggedIn(false);
  history.replaceState(null, '', '/settings?a=1');
  KeepPage();
  // `KeepPage` wrote to the session, which is read whether or not the member stays signed in.
  expect([ReadLastPage(), ReadLastPage()]).toEqual(['/settings', null]);
});
