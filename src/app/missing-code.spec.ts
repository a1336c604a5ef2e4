import { expect, test, vi } from 'vitest';
import { tellMissingCode } from './missing-code';

test('reports only code that could not be loaded', async () => {
  const messages: string[] = [];
  tellMissingCode((text) => messages.push(text));
  const reasons = [
    new TypeError('Failed to fetch dynamically imported module: https://app.quillfin.example/chunk-A1.js'),
    new TypeError('Importing a module script failed.'),
    new TypeError('Failed to fetch'),
    new Error('refused'),
  ];
  const swallowed = reasons.map((reason) => {
    const event = Object.assign(new Event('unhandledrejection', { cancelable: true }), { reason });
    dispatchEvent(event);
    return event.defaultPrevented;
  });
  expect(swallowed).toEqual([true, true, false, false]);
  await vi.waitFor(() => expect(messages).toHaveLength(2));
});
