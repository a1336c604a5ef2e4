/*
 * Browser tests for signing up and signing in, from the first form to the start page, with the
 * detours that the credit bureau, the phone number or an account's state can cause. Most tests
 * about the bureau begin with the member "unfinished" at the SSN step, and the number they enter
 * decides what the bureau answers. They then go through its questions, end with the questions
 * about income, and look at the page that follows. The `sample` fixture moves the service's time
 * forward, makes calls fail and lists the calls received. Order matters throughout, because each
 * step only opens once the one before it is done.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { agree, answerUpToPhone, code, finish, go, joinAtOnce } from './join.ts';
import type { Message } from '../service/state.ts';
import { declineQuickLogin, signIn, solveCaptcha, test } from './sample.ts';

/**
 * A string matches any part of the heading, whatever its case, while a regular expression can
 * allow several pages, as `start` does.
 */
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { level: 1, name });
/** The first page after joining: the dashboard, or "More" for members without one. */
const start = (page: Page) => heading(page, /Dashboard|More/);
/**
 * Goes from the name to the phone number, with a step back and a reload on the way. It returns
 * right after sending the number, so the caller checks whether that was accepted.
 */
async function describe(page: Page, phone: string): Promise<void> {
  await page.getByLabel('First name').fill('Nia');
  await page.getByLabel('Last name').fill("O'Dell");
  await go(page);
  // Without this wait, "Back" could be pressed while the name is still on screen, and would leave
  // the wrong step.
  await expect(page.getByLabel('Street address')).toBeVisible();
  // The browser's back button brings back the typed text, and a reload stays at the same step.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByLabel('First name')).toHaveValue('Nia');
  await go(page);
  await expect(page.getByLabel('Street address')).toBeVisible();
  // The next helper starts by filling in the street address, so it fails if the reload leads to
  // any other step.
  await page.reload();
  await answerUpToPhone(page, phone);
}

/** Signs in without waiting for the next page. */
async function signInTo(page: Page, name: string): Promise<void> {
  await page.getByLabel('Email').fill(`${name}@quill.test`);
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Log In' }).click();
}

test('signing up, from the address to the start page', async ({ page }) => {
  await page.goto('/join');
  // The misspelled domain brings up a suggestion and the form stays. The terms are agreed to once,
  // and the two later attempts rely on that box still being checked.
  await page.getByLabel('Email').fill('new.user@gmial.com');
  await agree(page);
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByText('Did you mean: new.user@gmail.com')).toBeVisible();
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByRole('alert')).toContainText('already in use');

  await page.getByLabel('Email').fill('new1@quill.test');
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByRole('button', { name: 'Resend Code' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByLabel('Email')).toHaveValue('new1@quill.test');
  // Going forward returns to the code without another sign-up. A code needs no "Continue": typing
  // its last digit sends it, and after a wrong one the same fields take the next.
  await page.goForward();
  await code(page, '000000');
  await expect(page.getByText('The code provided is invalid')).toBeVisible();
  await code(page, '246810');

  await expect(heading(page, 'Your Password')).toBeVisible();
  await page.getByLabel('Password', { exact: true }).fill('Brand-New7');
  // Only the last character differs. The message has to belong to the second field, and the focus
  // has to move there.
  await page.getByLabel('Confirm password').fill('Brand-New8');
  await go(page);
  await expect(page.getByLabel('Confirm password')).toHaveAccessibleDescription('Passwords do not match');
  await expect(page.getByLabel('Confirm password')).toBeFocused();
  await page.getByLabel('Confirm password').fill('Brand-New7');
  await go(page);

  await expect(page.getByText('Enhance your account at no extra cost.')).toBeVisible();
  await describe(page, '+44 7700 900123');
  await expect(page.getByText("This doesn't appear to be a valid cell phone number")).toBeVisible();
  // Three numbers take three paths: the one from abroad is refused as invalid, this one is already
  // taken, and the next is accepted although it is written with parentheses.
  await page.getByLabel('Cell phone number').fill('212 555 0142');
  await go(page);
  await expect(page.getByText('Sorry this phone number is already used')).toBeVisible();
  await page.getByLabel('Cell phone number').fill('(212) 555-0160');
  await go(page);
  await expect(page.getByText('Please enter the 6-digit code that we just')).toBeVisible();
  await page.reload(); // The number was only in memory, so it has to be entered again.
  await page.getByLabel('Cell phone number').fill('(212) 555-0160');
  await go(page);
  await code(page, '111111');
  await expect(page.getByText('The code provided is invalid')).toBeVisible();
  await code(page, '135790');

  await page.getByLabel('Social Security number').fill('987-65-4320');
  await agree(page);
  await go(page);
  await finish(page);
  await expect(start(page)).toBeVisible();
  // The reload shows that the finished sign-up doesn't depend on what the page held in memory.
  await page.reload();
  await expect(start(page)).toBeVisible();
});

test('a member who joins without a break is offered Premium, and can skip it', async ({ page }) => {
  await page.goto('/join');
  // Unlike the test above, this sign-up has no reload and no step back, and the offer of Premium
  // is expected only here.
  await joinAtOnce(page, 'new8@quill.test', '(212) 555-0168');
  await expect(page.getByText('Try premium for just')).toBeVisible();
  await page.getByRole('button', { name: 'Skip', exact: true }).click();
  await declineQuickLogin(page);
  await expect(start(page)).toBeVisible();
  // Going back must not reopen a step of the finished sign-up.
  await page.goBack();
  await expect(page).toHaveURL('/dashboard');
  await expect(start(page)).toBeVisible();
});

test('in the app for building credit, a new member continues to the plan that it needs', async ({ page }) => {
  // The script runs before the page's own code on each navigation, so the mode is already set when
  // the app starts. The stored value is JSON, which is why it has quotes of its own inside the
  // string.
  await page.addInitScript("localStorage['CapacitorStorage.credit_builder_mode'] = '\"forced\"'");
  await page.goto('/applogin?tab=signup&debt_payoff=1');
  await joinAtOnce(page, 'new9@quill.test', '(212) 555-0169');
  await expect(page).toHaveURL(/\/settings\/buy\?plantype=premium&signup=1&from=credit-builder-app/);
});

test('the quick signup is a password and one question, also for people who take their time', async ({
  page,
  sample,
}) => {
  // Somebody else has used this browser, and didn't log out.
  await page.addInitScript(`localStorage['cy_user_sign_on.object'] ??= '{"id":"m1"}'`);
  // The script above also runs on each later page, but `??=` only writes when nothing is stored,
  // so it doesn't replace what the app saves about the new account.
  await page.goto('/upgrade?shell=web');
  // When sections are nested, each one around the text matches, too. The last match is the
  // innermost.
  const box = page.locator('section').filter({ hasText: 'prefer a quick signup' }).last();
  await box.getByRole('button').last().click();
  await page.getByLabel('Email').fill('quick@quill.test');
  await agree(page);
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await code(page, '246810');
  // Needed twice: the first attempt fails because the code has run out, and the password has to be
  // chosen again after the new code.
  const choosePassword = async (): Promise<void> => {
    await page.getByLabel('Password', { exact: true }).fill('Brand-New7');
    await page.getByLabel('Confirm password').fill('Brand-New7');
    await go(page);
  };
  // What the service says after ten minutes.
  await sample.faults([{ name: 'update-password-logged', answer: { error: true, message: 'invalid code' } }]);
  await choosePassword();
  await expect(page.getByText('Your code had run out. We have just sent a new one to quick@quill.test.')).toBeVisible();
  // The count is polled because the call may be recorded a moment after the message appears. Two
  // means the mail of the sign-up and one replacement, not more.
  await expect
    .poll(async () => (await sample.calls()).filter(({ name }) => name === 'email_token_send').length)
    .toBe(2);
  await code(page, '246810');
  await choosePassword();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(heading(page, 'Checkout')).toBeVisible();

  // The account exists, so its password isn't asked for again.
  await page.goBack();
  await page.goto('/join/password');
  await expect(page.getByLabel('First name')).toBeVisible();
});

test('a member who left halfway continues there, and next time goes straight to the start page', async ({ page }) => {
  // Older iPhones can't tell whether there is a page to go back to.
  await page.addInitScript("Object.defineProperty(window, 'navigation', { value: undefined })");
  await page.goto('/applogin');
  await signIn(page, 'unfinished');
  await expect(page.getByText('Oops. It looks like you did not finish signing-up last time')).toBeVisible();
  // The sign-up goes on at the income, the first question that this member hasn't answered.
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();
  // They may look around first.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
  await page.getByRole('link', { name: 'Finish signing up' }).click();
  await finish(page);
  await expect(start(page)).toBeVisible();

  // The second sign-in has to lead to the start page without the notice about an unfinished
  // sign-up, which shows that the answers were kept with the account.
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await signIn(page, 'unfinished');
  await expect(start(page)).toBeVisible();
});

/** Signs in as a member who stopped at the SSN, and enters it. */
async function enterSsn(page: Page, ssn: string): Promise<void> {
  // The last digits choose the bureau's reaction: with 4320 the sign-up simply goes on, 4321
  // brings questions, 4322 a passcode, and 4323 too little history. The notice has to be visible
  // before the next address is opened, because leaving earlier could interrupt the sign-in.
  await page.goto('/applogin');
  await signIn(page, 'unfinished');
  await expect(page.getByText('Oops. It looks like')).toBeVisible();
  await page.goto('/join/ssn');
  await page.getByLabel('Social Security number').fill(ssn);
  await agree(page);
  await go(page);
}

test('the credit bureau asks for a passcode', async ({ page, sample }) => {
  await enterSsn(page, '987-65-4322');
  await expect(page.getByText('would like to confirm you have access to')).toBeVisible();
  await expect(page.getByRole('radio')).toHaveCount(2);
  // Continuing without a choice has to show a message and stay here, so that one of the two ways
  // can still be picked.
  await go(page);
  await expect(page.getByRole('alert').getByText('Please select an answer.')).toBeVisible();
  await page.getByLabel('Text Message').check();
  await go(page);
  await expect(page.getByRole('textbox').first()).toBeFocused();
  // The passcode has five digits, so four of them with "Continue" are refused. Four presses of
  // Backspace then empty the fields, and the fifth digit of the right code sends it without a
  // click.
  await page.keyboard.type('1234');
  await go(page);
  await expect(page.getByText('Please enter the correct passcode.')).toBeVisible();
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('24680');
  await expect(page.getByLabel('Yearly income')).toBeVisible();
  const sent = (await sample.calls()).filter(({ name }) => name === 'join-ssn');
  // The pattern covers either end of the number, with or without its dash, so even a part of it in
  // readable form would fail.
  expect(JSON.stringify(sent)).not.toMatch(/987-?65|65-?4322/);
});

test('the credit bureau asks questions, one at a time', async ({ page }) => {
  await enterSsn(page, '987654321');
  await page.getByLabel('Juniper St').check();
  await go(page);
  // This answer is wrong, but the alert only comes after the last question. The questions then
  // start over, so the first one has to be answered again although it was right.
  await page.getByLabel('None of these').check();
  await go(page);
  await expect(page.getByRole('alert')).toContainText("don't match your credit report");
  await page.getByLabel('Juniper St').check();
  await go(page);
  await page.getByLabel('Northway Auto Finance').check();
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

test('with too little credit history there are two more questions, and a way on', async ({ page }) => {
  await enterSsn(page, '987654323');
  await expect(heading(page, 'More Info Needed!')).toBeVisible();
  await go(page);
  await expect(page.getByText('Please select one.')).toBeVisible();
  // A locator that matches two elements fails here, so the second question may only appear once
  // this one is answered. That is why the next "No" is looked up within its own group.
  await page.getByLabel('No', { exact: true }).check();
  await go(page);
  // One answer isn't enough: the second question has to be answered before the page lets anyone go
  // on.
  await expect(page.getByText('Please select one.')).toBeVisible();
  await page
    .getByRole('group', { name: /7 years/ })
    .getByLabel('No')
    .check();
  await go(page);
  await expect(page.getByText('we recommend applying for a secured credit card')).toBeVisible();
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

test('people who have used credit, but have no credit history, can correct their SSN', async ({ page }) => {
  await enterSsn(page, '987654323');
  // The same SSN as in the test above, but "Yes" leads to a link back to the number. The corrected
  // one, ending in 4320, is accepted without questions.
  await page.getByLabel('Yes').check();
  await go(page);
  await page.getByRole('link', { name: 'enter your Social Security number again' }).click();
  await page.getByLabel('Social Security number').fill('987654320');
  await agree(page);
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

// Makes one test for each row. The four digits complete the number, so "4324" becomes 987654324,
// and the words are what the member should read at the end.
for (const [ssn, words] of [
  ['4324', 'seems to be having trouble finding your correct credit report'],
  ['4325', 'TransUnion is unable to verify your information'],
  ['4326', 'in the last 7 days.'],
  ['4327', 'for another 30 days'],
  ['4328', 'has some difficulty returning your credit score'],
  ['4329', 'you do not have enough credit history to get a credit report'],
] as const)
  test(`the last step with an SSN that ends in ${ssn} says "${words}"`, async ({ page }) => {
    await enterSsn(page, `98765${ssn}`);
    // With these numbers the sign-up goes on as usual, and the bureau's result is only shown after
    // the last question.
    await finish(page);
    await expect(page.getByText(words)).toBeVisible();
  });

/** Enters all details by which the bureau looks for somebody. */
async function enterAgain(page: Page): Promise<void> {
  // Filling replaces what a field already holds. The apartment isn't in the list, so what a test
  // has typed there stays.
  for (const [label, text] of [
    ['First name', 'Uma'],
    ['Last name', 'Reyes'],
    ['Birthday', '04/12/1988'],
    ['Social Security number', '987654324'],
    ['Street address', '12 Elm St'],
    ['City', 'Albany'],
    ['State', 'NY'],
    ['Zip code', '12208'],
  ] as const)
    await page.getByLabel(label).fill(text);
  await go(page);
}

/**
 * Gives the right answer to both questions. It expects the first one to be on screen, and leaves
 * the next page to the caller.
 */
async function answerBureau(page: Page): Promise<void> {
  await page.getByLabel('Juniper St').check();
  await go(page);
  await page.getByLabel('Northway Auto Finance').check();
  await go(page);
}

test('only the bureau’s answer says that there is still no report, not an unusual apartment number', async ({
  page,
}) => {
  await enterSsn(page, '987654324');
  await finish(page);
  // This has to be typed before the helper sends the form. The page itself refuses it, so there is
  // no answer from the bureau yet and the notice about a missing report must stay away.
  await page.getByLabel('Apartment').fill('No. 4 rear');
  await enterAgain(page);
  await expect(page.getByText('Please enter a valid apartment number.')).toBeVisible();
  // A check for hidden text passes at once when the text isn't there, so it only means something
  // after the message above has appeared.
  await expect(page.getByText("We still can't find your report.")).toBeHidden();
  await page.getByRole('button', { name: 'click here' }).click();
  await answerBureau(page);
  // The questions about income were answered before, so the right answers to the bureau lead
  // straight to the start page.
  await expect(start(page)).toBeVisible();
});

test('without a credit history, everything that needs no report is open', async ({ page }) => {
  await enterSsn(page, '987654329');
  await finish(page);
  await page.getByRole('button', { name: 'Back to Quillfin' }).click();
  for (const name of ['Spending', 'Budget', 'Goals']) {
    // The button has already opened "Spending", so only the other two are opened by address, such
    // as `/budget`.
    if (name !== 'Spending') await page.goto(`/${name.toLowerCase()}`);
    await expect(heading(page, name)).toBeVisible();
  }
  await page.goto('/credit-analysis');
  await expect(page.getByRole('main')).toContainText('You can ask again from');
  // What they are offered is for people without a history.
  await page.goto('/marketplace/cards-for-me');
  await expect(page.getByRole('heading', { name: 'Secured Cards' })).toBeVisible();
  await page.goto('/personal-loans');
  await expect(page.getByRole('main')).toContainText('No Credit History');
});

test('after five wrong answers to the bureau, there are five new ones a week later', async ({ page, sample }) => {
  // One round is two wrong answers, which count as one failed attempt. Each round expects the
  // first question to be back on screen.
  const answerWrong = async (times: number): Promise<void> => {
    for (let i = 0; i < times; i++) {
      await page.getByLabel('Harbor Way').check();
      await go(page);
      await page.getByLabel('None of these').check();
      await go(page);
    }
  };
  const notice = page.getByText('too many times in the last 7 days.');
  await enterSsn(page, '987654321');
  // Four failed attempts leave one more, so the first question has to be there again instead of
  // the notice.
  await answerWrong(4);
  await expect(page.getByLabel('Harbor Way')).toBeVisible();
  await sample.later({ days: 7 });
  // The first four no longer count.
  await answerWrong(5);
  await expect(notice).toBeVisible();
  await sample.later({ days: 6 });
  // After six days the notice still stands, and opening a later step by its address must not get
  // around it.
  await page.goto('/join/income');
  await expect(notice).toBeVisible();

  await sample.later({ days: 1 });
  await page.reload();
  await page.getByLabel('Social Security number').fill('987654321');
  await agree(page);
  await go(page);
  // With the seventh day the count starts anew. Four more failures are allowed, and the fifth
  // attempt, with the right answers, still succeeds.
  await answerWrong(4);
  await page.getByLabel('Juniper St').check();
  await go(page);
  await page.getByLabel('Northway Auto Finance').check();
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

/** The newest mail to the person who signs up. Members in the browsers of earlier tests get theirs, too. */
async function newestMail(baseURL?: string): Promise<Message | undefined> {
  // Node's `fetch` needs a full address, unlike `page.goto`, so the base is passed in. The first
  // match is taken, which makes it the newest only as long as the outbox lists new mail first.
  // Without a match the result is undefined.
  const outbox = (await (await fetch(`${baseURL}/__sample/outbox`)).json()) as Message[];
  return outbox.find(({ to }) => to === 'unfinished@quill.test');
}

// The first column names the test and also selects the branch below. The last one holds the words
// before the number of days, which differ between the two notices.
for (const [what, ssn, waits] of [
  ['can’t find', '987654327', 'for another'],
  ['knows too little about', '987654329', 'you can ask again in'],
] as const)
  test(`people whom the bureau ${what} can try again a month later, and are told so`, async ({
    page,
    sample,
    baseURL,
  }) => {
    await enterSsn(page, ssn);
    await finish(page);
    await expect(page.getByText(`${waits} 30 days`)).toBeVisible();
    // One day before the end, the notice has to count down from 30 days to "1 day", in the
    // singular.
    await sample.later({ days: 29 });
    await page.reload();
    await expect(page.getByText(`${waits} 1 day`)).toBeVisible();

    // This completes the 30 days, and only then is the mail looked up, whose link leads back into
    // the sign-up.
    await sample.later({ days: 1 });
    const mail = await newestMail(baseURL);
    await page.goto(mail?.link ?? '');
    if (what === 'can’t find') {
      // One of their details may be mistyped.
      await enterAgain(page);
      await answerBureau(page);
    } else {
      // The bureau did find these people, so they only enter their SSN again and none of their
      // other details.
      await page.getByLabel('Social Security number').fill(ssn);
      await agree(page);
      await go(page);
    }
    // They have answered the other questions before.
    await expect(start(page)).toBeVisible();
  });

test('a score that the bureau couldn’t send is there the next day, and a mail says so', async ({
  page,
  sample,
  baseURL,
}) => {
  await enterSsn(page, '987654328');
  await finish(page);
  await expect(page.getByText("we'll keep checking and let you know")).toBeVisible();
  await sample.later({ days: 1 });
  const mail = await newestMail(baseURL);
  // The link has to open the report itself, without another question on the way.
  await page.goto(mail?.link ?? '');
  await expect(heading(page, 'Credit Report')).toBeVisible();
});

test('an account is locked until its day', async ({ page, sample }) => {
  await page.goto('/applogin');
  await signIn(page, 'locked');
  await expect(page.getByText('this account is locked for 30 days')).toBeVisible();
  // The lock ends with the thirtieth day, so a sign-in after exactly 30 days has to work.
  await sample.later({ days: 30 });
  await page.goto('/applogin');
  await signIn(page, 'locked');
  await expect(start(page)).toBeVisible();
});

test("a number that doesn't receive our texts has to send START first", async ({ page, sample }) => {
  // The page's timers have to be replaced before it loads, or the later jumps in time wouldn't
  // reach them.
  await page.clock.install();
  await page.goto('/applogin');
  await signIn(page, 'unfinished');
  await expect(page.getByText('Oops. It looks like')).toBeVisible();
  await page.goto('/join/phone');
  await page.getByLabel('Cell phone number').fill('2125550150');
  await go(page);
  await expect(page.getByText('(212) 555-0150 has unsubscribed from receiving')).toBeVisible();

  const proceed = page.getByRole('button', { name: 'Proceed - I just texted START' });
  // The page checks again ten seconds after the last answer.
  const wait = (shown: Locator) =>
    expect(async () => {
      // The jump is repeated, because the page may only set its timer after an answer has come in,
      // and an earlier jump would miss it. Each try then waits at most one real second for the
      // result.
      await page.clock.fastForward(10_000);
      await expect(shown).toBeVisible({ timeout: 1_000 });
    }).toPass();
  await proceed.click();
  await wait(page.getByText('Oops, we did not get anything from (212) 555-0150'));
  // This is checked once, without retrying: by the time the notice appears, there must have been
  // exactly three calls, however often the clock was moved.
  expect((await sample.calls()).filter(({ name }) => name === 'phone_send_verify_code')).toHaveLength(3);
  // Until this call, "Proceed" ends in the notice. After it, the same button leads to the fields
  // for the code.
  await sample.start({ phone: '2125550150' });
  await proceed.click();
  await wait(page.getByRole('group', { name: 'Code' }));
  await code(page, '135790');
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

/** From the form for a new account to the first question after it. */
async function createAccount(page: Page, email: string): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await agree(page);
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await code(page, '246810');
  await page.getByLabel('Password', { exact: true }).fill('Brand-New7');
  await page.getByLabel('Confirm password').fill('Brand-New7');
  await go(page);
}

test('a quick sign-up leads back to the page that needed it', async ({ page }) => {
  await page.goto('/profile/miriam-castellan-5314i');
  await page.getByRole('button', { name: 'Write Review' }).click();
  await createAccount(page, 'leaf@quill.test');
  // Declining the full account leads back to the profile. The same button as before now opens the
  // form for a review instead of the sign-up.
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await page.getByRole('button', { name: 'Write Review' }).click();
  await expect(page.getByRole('dialog').getByLabel('What should others know?')).toBeVisible();
});

test('a member of a light account adds their name to what they have posted before', async ({ page, sample }) => {
  // The encoded address stands for `/settings/main`, which is where the member should arrive at
  // the end.
  await page.goto('/applogin?tab=light&content_type=review&key=r1&nt_redirect_to=%2Fsettings%2Fmain');
  await createAccount(page, 'leaf@quill.test');
  await expect(heading(page, 'Interested in a free upgrade to a full Quillfin account?')).toBeVisible();
  // The account exists by now, so a reload has to bring back this question, not the form for a new
  // account.
  await page.reload();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(heading(page, 'Your review is live!')).toBeVisible();
  await page.getByLabel('First name').fill('Lea');
  await page.getByLabel('Last name').fill('Fox');
  // Three names take three paths: this one has a space and is refused for its form, the next is
  // well formed but taken, and the last is accepted.
  await page.getByLabel('Username').fill('lea fox');
  await go(page);
  await expect(page.getByText('Username can only contain letters, numbers, underscores, and periods')).toBeVisible();
  await page.getByLabel('Username').fill('Maya.Torres');
  await go(page);
  await expect(page.getByText('Somebody else has this name')).toBeVisible();
  await page.getByLabel('Username').fill('lea.fox');
  await go(page);
  // A phone needs a moment to load a large picture.
  await page.evaluate(`(() => {
    const read = createImageBitmap;
    window.createImageBitmap = async (file) => (await new Promise((done) => setTimeout(done, 500)), read(file));
  })()`);
  await page.getByLabel('Choose a picture').setInputFiles('docs/sign-in.png');
  // The picture takes at least half a second to read, so this click can come before it is ready,
  // and the step still has to be completed.
  await go(page);
  await expect(heading(page, 'Settings')).toBeVisible();
  const sent = (await sample.calls()).find(({ name }) => name === 'join-light');
  // This fails if there was no such call at all, so the check for a missing `did` below always
  // looks at a real one.
  expect(sent?.data).toMatchObject({ full: false });
  expect(sent?.data).not.toHaveProperty('did');
});

test('the sign-in can lead to a captcha, to the code for an unconfirmed address, or to a notice', async ({ page }) => {
  await page.goto('/applogin');
  // These members each arrive somewhere else, so the sign-in here doesn't wait for a particular
  // page.
  await signInTo(page, 'captcha');
  await solveCaptcha(page); // The captcha disappears once it is solved.
  await declineQuickLogin(page);
  await expect(start(page)).toBeVisible();
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();

  await signInTo(page, 'newmail');
  await expect(page.getByText('that we just sent to newmail@quill.test')).toBeVisible();
  await code(page, '246810');
  await expect(page.getByLabel('First name')).toBeVisible();
  // The address is confirmed now, so even the first address of the sign-up leads to the name, not
  // to a new account.
  await page.goto('/join');
  await expect(page.getByLabel('First name')).toBeVisible();
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();

  await signInTo(page, 'sanctions');
  const notice = page.getByText('your data has matched a record on the sanctions list');
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'Back to Quillfin' }).click();
  await page.getByRole('link', { name: 'Finish signing up' }).click();
  await expect(notice).toBeVisible();
  // Neither an earlier nor a later step may be reached by its address while the notice applies.
  for (const step of ['addtld', 'income', 'phone', 'name']) {
    await page.goto(`/join/${step}`);
    await expect(notice).toBeVisible();
  }
});

test('a typed address skips no question, and after a correction the sign-up goes on where it was', async ({ page }) => {
  await enterSsn(page, '987-65-4321');
  const question = page.getByLabel('Juniper St');
  await expect(question).toBeVisible();
  // The bureau's questions are still open, so the address of each later step has to lead back to
  // them.
  for (const step of ['income', 'ccu', 'addtld']) {
    await page.goto(`/join/${step}`);
    await expect(question).toBeVisible();
  }
  // An earlier step may be opened and corrected. The sign-up then returns to the unanswered
  // questions instead of going through the steps between.
  await page.goto('/join/address');
  await page.getByLabel('Street address').fill('14 Elm St');
  await page.getByLabel('City').fill('Albany');
  await page.getByLabel('State').fill('ny');
  await page.getByLabel('Zip code').fill('12207');
  await go(page);
  await question.check();
  await go(page);
  await page.getByLabel('Northway Auto Finance').check();
  await go(page);
  await expect(page.getByLabel('Yearly income')).toBeVisible();

  // The bureau only checks another SSN again.
  await page.goto('/join/ssn');
  await page.getByLabel('Social Security number').fill('987-65-4321');
  await agree(page);
  await go(page);
  // The number is the one already checked, so the sign-up goes on at the income without asking the
  // bureau's questions a second time.
  await expect(page.getByLabel('Yearly income')).toBeVisible();
});

test('a new account never begins in the session of the old one', async ({ signedIn: page, sample }) => {
  await page.goto('/applogin');
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await heading(page, 'Join Quillfin').waitFor(); // Before this, the address would be typed into the previous form.
  await page.getByLabel('Email').fill('second@quill.test');
  await agree(page);
  // Two clicks with two tries each use up the four failures, so the third click is the first whose
  // logout succeeds.
  await sample.faults([{ name: 'logout_me_out', times: 4, status: 500 }]); // Each call is tried twice.
  const names = async () => (await sample.calls()).map(({ name }) => name);
  // Closing the dialog makes the button available for the next attempt. No call to `signup` may
  // have been made while the old session couldn't be ended.
  const refused = async () => {
    await page.getByRole('button', { name: 'Sign Up' }).click();
    await expect(page.getByRole('dialog')).toContainText('our engineers are working to resolve a server issue');
    await page.getByRole('dialog').getByRole('button').first().click();
    expect(await names()).not.toContain('signup');
  };
  await refused();
  await refused(); // By now, this device has forgotten the member.
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(heading(page, 'Check your email')).toBeVisible();
  // Only calls to log out or sign up are kept. The last two have to come in this order, so the old
  // session ends before the new account is made.
  expect((await names()).filter((name) => /^(logout|signup)/.test(name)).slice(-2)).toEqual([
    'logout_me_out',
    'signup',
  ]);
});
