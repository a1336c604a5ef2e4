import type { Router } from '@angular/router';
import type { Outcome } from './page-frame';

/** The data that the open page began with, or why it has none. */
export function shownOutcome(router: Router): Outcome | undefined {
  let page = router.routerState.snapshot.root;
  while (page.firstChild) page = page.firstChild;
  return page.data['outcome'] as Outcome | undefined;
}
