/*
 * Follows the money through plans, cards and invoices: buying, changing, cancelling, and paying
 * again after a refusal. Tests sign in as sample members whose starting state differs, act in the
 * checkout or on the billing page, and then read the result from the member's own plan and the
 * billing history. Several tests lose or refuse an answer on purpose, to show that a repeated
 * attempt never charges twice. Where amounts depend on the day, the sample's clock is set before
 * the member signs in.
 */
import { expect, type Page } from '@playwright/test';
import { go, signIn, test } from './sample.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const history = (page: Page) => page.getByRole('region', { name: 'Billing History' });
const own = (page: Page) => page.locator('section[aria-labelledby=own-plan]');

/**
 * The target is loaded only after the sign-in, so the page starts with the member's data.
 */
async function enter(page: Page, name: string, address: string): Promise<void> {
  await page.goto('/applogin?shell=web');
  await signIn(page, name);
  await page.goto(address);
}

/**
 * Saved cards may be offered first, so the choice of a new card comes before its fields. Consent
 * is left out, because some tests need to pay without it.
 */
async function typeCard(page: Page, number: string, expiry = '12/29'): Promise<void> {
  await page.getByRole('radio', { name: 'New credit card or debit card' }).check();
  await page.getByLabel('Card number').fill(number);
  await page.getByLabel('Expiry').fill(expiry);
  await page.getByLabel('Security code').fill('123');
}

const agree = (page: Page) => page.getByRole('checkbox', { name: 'I agree' }).check();

test('a plan is bought only once, whatever goes wrong', async ({ page }) => {
  await enter(page, 'sharer', '/upgrade');
  await page.getByRole('region', { name: 'Premium', exact: true }).getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(page.getByText('Amount Due:')).toBeVisible();
  // The second tab opens the same checkout while nothing has been bought. It is filled in now and
  // pays much later, with an outdated view of the plan.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await typeCard(other, '4242 4242 4242 4242');
  await agree(other);
  await typeCard(page, '4000 0000 0000 0341');
  // Consent is asked for before the card is tried: the same card is declined only after the box is
  // ticked.
  await press(page, 'Pay $77.88');
  await expect(page.getByRole('alert')).toHaveText('Please Agree to the Terms and Conditions.');
  await agree(page);
  await press(page, 'Pay $77.88');
  await expect(page.getByRole('alert')).toHaveText('Your card was declined.');

  // The order is made, but its answer never arrives, however often the page asks.
  await page.getByLabel('Card number').fill('4242 4242 4242 4242');
  // The request really reaches the server, and only its answer is thrown away. Aborting without
  // the fetch would test an order that was never made.
  await page.route(/payments\/CreateOrderWithPaymentMethod/, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Pay $77.88');
  await expect(page.getByRole('alert')).toContainText("We couldn't tell whether your payment was made.");
  await page.unrouteAll();
  // The order exists by now, so this press has to find it instead of making another. The single
  // $77.88 in the history at the end proves it.
  await press(page, 'Pay $77.88');
  await expect(page.getByRole('heading', { name: 'Welcome to Premium' })).toBeVisible();

  // The wait begins before the other tab pays, since the answer could otherwise pass unnoticed. It
  // is awaited before the first tab goes on, so that the tab works with a fresh plan.
  const renewed = page.waitForResponse(/payments\/GetPlan\b/);
  await press(other, 'Pay $77.88');
  await expect(other.getByRole('alert')).toHaveText('You have this plan already. Nothing was charged.');
  await other.close();
  await renewed;
  await press(page, 'Get Started');
  await expect(page.getByRole('heading', { name: 'Spending', level: 1 })).toBeVisible();
  await page.goto('/settings/billing');
  await expect(own(page)).toContainText('per year');
  await expect(history(page).getByText('$77.88')).toHaveCount(1);
});

test('a free month needs a card that is still valid, and leaves the credit report unlocked', async ({
  page,
  sample,
}) => {
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({});
  await enter(page, 'sharer', '/premium/first-month-free');
  await page.getByText('Upgrade now for a free one-month trial').first().click();
  await press(page, 'Get Started');
  // On December 24, 2026, a card marked 11/26 ended with November, while 12/26 is good until the
  // end of December.
  await typeCard(page, '4242 4242 4242 4242', '11/26');
  await agree(page);
  await press(page, 'Start Free Trial');
  await expect(page.getByRole('alert')).toHaveText('Your card has expired.');
  await page.getByLabel('Expiry').fill('12/26');
  await press(page, 'Start Free Trial');
  await expect(page.getByRole('heading', { name: 'Welcome to Premium' })).toBeVisible();
  await page.goto('/dashboard');
  await expect(page.getByRole('button', { name: 'Report Unlocked' })).toBeVisible();
});

test('a member who upgrades gets credit for unused days, and can go back when the period ends', async ({
  page,
  sample,
}) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await enter(page, 'monthly', '/upgrade');
  const plus = page.getByRole('region', { name: 'Premium+', exact: true });
  await expect(plus).toContainText('$15.99');
  await plus.getByRole('button', { name: 'Upgrade Now' }).click();
  // 11 of 31 days are left, at $9.99 a month.
  await expect(page.getByText('After $3.54 credit.')).toBeVisible();
  await agree(page);
  // $9.99 × 11 / 31 is 3.5448, rounded to a credit of $3.54, and $15.99 − $3.54 leaves $12.45.
  await press(page, 'Upgrade for $12.45');
  await expect(history(page)).toContainText('$12.45');
  // The upgrade begins a new month on December 21 instead of finishing the old one, hence January
  // 21.
  await expect(own(page)).toContainText('Your plan renews on Jan 21, 2027.');

  await press(page, 'Change');
  await page.getByRole('region', { name: 'Premium', exact: true }).getByRole('button', { name: 'Downgrade' }).click();
  await expect(page.getByRole('dialog')).toContainText('begins on Jan 21, 2027');
  await press(page, 'Yes');
  await expect(own(page)).toContainText('updated from Premium+ to Premium at the end of the current billing cycle');
  // The downgrade is only planned until the period ends, so it can be taken back, and the old
  // renewal text returns.
  await press(page, 'Keep Plan');
  await press(page, 'Yes');
  await expect(own(page)).toContainText('Your plan renews on Jan 21, 2027.');
});

test('what was chosen in the checkout is still there the next morning, and pays', async ({ page, sample }) => {
  await enter(page, 'monthly', '/upgrade');
  await page
    .getByRole('region', { name: 'Premium+', exact: true })
    .getByRole('button', { name: 'Upgrade Now' })
    .click();
  await expect(page.getByText('Amount Due:')).toBeVisible();
  // Moves the clock and then reports a change of visibility, as a browser does when the member
  // comes back to the tab. The wait is set up first, so the request for the plan can't be missed.
  const returnOn = async (day: string): Promise<void> => {
    const renewed = page.waitForResponse(/payments\/GetPlan\b/);
    await sample.clock({ now: `${day}T08:00:00Z` });
    await page.evaluate("document.dispatchEvent(new Event('visibilitychange'))");
    await renewed;
  };
  // As long as nothing is typed, the page starts anew.
  await returnOn('2026-12-22');
  await page.getByText('Annual', { exact: true }).click();
  await typeCard(page, '4000 0000 0000 5556');

  // Now a card is typed and Annual is chosen. Neither is entered again below, so the payment
  // succeeds only if the page kept both.
  await returnOn('2026-12-23');
  await agree(page);
  await page.getByRole('button', { name: /^Upgrade for/ }).click();
  // The s flag lets the dot match line breaks, since the plan and the card's last digits may stand
  // on different lines.
  await expect(history(page)).toContainText(/Premium\+, one year.*5556/s);
});

test("a declined payment is repeated after the bank's confirmation", async ({ page }) => {
  await enter(page, 'declined', '/settings/billing');
  await expect(own(page)).toContainText('it was declined');
  await expect(own(page)).toContainText(/Your plan ends if it isn’t paid by Jan \d, 2027/);
  await press(page, 'Pay Now');
  await typeCard(page, '4000 0000 0000 3184');
  await agree(page);
  await press(page, 'Pay Now');
  await expect(page.getByText('Your payment was successful')).toBeVisible();
  await page.getByRole('link', { name: 'Go to Billing' }).click();
  await expect(own(page)).toContainText('Your plan renews on');
  // The declined entry has to turn into a paid one; a new entry beside it would leave "Declined"
  // in the history.
  await expect(history(page).getByText('Declined')).toHaveCount(0);
});

test('an address that is refused stops the payment, and the member hears of it wherever they are', async ({
  page,
  sample,
}) => {
  await page.goto('/');
  await signIn(page, 'declined');
  await page.goto('/settings/billing');
  await page.getByRole('link', { name: /^Edit Visa/ }).click();
  const street = page.getByLabel('Street address');
  const save = page.getByRole('button', { name: /^Save and Pay/ });
  await street.fill('Elm Street');
  await page.getByLabel('City').fill('Troy');
  await save.click();
  // After a refusal the member is led to the wrong field, hears why through its description, and
  // keeps what was typed elsewhere.
  await expect(street).toBeFocused();
  await expect(street).toHaveAccessibleDescription('Enter a valid street address');
  await expect(page.getByLabel('City')).toHaveValue('Troy');

  // The delay of 1.5 seconds leaves time to go to another page before the refusal arrives.
  await sample.faults([{ name: 'payments/UpdatePaymentMethod', delay: 1500 }]);
  await save.click();
  await go(page, '/accounts');
  // The form is gone by now, so the message has to appear in the app's snack bar and say that
  // nothing was paid.
  await expect(page.locator('mat-snack-bar-container')).toContainText(
    'Your payment was not made. Enter a valid street address',
  );

  await page.goto('/settings/billing');
  await page.getByRole('link', { name: /^Edit Visa/ }).click();
  await street.fill('12 Elm Street');
  await save.click();
  await expect(own(page)).toContainText('Your plan renews on');
  await expect(history(page).getByText('Declined')).toHaveCount(0);
});

test('an invoice is paid once, even if the first answer is lost', async ({ page, sample }) => {
  await enter(page, 'declined', '/settings/billing');
  await press(page, 'Pay Now');
  await typeCard(page, '4242 4242 4242 4242');
  await agree(page);
  await sample.faults([{ name: 'pay-invoice', drop: 'after' }]);
  await press(page, 'Pay Now');
  // No second press comes between the lost answer and this text, so the page itself has to find
  // out that the invoice is paid.
  await expect(page.getByText('Your payment was successful')).toBeVisible();
  await page.getByRole('link', { name: 'Go to Billing' }).click();
  await expect(own(page)).toContainText('Your plan renews on');
  await expect(history(page).getByText('Declined')).toHaveCount(0);
});

test('a subscription is cancelled, the member is asked why, and keeps it after all', async ({ page, sample }) => {
  await enter(page, 'member', '/settings/billing');
  // The refusal is answered once: the same steps succeed when they are repeated below.
  await sample.faults([{ name: 'cancel-subscription', answer: { error: true, message: 'Not now' } }]);
  await press(page, 'Cancel');
  await press(page, 'Yes');
  await expect(page.getByText('Not now')).toBeVisible();
  await press(page, 'Cancel');
  await press(page, 'Yes');
  await page.getByRole('checkbox', { name: 'It costs too much' }).check();
  await press(page, 'Send');
  await expect(own(page)).toContainText('Your Premium subscription is canceled.');
  // Only the listed fields are compared. The empty explanation must be sent as well, and a call
  // that is missing gives undefined and fails.
  expect((await sample.calls()).find(({ name }) => name.endsWith('SaveCancellationFeedback'))?.data).toMatchObject({
    reasons: ['It costs too much'],
    more_reason: '',
  });
  await press(page, 'Keep Plan');
  await press(page, 'Yes');
  await expect(own(page)).toContainText('Your plan renews on');
  // An old address says nothing about the current subscription.
  await page.goto('/settings/billing?cancelled=true');
  await expect(own(page)).toContainText('Your plan renews on');
});

test('cards are added, corrected, chosen for payments, and removed', async ({ page }) => {
  const cards = page.getByRole('region', { name: 'Payment Methods' });
  await enter(page, 'member', '/settings/add-payment-method');
  // The fields are filled directly because this page has no choice between saved and new cards to
  // make first.
  await page.getByLabel('Card number').fill('4000 0000 0000 5556');
  await page.getByLabel('Expiry').fill('12/29');
  await page.getByLabel('Security code').fill('123');
  // The member has moved, and the credit bureau doesn't know yet.
  await press(page, 'Use another address');
  const address = {
    'Name on card': 'Maya Torres',
    Street: '12 Elm St',
    City: 'Troy',
    State: 'NY',
    'ZIP code': '12180',
  };
  // The labels have to match exactly, as a partial match could find more than one field.
  for (const [field, text] of Object.entries(address)) await page.getByLabel(field, { exact: true }).fill(text);
  await press(page, 'Save');
  await cards.getByRole('link', { name: 'Edit Visa ending in 5556' }).click();
  await expect(page.getByLabel('Street address')).toHaveValue('12 Elm St');
  await page.getByLabel('Street address').fill('Nowhere');
  // The box is ticked before the refused save and not again, so the second save has to carry it
  // along with the corrected street.
  await page.getByRole('checkbox', { name: 'Pay my plan with this card' }).check();
  await press(page, 'Save');
  await expect(page.getByLabel('Street address')).toHaveAccessibleDescription('Enter a valid street address');
  await page.getByLabel('Street address').fill('9 Elm St');
  await press(page, 'Save');
  await cards.getByRole('link', { name: 'Edit Visa ending in 4242' }).click();
  await press(page, 'Remove payment method');
  await press(page, 'Yes');
  // The remaining card is looked for first, because an empty list would also lack 4242.
  await expect(cards).toContainText('5556');
  await expect(cards).not.toContainText('4242');
});

test('a free trial saves a card, and charges nothing', async ({ page, baseURL }) => {
  // The cookie must be there before the first page opens, as it decides which offer the upgrade
  // page shows.
  await page.context().addCookies([{ name: 'cy_promo_plan', value: 'trial', url: baseURL ?? '' }]);
  await enter(page, 'sharer', '/upgrade');
  await press(page, 'Start Your Free 7-Day Trial');
  await expect(page.getByText(/Free until .*, then \$77.88 a year/)).toBeVisible();
  await typeCard(page, '4242 4242 4242 4242');
  await agree(page);
  await press(page, 'Start Free Trial');
  await press(page, 'Get Started');
  await page.goto('/settings/billing');
  await expect(own(page)).toContainText('Free trial until');
  await expect(page.getByRole('region', { name: 'Payment Methods' })).toContainText('4242');
  // Without a payment there is no history, so the whole region is missing. The card checked above
  // shows that the page has loaded.
  await expect(history(page)).toBeHidden();
});
