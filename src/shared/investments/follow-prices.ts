import { DestroyRef, inject } from '@angular/core';
import { isMarketClosed } from './market-hours';

const minute = 60_000;

/**
 * Reloads prices regularly, while the market is open and the page is visible. Call this in the component's constructor.
 */
export function followPrices(ask: () => void): void {
  const timer = setInterval(() => {
    if (!document.hidden && !isMarketClosed()) ask();
  }, minute);
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
}
