import type { Receipt } from '../../../../contract/transactions.ts';
import { AppendCfQueryParams, GetReceiptViewUrl } from '../../money/receipts';
import { atService } from '../../core/addresses';
import { pathOf } from '../../core/navigate';

export const accepted_kinds = 'image/*,application/pdf';

/** In bytes. Pictures are always smaller, because they are scaled down. */
export const largest_document = 10_000_000;

/** The longer side of a picture in pixels. Every line of a receipt is still readable at this size. */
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

/**
 * Scales a picture down, because photos from phones are far larger than needed. Rejects if the file isn't a picture.
 */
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

/** The content of a file as a data URL. It is sent, and also shown until the upload is finished. */
export const contentOf = (file: Blob): Promise<string> =>
  file.type === 'application/pdf' ? dataUrl(file) : picture(file);

/** Documents must be opened from the main host, because the media host doesn't get our cookies. */
export function fromMainHost(address: string, host: string): string {
  if (!URL.canParse(address)) return address;
  const url = new URL(address);
  if (url.hostname !== `media.${host}` || !url.pathname.startsWith('/private/')) return address;
  url.protocol = 'https:';
  url.hostname = host;
  url.pathname = `/media${url.pathname}`;
  return url.href;
}

/** The address that opens a document in a browser. */
export async function pdfAddress(url: string): Promise<string> {
  if (!url || /^(data:application\/pdf|blob:)/.test(url)) return url;
  return AppendCfQueryParams(fromMainHost(await GetReceiptViewUrl(url), new URL(atService('/')).hostname));
}
