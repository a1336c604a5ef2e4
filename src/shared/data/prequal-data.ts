import type { LoanRequestRecord, PrequalSearch } from '../../../contract/offers.ts';
import { API } from '../api/api';
import { Cookies } from '../core/cookies';
import { onForget } from '../core/forget';
import { isWeb } from '../util/platform';
import { accepted } from './data-module';

const key = 'loan-request';

let request: LoanRequestRecord | undefined;
onForget(() => (request = undefined));

/** Kept in memory, and on the web over the pages of joining too: signing out removes it. Never in a cookie. */
export function SaveLoanRequest(record: LoanRequestRecord): void {
  request = record;
  if (!isWeb()) return;
  try {
    sessionStorage.setItem(key, JSON.stringify(record));
  } catch {
    // Storage is full or switched off: the request lives as long as the page.
  }
}

export function GetSavedRequest(): LoanRequestRecord | undefined {
  if (request || !isWeb()) return request;
  try {
    request = (JSON.parse(sessionStorage.getItem(key) ?? 'null') as LoanRequestRecord | null) ?? undefined;
  } catch {
    request = undefined;
  }
  return request;
}

/** Whether lenders can be asked for this member: then the consent step comes next. */
export async function PrequalEligible(): Promise<boolean> {
  return accepted(await API.fetch({ data: { action: 'get-prequal-eligibility' }, retry: 1 })).eligible;
}

/** The member has agreed: lenders are asked what they offer. */
export async function StartPrequalSearch(record: LoanRequestRecord): Promise<void> {
  const data = { ...record, consent: true, adview_pq_start_view_id: PrequalStart.view() };
  accepted(
    await API.fetch({
      data: { action: 'start-prequal-search', ...data },
      encryptprops: ['phoneForPrequal'],
      retry: 1,
      events: false,
    }),
  );
}

/** How far they are. Asked anew each time. */
export const GetPrequalOffers = async (): Promise<PrequalSearch> =>
  accepted(await API.fetch({ data: { action: 'get-prequal-offers' }, retry: 1, silent: true }));

const start_key = 'cy_prequal_start';

/** Which button the request began with, by the ids of its pixels: the offers tell it with theirs. */
export const PrequalStart = {
  keep(start: { view: string; click?: string; type?: string; adview_page?: string }): void {
    const text = JSON.stringify(start);
    try {
      sessionStorage.setItem(start_key, text);
    } catch {
      if (isWeb()) Cookies.set(start_key, text);
    }
  },

  view(): string | undefined {
    try {
      return _View(sessionStorage.getItem(start_key));
    } catch {
      return _View(Cookies.get(start_key));
    }
  },

  /** The same, once: what comes later began elsewhere. */
  take(): string | undefined {
    const view = PrequalStart.view();
    try {
      sessionStorage.removeItem(start_key);
    } catch {
      Cookies.remove(start_key);
    }
    return view;
  },
};

function _View(text: string | null | undefined): string | undefined {
  try {
    return (JSON.parse(text ?? 'null') as { view?: string } | null)?.view || undefined;
  } catch {
    return undefined;
  }
}
