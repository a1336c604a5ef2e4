import { expect, type Page, test as base } from '@playwright/test';
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { isPassword } from '../service/core/vault.ts';
import type { Controls } from '../service/sample/controls.ts';
import type { Message } from '../service/state.ts';

type Calls = { name: string; data: Record<string, unknown>; status?: number }[];
type Sample = { [Name in keyof Controls]: (body: Controls[Name]) => Promise<void> } & {
  /** The calls that the service has received, the newest last. */
  calls(): Promise<Calls>;
  /** What the service holds about the members, without ids and times. */
  state(): Promise<string>;
};

/** Ids, times and sealed texts differ each time, and a change that is repeated counts again. */
const by_nature =
  /(?<="changes":)\d+|qf1\.[\w+/=]+|[\da-f]{8}-[\da-f]{4}-[\da-f-]{22}|\b1[78]\d{11}\b|\d{4}-\d\d-\d\dT[\d:.]+Z/g;

/** The same password is stored differently each time, so the text of a state names the password instead. */
const passwords = ['Quill-Fin7', 'Newer-Pass8'];
const withPasswords = (text: string): string =>
  text.replace(/"password":"([^"]+)"/g, (field, stored: string) => {
    const password = passwords.find((typed) => isPassword(typed, stored));
    return password ? `"password":"${password}"` : field;
  });

/** Inside the app: nothing is loaded again. */
export async function go(page: Page, address: string): Promise<void> {
  await page.evaluate(`document.body.append(Object.assign(document.createElement('a'), { href: '#', id: 'probe' }))`);
  await page.evaluate(`(() => {
    const link = document.getElementById('probe');
    link.href = ${JSON.stringify(address)};
    link.click();
    link.remove();
  })()`);
  await expect(page).toHaveURL(address);
}

/** After a sign-in with a password, a phone offers a quicker way to sign in. This closes the offer. */
export const declineQuickLogin = (page: Page): Promise<void> =>
  page.getByRole('dialog', { name: 'Quick login' }).getByRole('button', { name: 'Close' }).click();

/** The day on which each test begins, whatever the real date is. The sample's pages follow the service's clock. */
const first_day = '2026-12-21T15:00:00Z';

/**
 * Each worker has its own sample service on a free port. Each test begins with the original members, and fails if the
 * browser logs an error.
 */
export const test = base.extend<{ sample: Sample; signedIn: Page }, { address: string }>({
  address: [
    async ({}, use) => {
      const service = spawn(process.execPath, ['service/server.ts', '--port', '0'], {
        stdio: ['ignore', 'pipe', 'inherit'],
      });
      for await (const line of createInterface(service.stdout)) {
        const [address] = /http:\S+/.exec(line) ?? [];
        if (address) {
          await use(address);
          break;
        }
      }
      service.kill();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ address }, use) => use(address),

  sample: [
    async ({ page, address }, use) => {
      const errors: string[] = [];
      page.on('console', (message) => {
        // When a test asks for a failing answer, the browser logs it.
        const expected = message.text().startsWith('Failed to load resource');
        if (message.type() === 'error' && !expected) errors.push(message.text());
      });
      const post =
        <N extends keyof Controls>(name: N) =>
        async (body: Controls[N]): Promise<void> => {
          const { ok } = await fetch(`${address}/__sample/${name}`, { method: 'POST', body: JSON.stringify(body) });
          expect(ok).toBe(true);
        };
      const sample: Sample = {
        reset: post('reset'),
        session: post('session'),
        faults: post('faults'),
        gone: post('gone'),
        updates: post('updates'),
        later: post('later'),
        start: post('start'),
        confirm: post('confirm'),
        inquiry: post('inquiry'),
        purchase: post('purchase'),
        // Sets the clocks of the service and of the browser, so that both have the same day.
        clock: async ({ now }) => {
          await post('clock')({ now });
          await page.clock.setFixedTime(now);
        },
        calls: async () => (await (await fetch(`${address}/__sample/calls`)).json()) as Calls,
        state: async () => {
          const text = await (await fetch(`${address}/__sample/state`)).text();
          // The browsers of earlier tests are still signed in, until somebody changes the password.
          return withPasswords(text)
            .replace(/"signIns":\[[^\]]*\]/g, '"signIns":[]')
            .replaceAll(by_nature, '0');
        },
      };
      await post('clock')({ now: first_day });
      await sample.reset({});
      await use(sample);
      // What a test has held back may still be on its way.
      if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
      expect(errors).toEqual([]);
      // The contract describes every request that the app sends.
      expect((await sample.calls()).filter(({ status }) => status === 400)).toEqual([]);
    },
    { auto: true },
  ],

  /** A page on which the sample member is signed in. */
  signedIn: async ({ page }, use) => {
    await page.goto('/');
    await signIn(page);
    await use(page);
  },
});

/** On a phone, the captcha is on a page of the service. It closes by itself once the captcha is solved. */
export const solveCaptcha = (page: Page): Promise<void> =>
  page.frameLocator('iframe[title="Another page"]').getByLabel("I'm not a robot").click();

/** The heading of the sign-in form. On a new phone it doesn't say "Welcome back". */
export const signInForm = (page: Page) => page.getByRole('heading', { name: /^(Welcome back|Log in)$/ });

/** Phones on which somebody has set up quick login offer that first. */
export async function showPasswordForm(page: Page): Promise<void> {
  const by_password = page.getByRole('button', { name: 'Log in with your password' });
  await expect(page.getByLabel('Email').or(by_password)).toBeVisible();
  if (await by_password.isVisible()) await by_password.click();
}

/** The account stops following its bank. Its transactions stay. */
export async function stopSyncing(page: Page, id: string): Promise<void> {
  const dialog = page.getByRole('dialog');
  await page.goto(`/accounts/${id}`);
  await page.getByRole('button', { name: 'Stop syncing' }).click();
  await dialog.getByRole('button', { name: 'Stop Syncing' }).click();
  await dialog.getByRole('button', { name: 'Keep Transactions' }).click();
  await expect(page.getByRole('button', { name: 'Sync Account' }).first()).toBeVisible();
}

/** The member accepts the invitation to somebody's account, and goes on there as a guest. */
export async function openSharedAccount(page: Page, owner = 'Ana Lindqvist'): Promise<void> {
  const dialog = page.getByRole('dialog');
  await page.goto('/settings/authorized-users');
  await page.getByRole('button', { name: 'Respond to invite' }).click();
  await dialog.getByRole('checkbox').first().check();
  await dialog.getByRole('checkbox').last().check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await dialog.getByRole('button', { name: 'Got it' }).click();
  await page.goto('/settings');
  await page.getByRole('button', { name: owner }).click();
  await expect(page).not.toHaveURL(/settings/);
}

export async function signIn(page: Page, name = 'member', password = 'Quill-Fin7'): Promise<void> {
  await showPasswordForm(page);
  // First, because the form for signing up, which may still be there, asks only for an email.
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByLabel('Email').fill(`${name}@quill.test`);
  const in_browser = (await page.evaluate("sessionStorage.getItem('shell')")) === 'web';
  const answer = page.waitForResponse((response) => response.url().includes('user_action=login'));
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(signInForm(page)).toBeHidden();
  if (in_browser) return;
  const { error, reg_screen } = (await (await answer).json()) as { error?: boolean; reg_screen?: string };
  if (!error && !reg_screen) await declineQuickLogin(page);
}

/** The link in the newest mail or text, once it was sent. */
export async function mailedLink(page: Page): Promise<string> {
  const find = async () => ((await (await page.request.get('/__sample/outbox')).json()) as Message[])[0]?.link;
  await expect.poll(find).toBeTruthy();
  return (await find()) ?? '';
}
