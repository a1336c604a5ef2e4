/*
 * Follows the links between reviews, member profiles and the review form, as a signed-in member or
 * a visitor. A review starts from an address with the subject in `uid` and the stars in `r`, and
 * appears on the profile with the same number followed by `i`. The `sample` fixture makes single
 * calls of the service fail or answer wrongly, which is how two competing reviews come about. Such
 * faults have to be set before the step that makes the call.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('the name on a review leads to its member, who recommends others', async ({ signedIn: page }) => {
  await page.goto('/profile/5301i');
  await page
    .getByRole('article', { name: 'Review by Ruben H.' })
    .getByRole('link', { name: 'Ruben H.' })
    .first()
    .click();
  await expect(page.getByRole('heading', { name: 'Ruben H.', exact: true })).toBeVisible();
  await expect(page.getByText('Certified Bookkeeper, 2015')).toBeVisible();
  await expect(page.getByRole('link', { name: 'ruben.example', exact: true })).toBeVisible();
  await page.getByRole('region', { name: 'Ruben H.’s Recommendations' }).getByRole('link', { name: 'Nora' }).click();
  await expect(page.getByRole('heading', { name: 'Nora Silverwood', exact: true })).toBeVisible();
});

test('a member who says nothing about themselves has a page that leads back', async ({ signedIn: page }) => {
  // Puts a page into the history first. The Back button below has to return to it, which the
  // bank's heading proves.
  await page.goto('/profile/5301i');
  await page.goto('/profile/5602i');
  await expect(page.getByText('This user has not completed their profile.')).toBeVisible();
  await page.getByRole('region', { name: 'Incomplete profile' }).getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'Harbor Bank', exact: true })).toBeVisible();
});

test('everybody who writes for us has a profile behind their name', async ({ page }) => {
  await page.goto('/about');
  await page.getByRole('link', { name: 'Delia Marchetti' }).click();
  await expect(page.getByRole('heading', { name: 'Delia Marchetti', exact: true })).toBeVisible();
});

test('a link with stars opens a review, which can still be changed', async ({ signedIn: page }) => {
  // `r=4` selects the fourth star before the member does anything, so only the text is missing.
  await page.goto('/review?uid=5302&r=4');
  await expect(page.getByRole('radio', { name: '4 of 5' })).toBeChecked();
  await page.getByLabel('What should others know?').fill('They called me back within an hour.');
  await page.getByRole('button', { name: 'Submit' }).click();
  const review = page.getByRole('region', { name: 'Your review' });
  await expect(review).toContainText('They called me back within an hour.');
  await review.getByRole('button', { name: 'Share Review' }).click();
  // Cuts the link out of the dialog's text, for example `/profile/5302i?review=m12-34`. The part
  // after `review=` names one review.
  const shared = /\/profile\/5302i\?review=m\d+-\d+/.exec((await page.getByRole('dialog').textContent()) ?? '')?.[0];
  // Closes the share dialog, so that the Edit button behind it can be used.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await review.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByLabel('What should others know?')).toHaveValue('They called me back within an hour.');

  await page.goto(shared ?? '');
  // The shared link has to lead to the review itself, not just to the top of the profile, so the
  // review gets the focus.
  await expect(page.getByRole('article', { name: 'Review by Maya T.' })).toBeFocused();
});

test('visitors sign in before they write a review, and then return to it', async ({ page }) => {
  await page.goto('/review?uid=5302&r=4');
  await page.getByRole('button', { name: 'Log In' }).click();
  // Decoded, the target is `/review?uid=5302&r=4`. Its `?`, `=` and `&` must stay encoded, or
  // `r=4` would become a parameter of the sign-in page and the chosen stars would be lost.
  await expect(page).toHaveURL(/applogin\?login_action=review-login&nt_redirect_to=%2Freview%3Fuid%3D5302%26r%3D4/);
});

test('a member who wrote a review in two places chooses which one others see', async ({ signedIn: page, sample }) => {
  // Submits without waiting for the outcome, because that differs: the first review is shown, the
  // second leads to the conflict.
  const write = async (text: string) => {
    await page.getByLabel('What should others know?').fill(text);
    await page.getByRole('button', { name: 'Submit' }).click();
  };
  await page.goto('/review?uid=5302&r=4');
  await write('They called me back within an hour.');
  // Waits until the first review is saved. Leaving earlier could cut off the request, and then
  // there would be no conflict.
  await expect(page.getByRole('region', { name: 'Your review' })).toBeVisible();

  // This form doesn't know the first review, like a page that was opened before it was written.
  await sample.faults([{ name: 'get-my-rating', answer: { rtg: null } }]);
  await page.goto('/review?uid=5302&r=2');
  await write('Nobody called me back after the first week.');
  await expect(page).toHaveURL('/review-conflict?pid=5302');
  await expect(page.getByRole('region', { name: 'Earlier review' })).toContainText('within an hour');

  // The new review waits until the member has decided.
  await page.goto('/review?uid=5302');
  await expect(page).toHaveURL('/review-conflict?pid=5302');
  const latest = page.getByRole('region', { name: 'New review' });
  // The first review had four stars and this one has two, so the rating tells which of them the
  // region shows.
  await expect(latest.getByRole('img', { name: 'Rated 2 out of 5' })).toBeVisible();
  // The first attempt to decide fails with the service's own message. The conflict must survive
  // that, so the same button works on the second click.
  await sample.faults([{ name: 'solve-review-conflict', answer: { error: true, message: 'Not today.' } }]);
  await latest.getByRole('button').click();
  await expect(page.getByRole('alert')).toContainText('Not today.');
  await latest.getByRole('button').click();
  // The pattern allows for more text between `/profile/` and the number.
  await expect(page).toHaveURL(/\/profile\/.*5302i#reviews/);
  await expect(page.getByRole('article', { name: 'Review by Maya T.' })).toContainText('after the first week');
});

test('an address that belongs to nobody says so', async ({ page }) => {
  // `5301i` alone is a valid profile, but not behind the segment `xx`.
  await page.goto('/profile/xx/5301i');
  await expect(page.getByRole('heading', { name: 'Page not found' })).toBeVisible();
});
