import { captureException } from '../../shared/core/report';
import { stayChoice } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import * as storage from '../app-storage';
import { hasQuickLogin } from './stay-choice';

interface LastSignIn {
  /** Nobody has signed in on this device yet. */
  is_new: boolean;
  /** How the last member can sign in without their password. */
  quick: 'bio' | 'pin' | null;
}

/** What this device knows of earlier sign-ins. */
export async function lastSignIn(): Promise<LastSignIn> {
  if (!isNativeApp()) return { is_new: stayChoice() === undefined, quick: null };
  try {
    const is_new = !(await storage.iKey('has_logged'));
    const quick = (await hasQuickLogin()) ? await (await import('../app-auth')).savedAccess() : null;
    return { is_new, quick };
  } catch (failure) {
    captureException(failure);
    return { is_new: false, quick: null };
  }
}
