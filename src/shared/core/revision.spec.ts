import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { changeBegins, noteCounted, onChangeElsewhere } from './revision';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** What happens in this tab: a change is sent, it ends, and the count is read. The number says by how much it has grown. */
type Step = 'sent' | 'made' | 'refused' | 'unsure' | number;

it.each<[steps: Step[], elsewhere: boolean]>([
  [[0, 1], true],
  [['sent', 1, 'made', 0], false],
  [['sent', 1, 'made', 1], true],
  // The count is read only after the answer, as on a phone.
  [['sent', 'made', 1], false],
  [['sent', 'made', 1, 1], true],
  [['sent', 'unsure', 1], false],
  [['sent', 1, 'refused'], true],
  // Somebody else has changed something since the last answer.
  [['sent', 2, 'made'], true],
  [['sent', 'made', 'sent', 'made', 2], false],
  // Another answer already contains the change.
  [['sent', 1, 0, 'made', 1], true],
])('%s: changed elsewhere is %s', (steps, elsewhere) => {
  const renew = vi.fn();
  onChangeElsewhere(renew);
  let end: ReturnType<typeof changeBegins> | undefined;
  for (const step of steps)
    if (step === 'sent') end = changeBegins();
    else if (typeof step === 'number') noteCounted(step);
    else end?.(step);
  vi.runAllTimers();
  expect(renew).toHaveBeenCalledTimes(elsewhere ? 1 : 0);
});
