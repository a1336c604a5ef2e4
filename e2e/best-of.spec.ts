/*
 * Opens the public pages with picks for cards, savings accounts and loans, and checks what a
 * visitor can do there without signing in. Most steps find elements by role and accessible name,
 * so a changed label breaks a test just as a changed behaviour does. Planted faults stand in for a
 * failing server, and session storage is read directly where the page shows nothing. The tests
 * share no state with each other.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('a visitor says what credit they have, and sees the cards that they can get', async ({ page }) => {
  await page.goto('/best-credit-cards');
  await page.getByRole('button', { name: 'Fair', exact: true }).click();
  await page.getByRole('button', { name: 'Rewards', exact: true }).click();
  // The order matters here: the first article has to fit both answers, Fair and Rewards.
  await expect(page.getByRole('article').first()).toHaveAccessibleName('Milepost Gas & Go');
  // The editors' picks for everybody disappear.
  await expect(page.getByRole('heading', { name: 'Travel', exact: true })).toBeHidden();

  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(page.getByRole('heading', { name: 'Travel', exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Fair', exact: true }).click();
  await page.getByRole('button', { name: 'Business', exact: true }).click();
  await expect(page.getByText('there are no Business credit cards for people with Fair credit')).toBeVisible();
  // Even when no card fits both answers, one card stays on the page beside the message.
  await expect(page.getByRole('article')).toHaveCount(1);
});

test('when the cards cannot be loaded, the answers stay and the visitor can try again', async ({ page, sample }) => {
  // Nine failures are more than the page uses up by itself, so the error stays until the faults
  // are cleared.
  await sample.faults([{ name: 'Posts.GetBestCardDataWidget', status: 500, times: 9 }]);
  await page.goto('/best-credit-cards');
  await page.getByRole('button', { name: 'Good', exact: true }).click();
  // The first answer moves the focus on to the next question, so people who use a keyboard can go
  // straight on.
  await expect(page.getByRole('heading', { name: 'What do you want from a card?' })).toBeFocused();
  await page.getByRole('button', { name: 'Balance Transfers' }).click();
  await expect(page.getByRole('alert')).toContainText('there was a problem retrieving data');
  await sample.faults([]);
  // Neither question is answered again before this click, so the card below comes from the answers
  // given before the failure.
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('article').first()).toHaveAccessibleName('Clearwater Zero Card');
});

test('a row opens to show what the editors think, and a section leads to its whole list', async ({ page }) => {
  await page.goto('/best-credit-cards');
  const second = page.getByRole('article', { name: 'Harvest Table Card' });
  await expect(second.getByText('Editors’ Thoughts')).toBeHidden();
  await second.getByRole('button', { name: "Editor's Thoughts & More Details" }).click();
  await expect(second.getByText('For people who eat out as often as in.')).toBeVisible();

  await page.goto('/best-savings-accounts');
  await page.getByRole('link', { name: 'See the Whole List' }).first().click();
  await expect(page).toHaveURL('/savings-accounts?srt=apy');
  await expect(page.getByRole('article').first()).toContainText('4.40%');

  await page.goto('/best-personal-loans-for-bad-credit');
  await expect(page.getByRole('article').first()).toContainText('18.50%');
  await page.getByRole('link', { name: 'See the Whole List' }).click();
  // The link carries both the credit and the order. That is why the first loan of the long list
  // has the same 18.50% as the first pick.
  await expect(page).toHaveURL('/personal-loans?crd=bd&srt=apr');
  await expect(page.getByRole('article').first()).toContainText('18.50%');
});

test('the loan offers remember that a visitor applied for a paid loan with a quoted rate', async ({ page }) => {
  // Gives the stored text as it is, or null as long as nothing has been stored.
  const start = () => page.evaluate(() => sessionStorage.getItem('cy_prequal_start'));
  await page.goto('/best-personal-loans');
  await page.getByRole('link', { name: 'Apply Now: Signature Loan' }).first().click();
  expect(await start()).toBeNull();
  await page.getByRole('link', { name: 'Apply Now: Juniper Personal Loan' }).first().click();
  // If nothing was stored, the empty string makes JSON.parse throw, which fails the test too. The
  // view differs from run to run, so it only has to contain a word character.
  expect(JSON.parse((await start()) ?? '')).toEqual({ view: expect.stringMatching(/\w+/) });
});

test('loans are compared with the figures of their list', async ({ page }) => {
  await page.goto('/best-personal-loans-for-bad-credit');
  for (const name of ['Sentry Ready Loan', 'Lark Flex Loan'])
    await page.getByRole('checkbox', { name: `Compare ${name}` }).check();
  await page.getByRole('button', { name: 'Compare', exact: true }).click();
  const dialog = page.getByRole('dialog');
  // One column header for each loan that was checked.
  await expect(dialog.getByRole('columnheader')).toHaveCount(2);
  await expect(dialog).toContainText('18.50%');
});

test('cards among the picks can be compared with cards from other lists', async ({ page }) => {
  await page.goto('/credit-cards');
  await page.getByRole('checkbox', { name: 'Compare Fieldstone Travel Card' }).check();
  // This is a full page load, so the card chosen before has to be kept outside the memory of the
  // page.
  await page.goto('/best-student-credit-cards');
  await page.getByRole('checkbox', { name: 'Compare Northlight Student' }).check();
  // Nobody pays us for this card, so the summary leads to its page.
  await expect(page.getByRole('link', { name: 'Learn More: Northlight Student' })).toBeVisible();
  await page.getByRole('button', { name: 'Compare', exact: true }).click();
  // A list of patterns demands exactly two headers in this order: the card chosen first stands
  // first.
  await expect(page.getByRole('dialog').getByRole('columnheader')).toHaveText([
    /Fieldstone Travel/,
    /Northlight Student/,
  ]);
});
