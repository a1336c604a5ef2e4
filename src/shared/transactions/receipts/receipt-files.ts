import type { Receipt } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { AppendCfQueryParams, GetReceiptViewUrl } from '../../money/receipts';
import { pathOf } from '../../core/navigate';
import { accepted } from '../../data/data-module';

export const accepted_kinds = 'image/*,application/pdf';

/** Pixels of the longer side: every line of a receipt can be read. */
const longest_side = 2000;

export const isPdf = ({ url }: Pick<Receipt, 'url'>): boolean =>
  /^data:application\/pdf/.test(url) || /\.pdf$/i.test(pathOf(url));

const dataUrl = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error ?? new Error('unreadable'));
    reader.readAsDataURL(file);
  });

/** Photos of today's phones are far larger than what a receipt needs. Rejects for what is no picture. */
async function picture(file: Blob): Promise<string> {
  const whole = await createImageBitmap(file);
  const scale = Math.min(1, longest_side / Math.max(whole.width, whole.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(whole.width * scale);
  canvas.height = Math.round(whole.height * scale);
  canvas.getContext('2d')?.drawImage(whole, 0, 0, canvas.width, canvas.height);
  whole.close();
  return canvas.toDataURL('image/jpeg', 0.85);
}

/** What is sent of a file, and shown until the service has it. */
export const contentOf = (file: Blob): Promise<string> =>
  file.type === 'application/pdf' ? dataUrl(file) : picture(file);

export const upload = async (name: string, data: string): Promise<Receipt> =>
  accepted(
    await API.fetchV3({
      method: 'POST',
      action: 'attachments/receipts',
      data: { requestId: crypto.randomUUID(), name, data },
      events: false,
      timeout: 60_000,
      retry: 1,
    }),
  );

/** Documents open from the main host: the media host has no cookies of ours for them. */
export function fromMainHost(address: string, host: string): string {
  if (!URL.canParse(address)) return address;
  const url = new URL(address);
  if (url.hostname !== `media.${host}` || !url.pathname.startsWith('/private/')) return address;
  url.protocol = 'https:';
  url.hostname = host;
  url.pathname = `/media${url.pathname}`;
  return url.href;
}

/** Where a browser gets the document, with what opens it. */
export async function pdfAddress(url: string): Promise<string> {
  if (!url || /^(data:application\/pdf|blob:)/.test(url)) return url;
  return AppendCfQueryParams(fromMainHost(await GetReceiptViewUrl(url), location.hostname));
}
