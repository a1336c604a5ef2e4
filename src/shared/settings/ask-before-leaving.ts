import { Location } from '@angular/common';
import { DestroyRef, effect, inject, untracked } from '@angular/core';
import { type Navigation, Router } from '@angular/router';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { PageFrame } from '../page/page-frame';
import { isStartingOver } from '../session/other-tab';
import { hasSession } from '../session/user-session';
import { isNativeApp } from '../util/platform';

const question = {
  title: 'Leave without saving?',
  content: "Your changes on this page aren't saved yet.",
  deleteBtnText: 'Leave',
  keepBtnText: 'Stay',
};

/** What is on the page now, and what was last saved, both as text. */
interface Changes {
  now: () => string;
  saved: () => string;
  is_saving: () => boolean;
}

/**
 * To be called by a page whose changes are saved with a button. While they are being saved, members can leave, because
 * `change()` tells them the result wherever they are. They are only asked about what they have typed since.
 */
export function askBeforeLeaving(host: () => ngModalDialog, { now, saved, is_saving }: Changes): void {
  const router = inject(Router);
  const location = inject(Location);
  const frame = inject(PageFrame);
  let is_sure = false;

  let sent = '';
  effect(() => {
    if (is_saving()) sent = untracked(now);
  });

  async function ask({ trigger, extractedUrl, extras }: Navigation): Promise<void> {
    const goes_back = trigger === 'popstate';
    // The router is still restoring the history, and the dialog gets an entry of its own.
    if (goes_back) await new Promise((done) => addEventListener('popstate', done, { once: true }));
    await new Promise((done) => setTimeout(done));
    is_sure = (await host().Ask(DeleteConfirmOv, question)) === true;
    if (!is_sure) return;
    if (goes_back) location.back();
    else await router.navigateByUrl(extractedUrl, extras);
  }

  // When the tab is closed or reloaded, the browser asks in its own words. A tab that starts over can't save anything.
  const askOfBrowser = (event: Event): void => {
    if (now() !== saved() && hasSession() && frame.isShown() && !isStartingOver()) event.preventDefault();
  };
  if (!isNativeApp()) {
    addEventListener('beforeunload', askOfBrowser);
    inject(DestroyRef).onDestroy(() => removeEventListener('beforeunload', askOfBrowser));
  }

  // When the session has ended, the page is set aside with everything on it.
  frame.mayLeave = () => {
    const navigation = router.currentNavigation();
    const is_changed = now() !== (is_saving() ? sent : saved());
    if (is_sure || !navigation || !is_changed || !hasSession()) return true;
    void ask(navigation);
    return false;
  };
}
