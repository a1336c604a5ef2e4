import { events } from '../../core/events';
import type { ngModalDialog } from '../../overlay/modal-dialog';

/** Shows the picture of a receipt in an overlay. */
export async function openReceipt(host: ngModalDialog, receipt: { url: string; name: string }): Promise<void> {
  const overlay = await import('./receipt-viewer-ov').catch(() => null);
  if (!overlay) return events.emit('$api:customFail');
  await host.Ask(overlay.ReceiptViewerOv, receipt, {
    closeByDocument: true,
    withclose: false,
    label: receipt.name,
  });
}

/** For members whose plan doesn't include receipts. */
export async function offerReceipts(host: ngModalDialog): Promise<void> {
  const { openUpsell } = await import('../../premium/open-upsell');
  await openUpsell(host, 'receipts');
}
