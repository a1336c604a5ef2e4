import { inject } from '@angular/core';
import { API } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { Toast } from '../../../shared/overlay/toast';
import { redirectTo } from '../../../shared/page/route-guard';

/**
 * Confirms an email address. The link in the email opens the report, with a key that works once and is therefore
 * removed from the address.
 */
export async function confirmEmail(key: string): Promise<never> {
  const toast = inject(Toast);
  const reply = await API.fetch({ data: { action: 'activate-user-token', key }, events: false, ...ownId() });
  if (reply.error) void toast.Show(reply.message ?? '');
  redirectTo('/credit-report');
}
