import { settings } from '../shared/core/settings';
import { wait } from '../shared/util/turns';
import { uniqid } from '../shared/util/uniqid';
import { getHTTP, type NativeFailure } from './app-http';
import { platform } from './platform';
import { report } from './update-report';

const none = '0.0.0';
/** Milliseconds. The phone itself may wait for an answer forever. */
const patience = 20_000;
/** If this is set, store versions count only when their file has an entry for this environment. */
let environment = '';
export const UpdatesSetEnv = (name: string): void => void (environment = name);

export const updateHost = (): string => settings.updates.host || location.origin;

/** Compares versions part by part, as numbers. */
export function isNewer(version: string, than: string): boolean {
  const [a, b] = [version, than].map((text) => text.split('.').map(Number));
  for (let i = 0; i < Math.max(a?.length ?? 0, b?.length ?? 0); i++) {
    const difference = (a?.[i] ?? 0) - (b?.[i] ?? 0);
    if (difference) return difference > 0;
  }
  return false;
}

/** The newest version in the store, or "0.0.0" if it isn't known. */
export async function _AppStoreCheck(last = false): Promise<string> {
  let text: string;
  try {
    const url = `${updateHost()}/quillfin/app/updates.json`;
    const answer = await Promise.race([getHTTP({ url, data: { stamp: uniqid() } }), wait(patience)]);
    if (!answer) return none;
    text = answer.data;
  } catch (failure) {
    const { httperrorcode, errorcode } = failure as NativeFailure;
    const code = httperrorcode ?? (navigator.onLine ? errorcode : -1009) ?? 0;
    // A missing connection isn't worth a report.
    if (![0, -1, -1009].includes(code))
      report(`Native App Updater failed to read updates.json ( ${code})`, failure, 'warning');
    return none;
  }
  try {
    const file = JSON.parse(text) as Record<string, string | undefined>;
    if (environment && !file[environment]) return none;
    return file[platform() === 'android' ? 'android' : 'ios'] ?? none;
  } catch (error) {
    if (!last) return _AppStoreCheck(true);
    report('Native App Updater failed to read updates.json (200)', (error as Error).message, 'warning');
    return none;
  }
}
