import { Location } from '@angular/common';
import type { Injector } from '@angular/core';
import { type Navigation, Router } from '@angular/router';
import { hasSession } from '../session/user-session';

/**
 * Makes the `mayLeave` of a form. It stops the navigation, asks the member, and goes on with it if they agree to lose the
 * changes.
 */
export function leaveAfterAsking(
  injector: Injector,
  isChanged: () => boolean,
  mayDiscard: () => Promise<boolean>,
): () => boolean {
  const router = injector.get(Router);
  const location = injector.get(Location);

  async function ask({ trigger, extractedUrl, extras }: Navigation): Promise<void> {
    const goes_back = trigger === 'popstate';
    // The router is still restoring the history, and the dialog gets an entry of its own.
    if (goes_back) await new Promise((done) => addEventListener('popstate', done, { once: true }));
    await new Promise((done) => setTimeout(done));
    if (!(await mayDiscard())) return;
    if (goes_back) location.back();
    else await router.navigateByUrl(extractedUrl, extras);
  }

  return () => {
    const navigation = router.currentNavigation();
    // When the session has ended, the page is set aside with everything on it.
    if (!navigation || !isChanged() || !hasSession()) return true;
    void ask(navigation);
    return false;
  };
}
