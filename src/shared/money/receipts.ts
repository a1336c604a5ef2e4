import type { CfCookies } from '../../../contract/transactions.ts';
import { API, HttpFailure } from '../api/api';
import { atService } from '../core/addresses';
import { onForget } from '../core/forget';
import { isServerRender } from '../util/platform';

let permission: Promise<CfCookies> | null = null;
onForget(() => (permission = null));

/** The permission to open receipts. It is requested once, and again only after a failure. */
export function ensureCfCookieOnce(): Promise<CfCookies> {
  if (permission) return permission;
  const request = API.fetchV3({ method: 'POST', action: 'attachments/cf-cookies', data: {}, events: false }).then(
    (answer) => {
      if (answer.error) throw new HttpFailure(200, { data: answer, message: answer.message });
      return answer;
    },
  );
  permission = request;
  request.catch(() => {
    if (permission === request) permission = null;
  });
  return request;
}

const isPdf = ({ pathname }: URL): boolean => pathname.toLowerCase().endsWith('.pdf');

function signed(address: URL, values: CfCookies, any_kind: boolean): string {
  const query = {
    Policy: values['CloudFront-Policy'],
    Signature: values['CloudFront-Signature'],
    'Key-Pair-Id': values['CloudFront-Key-Pair-Id'],
  };
  if ((any_kind || isPdf(address)) && Object.values(query).every(Boolean))
    for (const [name, value] of Object.entries(query)) address.searchParams.set(name, value);
  return address.href;
}

/**
 * The address at which the web view can open a receipt. Cookies are enough for pictures on our media host; other
 * addresses are signed.
 */
export async function GetReceiptViewUrl(view_url: string): Promise<string> {
  if (!view_url || isServerRender()) return view_url;
  try {
    const address = new URL(atService(view_url));
    const values = await ensureCfCookieOnce();
    const by_cookie = address.hostname === `media.${location.hostname}` && !isPdf(address);
    return by_cookie ? view_url : signed(address, values, true);
  } catch {
    return view_url;
  }
}

/** Adds the permission to the address of a document. Other addresses stay as they are. */
export async function AppendCfQueryParams(url: string): Promise<string> {
  try {
    const address = new URL(atService(url));
    return isPdf(address) ? signed(address, await ensureCfCookieOnce(), false) : url;
  } catch {
    return url;
  }
}
