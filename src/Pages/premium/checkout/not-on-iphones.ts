import { redirectTo } from '../../../shared/page/route-guard';
import { isNativeIOS } from '../../../shared/util/platform';

/** For pages that take cards. Apple only accepts apps that sell plans through its store. */
export function notOnIPhones(instead: string): void {
  if (isNativeIOS()) redirectTo(instead);
}
