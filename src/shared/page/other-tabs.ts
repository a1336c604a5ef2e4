import { isNativeApp } from '../util/platform';
import { isInUse } from './unsaved';

/** Milliseconds that the other tabs have to answer. */
const patience = 200;

const openChannel = (): BroadcastChannel => new BroadcastChannel('unsaved');

/** To be called once by every tab: from then on, it tells the others whether it holds anything unsaved. */
export function answerOtherTabs(): void {
  const channel = openChannel();
  channel.onmessage = ({ data }) => {
    if (data === 'question' && isInUse('body')) channel.postMessage('yes');
  };
}

/** Whether the member would lose something if all other tabs started over. A phone has no other tabs. */
export async function otherTabsHoldChanges(): Promise<boolean> {
  if (isNativeApp()) return false;
  const channel = openChannel();
  const answer = new Promise<boolean>((resolve) => {
    channel.onmessage = ({ data }) => data === 'yes' && resolve(true);
    setTimeout(() => resolve(false), patience);
  });
  channel.postMessage('question');
  return answer.finally(() => channel.close());
}
