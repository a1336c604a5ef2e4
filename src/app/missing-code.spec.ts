/*
 * Checks which unhandled rejections become a message, and how the script name in the fetched page
 * decides whether the tab is out of date.
 */
import { expect, test, vi } from 'vitest';
import { isOutOfDate, tellMissingCode } from './missing-code';

test('reports only code that could not be loaded', async () => {
  const messages: string[] = [];
  tellMissingCode((text) => messages.push(text));
  const reasons = [
    new TypeError('Failed to fetch dynamically imported module: https://app.quillfin.example/chunk-A1.js'),
    new TypeError('Importing a module script failed.'),
    new TypeError('Failed to fetch'),
    new Error('refused'),
  ];
  const swallowed = reasons.map((reason) => {
    // The event must be cancelable, or `defaultPrevented` would stay false even for the swallowed
    // ones.
    const event = Object.assign(new Event('unhandledrejection', { cancelable: true }), { reason });
    dispatchEvent(event);
    return event.defaultPrevented;
  });
  // The third is a TypeError without a matching phrase, and the fourth is no TypeError, so both
  // pass through.
  expect(swallowed).toEqual([true, true, false, false]);
  // Each message waits for `isOutOfDate` to settle, so none is there right after the dispatch.
  await vi.waitFor(() => expect(messages).toHaveLength(2));
});

const page = (script: string) => () => Promise.resolve(new Response(`<script src="${script}" type="module"></script>`));

test.each([
  { what: 'the same version', answer: page('main-A1.js'), is_old: false },
  { what: 'a newer version', answer: page('main-B2.js'), is_old: true },
  { what: 'a page of somebody else', answer: page('portal.js'), is_old: false },
  { what: 'no answer', answer: () => Promise.reject(new TypeError('Failed to fetch')), is_old: false },
])('with $what on the server, the tab is out of date: $is_old', async ({ answer, is_old }) => {
  const own = document.createElement('script');
  own.type = 'text/plain'; // isn't loaded
  // Against main-A1.js, main-B2.js counts as newer, while portal.js matches no main script and
  // gives false.
  own.src = '/main-A1.js';
  document.head.append(own);
  vi.stubGlobal('fetch', answer);
  expect(await isOutOfDate()).toBe(is_old);
  vi.unstubAllGlobals();
  own.remove();
});
