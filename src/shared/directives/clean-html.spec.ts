/*
 * Runs the same markup through the directive on a page and through `Sanitize` directly, and
 * expects the identical string from both. Each row holds a title, the input and the expected
 * output.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CleanHTML } from './clean-html';
import { Sanitize } from '../util/sanitize';

@Component({ imports: [CleanHTML], template: '<div [cleanHTML]="text()"></div>' })
class Page {
  readonly text = signal<string | null>(null);
}

// A row without a third entry, such as the first, expects its input back unchanged, because
// `expected` defaults to `input`.
it.each([
  ['keeps names, roles and data', '<p class="a" id="rates" role="note" tabindex="0" aria-label="b" data-go="c">d</p>'],
  ['drops scripts and handlers', '<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
  ['drops links to scripts', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['drops forms and styles', '<form><input name="p"><b style="top:0">a</b></form><style>b{}</style>', '<b>a</b>'],
])('%s', async (_, input, expected = input) => {
  const fixture = TestBed.createComponent(Page);
  const place = fixture.nativeElement.firstElementChild as HTMLElement;
  fixture.componentInstance.text.set(input);
  await fixture.whenStable();
  expect(place.innerHTML).toBe(expected);
  expect(Sanitize(input)).toBe(expected);
  // Null has to empty the element, so that earlier markup doesn't stay behind.
  fixture.componentInstance.text.set(null);
  await fixture.whenStable();
  expect(place.innerHTML).toBe('');
});
