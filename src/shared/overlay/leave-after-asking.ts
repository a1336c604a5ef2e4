import { Location } from '@angular/common';
import type { Injector } from '@angular/core';
import { type Navigation, Router } from '@angular/router';
import { isStartingOver } from '../session/other-tab';
import { hasSession } from '../session/user-session';
import { isNativeApp } from '../util/platform';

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
  /** Where the member goes once they agree. */
  let next: Navigation | undefined;

  async function ask(navigation: Navigation): Promise<void> {
    next = navigation;
    const { trigger, extractedUrl, extras } = navigation;
    const goes_back = trigger === 'popstate';
    // The router is still restoring the history, and the dialog gets an entry of its own.
    if (goes_back) await new Promise((done) => addEventListener('popstate', done, { once: true }));
    await new Promise((done) => setTimeout(done));
    if (!(await mayDiscard()) || navigation !== next) return;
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

/** While the member is being asked, whoever asks the same question again only waits for the answer. */
export function askOnce(ask: () => Promise<boolean>): () => Promise<boolean> {
  let asking: Promise<boolean> | null = null;
  return () => (asking ??= ask().finally(() => (asking = null)));
}

/** When the tab is closed or reloaded, the browser asks in its own words. Returns a function that ends this. */
export function askBeforeClosing(isChanged: () => boolean): () => void {
  // A tab that starts over can't save anything.
  const ask = (event: Event): void => {
    if (isChanged() && hasSession() && !isStartingOver()) event.preventDefault();
  };
  if (!isNativeApp()) addEventListener('beforeunload', ask);
  return () => removeEventListener('beforeunload', ask);
}
