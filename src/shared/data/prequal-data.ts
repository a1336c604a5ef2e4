import type { LoanRequestRecord } from '../../../contract/offers.ts';
import { API } from '../api/api';
import { onForget } from '../core/forget';
import { isWeb } from '../util/platform';
import { accepted } from './data-module';

const key = 'loan-request';

let request: LoanRequestRecord | undefined;
let consent_allowed = false;
let has_offers = false;
onForget(() => {
  request = undefined;
  consent_allowed = has_offers = false;
});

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

export const AllowConsent = (): void => void (consent_allowed = true);
export const IsConsentAllowed = (): boolean => consent_allowed;

export const SetHasOffers = (has: boolean): void => void (has_offers = has);
export const HasOffers = (): boolean => has_offers;
