import type { Page } from '@playwright/test';

interface Notification {
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

/** What a test does to the phone that the browser stands for. Away from the app, its home screen shows. */
export const phone = (page: Page, deed: 'leave' | 'return' | 'back' | { notify: Notification } | { open: string }) =>
  page.evaluate(`document.dispatchEvent(new CustomEvent('phone', { detail: ${JSON.stringify(deed)} }))`);
