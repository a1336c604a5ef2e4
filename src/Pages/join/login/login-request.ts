import type { Reply } from '../../../../contract/calls.ts';
import type { LoginData } from '../../../../contract/session.ts';
import { API } from '../../../shared/api/api';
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
