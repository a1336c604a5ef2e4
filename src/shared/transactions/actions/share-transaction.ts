/*
 * Gets an id from the service, builds a link from it and hands that link on. On phones and in the
 * native app, the member first decides whether viewers may edit; elsewhere the link starts as view
 * only.
 */
import { baseUrl } from '../../core/addresses';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import type { ngModalDialog } from '../../overlay/modal-dialog';
import { isMobile767, isNativeApp } from '../../util/platform';
import { shareId } from './share-id';

const title = 'Check out this transaction on Quillfin';

/** Opens the phone's sharing menu, or a dialog with the link on other devices. */
export async function shareTransaction(host: ngModalDialog, id: string): Promise<void> {
  if (isMobile767() || isNativeApp()) {
    const question = {
      title: 'Allow viewer to edit the name and category of this transaction?',
      deleteBtnText: 'Allow Editing',
      deleteBtnClass: 'blue',
      deleteBtnOrder: 1,
      keepBtnText: 'View Only',
    } as const;
    // Any answer other than true gives a view-only link; it doesn't stop the sharing.
    const allow = (await host.Ask(DeleteConfirmOv, question)) === true;
    const url = `${baseUrl()}/txn/${await shareId(id, allow)}`;
    const { Share } = await import('../../../native/app-utilities');
    // In the native app, a rejected share ends here too. In a browser, it leads to the dialog with
    // the same link.
    const shared = await Share(title, '', url).then(
      () => true,
      () => isNativeApp(),
    );
    if (shared) return;
    return openLink(host, id, url, allow);
  }
  await openLink(host, id, `${baseUrl()}/txn/${await shareId(id, false)}`, false);
}

async function openLink(host: ngModalDialog, id: string, link: string, allowEdit: boolean): Promise<void> {
  const { TransactionShareComponent } = await import('./transaction-share');
  await host.Ask(TransactionShareComponent, { id, link, allowEdit });
}
