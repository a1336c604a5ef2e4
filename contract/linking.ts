import type { AccountForLinking } from './accounts.ts';

/** A bank that the member signed in to, and whether its accounts came. */
export interface LinkedInstitution {
  id: string;
  name: string;
  failed: boolean;
}

/** The outcome of the member's last visit to the partner's widget. */
export interface LinkResult {
  institutions: LinkedInstitution[];
  /** Accounts that may be a loan in the credit report, or one that was kept manually: the member says which. */
  accounts: AccountForLinking[];
}

/** What the member wants to link or fix, so that the widget can open at the right bank. */
export interface LinkRequest {
  issuer?: string;
  tradelineLogicalId?: string;
  /** The id of a bank whose link needs fixing, or of an account if only that account's link does. */
  institutionId?: string;
  /** The price of the trial that begins once an account is linked. */
  priceNickname?: string;
}

export interface LinkingCalls {
  /** Returns an address of the widget that works only once. */
  'POST budgeting/accounts/link': { data: LinkRequest; answer: { url: string } };
  'GET budgeting/accounts/link-result': { answer: LinkResult };
  /** The partner reports the outcome. The ticket in the address proves which member it is about. */
  'GET /linked': { data: { ticket: string; outcome: string }; answer: object };
}
