import { settings } from '../core/settings';
import { localForms } from './local-forms';

/**
 * Checks an identity document on the web. It rejects if the check fails, or with the status "canceled" if the member
 * leaves.
 */
export async function checkIdentity(inquiryId: string): Promise<void> {
  if (settings.outside.identity) await (await import('./clients/identity')).checkIdentity(inquiryId);
  else if (localForms) await localForms.identity(inquiryId);
  else throw new Error("Documents can't be checked at the moment.");
}
