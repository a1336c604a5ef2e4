/*
 * Shows an image for a stock symbol and steps through replacements when it can't load: each error
 * event sets the address to what `nextLogo` returns for the failed one, and an empty result shows
 * the projected content.
 */
import { Component, input, linkedSignal } from '@angular/core';
import { AppData } from '../http/app-data';
import { nextLogo } from '../util/logos';

/** The logo of a stock. If there is none, the content is shown instead. */
@Component({
  selector: 'stock-logo',
  template: `
    @if (address(); as source) {
      <img alt="" [src]="source" (error)="address.set(next(source))" />
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      overflow: hidden;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class StockLogo {
  readonly symbol = input.required<string>();

  protected readonly next = nextLogo;
  /**
   * A linked signal, because the error handler has to overwrite it, while a new symbol must start
   * again from its own address.
   */
  protected readonly address = linkedSignal<string | null>(
    () => `${AppData.getKey('cdn_url') ?? ''}common/investing/icons/${encodeURIComponent(this.symbol())}.jpeg`,
  );
}
