/*
 * Follows members from an offer of Premium to the features that it unlocks, including what is
 * still missing afterwards. Each test enters as a sample member, and the differences between them
 * decide the path: one has no credit report and must give an address or introduce themselves,
 * another can pay at once. Answers that the sample wouldn't give by itself are set as faults
 * before the step that asks for them. Some pages are also examined for accessibility at the moment
 * they are shown.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { introduce } from './join.ts';
import { signIn, test } from './sample.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function enter(page: Page, name: string, address: string): Promise<void> {
  await page.goto('/applogin?shell=web');
  await signIn(page, name);
  await page.goto(address);
}

/**
 * Ticks the consent as well, so a payment can follow directly unless an address is needed too.
 */
async function typeCard(page: Page): Promise<void> {
  await page.getByLabel('Card number').fill('4242 4242 4242 4242');
  await page.getByLabel('Expiry').fill('12/29');
  await page.getByLabel('Security code').fill('123');
  await page.getByRole('checkbox', { name: 'I agree' }).check();
}

/** Without a credit report, no address is known. */
async function typeAddress(page: Page): Promise<void> {
  const address = {
    'Name on card': 'Leo Okafor',
    Street: '12 Elm St',
    City: 'Albany',
    State: 'NY',
    'ZIP code': '12207',
  };
  for (const [field, text] of Object.entries(address)) await page.getByLabel(field, { exact: true }).fill(text);
}

/**
 * Reduces each violation to its rule and the HTML concerned, so that a failure shows what to
 * repair. It examines only what is visible now, so open dialogs or answers first.
 */
async function checked(page: Page): Promise<void> {
  const { violations } = await new AxeBuilder({ page }).analyze();
  expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
}

test('Premium is offered once at the end of joining, and can be bought there', async ({ page, sample }) => {
  await enter(page, 'sharer', '/premium/intercept');
  // Both prices are read as one text, the old one first. Twelve months at $6.49 make the $77.88
  // that is paid below.
  await expect(page.getByText('Try premium for just $9.99 $6.49/month (billed annually).')).toBeVisible();
  // The call is sent without any visible sign, so it is polled. More than one would also fail.
  await expect
    .poll(async () => (await sample.calls()).filter(({ name }) => name === 'save_premium_intercept_time').length)
    .toBe(1);
  await expect(page.getByLabel('Card number')).toBeVisible();
  await checked(page);
  await press(page, 'Automatic Financial Account Sync');
  await expect(page.getByText('New transactions and balances arrive automatically.')).toBeVisible();
  // The explanation has to be closed before the card's fields can be used.
  await page.keyboard.press('Escape');
  await typeCard(page);
  // One feature doesn't work yet, and another address would help.
  const fields = {
    uspsAddressMonitoringError: true,
    uspsAddressMonitoringErrorMessage: 'No mail goes there.',
    uspsAddressMonitoringIntercept: true,
  };
  const address = { addressLine1: '27 Harbor View Rd', city: 'Albany', state: 'NY', zipcode: '12202' };
  // The first address copies the second but replaces its street with a PO box. activeIndex 0
  // points at that one, and the other is the suggestion chosen below.
  const usps = { errorStatus: true, activeIndex: 0, addresses: [{ ...address, addressLine1: 'PO Box 9' }, address] };
  // Set before paying, because the activation follows the payment. The plan counts as activated
  // although one feature reports an error.
  await sample.faults([{ name: 'payments/ActivatePlan', answer: { activated: true, fields, usps } }]);
  await press(page, 'Pay $77.88');
  await expect(page.getByText('premium features have been activated except one.')).toBeVisible();
  await expect(page.getByText('No mail goes there.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Skip', exact: true })).toBeHidden();
  await checked(page);
  await page.getByRole('radio', { name: '27 Harbor View Rd' }).check();
  await press(page, 'Save');
  await press(page, 'Not Now');
  await expect(heading(page, 'Spending')).toBeVisible();
  // A member who has a plan isn't offered one.
  await page.goto('/premium/intercept');
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('a trial that needs an account begins with it', async ({ page, baseURL, sample }) => {
  await page.context().addCookies([{ name: 'cy_promo_plan', value: 'synced', url: baseURL ?? '' }]);
  await enter(page, 'light', '/settings/buy?plantype=premium');
  await typeCard(page);
  await typeAddress(page);
  await press(page, 'Start Free Trial');
  await expect(heading(page, 'Awesome, we are almost there!')).toBeVisible();
  await press(page, 'Sync Account');
  // The locator looks for the frame each time it is used, so it still works when the dialog is
  // closed and opened again.
  const bank = page.frameLocator('iframe[title="Link your accounts"]');
  await expect(bank.getByRole('button', { name: 'Link all accounts' })).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).first().click();
  await expect(page.getByRole('alert')).toHaveText(/begins once you have synced an account/);
  // With a ratio of 1 the whole message must be on the screen, even though the button that was
  // pressed may be far from it.
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
  const trials = (await sample.calls()).filter(({ name }) => name.endsWith('SubscribeToFreeTrialWithPaymentMethod'));
  // Closing the bank's dialog must not have started the trial: no such call was recorded.
  expect(trials).toEqual([]);

  // Card and address aren't typed again, so the form must have survived the first attempt.
  await press(page, 'Start Free Trial');
  await press(page, 'Sync Account');
  await bank.getByRole('button', { name: 'Link all accounts' }).click();
  await press(page, 'Proceed');
  await expect(heading(page, 'Welcome to Premium')).toBeVisible();
});

test('without a credit report, Premium says what is missing, and leads there', async ({ page }) => {
  await enter(page, 'light', '/settings/buy?plantype=premium');
  await typeCard(page);
  await typeAddress(page);
  await press(page, 'Pay $77.88');
  await expect(page.getByText('premium features have been activated except five.')).toBeVisible();
  // The feature is named by its button, and opening it tells the member what it waits for.
  await press(page, 'Learn More about Credit Lock');
  await expect(page.getByText('This needs your credit report.')).toBeVisible();

  await press(page, 'Continue');
  await expect(page.getByText('Sync an account, and its transactions')).toBeVisible();
  // The features that wait for a report are still inactive, so the closing text must not claim
  // otherwise.
  await expect(page.getByText('All your features are active.')).toBeHidden();

  await page.goto('/identity-protection');
  await page.getByText('All Monitored Items').click();
  await expect(page.getByText('We are actively monitoring the dark web')).toBeVisible();
  await page.goto('/identity-protection');
  const lock = page.getByRole('region', { name: 'Credit Lock' });
  await expect(lock.getByRole('link', { name: 'Get My Report' })).toBeVisible();
  // Without a report there is nothing to lock, so the region offers a link and no button at all.
  await expect(lock.getByRole('button')).toHaveCount(0);
  await expect(page.getByText('Juniper')).toHaveCount(0);
  await page.goto('/identity-protection/premium-features');
  await page.getByRole('link', { name: 'Credit Score Updates: Disabled' }).click();
  await expect(page.getByLabel('First name')).toBeVisible();
});

test('two answers show whether the credit builder helps', async ({ page }) => {
  await enter(page, 'sharer', '/dashboard');
  await page.getByRole('button', { name: 'Build credit with the rent' }).click();
  const dialog = page.getByRole('dialog');
  // Both questions have a "Yes" and a "No", so the radio button is looked up within its question's
  // group.
  const answer = (question: string, name: string) =>
    dialog.getByRole('group', { name: question }).getByRole('radio', { name }).check();
  await answer('Do you pay your rent', 'No');
  // One answer isn't enough for a result, which appears only after the second.
  await expect(dialog.getByText('RESULTS')).toBeHidden();
  await answer('Can you switch any', 'No');
  await expect(dialog.getByRole('button', { name: 'View All Premium Benefits' })).toBeVisible();
  await checked(page);
  // Changing an answer replaces the result in place: No and No lead to the other benefits, No and
  // Yes to the upgrade.
  await answer('Can you switch any', 'Yes');
  await dialog.getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(heading(page, 'Choose Your Plan')).toBeVisible();
});

test('a member on the waitlist for the cash advance is not invited again', async ({ page, sample }) => {
  await enter(page, 'unconfirmed', '/dashboard');
  const banner = page.getByRole('button', { name: 'Cash advance is coming' });
  await sample.faults([{ name: 'payments/JoinCashAdvanceWaitlist', answer: { error: true, message: 'Not now.' } }]);
  await banner.click();
  await press(page, 'Join Cash Advance Waitlist');
  await expect(page.getByRole('alert')).toHaveText('Not now.');
  // The refusal leaves the button usable, and the second attempt gets the normal answer.
  await press(page, 'Join Cash Advance Waitlist');
  await press(page, 'Go to Dashboard');
  await expect(banner).toBeHidden();
  await page.reload();
  await page.waitForResponse(/GetUpgradeLift/);
  await expect(banner).toBeHidden();
});

test('a member who wants to build credit stays on the way to it', async ({ page }) => {
  await page.goto('/premium?shell=web');
  await page.getByRole('link', { name: 'How it works' }).click();
  await expect(heading(page, 'Your rent and bills can build your credit')).toBeVisible();
  await checked(page);
  await page.getByRole('button', { name: /^Sign Up now/ }).click();
  // Reading the address doesn't wait, so the navigation has to be finished first.
  await page.waitForURL(/\/join\?/);
  const query = new URL(page.url()).searchParams;
  expect(query.get('credit_builder_full_reg')).toBe('1');
  // searchParams decodes only one level. The target inside the target therefore still shows %2F,
  // which keeps it a single parameter of the checkout.
  expect(query.get('redirect_to')).toMatch(/^\/settings\/buy\?.*redirect_to=%2Fcredit-builder/);

  await enter(page, 'light', '/premium/credit-builder');
  await page.getByRole('button', { name: /^Upgrade now/ }).click();
  // This member has no credit report, so the introduction comes between the offer and the
  // checkout. Afterwards no address has to be typed, unlike in the tests that go to the checkout
  // directly.
  await introduce(page, '2125550163');
  await expect(heading(page, 'Checkout')).toBeVisible();
  await typeCard(page);
  await press(page, 'Pay $77.88');
  await press(page, 'Sync Account');
  const bank = page.frameLocator('iframe[title="Link your accounts"]');
  await bank.getByRole('button', { name: 'Link all accounts' }).click();
  await press(page, 'Cancel');
  await press(page, 'Ok');
  await press(page, 'Get Started');
  // Reaching the builder shows that its address survived the introduction, the payment and the
  // bank's dialog.
  await expect(heading(page, 'Credit Builder')).toBeVisible();

  // This member goes from the offer straight to the checkout, and no account has to be synced
  // after paying.
  await enter(page, 'sharer', '/premium/credit-builder');
  await page.getByRole('button', { name: /^Upgrade now/ }).click();
  await expect(heading(page, 'Checkout')).toBeVisible();
  await typeCard(page);
  await press(page, 'Pay $77.88');
  await press(page, 'Get Started');
  await expect(heading(page, 'Credit Builder')).toBeVisible();
});
