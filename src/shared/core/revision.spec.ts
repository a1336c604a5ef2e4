import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { changeBegins, noteCounted, onChangeElsewhere } from './revision';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** What happens in this tab: a change is sent, it ends, and the count is read: "more" if it has grown. */
type Step = 'sent' | 'made' | 'refused' | 'unsure' | 'more' | 'same';

it.each<[steps: Step[], elsewhere: boolean]>([
  [['same', 'more'], true],
  [['sent', 'more', 'made', 'same'], false],
  [['sent', 'more', 'made', 'more'], true],
  // The count is read only after the answer, as on a phone.
  [['sent', 'made', 'more'], false],
  [['sent', 'made', 'more', 'more'], true],
  [['sent', 'unsure', 'more'], false],
  [['sent', 'more', 'refused'], true],
  // Another answer already contains the change.
  [['sent', 'more', 'same', 'made', 'more'], true],
])('%s: changed elsewhere is %s', (steps, elsewhere) => {
  const renew = vi.fn();
  onChangeElsewhere(renew);
  let end: ReturnType<typeof changeBegins> | undefined;
  for (const step of steps)
    if (step === 'sent') end = changeBegins();
    else if (step === 'more' || step === 'same') noteCounted(step === 'more');
    else end?.(step);
  vi.runAllTimers();
  expect(renew).toHaveBeenCalledTimes(elsewhere ? 1 : 0);
});
