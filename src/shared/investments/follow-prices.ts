import { DestroyRef, inject } from '@angular/core';
import { isMarketClosed } from './market-hours';

const minute = 60_000;

/** For the constructor of whatever shows prices: they are asked for again while they move and somebody looks. */
export function followPrices(ask: () => void): void {
  const timer = setInterval(() => {
    if (!document.hidden && !isMarketClosed()) ask();
  }, minute);
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
}
