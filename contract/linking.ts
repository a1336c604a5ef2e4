import type { AccountForLinking } from './accounts.ts';

/** A bank that the member signed in to, and whether its accounts came. */
export interface LinkedInstitution {
  id: string;
  name: string;
  failed: boolean;
}

/** What came of the member's last visit to the partner's widget. */
export interface LinkResult {
  institutions: LinkedInstitution[];
  /** Those that may be a loan of the report: the member says which. */
  accounts: AccountForLinking[];
}

/** From where the member started, so that the widget can begin at the right bank. */
export interface LinkWish {
  issuer?: string;
  tradelineLogicalId?: string;
  /** A bank whose link needs fixing. The link of an account goes by that account's id. */
  institutionId?: string;
}

export interface LinkingCalls {
  /** The widget's address, for one time. */
  'POST budgeting/accounts/link': { data: LinkWish; answer: { url: string } };
  'GET budgeting/accounts/link-result': { answer: LinkResult };
  /** The partner tells how it went; the address has proved who it is about. */
  'GET /linked': { data: { ticket: string; outcome: string }; answer: object };
}
