/*
 * Walks through the /quillmark pages in a browser: spending, emergency questions, retirement
 * planning and credit. The tests start from a signed-in page, either of a newcomer or of a member
 * with data, and some use the sample fixture to inject faults, read recorded calls or end the
 * session. Steps within a test build on each other, because an answer saved early decides later
 * figures and which step opens next. Most checks read what the page shows, so they depend on
 * visible labels and amounts.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test as base } from './sample.ts';

const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/**
 * The exact match matters because a locator that finds two buttons makes the click fail. While a
 * dialog offers "Remove it", a loose "Remove" would match that button as well.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Names match here as case-insensitive substrings, so the question may be shortened, but the
 * choice must fit just one radio of the group.
 */
const answer = (page: Page, question: string, choice: string) =>
  page.getByRole('radiogroup', { name: question }).getByRole('radio', { name: choice }).click();
const choose = async (page: Page, name: string, choice: string) => {
  await page.getByRole('combobox', { name }).click();
  await page.getByRole('option', { name: choice, exact: true }).click();
};

/** A member who hasn't answered anything yet, and one who has answered most questions. */
const test = base.extend<{ newcomer: Page; member: Page }>({
  newcomer: async ({ page }, use) => {
    // An init script runs before the page's own scripts on later navigations, so it has to be
    // registered before goto. Otherwise the first load would not find the flag.
    await page.addInitScript("localStorage['cy_quillmark_introduced.boolean'] = 'true'");
    await page.goto('/');
    await signIn(page, 'sharer');
    await use(page);
  },
  member: async ({ signedIn: page }, use) => {
    // The page arrives already signed in, so the flag takes effect with the next navigation. Tests
    // that use this fixture therefore open an address before they touch the page.
    await page.addInitScript("localStorage['cy_quillmark_introduced.boolean'] = 'true'");
    await use(page);
  },
});

test('spending asks for expenses, then for income, and then rates them', async ({ newcomer: page, sample }) => {
  await page.goto('/quillmark/spending/expenses');
  // The address for expenses ends at the spending page itself, and the $ in the pattern rejects
  // any further path.
  await expect(page).toHaveURL(/\/quillmark\/spending$/);
  await tap(page, 'Save');
  await expect(page.getByText('Please enter an amount.')).toBeVisible();
  await page.getByLabel('How much does your household spend in a month?').fill('2400');
  // Automatic updates lead this member to an upgrade dialog. Going back must leave the typed 2400
  // in the form, since the saves below don't fill it in again.
  await page.getByRole('switch', { name: 'Update automatically' }).click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Upgrade Now' })).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Back' }).click();
  // The fault is never cleared, yet the second Save goes through, so it covers a single call. That
  // second Save also shows that the form stays usable after an error.
  await sample.faults([{ name: 'user/Quillmark', answer: { error: true, message: 'Not today.' } }]);
  await tap(page, 'Save');
  await expect(page.getByText('Not today.')).toBeVisible();
  await tap(page, 'Save');
  await expect(page.getByRole('button', { name: 'Income' })).toBeVisible();
  // An amount is no choice against updates from accounts.
  const saved = (await sample.calls()).findLast(({ name }) => name === 'user/Quillmark');
  // The value is compared as a whole, so an additional setting next to the amount would fail the
  // test, such as one left behind by the switch. The last call is the one that counts, as the
  // first Save was answered with an error.
  expect(saved?.data).toHaveProperty('additionalInfo.expensesInfo', { monthlyHouseholdExpenses: 2_400 });
  await tap(page, 'Income');
  await choose(page, 'Income source', 'Work');
  await page.getByLabel('Income name').fill('Harbor Cafe');
  await page.getByLabel('How much is it?').fill('36000');
  await page.getByRole('radio', { name: 'Every year' }).click();
  await tap(page, 'Save');
  // The yearly income is spread over twelve months: 36,000 / 12 = 3,000, and 3,000 - 2,400 leaves
  // 600. The s flag lets the pattern run across line breaks between the rows.
  await expect(section(page, 'Each month')).toContainText(
    /Income before taxes\s*\$3,000.*Expenses\s*\$2,400.*Left for taxes and savings\s*\$600/s,
  );
  await expect(section(page, 'Your debts').getByRole('link').first()).toContainText('$131,900');
});

test('the emergency questions come one after the other, and each answer can be changed later', async ({
  newcomer: page,
}) => {
  await page.goto('/quillmark');
  await tap(page, 'See details of Emergency Preparedness');
  await expect(page).toHaveURL(/savings\?transition=true/);
  // Next without an answer must stay on the question and ask for a choice.
  await tap(page, 'Next');
  await expect(page.getByText('Please select an option')).toBeVisible();
  await answer(page, 'Does anybody depend on your income?', 'No');
  await tap(page, 'Next');
  await expect(page.getByRole('heading', { name: 'Income' })).toBeVisible();
  // Skipping leaves the income unknown for the rest of the test, and the health insurance step
  // below relies on that.
  await tap(page, 'Skip');
  await expect(section(page, 'Bank Accounts')).toBeVisible();
  await tap(page, 'Next');
  await page.getByLabel('How much does your household spend in a month?').fill('2000');
  await tap(page, 'Save');
  await tap(page, 'Health Insurance');
  await answer(page, 'Do you have health insurance?', 'No');
  await page.getByLabel('How many children do you have?').fill('0');
  // That depends on the income, which is still unknown.
  await expect(page.getByText('You may be eligible')).toBeHidden();
  await tap(page, 'Next');
  await tap(page, 'Life Insurance');
  await page.getByLabel('How much life insurance coverage do you have?').fill('0');
  await tap(page, 'Next');
  await tap(page, 'Disability Insurance');
  await answer(page, 'Do you have disability insurance?', 'Yes');
  await tap(page, 'Next');
  await tap(page, 'Home Insurance');
  await answer(page, 'Do you have homeowners insurance?', 'Yes');
  await tap(page, 'Next');
  await tap(page, 'Estate Planning');
  for (const paper of ['a will', 'a power of attorney', 'a health care directive'])
    await answer(page, `Do you have ${paper}?`, 'No');
  await tap(page, 'Next');
  await tap(page, 'See Results');

  const parts = section(page, 'Parts');
  // A list of patterns checks the number and the order of the links as well as their texts. Life
  // is Excellent even with coverage of 0, in a run where nobody depends on the income and there
  // are no children. Health and Estate are Poor after nothing but "No" to their questions about
  // cover and papers.
  await expect(parts.getByRole('link')).toHaveText([
    /Savings.*Excellent/,
    /Health.*Poor/,
    /Life.*Excellent/,
    /Disability.*Excellent/,
    /Home.*Excellent/,
    /Estate.*Poor/,
  ]);
  // A finished part opens with Update in place of Next, and changing the one answer must be enough
  // to lift its rating.
  await parts.getByRole('link', { name: 'Health Insurance' }).click();
  await answer(page, 'Do you have health insurance?', 'Yes');
  await tap(page, 'Update');
  await expect(parts.getByRole('link', { name: 'Health Insurance' })).toContainText('Excellent');
});

test('members with several bank accounts can add all of them before the questions go on', async ({
  member: page,
  sample,
}) => {
  // The data is replaced before the page is opened, so the questions start from the empty variant.
  await sample.reset({ variants: ['empty'] });
  await page.goto('/quillmark/emergency/savings?transition=true');
  await page.getByLabel('How much do you have in the bank?').fill('9000');
  await tap(page, 'Next');
  for (const name of ['Harbor Checking', 'Harbor Savings']) {
    await tap(page, 'Add a bank account');
    await page.getByRole('radio', { name: 'Manually' }).check();
    await tap(page, 'Continue');
    await page.getByRole('dialog').getByLabel('Name').fill(name);
    await page.getByLabel('Balance Today').fill('2100');
    await tap(page, 'Add Account');
    // Waiting for the new name makes sure the account has been added before the next round opens
    // the form again.
    await expect(section(page, 'Bank Accounts')).toContainText(name);
  }
  // Two accounts of 2,100 make 4,200. The 9,000 typed at the start is not part of this sum.
  await expect(section(page, 'Bank Accounts')).toContainText('$4,200');
  await tap(page, 'Next');
  await expect(page.getByText("We've added your emergency savings info")).toBeVisible();
});

test('typed text survives a look at what the figure is based on', async ({ member: page }) => {
  await page.goto('/quillmark/emergency/life-insurance');
  await page.getByLabel('How many children do you have?').fill('3');
  // The link leads away from a form that hasn't been saved. The 3 typed above has to be there
  // again after the expenses are saved, next to the new figure of $2,500.
  await page.getByRole('link', { name: /^Monthly expenses/ }).click();
  await page.getByRole('switch', { name: 'Update automatically' }).click();
  await page.getByLabel('How much does your household spend in a month?').fill('2500');
  await tap(page, 'Save');
  await expect(page.getByRole('link', { name: 'Monthly expenses $2,500' })).toBeVisible();
  await expect(page.getByLabel('How many children do you have?')).toHaveValue('3');
});

test('what can’t be saved because the session has ended is still there after a new sign-in', async ({
  member: page,
  sample,
}) => {
  await page.goto('/quillmark/emergency/life-insurance');
  const coverage = page.getByLabel('How much life insurance coverage do you have?');
  // Typing key by key runs the field's formatting as a person would, which is why 250000 is
  // expected as $250,000 further down.
  await coverage.pressSequentially('250000');
  // The session ends while the form is open, and the page reports it once Update is pressed. No
  // address is opened after the new sign-in, so the form has to come back by itself with its text.
  await sample.session({ expiresIn: 0 });
  await tap(page, 'Update');
  await expect(page.getByText('Your session has ended')).toBeVisible();
  await signIn(page);
  await expect(coverage).toHaveValue('$250,000');
});

test('retirement is planned step by step, and the way back leads to the previous step', async ({ newcomer: page }) => {
  await page.goto('/quillmark/retirement/income');
  await answer(page, 'Are you retired?', 'No');
  // An age of 20 is refused because the member is already older, and the message tells the current
  // age.
  await page.getByLabel('At what age do you want to retire?').fill('20');
  await tap(page, 'Next');
  await expect(page.getByText(/^You are \d+ now\.$/)).toBeVisible();
  await page.getByLabel('At what age do you want to retire?').fill('65');
  await tap(page, 'Next');
  await expect(page.getByText('Your retirement details have been added.')).toBeVisible();
  await tap(page, 'Next');
  // Unchecked kinds are left out of the steps, so the path below runs from income to investments
  // to bank accounts, with no page for property or vehicles.
  for (const kind of ['Real estate', 'Vehicles']) await page.getByRole('checkbox', { name: kind }).uncheck();
  await tap(page, 'Next');
  await tap(page, 'Add an income source');
  await choose(page, 'Income source', 'Work');
  await page.getByLabel('Income name').fill('Harbor Cafe');
  await page.getByLabel('How much is it?').fill('3000');
  // The retirement age is changed from within a half-filled income form. The entries must survive
  // the detour, as Next follows without typing them again.
  await tap(page, 'edit');
  await page.getByLabel('At what age do you want to retire?').fill('66');
  await tap(page, 'Save');
  await tap(page, 'Next');
  await tap(page, 'Yes');
  // The suggested start is the edited age of 66, not the 65 entered first.
  await expect(page.getByLabel('At what age will this income start?')).toHaveValue('66');
  await expect(page.getByRole('combobox', { name: 'Until what age' })).toBeDisabled();
  await tap(page, 'Save');
  await expect(section(page, 'Investments')).toBeVisible();
  // Back from investments must reach the income list, and Next must then return to the same place.
  await tap(page, 'Back');
  await expect(section(page, 'Income')).toContainText('$1,800/mo');
  await tap(page, 'Next');
  await expect(section(page, 'Investments')).toBeVisible();
  // A double click must count as one step. If the second click also moved on, the form for this
  // brokerage account would be passed over.
  await page.getByRole('button', { name: 'Next', exact: true }).dblclick();
  await expect(page.getByRole('heading', { name: 'Tidewater Brokerage' })).toBeVisible();
  await page.getByLabel('How much do you save in this account each month?').fill('250');
  await tap(page, 'Save');
  await expect(section(page, 'Investments')).toContainText('$250 saved each month');
  await tap(page, 'Next');
  await expect(page.getByText('Old 401(k)')).toBeVisible();
  // Cancel leaves this account without an entry, and the plan must still be able to go on.
  await tap(page, 'Cancel');
  await tap(page, 'Next');
  await expect(section(page, 'Bank Accounts')).toBeVisible();
  await tap(page, 'Next');
  await expect(page.getByRole('link', { name: 'Retirement details' })).toContainText('At 66');
  // The finished plan has to show after a fresh load too, not only at the end of the steps.
  await page.reload();
  await expect(page.getByRole('link', { name: 'Retirement details' })).toBeVisible();

  // A member who leaves before the end is led back to the same step.
  await page.goto('/quillmark/retirement/income?step=start');
  await page.getByRole('checkbox', { name: 'Other assets' }).check();
  await tap(page, 'Next');
  await expect(section(page, 'Income')).toBeVisible();
  await page.goto('/quillmark/retirement/income');
  // The income step was on screen when the member left, but the newly checked assets are what the
  // plan still lacks, so they are named as next.
  await expect(page.getByText('next come your other assets')).toBeVisible();
  await tap(page, 'Get Started');
  await tap(page, 'Skip');
  await expect(page.getByRole('link', { name: 'Retirement details' })).toBeVisible();
  await expect(page.getByText('next come your')).toBeHidden();
});

test('members who leave at income are led back to it, and find what they typed', async ({ newcomer: page }) => {
  await page.goto('/quillmark/retirement/income');
  await answer(page, 'Are you retired?', 'No');
  await page.getByLabel('At what age do you want to retire?').fill('65');
  await tap(page, 'Next');
  await expect(page.getByText('Your retirement details have been added.')).toBeVisible();
  await tap(page, 'Next');
  await expect(page.getByRole('group', { name: 'What do you have?' })).toBeVisible();
  await tap(page, 'Next');
  await tap(page, 'Add an income source');
  await page.getByLabel('Income name').fill('Harbor Cafe');
  await tap(page, 'Back');
  // The list may hold incomes or be empty, and either is fine here. The next lines need only the
  // button for adding one, and then the name that was typed but never saved.
  await expect(section(page, 'Income').or(page.getByText('Nothing here yet'))).toBeVisible();
  await tap(page, 'Add an income source');
  await expect(page.getByLabel('Income name')).toHaveValue('Harbor Cafe');

  // Opening the address afresh must offer the step that was left, not the start of the plan.
  await page.goto('/quillmark/retirement/income');
  await expect(page.getByText('next comes your income')).toBeVisible();
  await tap(page, 'Get Started');
  await expect(page.getByRole('button', { name: 'Add an income source' })).toBeVisible();
});

test('saving without a change changes nothing, and a wage ends with retirement', async ({ member: page }) => {
  await page.goto('/quillmark/retirement/income');
  // The text is kept as the page renders it, and the comparisons below use useInnerText so that
  // both sides are read in the same way.
  const plan = await section(page, 'When you retire at 67').innerText();
  await page.goto('/quillmark/retirement/income/income');
  const wage = page.getByRole('button', { name: 'Fieldstone Studio' });
  // Repeated saves let small errors add up until they show, such as rounding when an amount is
  // converted. A save that added a second entry would make this locator match two buttons and stop
  // the loop.
  for (let time = 0; time < 11; time += 1) {
    await wage.click();
    await tap(page, 'Save');
  }
  await expect(wage).toBeVisible();
  await page.goto('/quillmark/retirement/income');
  await expect(section(page, 'When you retire at 67')).toHaveText(plan, { useInnerText: true });

  await page.getByRole('link', { name: 'Retirement details' }).click();
  await answer(page, 'Are you retired?', 'Yes');
  await tap(page, 'Save');
  // Once the member is retired the wage no longer counts, so income falls to $0 a month. Switching
  // back to "No" must restore the very same plan, so the wage itself may not be lost.
  await expect(page.getByRole('link', { name: /^Income/ })).toContainText('$0/mo');

  await page.getByRole('link', { name: 'Retirement details' }).click();
  await answer(page, 'Are you retired?', 'No');
  await tap(page, 'Save');
  await expect(section(page, 'When you retire at 67')).toHaveText(plan, { useInnerText: true });
});

test('the assumptions of the plan can be changed, and the plan follows', async ({ member: page }) => {
  await page.goto('/quillmark/retirement/income');
  const plan = section(page, 'When you retire at 67');
  // Waiting for a known figure comes first, because innerText returns whatever is there at that
  // moment, even if the plan is still loading.
  await expect(plan).toContainText('of the $3,880');
  const before = await plan.innerText();

  await page.getByRole('link', { name: 'Investments' }).click();
  // The name alone isn't enough to pick the account, so its status text is added. After 500 is
  // saved the status changes, and the next lookup has to filter by the new text.
  await page.getByRole('button', { name: 'Old 401(k)' }).filter({ hasText: 'Monthly savings not entered yet' }).click();
  const note = page.getByText('Estimated to be worth');
  await expect(note).toBeVisible();
  const worth = await note.innerText();
  await page.getByLabel('How much do you save in this account each month?').fill('500');
  // The estimate must follow the typing, before anything is saved.
  await expect(note).not.toHaveText(worth);
  await tap(page, 'Save');
  await page.getByRole('button', { name: 'Old 401(k)' }).filter({ hasText: '$500 saved each month' }).click();
  // Takes the first dollar amount out of the note, to look for the same figure on the account's
  // own page.
  const [saved = ''] = /\$[\d,]+/.exec(await note.innerText()) ?? [];
  await page.getByRole('link', { name: 'See this account' }).click();
  await expect(section(page, 'Retirement projection')).toContainText(saved);
  // The browser's way back returns to the account form. From there one Back leads to the list and
  // another to the plan.
  await page.goBack();
  await tap(page, 'Back');
  await tap(page, 'Back');
  await expect(plan).not.toHaveText(before);

  await page.getByRole('link', { name: 'Income' }).click();
  await page.getByRole('button', { name: 'Social Security' }).click();
  await tap(page, 'Remove');
  // Declining must keep the income, so that Remove can be pressed again right after.
  await tap(page, 'Keep it');
  await tap(page, 'Remove');
  await tap(page, 'Remove it');
  await expect(page.getByRole('button', { name: 'Fieldstone Studio' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Social Security' })).toBeHidden();
});

test('after a lost answer, the form neither removes another income nor adds the same one again', async ({
  member: page,
  sample,
}) => {
  // The request is carried out but its answer gets lost. The high count keeps the fault in place
  // through repeated calls until an empty list clears it.
  const lose = () => sample.faults([{ name: 'user/Quillmark', drop: 'after', times: 99 }]);
  const unsure = page.getByText("We couldn't tell whether");
  await page.goto('/quillmark/retirement/income/income');
  await page.getByRole('button', { name: 'Social Security' }).click();
  await tap(page, 'Remove');
  await tap(page, 'Remove it');
  await page.getByRole('button', { name: 'Fieldstone Studio' }).click();
  await lose();
  await tap(page, 'Remove');
  await tap(page, 'Remove it');
  // The other income was removed before, so this text appears only if the second removal took
  // effect although its answer was lost.
  await expect(page.getByText('Nothing here yet')).toBeVisible();

  await sample.faults([]);
  await page.goto('/quillmark/retirement/income?step=ask-income-ss');
  await tap(page, 'Yes');
  await page.getByLabel('How much is it?').fill('1500');
  await lose();
  await tap(page, 'Save');
  await expect(unsure).toBeVisible();
  await sample.faults([]);
  // The first Save already stored the income, so this one must recognise it rather than add
  // another. The count of 1 at the end proves it.
  await tap(page, 'Save');
  await expect(page).not.toHaveURL(/ask-income-ss/);
  await page.goto('/quillmark/retirement/income/income');
  await expect(page.getByRole('button', { name: 'Social Security' })).toHaveCount(1);
});

test('a home that is rented out gets its rent from the income with the same name', async ({ member: page }) => {
  await page.goto('/quillmark/retirement/income/income');
  await tap(page, 'Add an income source');
  await choose(page, 'Income source', 'Rental');
  await page.getByLabel('Income name').fill('Rent');
  // This name is what ties the rent to the property. The income has to be saved first, since the
  // property form below offers Lake House and takes its $600 from it.
  await page.getByLabel('Which property does it come from?').fill('Lake House');
  await page.getByLabel('How much is it?').fill('600');
  await tap(page, 'Save');
  await expect(section(page, 'Income')).toContainText(/Rent.*\$600\/mo/s);
  await page.goto('/quillmark/retirement/income/property');
  await tap(page, 'Add a property');
  await answer(page, 'Is it your primary home?', 'No');
  await page.getByLabel('Name or address').pressSequentially('lake');
  await page.getByRole('option', { name: 'Lake House' }).click();
  await expect(page.getByLabel('How much rent do you get each month?')).toHaveValue('$600');
  await page.getByLabel('Current value').fill('90000');
  await choose(page, 'Tax filing status', 'Head of Household');
  await tap(page, 'Save');
  // The entry is opened again to see that the filing status was stored with it.
  await page.getByRole('button', { name: 'Lake House' }).click();
  await expect(page.getByRole('combobox', { name: 'Tax filing status' })).toHaveText('Head of Household');
});

test('a vehicle that is added here also counts in the net worth', async ({ member: page }) => {
  await page.goto('/quillmark/retirement/income/vehicle');
  await tap(page, 'Add a vehicle');
  await page.getByLabel('Name').fill('Sailing boat');
  await page.getByLabel('Current value').fill('8000');
  await tap(page, 'Save');
  // The pattern also fixes the order: the name, its own value, then $20,400 further on in the
  // section.
  await expect(section(page, 'Vehicles')).toContainText(/Sailing boat.*\$8,000.*\$20,400/s);
  // Net worth is opened as a new page load, so the boat must have outlived the form that added it.
  await page.goto('/net-worth');
  await expect(section(page, 'Assets')).toContainText(/Sailing boat.*\$8,000/s);
});

test('the credit section opens at the simulator when the address asks for it', async ({ member: page }) => {
  await page.goto('/quillmark/credit?jump_to=simulator');
  // The simulator has to be scrolled into view, while the payment text only needs to exist in the
  // page, perhaps outside the visible part.
  await expect(section(page, 'Credit Score Simulator')).toBeInViewport();
  await expect(page.getByText('of your payments were on time')).toBeAttached();
});
