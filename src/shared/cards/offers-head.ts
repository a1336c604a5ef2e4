import { Component, input, output } from '@angular/core';

/** The heading of a group of offers. Links to the group end with its `key`. */
@Component({
  selector: 'offers-head',
  template: `
    <h2 tabindex="-1" [id]="key()"><ng-content /></h2>
    <button class="qf-link qf-support" type="button" (click)="disclosure.emit()">Ad Disclosure</button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      gap: 12px;
      padding: 8px 4px 0;
      break-after: avoid;
    }
    h2 {
      margin: 0;
      scroll-margin-top: 12px;
      outline: none;
      font-size: 1.25rem;
      font-weight: 640;
      line-height: 1.3;
    }
    button {
      flex: none;
    }
  `,
})
export class OffersHead {
  readonly key = input.required<string>();
  /** The member wants to know who pays for these offers. */
  readonly disclosure = output();
}
