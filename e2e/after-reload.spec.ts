/*
 * Compares the text of each listed page when it is reached inside the app with its text after a
 * full load. Every page is visited once, then the changes are made, then the texts are collected
 * inside the app, and only then is each page loaded afresh. That order matters: data kept from the
 * first visits is what could be out of date after a change.
 */
import { expect, type Page } from '@playwright/test';
import { go, test } from './sample.ts';

const pages = [
  '/dashboard',
  '/accounts',
  '/accounts/b10427-savings',
  '/accounts/b10427-1',
  '/net-worth',
  '/portfolio',
  '/transactions',
  '/transactions/recurring',
  '/transactions/categories',
  '/budget',
  '/reports/income-expenses',
  '/spend-trimmer',
  '/spending',
  '/goals',
  '/debt-payoff-plan',
  '/quillmark',
  '/quillmark/spending',
  '/credit-report',
  '/credit-analysis',
  '/marketplace/cards-for-me',
];

const dialog = (page: Page) => page.getByRole('dialog');
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Waits for the dialog to close, so that the next step does not navigate away while the change is
 * still being saved.
 */
const save = async (page: Page) => {
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toBeHidden();
};

/** Changes that many pages show, each made inside the app. */
const changes: Record<string, (page: Page) => Promise<void>> = {
  'an account is renamed': async (page) => {
    await go(page, '/accounts/b10427-1');
    await tap(page, 'Edit Harbor Rewards Card');
    await dialog(page).getByLabel('Account Name').fill('Daily card');
    await save(page);
  },
  'a balance is changed': async (page) => {
    await go(page, '/accounts/b10427-QF-DEFAULT-CASH-IN-HAND');
    await tap(page, 'Update the balance');
    await dialog(page).getByLabel('Balance').fill('61.25');
    await save(page);
  },
  'a payment of last month is ignored': async (page) => {
    await go(page, '/transactions?dateText=last-month&searchText=beacon');
    await page.locator('transaction-item').first().getByRole('button').click();
    await page.getByRole('switch', { name: 'Ignore transaction' }).click();
    await tap(page, 'Save');
    await expect(page.getByRole('switch', { name: 'Ignore transaction' })).toBeHidden();
  },
  'a card is paid in full': async (page) => {
    await go(page, '/debt-payoff-plan');
    await tap(page, 'Let’s Fix It');
    await dialog(page).getByRole('checkbox').first().check();
    await save(page);
  },
  'a category is added': async (page) => {
    await go(page, '/transactions/categories');
    await tap(page, 'Add a category');
    await dialog(page).getByRole('textbox').fill('Sailing');
    await save(page);
  },
};

/** What a page says once everything on it has loaded. Cards further down load late. */
async function textOf(page: Page): Promise<string[]> {
  let text = '';
  // Ends once four readings in a row equal the one before them. A page with text therefore needs
  // at least five readings, about 2.5 seconds, and any difference sets the count back to 0. Only
  // the test's timeout stops a page that keeps changing.
  for (let quiet = 0; quiet < 4;) {
    await page.waitForTimeout(500);
    await page.waitForLoadState('networkidle');
    const now = await page.getByRole('main').innerText();
    quiet = now === text ? quiet + 1 : 0;
    text = now;
  }
  return text.split('\n').filter(Boolean);
}

test('pages that are reached inside the app say what they say after a reload', async ({ signedIn: page, sample }) => {
  test.setTimeout(300_000);
  const now = '2026-12-21T15:00:00Z';
  await sample.clock({ now });
  await page.goto('/');
  for (const address of pages) {
    await go(page, address);
    await page.waitForLoadState('networkidle');
  }
  // The changes run in the order in which they are declared. Each goes to its own page first, so
  // none depends on where the last one ended.
  for (const [what, make] of Object.entries(changes)) await test.step(what, () => make(page));

  const inside = new Map<string, string[]>();
  for (const address of pages) {
    await go(page, address);
    inside.set(address, await textOf(page));
  }
  // This loop has to come after the other one has finished, because a full load discards what the
  // app holds in memory.
  for (const address of pages) {
    await page.goto(address);
    let afresh = await textOf(page);
    // A difference may only mean that a card came late, so the page is read once more before it
    // counts.
    if (afresh.join() !== inside.get(address)?.join()) afresh = await textOf(page);
    // A soft expectation lets the loop go on, so one run reports every page that differs, each by
    // its address.
    expect.soft(inside.get(address), address).toEqual(afresh);
  }
});
