import type { DebtToolStatus } from '../../../contract/debt-payoff.ts';
import type { Profile } from '../../../contract/profile.ts';
import { API, HttpFailure } from '../api/api';
import { captureException } from '../core/report';
import { DataModule } from './data-module';

/** All callers share one record until something changes. `force` requests it even if one is held. */
export function ProfileFetch(force = false, silent = true): Promise<Profile> {
  if (force) ProfileClear();
  return DataModule.ResponseAsk('user-profile-data', () =>
    API.fetch({ data: { action: 'get-profile' }, retry: 1, silent }),
  );
}

export const ProfileClear = (): void => DataModule.Remove('response:/user-profile-data');

/** Whether the member has debts that the payoff tool can use; null if the service doesn't answer. */
export const FetchDebtToolEligibility = (): Promise<DebtToolStatus | null> =>
  DataModule.ResponseAsk('debt-tool-eligibility', () =>
    API.fetch({ data: { action: 'get-debt-tool-eligibility' }, retry: 1, events: false }),
  ).catch((failure: unknown) => {
    if (!(failure instanceof HttpFailure)) captureException(failure);
    return null;
  });

export const DebtToolEligibilityClear = (): void => DataModule.Remove('response:/debt-tool-eligibility');
