import { Component } from '@angular/core';

/** Covers the page while a payment is running. */
@Component({
  selector: 'processing-payment',
  template: `
    <span class="loadactive" aria-hidden="true"></span>
    <b>Processing Payment</b>
    <span class="qf-muted">Do not click the back button</span>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: var(--qf-z-overlay);
      display: grid;
      place-content: center;
      justify-items: center;
      gap: var(--qf-2);
      background: color-mix(in srgb, var(--qf-page) 92%, transparent);
    }
    .loadactive {
      width: 44px;
      height: 44px;
    }
  `,
  host: { role: 'status' },
})
export class Processing {}
