/*
 * Checks how suggestions turn into markup, how a logo address gives the next one to try, and how
 * the list behaves on a real input element. The list tests use fake timers and a source that only
 * stores its `suggest` callback under the term. A test therefore types first and later answers a
 * chosen term by hand, in whatever order it needs, to imitate slow or late answers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { autoComplete } from './auto-complete';
import { nextLogo } from '../../util/logos';
import { renderItem, type Suggestion } from './suggestion';

const first = (html: string): HTMLElement =>
  new DOMParser().parseFromString(html, 'text/html').body.firstElementChild as HTMLElement;

it.each<[string, Suggestion, string, string]>([
  ['matches of any word', 'Green <Leaf> & leaf', 'leaf a.', 'Green &lt;<b>Leaf</b>&gt; &amp; <b>leaf</b>'],
  ['no type for symbols', { text: 'QF', type: 'symbol' }, 'q', '<b class="ac-text">QF</b>'],
  [
    'an unknown icon',
    { icon: null, type: 'Fund' },
    '',
    '<span class="cat-icon default"></span><span class="ac-type">Fund</span>',
  ],
])('a suggestion shows %s', (_, item, search, expected) => {
  expect(first(renderItem(item, search)).innerHTML).toBe(expected);
});

it('suggestions are shown as text, never as markup', () => {
  // Unescaped, the quote would end the attribute and the rest would become a second image. The
  // single expected `src` equal to the whole text rules that out.
  const text = '"><img src=x>';
  const element = first(renderItem({ text, logo: text }, ''));
  expect(element.dataset['val']).toBe(text);
  expect([...element.querySelectorAll('img')].map((picture) => picture.getAttribute('src'))).toEqual([text]);
});

it('tries three formats of a logo, the last one from another folder', () => {
  const icons = '/common/investing/icons/QF';
  expect([`${icons}.jpeg`, `${icons}.png`, 'a.png', 'a.svg'].map(nextLogo)).toEqual([
    `${icons}.png`,
    '/common/investing/logos/T/QF.svg',
    'a.svg',
    null,
  ]);
});

let input: HTMLInputElement;
let list: autoComplete;
let searches: Map<string, (answer: readonly Suggestion[]) => void>;
/**
 * Shared by the tests, so its calls are cleared before each one.
 */
const onSelect = vi.fn();
/**
 * Closing only hides the container and leaves the old options in it, so hidden lists must be left
 * out here.
 */
const shown = (): string[] =>
  [...document.querySelectorAll('[role=listbox]:not([hidden]) [role=option]')].map(({ textContent }) => textContent);
/**
 * Replaces the whole value and then waits exactly the configured delay, so a search that is due
 * has started when this returns.
 */
const type = (text: string): void => {
  input.value = text;
  input.dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(100);
};

beforeEach(() => {
  vi.useFakeTimers();
  Element.prototype.scrollIntoView = () => undefined;
  onSelect.mockClear();
  searches = new Map();
  document.body.replaceChildren(document.createElement('p'));
  input = document.createElement('input');
  // Must be set before the list is created, because the constructor remembers this value for
  // `destroy`.
  input.setAttribute('autocomplete', 'name');
  document.querySelector('p')?.append(input);
  input.focus();
  list = new autoComplete(input, {
    minChars: 3,
    delay: 100,
    source: (term, suggest) => void searches.set(term, suggest),
    onSelect,
  });
});
afterEach(() => {
  vi.useRealTimers();
});

it('searches only for terms that are long enough, and not if a shorter term found nothing', () => {
  type('gr');
  expect([...searches.keys()]).toEqual([]);
  type('gre');
  type('gree');
  // The empty answer is cached, so "greek" and "greeks" both find "gree" in the cache and never
  // reach the source.
  searches.get('gree')?.([]);
  type('greek');
  type('greeks');
  expect([...searches.keys()]).toEqual(['gre', 'gree']);
});

it('shows only suggestions for the current term, and caches each term separately', () => {
  type('gre');
  type('blue');
  // A late answer is stored but not shown, which is why typing "gre" again below shows it without
  // a new answer.
  searches.get('gre')?.(['Greenleaf']);
  expect(shown()).toEqual([]);
  searches.get('blue')?.(['Blue Harbor']);
  expect(shown()).toEqual(['Blue Harbor']);
  type('gre');
  expect(shown()).toEqual(['Greenleaf']);
});

it('shows nothing that arrives after Enter', () => {
  type('gre');
  // The search has already started and the input still says "gre", so only the raised search count
  // keeps the answer out.
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  searches.get('gre')?.(['Greenleaf']);
  expect(shown()).toEqual([]);
});

it('passes on the whole suggestion, and only reacts to the main mouse button', () => {
  const items = [{ text: 'Greenleaf' }, { text: 'Green "Corner"' }];
  type('gre');
  searches.get('gre')?.(items);
  const press = (button: number) =>
    document
      .querySelectorAll('[role=option]')[1]
      ?.dispatchEvent(new MouseEvent('mousedown', { button, bubbles: true }));
  press(2);
  expect(onSelect).not.toHaveBeenCalled();
  press(0);
  // Skips the event, the value and the element, leaving the index and the item.
  expect(onSelect.mock.calls[0]?.slice(3)).toEqual([1, items[1]]);
  expect(input.value).toBe('Green "Corner"');
  expect(shown()).toEqual([]);
});

it('restores the input when the list is destroyed', () => {
  list.destroy();
  expect(input.getAttribute('autocomplete')).toBe('name');
  expect(document.querySelector('[role=listbox]')).toBeNull();
  type('green');
  expect(searches.size).toBe(0);
});
