import { expect, type Page } from '@playwright/test';

interface Notification {
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

type PhoneAction = 'leave' | 'return' | 'back' | { notify: Notification } | { open: string };

/**
 * Does something to the phone that the browser imitates. While the member is away from the app, the phone's home screen
 * is shown.
 */
export async function phone(page: Page, action: PhoneAction): Promise<void> {
  const detail = JSON.stringify(action);
  const done = `!document.dispatchEvent(new CustomEvent('phone', { cancelable: true, detail: ${detail} }))`;
  // Right after the start, the phone's code may not have loaded yet.
  await expect.poll(() => page.evaluate(done)).toBe(true);
}
