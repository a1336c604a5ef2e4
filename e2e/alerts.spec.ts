/*
 * Follows card alerts from the lists that offer them to the calculation behind them, and through
 * the answers with which a member turns them down. The calculation is shown inside an iframe, so
 * its controls are reached through a frame locator, while the lists and tasks are on the page
 * itself. Answers change what later visits show, which is why the tests wait for the request that
 * carries an answer before they load the list again.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const savings = '/alerts/10427-CreditCardSavings-t10427-1/card-savings';
const saved = (page: Page) => page.frameLocator('iframe').locator('savings-calculation .save');

test('an alert leads to everything about its card, and is calculated again when the terms change', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/marketplace/cards-for-me');
  await page.getByRole('button', { name: 'Savings', exact: true }).click();
  const alert = page.locator('cc-savings').filter({ hasText: 'Harbor Rewards Card' });
  await alert.getByRole('button', { name: /^Learn More/ }).click();
  await alert.getByRole('button', { name: 'See the Calculation' }).click();
  await page.getByRole('button', { name: "See the Card's Offer" }).click();

  const older = page.frameLocator('iframe');
  await expect(older.getByRole('link', { name: /^Apply Now/ })).toHaveAttribute(
    'href',
    /uuid=10427-CreditCardSavings-t10427-1&utm_source=detailed-calculations/,
  );
  // Read before the edit, because both the wait for a new amount and the difference below are
  // measured against it.
  const before = await saved(page).innerText();
  await older.getByRole('button', { name: 'Edit your card' }).click();
  await older.getByLabel('Annual membership fees').fill('10');
  await older.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(saved(page)).not.toHaveText(before);
  // The card's fee for two years.
  const dollars = (text: string) => Number(text.replace(/[^\d.]/g, ''));
  // The fee of 10 counts twice, so the savings have to rise by 2 × 10 = 20. The helper drops
  // everything except digits and points, which turns "$1,318" into 1318 but would also lose a
  // minus sign.
  expect(dollars(await saved(page).innerText()) - dollars(before)).toBeCloseTo(20);

  await older.getByRole('button', { name: 'Edit your card' }).click();
  await older.getByLabel('Base rewards rate').fill('9');
  // Set only now, so that the calculations above cannot use up the failure. The page still has to
  // reach a result for the new rate.
  await sample.faults([{ name: 'get_inside_alert', status: 500 }]);
  await older.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(older.getByRole('heading', { name: 'Your card is hard to beat' })).toBeVisible();
  // One step back has to reach the list, so the edits inside the iframe must not leave history
  // entries of their own.
  await page.goBack();
  await expect(page).toHaveURL(/cards-for-me$/);
});

test('an unknown alert leads to the dashboard', async ({ signedIn: page }) => {
  // The three addresses lack the last part, have an unknown last part, or name an unknown alert.
  for (const address of [savings, `${savings}/0_999`, '/alerts/nothing/card-savings/0_305']) {
    await page.goto(address);
    await expect(page, address).toHaveURL(/\/dashboard$/);
  }
});

test('a card that the member was approved for is no longer offered, unless they take that back', async ({
  signedIn: page,
}) => {
  const alert = page.locator('cc-savings').filter({ hasText: 'Harbor Rewards Card' });
  const offer = page.getByRole('article', { name: 'Harvest Table Card' });
  // Runs twice, and its first checks also prove that the card and its offer are there again after
  // "Undo".
  const approve = async () => {
    await page.goto('/marketplace/cards-for-me');
    await expect(alert).toContainText('with the Harvest Table Card');
    await expect(offer).toBeVisible();
    await alert.getByRole('button', { name: /^Learn More/ }).click();
    await alert.getByRole('button', { name: 'Not for me' }).click();
    // The wait starts before the clicks, since the response could otherwise arrive unnoticed.
    // Requests without a body have null as their data and count as no match.
    const sent = page.waitForResponse((response) => response.request().postData()?.includes('user-action') ?? false);
    await alert.getByRole('button', { name: 'I already applied' }).click();
    await alert.getByRole('button', { name: 'Approved' }).click();
    // Without this, the navigation that follows could cut the request off before the answer is
    // stored.
    await sent;
  };
  await approve();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(alert).toContainText('with the Harvest Table Card');
  await approve();
  await page.goto('/marketplace/cards-for-me');
  await expect(page.locator('cc-savings')).toHaveCount(1);
  await expect(offer).toHaveCount(0);
  // The alert's own address has to stop working too, not just its place in the list.
  await page.goto(`${savings}/0_305`);
  await expect(page.frameLocator('iframe').getByRole('heading', { name: 'This alert has expired' })).toBeVisible();
});

test('a member who wants to save more sees the card again once it saves enough', async ({ signedIn: page }) => {
  const alert = page.locator('cc-savings').filter({ hasText: 'Harbor Rewards Card' });
  const other = page.locator('cc-savings').filter({ hasText: 'Northstar Cash Card' });
  const open = async () => {
    await page.goto('/marketplace/cards-for-me');
    await page.getByRole('button', { name: 'Savings', exact: true }).click();
    // The other alert shows that the list has loaded. Without this wait, the check that the first
    // alert is hidden would also pass on a page that is still empty.
    await expect(other).toBeVisible();
  };
  await open();
  // $298 is just below the $300 that the member asks for further down, so the alert has to
  // disappear. The fee of 10 then adds 20, and $318 is enough to bring it back.
  await expect(alert).toContainText('Save $298');
  await alert.getByRole('button', { name: /^Learn More/ }).click();
  await alert.getByRole('button', { name: 'Not for me' }).click();
  await alert.getByRole('button', { name: 'Not enough savings' }).click();
  const sent = page.waitForResponse((response) => response.request().postData()?.includes('user-action') ?? false);
  await alert.getByRole('button', { name: '$300' }).click();
  await expect(page.getByText("when there's more to save.")).toBeVisible();
  // The request below is sent without the page's own code, so it borrows the headers of one that
  // the page sent. The length has to go, because it belongs to a different body.
  const headers = (await sent).request().headers();
  delete headers['content-length'];
  await open();
  await expect(alert).toBeHidden();

  // The member's own card costs more than they had entered.
  const inputs = [{ tradeLineLogicalId: 't10427-1', annualFee: 10 }];
  const data = { action: 'save-tradeline-input', inputs };
  expect((await page.request.post('/home/rpc', { headers, data })).ok()).toBe(true);
  await open();
  await expect(alert).toContainText('Save $318');
});

test('a card with a bonus says what applying does to the score, and can be replaced by another', async ({
  signedIn: page,
}) => {
  await page.goto('/tasks');
  await page.getByRole('button', { name: "Let's Start" }).click();
  const deal = page.locator('deal-alert');
  const title = deal.getByRole('heading', { level: 3 });
  // The first skip leads to task 2, hence the start. isVisible answers at once without waiting, so
  // each round waits for the new task's number and for the focus on its heading before the title
  // is looked for again.
  for (let place = 2; !(await title.isVisible()); place += 1) {
    await page.getByRole('button', { name: 'Skip Task' }).click();
    await expect(page.getByText(`Task ${place} of`)).toBeVisible();
    await expect(page.getByRole('heading', { level: 3 }).first()).toBeFocused();
  }
  await expect(title).toHaveText('Get a bonus worth $200 with the Northlight Skies');
  await deal.getByRole('button', { name: /^Learn More/ }).click();
  await expect(deal).toContainText(
    'If you are approved, your score will decrease by 2 points. If you are declined, your score will decrease by 4 points. Your approval odds for this card are very good.',
  );
  await deal.getByRole('button', { name: 'Not for me' }).click();
  await deal.getByRole('button', { name: 'I already have this card' }).click();
  await expect(deal.getByRole('heading', { level: 4, name: /your Northlight Skies\?$/ })).toBeFocused();
  // Naming the card that the member already has makes the same alert offer a different one, with
  // its own heading.
  await deal.getByRole('button', { name: 'Harbor Rewards Card' }).click();
  await expect(deal.getByRole('heading', { level: 3 })).toHaveText('Get a bonus worth $200 with the Chase Freedom');
});
