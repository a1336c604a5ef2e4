/*
 * Renders the status line above a list, with a slot for a link and a button that only reports its
 * taps to the parent. `ProductPage` calls `scrollTo` once a move to another page has succeeded.
 * For this the host has a tabindex of -1: code can focus it, but it stays out of the tab order.
 */
import { Component, ElementRef, inject, output } from '@angular/core';
import { ScrollerService } from '../directives/scroller-service';

/**
 * Shows how many products there are, and who pays for them. The page scrolls here when the list changes to another
 * page.
 */
@Component({
  selector: 'listing-head',
  template: `
    <p role="status"><ng-content /></p>
    <div>
      <ng-content select="[link]" />
      <button class="qf-link qf-support" type="button" (click)="disclosure.emit()">Ad Disclosure</button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      min-height: 32px;
      margin-bottom: -8px;
      padding: 0 4px;
      outline: none;
    }
    p {
      margin: 0;
    }
    div {
      display: flex;
      gap: 16px;
    }
  `,
  host: { tabindex: '-1' },
})
export class ListingHead {
  readonly disclosure = output();

  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _scroller = inject(ScrollerService);

  async scrollTo(): Promise<void> {
    // Without `preventScroll`, the browser would jump to the element at once, before the service
    // can scroll there.
    this._element.focus({ preventScroll: true });
    await this._scroller.scrollTo({ target: this._element, offset: 16 });
  }
}
