import { captureException } from '../../shared/core/report';
import { isNativeApp } from '../../shared/util/platform';
import * as storage from '../app-storage';
import { hasQuickLogin } from './stay-choice';

interface LastSignIn {
  /** Nobody has signed in on this phone yet. */
  is_new: boolean;
  /** How the last member can sign in without their password. */
  quick: 'bio' | 'pin' | null;
}

/** What this phone knows of earlier sign-ins. In a browser, that is nothing. */
export async function lastSignIn(): Promise<LastSignIn> {
  const unknown: LastSignIn = { is_new: false, quick: null };
  if (!isNativeApp()) return unknown;
  try {
    const is_new = !(await storage.iKey('has_logged'));
    const quick = (await hasQuickLogin()) ? await (await import('../app-auth')).savedAccess() : null;
    return { is_new, quick };
  } catch (failure) {
    captureException(failure);
    return unknown;
  }
}
