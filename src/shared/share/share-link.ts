import type { ngModalDialog } from '../overlay/modal-dialog';
import { isMobile767, isNativeApp } from '../util/platform';
import type { Shared } from './edu-share-dialog';

/** Opens the phone's sharing menu, or our own dialog on devices without one. */
export async function shareLink(host: ngModalDialog, { title, link }: Shared): Promise<void> {
  if (isMobile767() || isNativeApp()) {
    const { Share } = await import('../../native/app-utilities');
    const shared = await Share(title, '', link).then(
      () => true,
      () => false,
    );
    if (shared) return;
  }
  const { EduShareDialog } = await import('./edu-share-dialog');
  await host.Ask(EduShareDialog, { title, link });
}
