/*
 * Exercises the profiles of institutions and professionals: reviews, comments, questions,
 * messages, eligibility and the addresses that lead to a single post. Tests for members take the
 * signedIn fixture under the name page, the others start as visitors or sign in themselves. What
 * is written in one step is read back in a later one, often after a reload, so the order of the
 * steps within a test matters. The sample fixture ends sessions, makes requests fail and lists the
 * calls that reached the service. Where a test opens several profiles, the browser and the service
 * keep their state between them.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * A region is found by its full name, since the word Reviews could also be part of a longer one.
 */
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/**
 * Matches whatever dialog is open, so it works for one dialog at a time. Tests close one before
 * they open the next.
 */
const dialog = (page: Page) => page.getByRole('dialog');

test('a member reviews a bank, and every page shows the new rating', async ({ signedIn: page }) => {
  await page.goto('/profile/harbor-bank-5301i');
  const reviews = section(page, 'Reviews');
  await expect(page.getByRole('link', { name: '13 Reviews' })).toBeVisible();

  await page.getByRole('button', { name: 'Write Review' }).click();
  // Submitting an empty form shows that the stars are checked before the text is.
  await dialog(page).getByRole('button', { name: 'Submit' }).click();
  await expect(dialog(page)).toContainText('Please choose one to five stars.');
  await dialog(page).getByRole('radio', { name: '2 of 5' }).check();
  await dialog(page).getByLabel('What should others know?').fill('Too slow');
  // The text has 8 characters, fewer than the 20 that a review needs. From here on the name is
  // matched exactly, as the message offers to submit the rating only and a control for that could
  // have Submit in its name too.
  await dialog(page).getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(dialog(page)).toContainText(/at least 20 characters\s+or submit your rating only\./);

  // One text covers three cases: a misspelt word to be corrected, tags that must appear as typed
  // and not as bold text, and a line break that has to survive until the review is edited.
  await dialog(page)
    .getByLabel('What should others know?')
    .fill('They lost teh form <b>twice</b>.\nThen it went well.');
  await dialog(page).getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(dialog(page).getByLabel('Your corrected review')).toHaveValue(/^They lost the form <b>twice<\/b>\./);
  // The first Submit brought back a corrected text for approval. This second one accepts it, and
  // only then is the review published.
  await dialog(page).getByRole('button', { name: 'Submit', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Done' }).click();

  // The count goes from 13 to 14 without a reload, so the page updates its own summary.
  await expect(page.getByRole('link', { name: '14 Reviews' })).toBeVisible();
  const own = reviews.getByRole('article', { name: 'Review by Maya T.' });
  await expect(own).toContainText('They lost the form <b>twice</b>.');
  await own.getByRole('button', { name: 'edit' }).click();
  // The editor must get the plain text back, with the tags and the line break and without any
  // markup added for display.
  await expect(dialog(page).getByLabel('What should others know?')).toHaveValue(/twice<\/b>\.\nThen it went well\.$/);

  // What the member takes back is gone, also for others.
  await dialog(page).getByLabel('What should others know?').fill('');
  // With the text emptied, a rating alone is sent. It replaces the earlier review, so the count
  // stays at 14 and doesn't become 15.
  await dialog(page).getByRole('radio', { name: '1 of 5' }).check();
  await dialog(page).getByRole('button', { name: 'Submit', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Done' }).click();
  // After the reload the page is built from what the service has, which tells a stored change from
  // one made only on the screen.
  await page.reload();
  await expect(page.getByRole('link', { name: '14 Reviews' })).toBeVisible();
  await expect(page.getByText('They lost the form')).toBeHidden();
});

test('a member comments on a review, changes the comment and deletes it', async ({ signedIn: page }) => {
  await page.goto('/profile/5301i');
  const review = section(page, 'Reviews').getByRole('article', { name: 'Review by Ruben H.' });
  // The review has several buttons of this kind. Exact matching leaves out the longer names, such
  // as the one for the bank's reply, and first takes the one for the review itself.
  await review.getByRole('button', { name: 'Comment', exact: true }).first().click();
  await page.getByLabel('Your comment').fill('You stupid people');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  // The accessible description ties the message to its field, so a screen reader reads it together
  // with the field.
  await expect(page.getByLabel('Your comment')).toHaveAccessibleDescription('Please say it without "stupid".');
  await page.getByLabel('Your comment').fill('Which branch was that?');
  // Commenting on the bank's reply starts a draft of its own, which begins with a mention. Going
  // back to the review must bring its unsent text back, so the drafts are kept apart by what they
  // answer.
  await review.getByRole('button', { name: 'Comment on what Harbor Bank says' }).click();
  await expect(page.getByLabel('Your comment')).toHaveValue('@Harbor Bank ');
  await review.getByRole('button', { name: 'Comment', exact: true }).first().click();
  await expect(page.getByLabel('Your comment')).toHaveValue('Which branch was that?');
  await page.getByRole('button', { name: 'Send', exact: true }).click();

  await review.getByRole('button', { name: 'Edit your comment' }).click();
  await expect(page.getByRole('textbox', { name: 'Your comment' })).toHaveValue('Which branch was that?');
  await page.getByLabel('Your comment').fill('Which branch is that?');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(review.getByText('Which branch is that?')).toBeVisible();

  // The changed comment has to come from the service before it is deleted, so the deletion works
  // on a stored comment.
  await page.reload();
  await review.getByRole('button', { name: 'Delete your comment' }).click();
  await dialog(page).getByRole('button', { name: 'Delete' }).click();
  await expect(review.getByText('Which branch is that?')).toBeHidden();
});

test('more reviews come below the first ones, in the chosen order', async ({ signedIn: page, sample }) => {
  await page.goto('/profile/5301i');
  const reviews = section(page, 'Reviews');
  await expect(reviews.getByRole('article')).toHaveCount(5);
  await reviews.getByRole('button', { name: 'Show More' }).click();
  // Five reviews and three more make eight. Nothing is left after them, so the button goes away.
  await expect(reviews.getByRole('article')).toHaveCount(8);
  await expect(reviews.getByRole('button', { name: 'Show More' })).toBeHidden();
  // A fault without a number of times answers one request. The change of order meets it, and the
  // Retry after it gets through.
  await sample.faults([{ name: 'Reviews.GetForPage', status: 500 }]);
  await reviews.getByRole('button', { name: 'Lowest' }).click();
  await reviews.getByRole('button', { name: 'Retry' }).click();
  // A new order starts the list again with its first five reviews and doesn't sort the eight that
  // were shown.
  await expect(reviews.getByRole('article')).toHaveCount(5);
  await expect(reviews.getByRole('article').first().getByRole('img')).toHaveAccessibleName('Rated 3 out of 5');
});

test('questions open to their answers; a member asks and answers', async ({ signedIn: page }) => {
  await page.goto('/profile/5301i#qna');
  const questions = section(page, 'Questions about Harbor Bank');
  await expect(questions.getByText('One to two business days.')).toBeVisible();
  // Further answers begin hidden, and this one takes two clicks to reach. The button disappears
  // once there is nothing more to open.
  await expect(questions.getByText('Two days here, both times.')).toBeHidden();
  await questions.getByRole('button', { name: 'View more answers' }).click();
  await questions.getByRole('button', { name: 'View more answers' }).click();
  await expect(questions.getByText('Two days here, both times.')).toBeVisible();
  await expect(questions.getByRole('button', { name: 'View more answers' })).toBeHidden();

  await questions.getByRole('button', { name: 'Ask Your Question' }).click();
  // The limit is 150 characters, so 151 leaves -1. The field takes the text that is too long and
  // reports it, instead of cutting it off.
  await dialog(page).getByLabel('Your question').fill('x'.repeat(151));
  await expect(dialog(page).getByText('-1 left')).toBeVisible();
  await dialog(page).getByLabel('Your question').fill('Is there parking in Troy?');
  await dialog(page).getByRole('combobox').click();
  await page.getByRole('option', { name: 'Something else' }).click();
  await dialog(page).getByRole('button', { name: 'Next' }).click();

  await questions.getByRole('button', { name: 'Is there parking in Troy?' }).click();
  // The new question is counted at once, and the number includes it.
  await expect(questions.getByText('5 questions')).toBeVisible();
  await questions.getByRole('button', { name: 'Reply' }).first().click();
  await questions.getByLabel('Your answer').fill('Behind the house.');
  await questions.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(questions.getByText('Behind the house.')).toBeVisible();

  await questions.getByRole('link', { name: 'Maya T.' }).click();
  // Number and label may stand in separate elements, so the space between them is optional. The
  // start of the text is fixed to keep 11 from passing as 1.
  await expect(page.getByRole('region', { name: 'Answers' })).toContainText(/^1 ?Question Answered/);
});

test('text that was typed before the session ended is still there after signing in', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/profile/harbor-bank-5301i');
  const questions = section(page, 'Questions about Harbor Bank');
  // Ends the session first and then sends, so the service refuses that very request. The same
  // default member signs in again, and the caller checks that the text is back in its field.
  const returns = async (send: Locator) => {
    await sample.session({ expiresIn: 0 });
    await send.click();
    await expect(page.getByText('Your session has ended')).toBeVisible();
    await signIn(page);
  };

  await page.getByRole('button', { name: 'Write Review' }).click();
  await dialog(page).getByRole('radio', { name: '4 of 5' }).check();
  // This text has 12 characters, too few for a review. The ended session is met first, so the
  // message about the length doesn't come up here.
  await dialog(page).getByLabel('What should others know?').fill('Kind people.');
  await returns(dialog(page).getByRole('button', { name: 'Submit' }));
  await expect(dialog(page).getByLabel('What should others know?')).toHaveValue('Kind people.');
  await expect(dialog(page).getByRole('radio', { name: '4 of 5' })).toBeChecked();
  // Closes the restored dialog, which would otherwise cover the page and be found together with
  // the next one.
  await page.keyboard.press('Escape');

  await questions.getByRole('button', { name: 'Ask Your Question' }).click();
  await dialog(page).getByLabel('Your question').fill('Is there parking?');
  await dialog(page).getByRole('combobox').click();
  await page.getByRole('option', { name: 'Something else' }).click();
  await returns(dialog(page).getByRole('button', { name: 'Next' }));
  await expect(dialog(page).getByLabel('Your question')).toHaveValue('Is there parking?');
  await page.keyboard.press('Escape');

  await questions.getByRole('button', { name: 'Reply' }).first().click();
  await questions.getByLabel('Your answer').fill('Two days.');
  await returns(questions.getByRole('button', { name: 'Send', exact: true }));
  // Answers are written in the page and not in a dialog, so this covers another place where text
  // has to be restored.
  await expect(questions.getByLabel('Your answer')).toHaveValue('Two days.');

  await page.goto('/profile/miriam-castellan-5314i');
  await page.getByRole('button', { name: 'Send Message' }).click();
  await dialog(page).getByLabel('Your message').fill('Can we talk on Friday?');
  await returns(dialog(page).getByRole('button', { name: 'Send Message' }));
  await expect(dialog(page).getByLabel('Your message')).toHaveValue('Can we talk on Friday?');
});

test('a member with an unconfirmed address confirms it before their first question', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'newmail');
  await page.goto('/profile/miriam-castellan-5314i');
  await page.getByRole('button', { name: 'Ask Question' }).click();
  await dialog(page).getByLabel('Your question').fill('Do you work on Saturdays?');
  await dialog(page).getByRole('combobox').click();
  await page.getByRole('option', { name: 'First steps' }).click();
  await dialog(page).getByRole('button', { name: 'Next' }).click();

  // The code has a box for each digit. The keyboard types into whatever has the focus, so this
  // works only if the page moves on to the next box after each digit.
  const enter = async (code: string) => {
    await dialog(page).getByRole('textbox').first().click();
    await page.keyboard.type(code);
    await dialog(page).getByRole('button', { name: 'Next' }).click();
  };
  await expect(dialog(page)).toContainText('newmail@quill.test');
  await enter('111111');
  await expect(dialog(page).getByRole('alert')).toContainText('You have entered a wrong code.');
  await dialog(page).getByRole('button', { name: 'click here' }).click();
  // Asking for a new code empties the boxes. Waiting for the count of 0 keeps the digits of the
  // next code from being typed while the old ones are still there.
  await expect(dialog(page)).toContainText('0 of 6 digits entered');
  await enter('246810');
  // The question appears without being typed again, so the dialog kept it during the confirmation.
  await expect(page.getByRole('button', { name: 'Do you work on Saturdays?' })).toBeVisible();

  // The second question goes through without a code, which shows that the confirmation was stored.
  await page.getByRole('button', { name: 'Ask Question' }).click();
  await dialog(page).getByLabel('Your question').fill('And on Sundays?');
  await dialog(page).getByRole('combobox').click();
  await page.getByRole('option', { name: 'First steps' }).click();
  await dialog(page).getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('button', { name: 'And on Sundays?' })).toBeVisible();
});

test('visitors write to a professional, and sign in to review', async ({ page, sample }) => {
  await page.goto('/profile/miriam-castellan-5314i');
  await page.getByRole('button', { name: 'Send Message' }).click();
  await dialog(page).getByLabel('Your message').fill('Can we talk on Friday?');
  await dialog(page).getByRole('button', { name: 'Send Message' }).click();
  // The first click sends nothing for a visitor. It adds the fields for name and email and moves
  // the focus to the first of them.
  await expect(dialog(page).getByLabel('Your name')).toBeFocused();
  await dialog(page).getByLabel('Your name').fill('Rita Holm');
  await dialog(page).getByLabel('Your email').fill('rita@home.test');
  await dialog(page).getByRole('button', { name: 'Send Message' }).click();
  await expect(dialog(page)).toContainText('Your message will get delivered once approved by our moderators');
  // The record of calls proves that the message was sent once, after the second click, although
  // the button was pressed twice.
  const sent = (await sample.calls()).filter(({ name }) => name === 'Profile.SendMessage');
  expect(sent.map(({ data }) => data['message'])).toEqual(['Can we talk on Friday?']);
  await dialog(page).getByRole('button', { name: 'Close' }).last().click();

  await page.getByRole('combobox', { name: 'What type of help do you need?' }).click();
  await page.getByRole('option', { name: 'Bankruptcy' }).click();
  await page.getByRole('button', { name: 'Get a Quote' }).click();
  // The chosen kind of help is carried into the text of the message, ready to be edited.
  await expect(dialog(page).getByLabel('Your message')).toHaveValue('I would like a quote for: Bankruptcy.');
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Write Review' }).click();
  // The address of the profile is encoded within the login address, so the visitor can be led back
  // to it after signing in.
  await expect(page).toHaveURL(
    /applogin\?login_action=review-login&nt_redirect_to=%2Fprofile%2Fmiriam-castellan-5314i/,
  );
});

test('a credit union says whether the visitor can join, and which branch is near', async ({ page }) => {
  await page.goto('/profile/5302i');
  const eligibility = section(page, 'Eligibility');
  // Options are looked up in the whole page, as the list may be drawn outside the dialog. Exact
  // names keep one state from matching another that contains it, as Virginia is in West Virginia.
  const answer = async (state: string) => {
    await dialog(page).getByRole('combobox').click();
    await page.getByRole('option', { name: state, exact: true }).click();
    await dialog(page).getByRole('button', { name: 'Save' }).click();
  };
  await eligibility.getByRole('button', { name: 'Check My Eligibility' }).click();
  await answer('Ohio');
  await expect(eligibility).toContainText("you can't join");
  await eligibility.getByRole('button', { name: 'Edit My Information' }).click();
  await answer('New York');
  await expect(eligibility).toContainText('It appears that you are eligible to join this credit union.');
  await page.goto('/profile/5305i');
  // The other credit union gives its verdict at once, based on the state that was saved on the
  // first profile. The dialog then opens with New York already chosen.
  await expect(eligibility).toContainText("you can't join");
  await eligibility.getByRole('button', { name: 'Edit My Information' }).click();
  await expect(dialog(page).getByRole('combobox')).toContainText('New York');
  // Living in the state isn't enough here, but working in education opens another way in.
  await dialog(page).getByRole('checkbox', { name: 'I work in education' }).check();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(eligibility).toContainText('It appears that you are eligible');
  await page.goto('/profile/5302i');

  // Three codes give three different replies: a place with a branch nearby, a known place without
  // one, and a code that belongs to no known place.
  await page.getByLabel('Which one is near you?').fill('12180');
  await page.getByRole('button', { name: 'Find' }).click();
  await expect(page.getByText('Nearby Lakeside Credit Union locations: Troy')).toBeVisible();
  await page.getByLabel('Which one is near you?').fill('94105');
  await page.getByRole('button', { name: 'Find' }).click();
  await expect(page.getByText('We could not find a Lakeside Credit Union location')).toBeVisible();
  await page.getByLabel('Which one is near you?').fill('00000');
  await page.getByRole('button', { name: 'Find' }).click();
  await expect(page.getByText('We don’t know where “00000” is.')).toBeVisible();
});

test('an address can lead to a page of questions, an answer or a review', async ({ page, sample }) => {
  await page.goto('/profile/5301i?p=2');
  const questions = section(page, 'Questions about Harbor Bank');
  // The second page of questions has four of them, and the address alone must bring the reader
  // down to that part.
  await expect(questions.getByRole('heading', { level: 3 })).toHaveCount(4);
  await expect(questions).toBeInViewport();

  await page.goto('/profile/5301i?answer_id=q1a4');
  // This is the answer that normally takes two clicks to reach. A link to it has to open the
  // question far enough by itself.
  await expect(questions.getByText('Two days here, both times.')).toBeInViewport();

  const reviews = section(page, 'Reviews').getByRole('article');
  await page.goto('/profile/5301i?p=2&review=r5301-8');
  // The linked review is put in front of the usual five, which makes six.
  await expect(reviews).toHaveCount(6);
  await expect(reviews.first()).toBeFocused();
  await section(page, 'Reviews').getByRole('button', { name: 'Show More' }).click();
  // The other three would make nine, but the linked review isn't repeated, so the total is eight.
  await expect(reviews).toHaveCount(8);

  // Leaves only the requests for profile data. The plain page of questions gets by with a prepared
  // file, while the addresses that name an answer or a review ask the service.
  const requests = (await sample.calls()).map(({ name }) => name).filter((name) => /d2|mobile-data/.test(name));
  expect(requests).toEqual(['GET /d2/profile/5301i/data-p2.json', 'GET /mobile-data', 'GET /mobile-data']);
});

test('emails about a reply also lead to it on the pages of products', async ({ page }) => {
  await page.goto('/personal-loans');
  const answer = page.getByText('Not as long as you only ask for your rate.');
  await page.getByRole('button', { name: 'Does it hurt my score to compare offers?' }).click();
  // The id is read from the post that holds the answer, so the test doesn't depend on how ids are
  // made. The question must be opened before this, or the answer may not be there to find.
  const id = await page.locator('member-post', { has: answer }).getAttribute('id');
  await page.goto(`/personal-loans?answer_id=${id}`);
  await expect(answer).toBeInViewport();

  await page.goto('/d/304c?review=r304c-7');
  await expect(page.getByRole('article', { name: /^Review by/ }).first()).toBeFocused();
});

test('a profile that cannot be loaded says so, and another try works', async ({ page, sample }) => {
  // The prepared file answers but has no profile in it, and the request that takes its place fails
  // as well. Two failures are set up, and one Retry is enough to get past them.
  await sample.faults([
    { name: 'GET /d2/profile/:id/data.json', answer: {} },
    { name: 'GET /mobile-data', status: 500, times: 2 },
  ]);
  await page.goto('/profile/5501i');
  await expect(page.getByRole('alert')).toContainText('Oops there was a problem retrieving data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'Edith Marlowe', exact: true })).toBeVisible();
});
