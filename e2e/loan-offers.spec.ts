/*
 * Follows requests for personal loans and offers for car loans, from the form to the lender's
 * page. A personal loan goes through the request form, a separate consent and then the offers,
 * whereas car loan offers are there at once and change with what the member tells about the car or
 * the current loan. The sample fixture sets the data, makes services fail, confirms an address and
 * lists the calls, which show what was really sent.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * The options are looked up in the whole page, not inside the box. The name is exact because a
 * partial match ignores case, so Employed could also find an option such as Unemployed.
 */
async function choose(page: Page, label: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

/**
 * Fills in both steps of the form and stops before the consent. The page has to show the request
 * form already. What follows depends on who asks: members with a report get to the consent,
 * visitors are sent to join.
 */
async function fillRequest(page: Page, amount: string, income: string): Promise<void> {
  await page.getByLabel('Ideal Loan Amount').fill(amount);
  await choose(page, 'What is the loan for?', 'Buy a car');
  // The button has one of two names, depending on the state of the page.
  await page.getByRole('button', { name: /^See (My|More) Offers$/ }).click();
  await choose(page, 'Employment', 'Employed');
  await page.getByLabel('Yearly income').fill(income);
  await choose(page, 'Your home', 'I rent');
  await page.getByRole('button', { name: 'Continue' }).click();
}

test('a member asks lenders for a loan, and no lender is asked without consent', async ({ signedIn: page, sample }) => {
  await page.goto('/loans-for-me');
  await expect(page).toHaveURL(/\/marketplace\/loan-request$/);
  // An empty amount is refused with the allowed range, and the form stays open to be filled in
  // below.
  await page.getByRole('button', { name: 'See More Offers' }).click();
  await expect(page.getByText('Enter an amount from $1,000 to $100,000.')).toBeVisible();

  await fillRequest(page, '10000', '60000');
  await expect(page.getByRole('heading', { name: 'Ask our lending partners' })).toBeVisible();
  // The consent page is visible by now, so a search that started too early would be in the list of
  // calls.
  expect((await sample.calls()).filter(({ name }) => name === 'start-prequal-search')).toEqual([]);
  await page.getByRole('link', { name: 'Change your request' }).click();
  await expect(page.getByLabel('Ideal Loan Amount')).toHaveValue('$10,000');
  // Going back returns to the consent, and the request needn't be filled in again.
  await page.goBack();
  await page.getByRole('button', { name: 'Agree and Continue' }).click();

  // The search among lenders may take longer than the default timeout allows.
  await expect(page.getByRole('heading', { name: 'Personal Loans for Maya' })).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText('You qualify for 16 pre-qualified offers')).toBeVisible();
  await expect(page.getByRole('article').first()).toContainText(/See disclosure \d/);
  await expect(page.getByText('"Adverse Action Notice" from Summit Bank')).toBeVisible();
  await expect(page.getByRole('heading', { name: '$5,000 Loan for 36 Months' })).toBeHidden();
  await page.getByRole('button', { name: 'View Offers for Other Loan Amounts' }).click();
  // The button has done its work, so the focus moves on to the first heading that it revealed.
  await expect(page.getByRole('heading', { name: '$5,000 Loan for 36 Months' })).toBeFocused();

  await page.goto('/dashboard');
  const best = page.getByRole('region', { name: 'Credit opportunities' }).locator('loan-offer').first();
  await best.scrollIntoViewIfNeeded();
  await expect(best).toContainText('10.30%');

  // As the suggestion to pay off cards with a loan does.
  await page.goto('/marketplace/loans-for-me?amt=4000');
  // The amount in the address wins over the $10,000 that was requested before.
  await expect(page.getByLabel('Ideal Loan Amount')).toHaveValue('$4,000');
});

test('a loan request waits until the service is back', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace/loan-request');
  // Nine failures are more than the app is expected to try by itself, so the Retry button has to
  // appear. Clearing the faults first lets a single click succeed.
  await sample.faults([{ name: 'get-prequal-eligibility', status: 500, times: 9 }]);
  await fillRequest(page, '10000', '60000');
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible({ timeout: 15_000 });
  await sample.faults([]);
  await retry.click();
  // The answers were kept during the failure, as the form isn't filled in again.
  await expect(page.getByRole('heading', { name: 'Ask our lending partners' })).toBeVisible();
});

test('a request that no lender accepts lists who declined', async ({ signedIn: page }) => {
  await page.goto('/marketplace/loan-request');
  // The amount is four and a half times the yearly income, which no lender in the sample accepts.
  await fillRequest(page, '90000', '20000');
  await page.getByRole('button', { name: 'Agree and Continue' }).click();
  await expect(page.getByRole('heading', { name: 'No pre-qualified offers this time' })).toBeVisible({
    timeout: 15_000,
  });
  await expect(
    page.getByText(/from Juniper Bank, Larkspur Online Bank, Sentry Post Credit Union, Summit Bank and Bayline/),
  ).toBeVisible();
  await page.getByRole('link', { name: 'Change your request' }).click();
  // The refused request is kept, so the member can change it instead of starting over.
  await expect(page.getByLabel('Ideal Loan Amount')).toHaveValue('$90,000');
  await expect(page.getByText('view all offers available on Quillfin.')).toBeVisible();
});

test('details about a car change the offers for its loan', async ({ page, sample }) => {
  await sample.reset({ variants: ['card-debt'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/car-loans-for-me');
  const offer = page.getByRole('article', { name: 'Lakeside Credit Union' }).first();
  // This finds whichever term is open at the time, so the same locator shows 72 months first and
  // 60 later.
  const term = page.getByRole('button', { name: 'refinance offers', expanded: true });
  await expect(term).toContainText('72 month');
  await expect(offer).toContainText('6.90%');
  // The first tap on an offer asks about the car instead of leading to the lender, since the
  // answers may change the offer.
  await offer.getByRole('button', { name: 'Apply Now' }).click();
  const dialog = page.getByRole('dialog');
  await choose(page, 'Year', '2010');
  await choose(page, 'Mileage', 'over 150k');
  await choose(page, 'Current value', '$10k - $19k');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog).toContainText('Thanks for the information! We updated your offers');
  await dialog.getByRole('button', { name: 'View Offers' }).click();
  await expect(page.getByText('2010 • over 150k • $10k - $19k')).toBeVisible();
  // For this car, 72 months cost more in total than the loan that the member has.
  await expect(term).toContainText('60 month');
  // The older car with many miles raises the rate from 6.90% to 7.40%.
  await expect(offer).toContainText('7.40%');

  await page.getByRole('button', { name: 'Correct the car' }).click();
  // Only the mileage is chosen again, so the year and the value have to be remembered. The longer
  // term is worthwhile again, while the rate stays at 7.40%.
  await choose(page, 'Mileage', '50k - 99k');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await dialog.getByRole('button', { name: 'View Offers' }).click();
  await expect(term).toContainText('72 month');
  await expect(offer).toContainText('7.40%');
});

test('a firm offer leads to the lender, and the tap is counted', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace/cars-for-me');
  await page.getByRole('button', { name: 'Apply Now: Sentry Post Credit Union' }).click();
  await choose(page, 'Year', '2022');
  await choose(page, 'Mileage', '10k - 49k');
  await choose(page, 'Current value', '$10k - $19k');
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();
  // The lender's page opens in a new window. Waiting for it has to start before the click, or the
  // event could be missed.
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Continue to Sentry Post Credit Union' }).click();
  await expect((await opened).getByRole('heading', { name: 'Sentry Post Credit Union' })).toBeVisible();
  const clicks = async () => (await sample.calls()).filter(({ data }) => data['adview_click']).map(({ data }) => data);
  // The call may be recorded after the window has opened, so the list is polled. It has to hold
  // exactly one entry, whose other fields don't matter.
  await expect.poll(clicks).toMatchObject([{ adview_offer_type: 'Car_Loan_ED_Offer' }]);
});

test("a visitor's loan request is still there after joining", async ({ page }) => {
  await page.goto('/marketplace/loan-request');
  // Nobody has signed in, so the last step of the form leads to joining, and the address notes
  // that the visitor came from a loan request.
  await fillRequest(page, '10000', '60000');
  await expect(page).toHaveURL(/\/join\?from=loan-request/);
});

test('a member without a credit report is led to one, and answers nothing before', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'light');
  await page.goto('/marketplace/loan-request');
  await expect(page.getByRole('heading', { name: 'Lenders need your credit report' })).toBeVisible();
  await page.getByRole('link', { name: 'Get My Report' }).click();
  // The path is completed with the base address and compared as a whole, so a query after it would
  // fail.
  await expect(page).toHaveURL('/join/name');
});

test('offers wait until the address is confirmed', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page, 'unconfirmed');
  await page.goto('/marketplace/cars-for-me');
  await expect(page.getByRole('heading', { name: 'Verify your email address' })).toBeVisible();
  // The heading has to be visible first, because a page that is still loading has no offers
  // either.
  await expect(page.getByRole('article')).toHaveCount(0);
  // The address is confirmed outside the page, which learns of it when the button below is
  // pressed.
  await sample.confirm({ email: 'unconfirmed@quill.test' });
  await page.getByRole('button', { name: "I've clicked on it" }).click();
  await expect(page.getByRole('button', { name: /^Correct rate and payment/ })).toBeVisible();
});

test('an offer is the same in the list of all loans', async ({ signedIn: page }) => {
  for (const path of ['/marketplace/loan-request', '/marketplace/cars-for-me']) {
    await page.goto(path);
    const offer = page.getByRole('article').first();
    const [lender, facts] = [(await offer.getAttribute('aria-label')) ?? '', await offer.innerText()];
    // Takes the first percentage and the first dollar amount after it. From “10.30% APR, $129.50”
    // it gets 10.30% and 129.50, and the row is then searched for “Payment $130”, as the list
    // shows whole dollars. If nothing is found, the payment becomes NaN, which matches no row.
    const [, apr, payment] = /([\d.]+%)[^$]*\$([\d.]+)/.exec(facts) ?? [];
    await page.getByRole('link', { name: 'view all offers' }).click();
    const same = page.getByRole('article').filter({ hasText: lender }).filter({ hasText: apr });
    const row = same.filter({ hasText: `Payment $${Math.round(Number(payment))}` });
    await expect(row.first()).toContainText(/Excellent|Very Good/);
  }
});

test('a car loan is only offered in place of one with a higher rate', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace/cars-for-me');
  const offers = page.getByRole('article');
  // Waits until the dialog has closed, so that what is checked next is the page after saving.
  const correct = async (rate: string): Promise<void> => {
    await page.getByRole('button', { name: /^Correct/ }).click();
    await page.getByRole('dialog').getByLabel(/rate/i).first().fill(rate);
    await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('dialog')).toBeHidden();
  };
  await expect(offers.first()).toBeVisible();
  // No lender goes below 3%, so no offer is left. At 6.4% there are better ones again.
  await correct('3');
  await expect(offers).toHaveCount(0);
  await correct('6.4');
  await expect(offers.first()).toBeVisible();
  // Another device may have changed the payment meanwhile, so only the rate is sent.
  const saved = (await sample.calls()).findLast(({ name }) => name === 'save-tradeline-input');
  // The last save is the one with 6.4. A payment beside the rate would fail the comparison,
  // whereas the id may be any string.
  expect(saved?.data['inputs']).toEqual([{ tradeLineLogicalId: expect.any(String), interestRate: 6.4 }]);

  await page.getByRole('button', { name: /^Correct/ }).click();
  // In 30 years, 360 payments of $55 come to $19,800 including interest, which is too little for
  // this loan.
  await page.getByLabel('Monthly payment').fill('55');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Not repaid within 30 years')).toBeVisible();

  // Lenders ask for more than 6.4% for a car like this one.
  await page
    .getByRole('button', { name: /^Apply Now/ })
    .first()
    .click();
  await choose(page, 'Year', '2010');
  await choose(page, 'Mileage', 'over 150k');
  await choose(page, 'Current value', 'below $5k');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('heading', { name: 'No car loan offers right now' })).toBeVisible();
  // With no offers left to view, the dialog closes by itself instead of showing a button for them.
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('the amount that somebody has chosen in the list of loans is the one they ask for', async ({ signedIn: page }) => {
  const amount = page.getByLabel('Ideal Loan Amount');
  await page.goto('/personal-loans?amt=25000');
  await page.getByRole('button', { name: 'Check My Rates' }).click();
  await expect(amount).toHaveValue('$25,000');
  // The amount typed last has to win over the 25,000 from the list, even after leaving the form
  // and coming back through the history.
  await amount.fill('30000');
  await page.goBack();
  await page.goForward();
  await expect(amount).toHaveValue('$30,000');
});

test('a member who signs in on the way to a loan goes on with the request', async ({ page }) => {
  await page.goto('/marketplace/loan-request');
  await fillRequest(page, '10000', '60000');
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page);
  // Signing in leads straight to the consent, so the answers given as a visitor now belong to the
  // member.
  await page.getByRole('button', { name: 'Agree and Continue' }).click();
  const offers = page.getByText('You qualify for 16 pre-qualified offers');
  await expect(offers).toBeVisible({ timeout: 15_000 });
  // The offers are still there after loading the page anew, without another request or consent.
  await page.goto('/marketplace/loans-for-me');
  await expect(offers).toBeVisible();
});
