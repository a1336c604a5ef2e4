import { inject } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { Toast } from '../../../shared/overlay/toast';
import { redirectTo } from '../../../shared/page/route-guard';

/**
 * Confirms an email address. The link in the email opens the report, with a key that works once and is therefore
 * removed from the address.
 */
export async function confirmEmail(key: string): Promise<never> {
  const toast = inject(Toast);
  const data = { action: 'activate-user-token', key } as const;
  const result = await API.fetch({ data, events: false, ...ownId() }).then(
    () => 'Your email address is confirmed.',
    (failure: unknown) => {
      if (failure instanceof HttpFailure && failure.status === 200) return failure.message;
      throw failure;
    },
  );
  void toast.Show(result);
  redirectTo('/credit-report');
}
