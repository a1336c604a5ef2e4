import { settings } from '../core/settings';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { isMobile, isNode } from '../util/platform';

/** Opens the app store on a phone. On other devices, offers to send the link to one. */
export async function openAppStore(host: ngModalDialog, android: boolean): Promise<void> {
  const { stores } = settings;
  if (!isNode() && isMobile())
    return void window.open(android ? stores.android.page : stores.ios.page, '_blank', 'noopener');
  const { ngStoreOvelay } = await import('./app-store-ov');
  await host.Ask(ngStoreOvelay, { android });
}
