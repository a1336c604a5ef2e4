import type { Router } from '@angular/router';
import { events } from '../../../shared/core/events';

/**
 * Opens the same address with new data. The query and the fragment stay the same, and so do the filters. It never
 * rejects.
 */
export async function OnPullRefresh(document: Document, router: Router): Promise<void> {
  document.querySelector('.refresh-pull-boxptr .refresh-pull-circle')?.classList.add('spinning');
  events.emit('$page:dataclear');
  events.emit('$page:vlm:transition:block', true);
  events.emit('$page:refreshing');
  const address = router.parseUrl(router.url);
  address.queryParams = { ...address.queryParams, ts: Date.now() };
  await router.navigateByUrl(address, { replaceUrl: true, onSameUrlNavigation: 'reload' }).catch(() => false);
  events.emit('$page:vlm:transition:block', false);
}
