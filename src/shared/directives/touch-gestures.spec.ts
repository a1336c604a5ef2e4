/*
 * Checks the rules for swipes with a table of plain numbers, then the directive itself with
 * made-up events on a rendered page. The template adds a word to `outputs` for each event, so the
 * array shows which outputs fired and in what order. A new page is made before each test, and
 * `outputs` and `find` then point to it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { registerPages } from '../core/address-kind';
import { events } from '../core/events';
import { swipeOf } from './drag';
import { TouchGestures } from './touch-gestures';

@Component({
  imports: [TouchGestures],
  template: `
    <button
      id="row"
      (onTap)="outputs.push('tap')"
      (onSwipeLeft)="outputs.push('left')"
      (onTapOutside)="outputs.push('out')"
    >
      <b>Rent</b>
    </button>
    <p zing-url-container (onTapUrl)="outputs.push('link')">
      <a href="/cards?sort=rate"><i>Cards</i></a> <a href="https://lender.test/a">Lender</a>
      <a href="javascript:alert(1)">Bad</a>
    </p>
  `,
})
class Page {
  readonly outputs: string[] = [];
}

let outputs: string[];
let find: (name: string) => HTMLElement;
beforeEach(() => {
  const fixture = TestBed.createComponent(Page);
  document.body.append(fixture.nativeElement);
  fixture.detectChanges();
  ({ outputs } = fixture.componentInstance);
  find = (name) => fixture.nativeElement.querySelector(name);
});

it.each([
  ['far and slow', [-80, 5], [-0.01, 0], 'left'],
  ['short and fast', [25, 12], [0.6, 0.2], 'right'],
  ['more down than across', [30, 90], [0.1, 0.4], 'down'],
  ['short and slow', [-30, 0], [-0.1, 0], null],
  ['turned back', [-80, 0], [0.5, 0], null],
] as const)('a drag %s', (_, [deltaX, deltaY], [velocityX, velocityY], expected) =>
  expect(swipeOf({ deltaX, deltaY, velocityX, velocityY })).toBe(expected),
);

it('distinguishes taps, swipes and taps outside', () => {
  // The real method throws if no active pointer has the id, and these events come from no real
  // pointer.
  HTMLElement.prototype.setPointerCapture = () => undefined;
  const inner = find('b');
  const press = (type: string, clientX: number) =>
    inner.dispatchEvent(new PointerEvent(type, { clientX, bubbles: true, isPrimary: true, pointerId: 1 }));
  inner.click();
  expect(outputs).toEqual(['tap']);

  // From 200 to 90 is -110 across, so the drag ends as a swipe to the left.
  press('pointerdown', 200);
  press('pointermove', 150);
  press('pointermove', 90);
  press('pointerup', 90);
  inner.click(); // the browser's click at the end of the drag
  expect(outputs).toEqual(['tap', 'left']);

  document.body.click();
  expect(outputs).toEqual(['tap', 'left', 'out']);
});

it("opens the links in a text like the app's links", () => {
  registerPages([], ['cards']);
  const went: string[] = [];
  const ear = events.subscribe('$page:navigate', ({ url }) => went.push(decodeURIComponent(url)));
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  // The click lands on the `i` inside the link, so this also checks that the link is found from a
  // nested element.
  find('i').click();
  expect(went).toEqual(['/cards?sort=rate']);
  expect(open).not.toHaveBeenCalled();
  find('[href*=lender]').click();
  find('[href^=java]').click();
  expect(open.mock.calls.map(([address]) => address)).toEqual(['https://lender.test/a']);
  // `onTapUrl` reports each tapped link, even the `javascript:` one that is never opened.
  expect(outputs.filter((what) => what === 'link')).toHaveLength(3);
  ear.unsubscribe();
});
