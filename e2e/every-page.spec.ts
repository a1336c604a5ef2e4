/*
 * Visits the pages that the gallery lists, in a light and a dark scheme, and checks that they show
 * their content, are accessible, can be read and keep their cards whole. The list gives route
 * patterns, which a table of examples turns into real addresses, and these are divided among tests
 * that run side by side. Further tests cover enlarged text in dialogs, the visible focus, the
 * script and requests needed before the first content, the order of the styles and the content
 * policy. Several checks run as code inside the browser, where they see a single moment, so the
 * test waits for the content first.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { gzipSync } from 'node:zlib';
import { allNews } from '../service/seed/news.ts';
import { olderPages } from '../src/shared/core/older-pages.ts';
import { enlargeText, illegible } from './legible.ts';
import { test } from './sample.ts';

/** Addresses that contain an id or a name, each with an example that the sample member has. */
const examples: Record<string, string> = {
  'credit-report/:kind/:id': '/credit-report/account/t10427-7',
  'alerts/:id/**': '/alerts/10427-CreditCardSavings-t10427-1/card-savings/0_305',
  'credit-score-changes/:key': '/credit-score-changes/credit-utilization',
  'accounts/:id': '/accounts/b10427-1',
  'goals/:id': '/goals/1',
  'homepage/**': '/homepage/myhub',
  'banks/**': '/banks/albany-ny',
  'financial-advisors/**': '/financial-advisors',
  'insurance-companies/**': '/insurance-companies/car-insurance',
  'insurance-agents/**': '/insurance-agents',
  'car-insurance-near-me/**': '/car-insurance-near-me',
  'attorneys/**': '/attorneys',
  'mortgage-companies/**': '/mortgage-companies',
  'real-estate-agents/**': '/real-estate-agents/houston-tx',
  'invest/s/:id': '/invest/s/qtmk',
  'reports/:slug': '/reports/income-expenses',
  'credit-builder/details/:id': '/credit-builder/details/lakeline-power',
  'credit-builder/credit-account/:id': '/credit-builder/credit-account/qca-20871',
  'credit-builder/closed-credit-account/:id': '/credit-builder/closed-credit-account/qca-11302',
  'dashboard/:name': '/dashboard/user_Travel',
  'transactions/merchants/:name': '/transactions/merchants/Harbor%20Coffee',
  'transactions/lender/:id': '/transactions/lender/b10427-2',
  'settings/legal/:document': '/settings/legal/terms',
  'settings/edit-payment-method/:id': '/settings/edit-payment-method/pm_sample_4444',
  'edu/**': '/edu/paying-off-debt',
  'credit-cards/**': '/credit-cards/secured',
  'd/:id': '/d/larkspur-double-cash-back-304c',
  'b/:id': '/b/bayline-savings-4102',
  'savings-accounts/**': '/savings-accounts',
  'money-market-accounts/**': '/money-market-accounts',
  'cd-rates/**': '/cd-rates/1-year',
  'checking-accounts/**': '/checking-accounts',
  'prepaid-debit-cards/**': '/prepaid-debit-cards',
  'mortgage-rates/**': '/mortgage-rates',
  'personal-loans/**': '/personal-loans',
  'car-loans/**': '/car-loans?pt=u',
  'home-equity-loans/**': '/home-equity-loans',
  '*-calculator': '/mortgage-calculator',
  'best-*': '/best-credit-cards',
  'news/:id': allNews()[0]?.details_url ?? '',
  'news/settings/:list': '/news/settings/stocks',
  'profile/**': '/profile/harbor-bank-5301i',
  review: '/review?uid=5301',
  'quillmark/retirement/income/:kind': '/quillmark/retirement/income/bank',
  'quillmark/retirement/income/:kind/:source': '/quillmark/retirement/income/income/inc1',
  'quillmark/emergency/:part': '/quillmark/emergency/life-insurance',
  'premium/:name': '/premium/first-month-free',
  // Members have their own page for this, which opens with a dialog.
  'join/lostemail': '/settings/login',
};

/**
 * A path without an example is used as it stands, so `budget` becomes `/budget`. A pattern that is
 * not in the table keeps its `:` or `*`, and the check before the visit then stops with a hint to
 * add it.
 */
const addressOf = (path: string): string => examples[path] ?? `/${path}`;
/** The pages of the older application are in a frame. */
const isFramed = (page: Page): boolean => Object.keys(olderPages).map(addressOf).includes(new URL(page.url()).pathname);

async function checked(page: Page): Promise<void> {
  const { violations } = await new AxeBuilder({ page }).analyze();
  // Lesser findings are dropped. The rest are compared as pairs of rule and markup, so a failure
  // prints which elements break which rule.
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  expect(serious.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
}

/** Everything can be read: on the smallest phone and, in the dark tests, with large text. */
async function fits(page: Page, colorScheme: 'light' | 'dark'): Promise<void> {
  // The text of an older page is in the `main` inside its frame, so that is the one to enlarge and
  // measure.
  const content = isFramed(page) ? page.frameLocator('iframe').locator('main') : page.getByRole('main');
  if (colorScheme === 'light') await page.setViewportSize({ width: 320, height: 640 });
  else await enlargeText(content);
  // Some cards are arranged again first.
  await expect.poll(() => illegible(content)).toEqual([]);
  // `fits` and `keepsCardsWhole` both end at this size, so the next address is opened at the same
  // width whichever of them ran last.
  await page.setViewportSize({ width: 390, height: 844 });
}

/** Safari cuts cards in two that are in a grid, or in a flexible box, when a page spreads them over columns. */
async function keepsCardsWhole(page: Page): Promise<void> {
  await page.setViewportSize({ width: 1280, height: 900 });
  // Cards inside other cards are left out, because the outer card already stands for them.
  const cut = await page.locator('.qf-main .qf-card:not(.qf-card *)').evaluateAll((cards) =>
    cards.flatMap((card) => {
      // Walks from the card up to the box that sets the columns, and remembers the outermost grid
      // or flexible box on the way. A card in a grid `section` within columns reports `section`;
      // directly in the columns it reports nothing. A box that spans all columns is not divided,
      // so the walk ends there without a result.
      let group = '';
      for (let box = card.parentElement; box; box = box.parentElement) {
        const { display, columnWidth, columnSpan } = getComputedStyle(box);
        // This comes before the test for columns, because a spanning box lies inside the columns
        // that it spans.
        if (columnSpan === 'all') return [];
        if (columnWidth !== 'auto') return group ? [group] : [];
        if (/grid|flex/.test(display)) group = box.localName;
      }
      return [];
    }),
  );
  expect([...new Set(cut)], 'groups of cards are `qf-group`').toEqual([]);
  await page.setViewportSize({ width: 390, height: 844 });
}

/** The pages are divided among several tests, which run at the same time. */
const shares = 6;

for (const colorScheme of ['light', 'dark'] as const) {
  for (let share = 1; share <= shares; share += 1)
    test(`every page shows its content and is accessible: ${colorScheme}, ${share} of ${shares}`, async ({
      signedIn: page,
      sample,
    }) => {
      // Some pages exist only in a certain season.
      await sample.clock({ now: '2026-12-21T15:00:00Z' });
      // Without motion, colours and positions are not measured halfway through an animation.
      await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
      // An introduction would cover its page.
      await page.addInitScript("localStorage['cy_quillmark_introduced.boolean'] = 'true'");
      await page.goto('/gallery');
      // The two lists below are read once, without waiting, so the gallery has to be there first.
      await expect(page.getByRole('heading', { name: 'Gallery' })).toBeVisible();
      const paths = await page.getByRole('list', { name: 'Pages' }).getByRole('listitem').allTextContents();
      const rooms = await page.getByRole('navigation', { name: 'Rooms' }).getByRole('link').allTextContents();
      // Deals the addresses out in turn: share 1 takes the positions 0, 6 and 12, share 6 takes 5,
      // 11 and 17. Each address falls into exactly one share.
      const addresses = [...paths.map(addressOf), ...rooms.map((room) => `/gallery?room=${room}`)].filter(
        (_, i) => i % shares === share - 1,
      );
      // With an empty list the loop below would pass without having opened a page.
      expect(addresses.length).toBeGreaterThan(5);
      // The time grows with the work: 20 addresses get 30 + 200 = 230 seconds.
      test.setTimeout(30_000 + addresses.length * 10_000);

      for (const address of addresses) {
        expect(address, 'say in `examples` where this page is').not.toMatch(/:|\*/);
        await test.step(address, async () => {
          await page.goto(address);
          await expect(page.getByRole('main')).toBeVisible();
          const content = isFramed(page) ? page.frameLocator('iframe') : page;
          if (address !== '/blank') await expect(content.getByRole('heading', { level: 1 })).toHaveCount(1);
          await expect(content.getByText('Oops, there was a problem')).toBeHidden();
          await checked(page);
          await fits(page, colorScheme);
          if (colorScheme === 'light') await keepsCardsWhole(page);
        });
      }
    });

  test(`the sign-in is accessible in the ${colorScheme} scheme, with its messages too`, async ({ page }) => {
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
    await page.goto('/');
    await page.getByRole('button', { name: 'Log In' }).click();
    await expect(page.getByLabel('Email')).toBeFocused();
    // The message has to be tied to the field, so that a screen reader reads it together with the
    // label.
    await expect(page.getByLabel('Email')).toHaveAccessibleDescription('Enter your email');
    await checked(page);
  });
}

test('with large text, forms still fit into their dialogs', async ({ signedIn: page }) => {
  for (const [address, button] of [
    ['/identity-protection/manage-alerts', 'Edit Account Balance'],
    ['/transactions/rules', 'edit the rule for Meridian Student Loans'],
    ['/debt-payoff-plan', 'Edit Harbor Rewards Card'],
    ['/dashboard', 'Add a widget'],
    ['/budget', 'Add a transaction'],
  ] as const) {
    await page.goto(address);
    await page.getByRole('button', { name: button }).click();
    const dialog = page.getByRole('dialog');
    await enlargeText(dialog);
    // Passing the button's name as the message shows which of the five dialogs has failed.
    expect(await illegible(dialog), button).toEqual([]);
  }
});

test('people who use the keyboard see which button or link has the focus', async ({ signedIn: page }) => {
  for (const address of ['/settings/preferences', '/settings/authorized-users', '/settings/login', '/dashboard']) {
    await page.goto(address);
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    // The script below looks at the page once, so the buttons must have arrived. It gives each
    // visible button and link the focus as the keyboard would, and reports those that take it
    // without showing an outline. Elements that refuse the focus, such as disabled buttons, are
    // passed over.
    await page.getByRole('main').getByRole('button').last().waitFor();
    // For a field, the whole box around it shows the focus.
    const without = await page.evaluate(`(() => {
      const all = [...document.querySelectorAll('main :is(button, a):not(.qf-field *)')].filter((element) => element.checkVisibility());
      return all.filter((element) => {
        element.focus({ focusVisible: true });
        return element === document.activeElement && getComputedStyle(element).outlineStyle === 'none';
      }).map((one) => one.textContent.trim());
    })()`);
    expect(without, address).toEqual([]);
  }
});

test('an address without a page says so', async ({ page }) => {
  await page.goto('/no/such/page');
  await expect(page.getByRole('heading', { name: 'Page not found' })).toBeVisible();
});

/** What the browser has requested when the first `element` with this text is added to the page. */
async function requestedBefore(page: Page, address: string, element: string, text: string): Promise<string[]> {
  // Has to be installed before the navigation, so that it watches from the start of the document.
  // It sets its mark at the first match and then stops, so later changes cannot move the moment.
  // Both `element` and `text` are pasted between single quotes, so neither may contain one.
  await page.addInitScript(`new MutationObserver((_, observer) => {
    if (![...document.querySelectorAll('${element}')].some(({ textContent }) => textContent.includes('${text}'))) return;
    observer.disconnect();
    performance.mark('there');
  }).observe(document, { childList: true, subtree: true })`);
  await page.goto(address);
  await page.locator(element, { hasText: text }).first().waitFor();
  // The browser only lists what has arrived.
  await page.waitForLoadState('networkidle');
  // A request counts if it began before the mark, even if it ended later. The document itself is
  // not among the `resource` entries.
  return page.evaluate(`(() => {
    const [there] = performance.getEntriesByName('there');
    const requests = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < there.startTime);
    return requests.map(({ name }) => name);
  })()`);
}

/** How much script is among these requests, compressed. */
async function scriptSize(page: Page, requests: string[]): Promise<number> {
  const scripts = requests.filter((url) => url.endsWith('.js'));
  // Fetches the scripts again and compresses them here, so the result does not depend on whether
  // the server compresses its answers.
  const bodies = await Promise.all(scripts.map(async (url) => (await page.request.get(url)).body()));
  return bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
}

for (const address of ['/', '/?shell=web'])
  test(`at most 150 kB of script come before the first page: ${address}`, async ({ page }) => {
    const size = await scriptSize(page, await requestedBefore(page, address, 'button', 'Log In'));
    // The lower limit guards the measurement itself: if no scripts were found, a size of 0 would
    // pass the upper one.
    expect(size).toBeGreaterThan(50_000);
    expect(size).toBeLessThan(150_000);
  });

test('at most 20 requests, and 180 kB of script, come before the first balance', async ({ signedIn: page }) => {
  const requests = await requestedBefore(page, '/dashboard', 'account-row', '$');
  // The added entry stands for the document, which the list leaves out. That allows 19 further
  // requests.
  expect(['the page', ...requests].length, requests.join('\n')).toBeLessThanOrEqual(20);
  expect(await scriptSize(page, requests)).toBeLessThan(180_000);
});

test('the styles of components refine the stylesheet', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Log In' }).waitFor();
  // The browser lists style sheets in the order in which they apply, and of two equally specific
  // rules the later one wins. A linked sheet that is limited to a medium gets a different name
  // here, such as `printstylesheet`, and fails the comparison.
  const order = await page.evaluate(`[...document.styleSheets].flatMap((sheet) =>
    sheet.href ? sheet.media.mediaText + 'stylesheet' : sheet.ownerNode.textContent.includes('_ngcontent') ? 'component' : [])`);
  expect([...new Set(order as string[])]).toEqual(['stylesheet', 'component']);
});

test('the content policy allows workers and the named hosts, and nothing else', async ({ context }) => {
  const page = await context.newPage(); // The usual page fixture fails the test when an error is logged, and this test causes errors.
  await page.route('**/probe.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'postMessage(1)' }));
  // The test answers these hosts itself and allows requests from other origins, so if a `fetch`
  // below fails, the content policy is what stopped it.
  await page.route(/\.example\//, (route) => route.fulfill({ headers: { 'Access-Control-Allow-Origin': '*' } }));
  await page.goto('/');

  // Runs the code in the page and turns the outcome into a value: true if it finishes, false if it
  // throws or is rejected.
  const works = (code: string) => page.evaluate(`(async () => { ${code} })().then(() => true, () => false)`);
  expect(await works("await new Promise((heard) => (new Worker('/probe.js').onmessage = heard))")).toBe(true);
  expect(await works("await fetch('https://app.quillfin.example/')")).toBe(true);
  expect(await works("await fetch('https://elsewhere.example/')")).toBe(false);
  // Assigning a plain string to `innerHTML` throws only where the policy demands trusted types, so
  // false shows that it does.
  expect(await works("document.body.innerHTML = '<b>text</b>'")).toBe(false);
});
