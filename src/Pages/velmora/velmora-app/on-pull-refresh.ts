import type { Router } from '@angular/router';
import { events } from '../../../shared/core/events';
import { dataChanged } from '../../../shared/core/revision';
import type { CurrentPage } from '../../../shared/page/current-page';
import { isInUse } from '../../../shared/page/unsaved';

/**
 * Shows new data. The page starts again at the same address, so that its cards have the new figures, too; query,
 * fragment and filters stay. If the member would lose something, the page stays as it is, and only loads its data again.
 * It never rejects.
 */
export async function OnPullRefresh(document: Document, router: Router, current: CurrentPage): Promise<void> {
  document.querySelector('.refresh-pull-boxptr .refresh-pull-circle')?.classList.add('spinning');
  if (isInUse()) {
    dataChanged();
    await current.Renew();
    return;
  }
  events.emit('$page:dataclear');
  events.emit('$page:vlm:transition:block', true);
  events.emit('$page:refreshing');
  const address = router.parseUrl(router.url);
  // As text, like all others: a number would differ from what the same address says later.
  address.queryParams = { ...address.queryParams, ts: String(Date.now()) };
  await router.navigateByUrl(address, { replaceUrl: true, onSameUrlNavigation: 'reload' }).catch(() => false);
  events.emit('$page:vlm:transition:block', false);
}
