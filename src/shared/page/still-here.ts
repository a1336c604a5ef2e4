import { inject } from '@angular/core';
import { CurrentPage } from './current-page';
import { PageFrame } from './page-frame';

/**
 * Returns a function that says whether the member is still on the page that contains the caller. It waits while they
 * are on the way to another page: if that can't be loaded, they stay here.
 */
export function stillHere(): () => Promise<boolean> {
  const page = inject(PageFrame, { optional: true });
  const current = inject(CurrentPage);
  return async () => {
    while (current.leaving()) await new Promise((resolve) => setTimeout(resolve, 50));
    return page?.isShown() ?? true;
  };
}
