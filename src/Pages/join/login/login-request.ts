import type { Reply } from '../../../../contract/calls.ts';
import type { LoginData } from '../../../../contract/session.ts';
import { API } from '../../../shared/api/api';
import { clientFingerPrint, scoreChangesDate } from './device-record';

/** Asks for a session. A refusal is returned as an answer, not thrown. */
export const requestLogin = async ({ email, ...data }: LoginData): Promise<Reply<'login'>> =>
  API.fetch({
    data: {
      action: 'login',
      email: email.trim(),
      // Members can still sign in if their device can't be identified.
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
