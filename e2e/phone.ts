import { expect, type Page } from '@playwright/test';

interface Notification {
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

type Deed = 'leave' | 'return' | 'back' | { notify: Notification } | { open: string };

/** What a test does to the phone that the browser stands for. Away from the app, its home screen shows. */
export async function phone(page: Page, deed: Deed): Promise<void> {
  const detail = JSON.stringify(deed);
  const done = `!document.dispatchEvent(new CustomEvent('phone', { cancelable: true, detail: ${detail} }))`;
  // Right after a start the phone isn't there yet.
  await expect.poll(() => page.evaluate(done)).toBe(true);
}
