import { Component, DestroyRef, inject, output, outputBinding, ViewContainerRef } from '@angular/core';
import { captureException } from '../../shared/core/report';

/** An introduction for members without transactions. Most members never see it, so its code is loaded on demand. */
@Component({ selector: 'no-transactions', template: '' })
export class NoTransactions {
  readonly onReload = output();

  constructor() {
    const place = inject(ViewContainerRef);
    const page = inject(DestroyRef);
    import('../../shared/transactions/landing/transactions-landing').then(({ TransactionsLanding }) => {
      const bindings = [outputBinding('onReload', () => this.onReload.emit())];
      if (!page.destroyed) place.createComponent(TransactionsLanding, { bindings });
    }, captureException);
  }
}
