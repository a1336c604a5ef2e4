/*
 * Mounts one page that uses many directives together, and checks their effects in the DOM. The
 * page's signals drive the inputs, and its outputs all push into the one `outputs` array, in the
 * order in which they arrive. `turn` changes the shared `on` signal, so a single call hides, sets
 * attributes, scrolls and focuses at once.
 */
import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { DirectivesModule, ScrollerService } from './index';

const rent = { role: 'row', 'data-id': 7 };

@Component({
  imports: [DirectivesModule],
  template: `
    <p id="hidden" [ng-hidden]="on()" (onHide)="outputs.push($event)"></p>
    <b id="away" [ng-aria-hidden]="on()"></b>
    <b id="away-notab" notab [ng-aria-hidden]="on()"></b>
    <div id="self" ng-aria-label-self>
      <h2>Rent</h2>
      <i aria-label="1,200 dollars">$1,200</i>
    </div>
    <div id="split" ng-aria-label-self="split">
      <h2>Rent</h2>
      {{ amount() }}
    </div>
    <i id="attributes" [ng-attribute]="rent" [ng-attribute-when]="on()"></i>
    <i id="name" [ng-context]="name()"></i>
    <img id="picture" alt="" [on-img-error]="'spare.png'" (image-failed)="outputs.push('failed')" />
    <p id="place" zenspeed="0" scrolloffset="8" [scroll-to]="on()" (scrolled)="outputs.push('scrolled')"></p>
    <h2 id="heading" [focus-when]="on()">Heading</h2>
    <p id="line" threshold="200" (onThreshold)="outputs.push($event)"></p>
  `,
})
class Page {
  readonly on = signal(false);
  readonly amount = signal('$1,200');
  readonly name = signal('Smith &amp; Co <b>&lt;i&gt;</b>');
  readonly rent = rent;
  readonly outputs: unknown[] = [];
}

let fixture: ComponentFixture<Page>;
let page: Page;
const find = (id: string) => fixture.nativeElement.querySelector(`#${id}`) as HTMLElement;
const frame = () => new Promise(requestAnimationFrame);
async function turn(on: boolean): Promise<void> {
  page.on.set(on);
  await fixture.whenStable();
  // `onHide` is emitted in an animation frame requested during the update. Callbacks run in the
  // order of their requests, so it has arrived when this one resolves.
  await frame();
}

beforeEach(async () => {
  window.matchMedia ??= () => ({ matches: false }) as MediaQueryList;
  fixture = TestBed.createComponent(Page);
  // Only an element inside the document can take the focus, which the scroll test checks.
  document.body.append(fixture.nativeElement);
  page = fixture.componentInstance;
  await fixture.whenStable();
});

it('hides the element, removes it from the tab order and emits once', async () => {
  expect([find('away').tabIndex, find('away-notab').hasAttribute('tabindex')]).toEqual([0, false]);
  await turn(true);
  // Setting the same value again doesn't notify the signal's readers, so `onHide` must not fire a
  // second time.
  await turn(true);
  expect(find('hidden').getAttribute('hidden')).toBe('true');
  expect([find('away').ariaHidden, find('away').tabIndex, find('away-notab').tabIndex]).toEqual(['true', -1, -1]);
  // Filtered, because `turn` also makes the scroll directive push "scrolled" into the same array.
  expect(page.outputs.filter((what) => what === true)).toHaveLength(1);
  await turn(false);
  expect(find('hidden').hasAttribute('hidden')).toBe(false);
  expect(find('away-notab').hasAttribute('tabindex')).toBe(false);
});

it('joins the texts of the children into one label, also after a change', async () => {
  expect(find('self').ariaLabel).toBe('Rent 1,200 dollars');
  expect(find('split').ariaLabel).toBe('Rent. $1,200');
  page.amount.set('$900');
  // Polls, so the test doesn't depend on how soon the label follows the new text.
  await expect.poll(() => find('split').ariaLabel).toBe('Rent. $900');
});

it('sets attributes while the condition is true', async () => {
  await turn(true);
  expect(find('attributes').outerHTML).toContain('role="row" data-id="7"');
  await turn(false);
  expect([find('attributes').role, find('attributes').dataset['id']]).toEqual([null, undefined]);
});

it('decodes texts, and never shows them as markup', () => {
  // The real `b` tags are dropped and the entities decoded, which leaves the text "Smith & Co
  // <i>". `innerHTML` escapes it again, which proves that `<i>` is text and not an element.
  expect(find('name').innerHTML).toBe('Smith &amp; Co &lt;i&gt;');
});

it('shows the replacement picture, and emits once if that is missing too', () => {
  const picture = find('picture') as HTMLImageElement;
  picture.dispatchEvent(new Event('error'));
  expect(picture.getAttribute('src')).toBe('spare.png');
  // By now `src` equals the replacement, so the handler returns before it emits. Without that
  // check, a missing replacement would be reported twice.
  picture.dispatchEvent(new Event('error'));
  expect(page.outputs).toEqual(['failed']);
});

it('scrolls and moves the focus each time the value becomes true', async () => {
  const scrollTo = vi.spyOn(TestBed.inject(ScrollerService), 'scrollTo').mockResolvedValue();
  // The value rises twice in this sequence, at the first and the last step, hence two calls. The
  // repeated true and the false cause none.
  for (const on of [true, true, false, true]) await turn(on);
  expect(scrollTo).toHaveBeenCalledTimes(2);
  // `zenspeed="0"` and `scrolloffset="8"` are strings in the template, but must arrive as numbers.
  expect(scrollTo).toHaveBeenCalledWith({ target: find('place'), timing: 0, nozen: false, offset: 8 });
  expect(page.outputs.filter((what) => what === 'scrolled')).toHaveLength(2);
  expect(document.activeElement).toBe(find('heading'));
});

it('emits when the element crosses the line, unless it has no height', async () => {
  const { onScroll } = TestBed.inject(ScrollerService);
  const box = vi.spyOn(find('line'), 'getBoundingClientRect');
  // The line is at 200. The first box is above it but has no height, so it is ignored, and 300 is
  // still below. Moving up to 150 gives a single true, and 201 gives false.
  for (const [top, height] of [
    [100, 0],
    [300, 20],
    [200, 20],
    [150, 20],
    [201, 20],
  ]) {
    box.mockReturnValue({ top, height } as DOMRect);
    onScroll.next(0);
    await frame();
  }
  expect(page.outputs).toEqual([true, false]);
});
