/*
 * Tests the word limits directly and the shortening directive through a small host component.
 * `show` renders a text and returns the element, a click helper and the list of emitted states;
 * the cases then compare the text that is left.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { events } from '../../core/events';
import { breakWords, wordLimit } from './cut';
import { ngTruncate } from './ng-truncate';

@Component({
  imports: [ngTruncate],
  template: `<div [ng-truncate]="text()" [breakwords-static]="limit()" (onExpand)="opened.push($event)"></div>`,
})
class Host {
  readonly text = signal('');
  readonly limit = signal(4);
  readonly opened: boolean[] = [];
}

function show(text: string, limit = 4) {
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.text.set(text);
  fixture.componentInstance.limit.set(limit);
  fixture.detectChanges();
  const element = (fixture.nativeElement as HTMLElement).firstElementChild as HTMLElement;
  // Looks up the button on each tap, because every drawing replaces it. `detectChanges` then runs
  // the drawing effect, so the new text is there when `tap` returns.
  const tap = (selector: string) => {
    element.querySelector<HTMLElement>(selector)?.click();
    fixture.detectChanges();
  };
  return { element, tap, opened: fixture.componentInstance.opened };
}

// A listed width includes itself: 416 still gets 35 words, 417 moves on to the entry for 541. 3000
// is beyond the last entry, 2048, and keeps its 150.
it.each([
  [320, 35],
  [416, 35],
  [417, 50],
  [1300, 100],
  [3000, 150],
])('a window of %i pixels shows %i words', (width, words) => expect(wordLimit(breakWords, width)).toBe(words));

// With the limit of 4, "one" and "two three" use up three words, so " four five" is cut to " four"
// and the next paragraph goes. The marker case needs a window of at least 768 pixels, the default
// breakpoint; a narrower one would cut at "[mobilechop]".
it.each([
  ['fits', '<p>one two three four</p>', 'one two three four'],
  ['is one word', 'one', 'one'],
  ['is too long', '<p>one <b>two three</b> four five</p><p>six</p>', 'one two three four... show more'],
  ['has a full stop', 'one. two three four five', 'one. two three four.. show more'],
  ['fills the first paragraph', '<p>one two three four</p><p>five</p>', 'one two three four... show more'],
  ['has a marker', 'one two[chop] three [mobilechop]four', 'one two... show more'],
])('a text that %s', (_, text, shown) => expect(show(text).element.textContent).toBe(shown));

it('keeps the cells of a row, and removes everything else that follows', () => {
  const { element } = show('<table><tbody><tr><td>a b c d e</td><td>f g</td></tr><tr><td>h</td></tr></tbody></table>');
  // The second cell keeps its text although it follows the cut. The second row is no cell itself,
  // so it goes with everything in it.
  expect([...element.querySelectorAll('td')].map((cell) => cell.textContent)).toEqual(['a b c d... show more', 'f g']);
});

it('opens and closes only with its own buttons, and emits each change', () => {
  let event_count = 0;
  const listening = events.subscribe('$shortcodes:set', () => (event_count += 1));
  // The marker takes precedence over the limit of 4, so five words show at first and only "six" is
  // hidden.
  const { element, tap, opened } = show('one two <b>three</b> four five [chop]six');
  tap('b');
  expect(opened).toEqual([]);
  tap('.js-trunc-char');
  expect(element.textContent).toBe('one two three four five sixshow less');
  tap('.js-trunc-char-less');
  expect(element.textContent).toContain('show more');
  expect([opened, event_count]).toEqual([[true, false], 2]);
  listening.unsubscribe();
});
