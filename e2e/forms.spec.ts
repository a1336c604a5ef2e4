/*
 * Tries the form controls on one gallery page, with keys, taps, the clipboard and the back button.
 * Each test works inside the card that carries its heading, and reads what a control reports from
 * a text or status next to it, so the displayed and the reported value can be compared. The page
 * is opened anew before each test and no member signs in. Steps within a test build on the value
 * that the step before left behind.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/gallery?room=forms');
});

/**
 * Finds the section by its exact heading. This keeps labels that occur in several cards apart.
 */
const card = (page: Page, name: string) =>
  page.locator('section').filter({ has: page.getByRole('heading', { name, exact: true }) });

test('a code can be typed, corrected, pasted and autofilled, and is sent with its last digit', async ({
  page,
  context,
}) => {
  const codes = card(page, 'Codes');
  const boxes = codes.getByRole('group', { name: 'Code from the text' }).getByRole('textbox');
  await boxes.first().click();
  // The letter is dropped, which leaves 1, 2, 3 and 4. The focus then waits in the fifth box, the
  // one with index 4.
  await page.keyboard.type('12a34');
  await expect(codes.getByText('4 of 6 digits entered')).toBeVisible();
  await expect(boxes.nth(4)).toBeFocused();
  // The fifth box is still empty, so Backspace goes back and clears the 4 in the fourth. The 9
  // takes its place, and with 56 the code becomes 123956. Nothing may be sent before that sixth
  // digit.
  await page.keyboard.press('Backspace');
  await page.keyboard.type('9');
  await expect(boxes.nth(3)).toHaveValue('9');
  await expect(codes.getByText(/^Sent/)).toBeHidden();
  await page.keyboard.type('56');
  await expect(codes.getByText('Sent 123956')).toBeVisible();

  // A phone fills in the whole code at once.
  await boxes.first().fill('246810');
  await expect(codes.getByText('Sent 246810')).toBeVisible();

  // The browser refuses to read or write the clipboard without these permissions.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.evaluate("navigator.clipboard.writeText('135 790')");
  // The paste goes into the third box on purpose: the code must still fill the boxes from the
  // first one, without the space in the copied text.
  await boxes.nth(2).focus();
  await page.keyboard.press('ControlOrMeta+V');
  await expect(codes.getByText('Sent 135790')).toBeVisible();
});

test('another code can be requested after 30 seconds', async ({ page }) => {
  await page.clock.install();
  // The page has loaded before the clock was replaced. Loading it again makes the countdown start
  // on the new clock.
  await page.reload();
  const resend = page.getByRole('button', { name: 'Resend Code' });
  // After 5 of the 30 seconds about 25 are left, which is why the message below may show any
  // number from 20 to 29.
  await page.clock.runFor(5_000);
  await resend.click();
  await expect(page.getByText('Please wait')).toHaveText(
    /^Please wait 2\d more seconds before requesting another code\.$/,
  );
  // Together with the 5 seconds above this makes 31, just past the limit.
  await page.clock.runFor(26_000);
  await expect(page.getByText('Please wait')).toBeHidden();
  await resend.click();
  // The button is busy while the code is requested. After one more second that is over, and a new
  // wait has begun.
  await expect(resend).toHaveAttribute('aria-busy', 'true');
  await page.clock.runFor(1_000);
  await resend.click();
  await expect(page.getByText('Please wait')).toBeVisible();
});

test('a new password shows what it lacks, then how strong it is', async ({ page }) => {
  const field = page.getByLabel('New password');
  const password = card(page, 'A new password');
  // Three of the requirements already carry the mark before the test fills in anything.
  await expect(password.getByRole('listitem').filter({ hasText: '(done)' })).toHaveCount(3);
  await field.fill('Password1!');
  await expect(password.getByText('Weak', { exact: true })).toBeVisible();
  await field.fill('Recover#2026 no');
  // The space is the single thing wrong with this password, so exactly one requirement is left
  // without the mark.
  await expect(password.getByRole('listitem').filter({ hasNotText: '(done)' })).toHaveText(['No spaces']);
  await field.fill('mossy-Harbor7-lantern');
  await expect(password.getByText('Strong', { exact: true })).toBeVisible();
});

test('numbers are formatted while they are typed, and stay within their limits', async ({ page }) => {
  const numbers = card(page, 'Numbers');
  const [left, amount] = [numbers.getByLabel('Payments left'), numbers.getByLabel('Amount')];
  const known = numbers.getByRole('status');
  // Each key arrives by itself, so the point must not be lost before the cents come.
  await left.pressSequentially('12.00x');
  // The status lists the payments, the amount and a third number. From 12.00x the letter is
  // dropped and 12 is reported.
  await expect(known).toHaveText('12 | 1240.5 | 5.25');
  await left.press('ControlOrMeta+A');
  await left.press('Backspace');
  // An emptied field is reported as empty and not as 0.
  await expect(known).toHaveText('| 1240.5 | 5.25');

  await amount.press('ControlOrMeta+A');
  await amount.pressSequentially('2500.5');
  await expect(known).toHaveText('| 2500.5 | 5.25');
  // Number keys without a point have a comma.
  for (const [keys, number] of [
    ['12,50', '12.5'],
    ['1,250', '1250'],
    ['1,250.75', '1250.75'],
  ] as const) {
    // A comma before two final digits is read as the decimal point, so 12,50 gives 12.5. Before
    // three digits it separates thousands, so 1,250 gives 1250. If there is a point as well, the
    // comma can only be a separator.
    await amount.press('ControlOrMeta+A');
    await amount.pressSequentially(keys);
    await expect(known).toHaveText(`| ${number} | 5.25`);
  }
  await amount.press('ControlOrMeta+A');
  await amount.pressSequentially('99999');
  // The upper limit already holds while typing: 99999 becomes $10,000 with the focus still in the
  // field.
  await expect(amount).toHaveValue(/^\$10,000/);
  await amount.press('ControlOrMeta+A');
  await amount.pressSequentially('3');
  // The lower limit is applied on leaving the field, because a 3 may be the start of 30. Moving
  // the focus away raises the amount to $10.00.
  await left.focus();
  await expect(amount).toHaveValue('$10.00');
  await expect(known).toHaveText('| 10 | 5.25');

  // End would take the lower handle to the far end of the scale, but it stops at the upper one,
  // which stands at 36. One step of the upper handle then gives 37.
  await numbers.getByRole('slider', { name: 'From' }).press('End');
  await expect(numbers.getByText('36 to 36 months')).toBeVisible();
  await numbers.getByRole('slider', { name: 'To' }).press('ArrowRight');
  await expect(numbers.getByText('36 to 37 months')).toBeVisible();
});

test('a picker works with keys, taps and the back button', async ({ page }) => {
  const pickers = card(page, 'Pickers');
  const kind = pickers.getByRole('combobox', { name: 'Kind of account' });
  const list = page.getByRole('listbox', { name: 'Kind of account' });
  const options = list.getByRole('option');
  await kind.click();
  await expect(options).toHaveText(['By Type of Account', 'On Individual Accounts', /everyone/, 'Another kind']);
  await expect(list).toBeFocused();
  // Typed letters move the selection to the option that begins with them. The choice is made by
  // Enter, and the focus then has to return to the button.
  await page.keyboard.type('on');
  await expect(list.getByRole('option', { selected: true })).toHaveText('On Individual Accounts');
  const { violations } = await new AxeBuilder({ page }).analyze();
  // Lesser findings are let through. The check runs while the list is open, since a closed one
  // isn't there to be examined.
  expect(violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')).toEqual([]);
  await page.keyboard.press('Enter');
  await expect(list).toBeHidden();
  await expect(kind).toBeFocused();
  await expect(kind).toHaveText('On Individual Accounts');
  await expect(pickers.getByRole('status')).toHaveText('account-level');

  await kind.click();
  await list.getByText('Another kind').click();
  // This option leaves the button with its prompt, although the value behind it does change to the
  // one chosen.
  await expect(kind).toHaveText('Choose one');
  await expect(pickers.getByRole('status')).toHaveText('elsewhere');

  await pickers.getByRole('combobox', { name: 'One of 300' }).press('ArrowDown');
  // Being in the document isn't enough here: a list of 300 options has to open scrolled to this
  // one.
  await expect(page.getByRole('option', { name: 'Category 121', exact: true })).toBeInViewport();
  // The back button closes the list and stays on the page, where the rest of the test goes on.
  await page.goBack();
  await expect(page.getByRole('listbox')).toBeHidden();

  const required = pickers.getByRole('combobox', { name: 'Part of a form' });
  await expect(pickers.getByText('Choose one, please')).toBeHidden();
  await required.click();
  await expect(page.getByRole('listbox')).toBeFocused();
  // The message is held back until the member has opened the list and left it without a choice. It
  // must also be tied to the control as its description, not just be shown nearby.
  await page.keyboard.press('Escape');
  await expect(required).toHaveAccessibleDescription('Choose one, please');
  await required.click();
  await expect(page.getByRole('listbox')).toBeFocused();
  await page.keyboard.press('End');
  await page.keyboard.press('Enter');
  await expect(pickers.getByText('Choose one, please')).toBeHidden();
  await expect(kind).toBeVisible();
});

test('several choices can be made, and a filter can be removed', async ({ page }) => {
  const pickers = card(page, 'Pickers');
  const loans = pickers.getByRole('combobox', { name: 'Loans' });
  await loans.click();
  await page.getByLabel('By Type of Account').check();
  await expect(loans).toHaveText('By Type of Account');
  await page.getByLabel('On Individual Accounts').check();
  // One choice is shown by its name, two or more by a summary. The list stays open between the
  // two.
  await expect(loans).toHaveText('Several loans selected');
  await page.keyboard.press('Escape');

  const filter = pickers.getByRole('button', { name: 'Loan amount' });
  // The second turn shows that the filter can be set again after it has been removed.
  for (let turn = 0; turn < 2; turn += 1) {
    await filter.click();
    await page.getByRole('button', { name: 'Up to $5,000' }).click();
    await page.keyboard.press('Escape');
    await expect(pickers.getByRole('button', { name: 'Up to $5,000', exact: true })).toBeVisible();
    await pickers.getByRole('button', { name: 'Remove the filter Up to $5,000' }).click();
    await expect(filter).toHaveText('Loan amount');
  }
});

test('suggestions follow the typed text, but any text is accepted', async ({ page }) => {
  const suggestions = card(page, 'Suggestions');
  const merchant = suggestions.getByLabel('Merchant');
  const chosen = suggestions.getByRole('status');
  await merchant.pressSequentially('green');
  await expect(suggestions.getByRole('option')).toHaveText(['Greenleaf Market', 'Green "Corner" Café']);
  // With no suggestion active yet, the up arrow starts from the end of the list. That option
  // contains quotes and an accent, which must arrive unchanged.
  await merchant.press('ArrowUp');
  await merchant.press('Enter');
  await expect(chosen).toHaveText('Green "Corner" Café');
  await merchant.fill('Harb');
  await suggestions.getByRole('option', { name: 'Harbor Gas' }).click();
  await expect(merchant).toHaveValue('Harbor Gas');
  // A tap on a suggestion must not take the focus away, so that the member can go on typing.
  await expect(merchant).toBeFocused();
  await merchant.fill('My own shop');
  // No suggestion fits this text, so Enter accepts what was typed.
  await merchant.press('Enter');
  await expect(chosen).toHaveText('My own shop');
});

test('a toggle that the page controls waits for the page', async ({ page }) => {
  const toggle = page.getByRole('switch', { name: 'Moved by the page' });
  await toggle.click();
  // The tap is only a request. The switch keeps its old state until the page itself changes it,
  // which the button below makes it do.
  await expect(toggle).not.toBeChecked();
  await page.getByRole('button', { name: 'Allow it' }).click();
  await expect(toggle).toBeChecked();
});
