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
    <button class="qf-link" type="button" (click)="disclosure.emit()">Ad Disclosure</button>
  `,
  styles: `
    :host {
      display: flex;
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
    .qf-link {
      font-size: 0.875rem;
    }
  `,
  host: { tabindex: '-1' },
})
export class ListingHead {
  readonly disclosure = output();

  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _scroller = inject(ScrollerService);

  async scrollTo(): Promise<void> {
    this._element.focus({ preventScroll: true });
    await this._scroller.scrollTo({ target: this._element, offset: 16 });
  }
}
