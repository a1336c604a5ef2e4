import { type Credentials, forgetPassword } from '../../native/app-auth';
import { requestLogin } from '../../Pages/join/login/login-request';
import { API, getUserSession, HttpFailure } from '../../shared/api/api';
import { AppData } from '../../shared/http/app-data';
import { HandleLoginData } from '../../shared/join/join-module';
import { apiSession } from '../../shared/session/api-session';
import { hasSession } from '../../shared/session/user-session';

const secret = { needs_session: false, encryptprops: ['email'], apiencryptprops: ['password'], events: false } as const;

/**
 * Asks the service whether the session still exists. Without a connection nobody knows: then it counts as running, and
 * the page shows the problem.
 */
async function isRunning(): Promise<boolean> {
  if (!hasSession()) return false;
  apiSession(null);
  return getUserSession().then(
    () => true,
    (failure: unknown) => !(failure instanceof HttpFailure && failure.type === 'session'),
  );
}

export interface Renewal {
  /**
   * "refused" means that the member has to sign in themselves, and "stuck" that they can try again. "code" asks for the
   * code that was sent to their phone.
   */
  is: 'done' | 'refused' | 'stuck' | 'code';
  /** What to tell the member. For "code", the last digits of the number. */
  text: string;
}

const done: Renewal = { is: 'done', text: '' };
const refused: Renewal = { is: 'refused', text: '' };

const stuck = (failure: unknown): Renewal => {
  if (!(failure instanceof HttpFailure)) throw failure;
  return { is: 'stuck', text: failure.message };
};

/** If the session ended while the app was locked, this signs in again with the saved credentials. */
export async function renewSession({ email, password }: Credentials): Promise<Renewal> {
  if (await isRunning()) return done;
  if (!email || !password) return refused;
  try {
    const reply = await requestLogin({ email, password, remember: false });
    if (!reply.error) HandleLoginData({ ...reply, remember: false });
    else if (reply.message === 'code needed') return { is: 'code', text: reply.phone ?? '' };
    else if (reply.message === 'invalid login') {
      await forgetPassword();
      AppData.setKey('saved_sign_in_refused', true);
    }
    return reply.error ? refused : done;
  } catch (failure) {
    return stuck(failure);
  }
}

const codeProblems: Record<string, string> = {
  'invalid code': 'The code provided is invalid',
  'limit exceeded':
    'You have provided an incorrect code too many times. For your security please try again in 24 hours.',
};

/** Completes the sign-in with the code from the member's phone. */
export async function enterCode({ email = '', password = '' }: Credentials, code: string): Promise<Renewal> {
  const data = { action: 'login-verify-code', email, password, remember: false, code } as const;
  try {
    const reply = await API.fetch({ data, ...secret });
    if (reply.error) {
      const text = codeProblems[reply.message ?? ''];
      return text ? { is: 'stuck', text } : refused;
    }
    HandleLoginData({ ...reply, remember: false });
    return done;
  } catch (failure) {
    return stuck(failure);
  }
}

export async function resendCode({ email = '', password = '' }: Credentials): Promise<boolean> {
  return !(await API.fetch({ data: { action: 'resend-auth-sms-code', email, password }, ...secret })).error;
}
