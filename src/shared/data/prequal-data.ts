import type { LoanRequestRecord, PrequalSearch } from '../../../contract/offers.ts';
import { API, type Once } from '../api/api';
import { Cookies } from '../core/cookies';
import { onForget } from '../core/forget';
import { isWeb } from '../util/platform';
import { accepted } from './data-module';

const key = 'loan-request';

let request: LoanRequestRecord | undefined;
onForget(() => (request = undefined));

/**
 * The loan request is kept in memory, and in a browser also while somebody signs up. Signing out removes it. It is
 * never stored in a cookie.
 */
export function SaveLoanRequest(record: LoanRequestRecord): void {
  request = record;
  if (!isWeb()) return;
  try {
    sessionStorage.setItem(key, JSON.stringify(record));
  } catch {
    // Storage is full or switched off, so the request is lost when the page is closed.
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

let suggested = 0;
onForget(() => (suggested = 0));

/** The amount that somebody has chosen on another page. It is filled in once, and can be changed from then on. */
export const SuggestedAmount = {
  keep(amount: number): void {
    suggested = amount;
  },

  take(): number {
    const amount = suggested;
    suggested = 0;
    return amount;
  },
};

/** Whether lenders can be asked about this member. If so, the consent step comes next. */
export async function PrequalEligible(): Promise<boolean> {
  return accepted(await API.fetch({ data: { action: 'get-prequal-eligibility' }, retry: 1 })).eligible;
}

/** Asks the lenders for offers, after the member has agreed. */
export async function StartPrequalSearch(record: LoanRequestRecord, once: Once): Promise<void> {
  const data = { ...record, consent: true, adview_pq_start_view_id: PrequalStart.view() };
  await API.fetch({
    data: { action: 'start-prequal-search', ...data },
    encryptprops: ['phoneForPrequal'],
    ...once,
  });
}

/** How far the search has got, with the offers so far. It is requested again each time. */
export const GetPrequalOffers = async (): Promise<PrequalSearch> =>
  accepted(await API.fetch({ data: { action: 'get-prequal-offers' }, retry: 1, silent: true }));

const start_key = 'cy_prequal_start';

/** The pixel ids of the button with which the request began. The pixels of the offers include them. */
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

  /** Returns the same ids, but only once, because later requests begin elsewhere. */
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
