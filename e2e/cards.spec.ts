/*
 * Covers a member's offers from first sight to application: reading, unlocking the report, coming
 * back, dismissing, and recovering from failed loads. Offers are found by their accessible names,
 * so the tests also depend on how the cards are labelled. Where the effect isn't visible on the
 * page, the calls recorded by the sample service are compared instead. Several tests inject a
 * failure just before the step that should meet it, then repeat that step to see it succeed.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

const offer = (page: Page, name: string) => page.getByRole('article', { name });
const widget = (page: Page) => page.getByRole('region', { name: 'Credit opportunities' });

test('a member finds a card, reads what it costs and applies', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace');
  await expect(page).toHaveURL(/\/marketplace\/cards-for-me$/);
  const card = offer(page, 'Clearwater Zero Card');
  await expect(card).toContainText('Pre-Approved');
  await expect(card).toContainText('0% for 15 months');
  await card.getByRole('button', { name: 'Learn More' }).click();
  await expect(card.getByRole('listitem').filter({ hasText: 'No annual fee' })).toBeVisible();

  await page.getByRole('button', { name: 'Travel' }).click();
  await expect(page.getByRole('heading', { name: 'Travel Cards' })).toBeFocused();
  await page.getByRole('button', { name: 'Ad Disclosure' }).first().click();
  await expect(page.getByText('originate from paying advertisers')).toBeInViewport();

  // Listen for the new tab before the click, since a popup that opens first would be missed. The
  // promise is awaited after the click.
  const opened = page.waitForEvent('popup');
  await offer(page, 'Fieldstone Travel Card').getByRole('link', { name: 'Apply Now' }).click();
  await expect((await opened).getByRole('heading', { name: 'Fieldstone Travel Card' })).toBeVisible();
  const clicks = (await sample.calls()).filter(({ data }) => data['adview_click']);
  // The match is partial for the fields but not for the number of clicks: exactly one may be
  // recorded, under the section from which the member applied.
  expect(clicks.map(({ data }) => data)).toMatchObject([{ adview_section: 'Travel Cards', adview_group: '4' }]);
});

test('members can unlock their report where they apply for a card', async ({ signedIn: page }) => {
  await page.goto('/marketplace/cards-for-me');
  await expect(page.getByText('Your TransUnion credit report is locked.')).toBeVisible();
  // Using the keyboard here makes the focus check below meaningful: after the dialog closes, the
  // focus must land on the button that undoes the unlocking.
  await page.getByRole('button', { name: 'Unlock it' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Unlock', exact: true }).press('Enter');
  await expect(page.getByRole('button', { name: 'Lock it again' })).toBeFocused();
});

test('the way back from a card leads to the same place among the offers', async ({ signedIn: page }) => {
  await page.goto('/marketplace/cards-for-me');
  const card = offer(page, 'Fieldstone Travel Card');
  await card.getByRole('link', { name: 'Fieldstone Travel Card' }).first().click();
  await expect(page.getByRole('heading', { name: 'Key Terms' })).toBeVisible();
  await page.goBack();
  // Being present in the list isn't enough; the scroll position has to be restored so that the
  // card is on the screen.
  await expect(card).toBeInViewport();
});

test('offers that cannot be loaded can be requested again', async ({ signedIn: page, sample }) => {
  const fault = { name: 'get_cards_needs', status: 500 } as const;
  // Two failures are queued, so a single repeated request would not hide the error from the
  // member. After one Try Again the offers must load and the focus must move to their heading.
  await sample.faults([fault, fault]);
  await page.goto('/marketplace/cards-for-me');
  await expect(page.getByRole('alert')).toContainText('We couldn’t load your personalized credit card picks');
  await page.getByRole('button', { name: 'Try Again' }).press('Enter');
  await expect(offer(page, 'Clearwater Zero Card')).toBeVisible();
  await expect(page.getByRole('heading', { name: /^Pre-Approved/ })).toBeFocused();
});

test('a link can put a certain card first', async ({ signedIn: page }) => {
  await page.goto('/marketplace/cards-for-me?forceCardId=310');
  await expect(page.getByRole('article').first()).toHaveAccessibleName('Northlight Skies');
});

test('a dismissed opportunity disappears from the dashboard and the hub', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page);
  // A locator is looked up anew at each use. After the dismissal this same constant finds the
  // button of the next offer, which is how its changed name shows that the first one is gone.
  const dismiss = widget(page).getByRole('button', { name: 'Dismiss' });
  await expect(dismiss).toHaveAccessibleName('Dismiss Larkspur Double Cash Back');
  await sample.faults([{ name: 'dismiss-card-offer', answer: { error: true, message: 'Not today.' } }]);
  await dismiss.click();
  await expect(page.getByText('Not today.')).toBeVisible();
  // The refusal was used up by the first click, so this one goes through.
  await dismiss.click();
  await expect(dismiss).toHaveAccessibleName('Dismiss Clearwater Zero Card');
  await widget(page).getByRole('button', { name: 'View All Offers' }).click();
  await expect(page).toHaveURL(/\/credit-cards\?utm_action=view-all/);
  await page.goto('/marketplace/cards-for-me');
  // Wait for an offer that should be there first; otherwise the count of 0 below would also hold
  // while the list is still loading.
  await expect(offer(page, 'Clearwater Zero Card')).toBeVisible();
  await expect(offer(page, 'Larkspur Double Cash Back')).toHaveCount(0);
});

test('the professionals shown are near the member, with a link to all of them', async ({ signedIn: page }) => {
  await page.goto('/marketplace/professionals-for-me');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Best Professionals Albany, NY');
  await page.getByRole('link', { name: 'See All Attorneys' }).click();
  await expect(page).toHaveURL('/attorneys/albany-ny');
});

test('a member who does not want to sign in to their bank is not offered that lender again', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/marketplace/cards-for-me');
  const card = offer(page, 'Cedar Simple');
  await card.getByRole('button', { name: 'Apply Now' }).click();
  const dialog = page.getByRole('dialog');
  // The popup can open as soon as the link is clicked, so both promises have to be started
  // together.
  const [issuer] = await Promise.all([page.waitForEvent('popup'), dialog.getByRole('link', { name: 'Yes' }).click()]);
  await issuer.close();
  // Having answered Yes, the member gets a plain link in place of the button that asks.
  await expect(card.getByRole('link', { name: 'Apply Now' })).toBeVisible();

  // After a reload the card has the asking button again, so the No branch can be tested on the
  // same card.
  await page.reload();
  await card.getByRole('button', { name: 'Apply Now' }).click();
  await sample.faults([{ name: 'dismiss-card-offer', answer: { error: true, message: 'Not today.' } }]);
  await dialog.getByRole('button', { name: 'No' }).click();
  await expect(dialog).toContainText('Not today.');
  await dialog.getByRole('button', { name: 'No' }).click();
  await expect(dialog).toContainText('we will not show offers from this lender in the near future');
  await dialog.getByRole('button', { name: 'Ok' }).click();
  // The card leaves the list once the final message is confirmed, not at the moment of the answer.
  await expect(card).toHaveCount(0);
});

test('offers count as seen when they were on the screen, each with the id of its card', async ({
  signedIn: page,
  sample,
}) => {
  // Reduces the recorded calls to pairs of card id and kind, in the order they arrived. Calls
  // without adview_pid have nothing to do with offers and are dropped.
  const sent = async () =>
    (await sample.calls())
      .filter(({ data }) => data['adview_pid'])
      .map(({ data }) => [data['adview_pid'], data['adview_click'] ? 'tapped' : 'seen']);
  const offers = page.getByRole('region', { name: 'Credit opportunities' });
  await offers.getByRole('button', { name: 'Next' }).scrollIntoViewIfNeeded();
  // Reports arrive some time after the scrolling, hence the polling. The exact list also proves
  // that the second offer isn't counted before it has been shown.
  await expect.poll(sent).toEqual([['304', 'seen']]);
  await offers.getByRole('button', { name: 'Next' }).click();
  const both = [
    ['304', 'seen'],
    ['301', 'seen'],
  ];
  await expect.poll(sent).toEqual(both);
  // The index 1 is the second offer, 301, which Next has just brought up. A tap is added to the
  // list without a second 'seen' for the same card.
  await offers.getByRole('link', { name: 'Apply Now' }).nth(1).click();
  await expect.poll(sent).toEqual([...both, ['301', 'tapped']]);
});
