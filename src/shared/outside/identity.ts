import { settings } from '../core/settings';
import { localForms } from './local-forms';

/** Runs the web's check of an identity document. It rejects when it fails, and with the status "canceled" when the member leaves. */
export async function checkIdentity(inquiryId: string): Promise<void> {
  if (settings.outside.identity) await (await import('./clients/identity')).checkIdentity(inquiryId);
  else if (localForms) await localForms.identity(inquiryId);
  else throw new Error("Documents can't be checked at the moment.");
}
