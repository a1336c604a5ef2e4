import { LocalStorage } from '../../shared/core/stored';
import { setStayLoggedIn, stayChoice } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import * as storage from '../app-storage';

/** Whether the member saved their password behind a PIN or biometrics. This is cheap enough for the start. */
export async function hasQuickLogin(): Promise<boolean> {
  if (!isNativeApp()) return false;
  const set = await Promise.all(['bio_credentials', 'pin_credentials'].map((flag) => storage.iKey(flag)));
  return set.includes(true);
}

/**
 * Takes over the choice from earlier versions. They kept every member of the phone app signed in, even those with a PIN
 * or biometrics, so for those the PIN or the biometrics count as the choice.
 */
export async function adoptStayChoice(): Promise<void> {
  if (stayChoice() !== undefined) return;
  const before = LocalStorage.get('stay_signed_in');
  const locks = await hasQuickLogin().catch(() => false);
  if (before !== undefined || locks) setStayLoggedIn(before === true && !locks);
}
