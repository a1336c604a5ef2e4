/*
 * Drives the debt payoff page through its plan: filling in missing details, changing the monthly
 * amount, excluding an account and estimating a rate. Most tests enter through open or the
 * signedIn fixture, then find parts by region name and dialog role. Server answers are replaced
 * with sample.faults where a test needs a failure or a rare kind of member. Such a fault has to be
 * set before the step that sends the request.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * The name must match exactly, as role names otherwise match on any part of them, in either case.
 */
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');

/**
 * Signs in, as the given member if there is one, before going to the plan. Tests that take the
 * signedIn fixture are past this step and go to the plan directly.
 */
async function open(page: Page, name?: string): Promise<void> {
  await page.goto('/');
  await signIn(page, name);
  await page.goto('/debt-payoff-plan');
}

test('the plan asks for missing details, and follows them', async ({ page, sample }) => {
  await open(page);
  await expect(section(page, 'Total Debt')).toContainText('$159,052');
  const card = section(page, 'Accounts in Your Plan').getByRole('button', { name: 'Northstar Cash Card' });
  await expect(card).toContainText('21.5% (estimate)');
  await page.getByRole('button', { name: 'Let’s Fix It' }).click();
  await dialog(page).getByRole('button', { name: 'Next' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // Save with the rate still missing keeps the dialog open and moves the focus to the field that
  // needs an answer.
  await expect(dialog(page).getByLabel('Interest rate')).toBeFocused();
  await dialog(page).getByLabel('Interest rate').fill('18.9');
  // This fault has no times and is used up by one request: the first Save shows its message, and
  // the second, with nothing reset in between, goes through. The typed 18.9 has to survive the
  // failure for the card to show it.
  await sample.faults([{ name: 'save-tradeline-input', answer: { error: true, message: 'Not today.' } }]);
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Not today.');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(card).toContainText('18.9%');
  // After the last missing detail is saved, the page brings the plan into view. At least nine
  // tenths of the section must be inside the viewport.
  await expect(section(page, 'Your Payoff Plan')).toBeInViewport({ ratio: 0.9 });
  await expect(page.getByText('We’re missing info')).toBeHidden();
});

test('more each month ends the debts sooner, and too little is refused', async ({ page }) => {
  await open(page);
  const plan = section(page, 'Your Payoff Plan');
  const amount = plan.getByLabel('What you pay on your debts each month');
  // 1000 is below the least amount of $1,536, so it is refused with a message. 2500 is above it
  // and gives a new result.
  await amount.fill('1000');
  await plan.getByRole('button', { name: 'Recalculate' }).click();
  await expect(plan).toContainText('Your debts need at least $1,536 a month.');
  // Read before the accepted amount is entered, so that the later check has an old text to differ
  // from. That check retries until the new result is drawn.
  const before = await plan.getByText(/months faster/).textContent();
  await amount.fill('2500');
  await plan.getByRole('button', { name: 'Recalculate' }).click();
  await expect(plan.getByText(/months faster/)).not.toHaveText(before ?? '');
  // The reload shows that the amount was kept and does not just remain in the field.
  await page.reload();
  await expect(amount).toHaveValue('$2,500');
  // An empty field is not taken as zero: Recalculate puts the last accepted amount back.
  await amount.fill('');
  await plan.getByRole('button', { name: 'Recalculate' }).click();
  await expect(amount).toHaveValue('$2,500');
});

test('an account leaves the plan with a reason, and a late account hides the plan', async ({ page }) => {
  await open(page, 'sharer');
  await expect(page.getByText('reported as past due')).toBeVisible();
  await expect(section(page, 'How It Affects Your Score')).toContainText('22 points more');
  await section(page, 'Past Due Accounts').getByRole('button', { name: 'Summit Personal Loan' }).click();
  await dialog(page).getByLabel('Include it in my payoff plan').uncheck();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please choose a reason.');
  await dialog(page).getByRole('combobox').click();
  // The option is looked up on the whole page, so the test does not depend on the list being drawn
  // inside the dialog.
  await page.getByRole('option', { name: 'This information is not accurate' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(section(page, 'Excluded Accounts')).toContainText('This information is not accurate');

  await page.getByRole('button', { name: 'Let’s Do It' }).click();
  await dialog(page).getByRole('button', { name: 'Next' }).click();
  await expect(dialog(page)).toContainText('Question 2');
  // Going back in the browser returns to the previous question and leaves the dialog open. Next
  // must then lead to question 2 again, not skip one.
  await page.goBack();
  await expect(dialog(page)).toContainText('Question 1');
  await dialog(page).getByRole('button', { name: 'Next' }).click();
  await expect(dialog(page)).toContainText('Question 2');
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(dialog(page)).toBeHidden();
  const periods = page.getByRole('group', { name: 'Period' });
  // Text is compared on a single element, so this also fails if two periods are pressed at once.
  await expect(periods.getByRole('button', { pressed: true })).toHaveText('6M');
});

test('the plan also works without its history', async ({ signedIn: page, sample }) => {
  // Allows for up to nine requests, so that a repeated request for the graph fails too and the
  // page has to do without it.
  await sample.faults([{ name: 'get-debt-graph', status: 500, times: 9 }]);
  await page.goto('/debt-payoff-plan');
  await expect(section(page, 'Total Debt')).toContainText('$159,052');
  await expect(section(page, 'Your Payoff Plan')).toBeVisible();
  // A missing group counts as hidden, even while the page is loading. The plan is awaited first
  // for that reason.
  await expect(page.getByRole('group', { name: 'Period' })).toBeHidden();
});

/**
 * Fields shared by both accounts below. With a balance of 184 but a monthly payment and a rate of
 * 0, neither gives the calculator anything to work with.
 */
const standing = { balance: 184, pastDue: 0, lacks: [], esmonthly: 0, esrate: 0 };
const nothing_to_plan = [
  { ...standing, logicalId: 't10427-8', role: 'collection' },
  { ...standing, logicalId: 't10427-6', role: 'deferred' },
];

test('debts without payments are listed without a calculator, and members without a plan are led on', async ({
  signedIn: page,
  sample,
}) => {
  const answer = { eligible: true, userType: 'Ready', accounts: nothing_to_plan };
  await sample.faults([{ name: 'get-debt-tool-eligibility', answer }]);
  await page.goto('/debt-payoff-plan');
  const plan = section(page, 'Accounts in Your Plan');
  await expect(plan).toContainText('call the collections agency');
  await expect(plan).toContainText('have been deferred until a future date');
  await expect(section(page, 'Your Payoff Plan')).toBeHidden();
  // Same accounts, but no longer eligible. The page has to be loaded again to ask for this answer,
  // and it then leads to the dashboard.
  await sample.faults([{ name: 'get-debt-tool-eligibility', answer: { ...answer, eligible: false } }]);
  await page.goto('/debt-payoff-plan');
  await expect(page).toHaveURL('/dashboard');
});

test('a member who does not know the rate gets an estimate from the payment', async ({ page }) => {
  await open(page);
  await section(page, 'Accounts in Your Plan').getByRole('button', { name: 'Northway Auto Finance' }).click();
  // Pressed by key to show that the focus moves on to the payment field, which replaces the
  // question about the rate.
  await dialog(page).getByRole('button', { name: "I don't know my interest rate" }).press('Enter');
  const payment = dialog(page).getByLabel('What is your minimum monthly payment?');
  await expect(payment).toBeFocused();
  const calculate = dialog(page).getByRole('button', { name: 'Calculate My Rate' });
  await calculate.click();
  await expect(dialog(page)).toContainText('Please enter a valid payment');
  // 10 is a valid number, unlike the empty field before it, but no rate can be worked out from it,
  // so the message differs. 312 gives an estimate.
  await payment.fill('10');
  await calculate.click();
  await expect(dialog(page)).toContainText('We can’t work out the rate from this payment.');
  await payment.fill('312');
  await payment.press('Enter');
  await expect(dialog(page)).toContainText(
    'Based on a minimum payment of $312.00 we estimate your interest rate to be',
  );
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toBeHidden();
});
