import type { Reply } from '../../../../contract/calls.ts';
import type { LoginData } from '../../../../contract/session.ts';
import { API } from '../../../shared/api/api';
import { captureException } from '../../../shared/core/report';
import { isNativeApp } from '../../../shared/util/platform';
import { clientFingerPrint, scoreChangesDate } from './device-record';

/** Asks for a session. A refusal is an answer too. */
export const requestLogin = async ({ email, ...data }: LoginData): Promise<Reply<'login'>> =>
  API.fetch({
    data: {
      action: 'login',
      email: email.trim(),
      // A device that can't be told apart doesn't keep its owner out.
      device: await clientFingerPrint().catch(() => undefined),
      scoreChanges: scoreChangesDate(new Date()),
      ...data,
    },
    needs_session: false,
    skip_access_token: true,
    encryptprops: ['email'],
    apiencryptprops: ['password'],
    events: false,
  });

/** On a phone the next sign-in needs no typing, if the member wants that. */
export function keepForQuickLogin(email: string, password: string): void {
  if (!isNativeApp()) return;
  import('../../../shared/native-app')
    .then(({ nativeApp }) => nativeApp.StoreCredentials(email.trim(), password))
    .catch(captureException);
}
