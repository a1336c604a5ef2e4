/*
 * Checks what surrounds the pages: sessions that end, the history behind the back button, drafts
 * in dialogs, pulling to refresh, and the older application in its iframe. Most tests bring about
 * a rare moment by moving the browser's clock, by setting the session's length or faults through
 * the sample fixture, or by holding a request back. Those preparations have to come before the
 * step that meets them. Many tests then check the address as well as what is visible, since the
 * two can disagree. The gesture for pulling is built at the end of the file.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, signInForm, test } from './sample.ts';

const minute = 60_000;
const bar = (page: Page) => page.getByRole('navigation', { name: 'Main' });
const dialog = (page: Page) => page.getByRole('dialog');

/**
 * A page of the older application. Two tests open it for the dialog about the card.
 */
const card_savings = '/alerts/10427-CreditCardSavings-t10427-1/card-savings/0_305';

/** The frame in which the older application runs. */
const older = (page: Page) => page.frameLocator('iframe');

/** Signs in without staying signed in, because only such a session can end. */
async function signInForNow(page: Page): Promise<void> {
  // The clock is replaced before the first page loads, so that the app's timers run on it from the
  // start and can be moved ahead.
  await page.clock.install();
  await page.goto('/join/login');
  // The box has to be cleared before signIn sends the form.
  await page.getByLabel('Stay signed in').uncheck();
  await signIn(page);
  await expect(bar(page)).toBeVisible();
}

test('a session that is about to end says so, and can be extended any number of times', async ({ page, sample }) => {
  await signInForNow(page);
  // The session gets its length after the sign-in, so the count starts from a known moment.
  await sample.session({ expiresIn: 20 * minute, canExtend: true });
  await page.goto('/settings'); // This page makes no calls of its own. Each answered call would postpone the end of the session.
  await expect(bar(page)).toBeVisible();
  // Of the 20 minutes 4.5 are left, which is inside the last five, when a session that can be
  // extended gives its warning.
  await page.clock.fastForward(15.5 * minute);
  await expect(dialog(page)).toContainText('For security purposes, your session will expire in 5 minutes.');

  const extend = page.getByRole('button', { name: 'Extend Session' });
  const toast = page.getByText('Something went wrong. Please try again.');
  // The request can fail in two ways: an answer that reports an error, or the status 400. Both
  // must show the same message and leave the button usable.
  for (const refused of [{ answer: { error: true } }, { status: 400 }]) {
    await sample.faults([{ name: 'session_extend', ...refused }]);
    await extend.click();
    await expect(toast).toBeVisible();
    // Unlike fastForward, runFor fires all timers on the way, including those that are set by
    // others. Six seconds are enough for the message to leave, so the next turn can't mistake it
    // for a new one.
    await page.clock.runFor(6000);
    await expect(toast).toBeHidden();
  }
  // No fault is set any more, so this attempt succeeds. The second warning, again 15.5 minutes
  // later, shows that the session has got its full length back.
  await extend.click();
  await expect(dialog(page)).toBeHidden();
  await page.clock.fastForward(15.5 * minute);
  await expect(extend).toBeVisible();
});

test('a session that cannot be extended warns two minutes before, and then shows the homepage', async ({
  page,
  sample,
}) => {
  await signInForNow(page);
  await sample.session({ expiresIn: 10 * minute, canExtend: false });
  await page.goto('/settings');
  await expect(bar(page)).toBeVisible();
  // Of the 10 minutes 1.5 are left. A session that can't be extended warns in its last two
  // minutes, and offers no button for more time.
  await page.clock.fastForward(8.5 * minute);
  await expect(dialog(page)).toContainText('your session will expire in 2 minutes');
  await expect(page.getByRole('button', { name: 'Extend Session' })).toBeHidden();
  // Even if the homepage's scripts are slow, nobody can read the page that was open.
  const homepage = Promise.withResolvers<undefined>();
  // Scripts are held back until the promise is resolved below, which keeps the homepage from
  // starting while the test looks at the screen.
  await page.route('**/*.js', async (route) => {
    await homepage.promise;
    await route.continue();
  });
  // Together with the 8.5 minutes above this makes 10.5, so the session is over.
  await page.clock.fastForward(2 * minute);
  // Either of the two may cover the page by now. If both are there, first() picks one, because the
  // assertion accepts a single element.
  await expect(page.locator('#app-splash').or(signInForm(page)).first()).toBeVisible();
  homepage.resolve(undefined);
  await expect(page).toHaveURL(/\/homepage\?session_expire=1/);
  await expect(dialog(page)).toBeHidden();
  await expect(bar(page)).toBeHidden();
  // Opening a page of the member after the end must lead to the sign-in.
  await page.goto('/settings/main');
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
});

test('a session that ends while the member types in a list is continued there', async ({ page, sample }) => {
  await signInForNow(page);
  await sample.session({ expiresIn: 10 * minute });
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).first().click();
  const amount = dialog(page).getByLabel('Amount');
  await amount.fill('12.5');
  // A call that is answered late would postpone the end of the session, so all of them have to be
  // finished before it is set to zero.
  await page.waitForLoadState('networkidle');
  await sample.session({ expiresIn: 0 });
  // The app believes in ten minutes, so eleven take it past the end.
  await page.clock.fastForward(11 * minute);
  await expect(page.getByText('Your session has ended')).toBeVisible();
  // Gives the session time again, since the next sign-in would otherwise run into the zero set
  // above.
  await sample.session({ expiresIn: 10 * minute });
  await signIn(page);
  await expect(page).toHaveURL('/transactions');
  // The dialog and its amount have outlived the sign-in, now formatted as money.
  await expect(amount).toHaveValue('$12.50');
});

test('a session lasts as long as any tab is in use, and its end is noticed after the computer has slept', async ({
  page,
  context,
  sample,
}) => {
  // A page follows the sample's clock while that is moved, so a tab that opens later would have another time.
  await sample.reset({ anew: true });
  await page.addInitScript("sessionStorage.setItem('shell', 'web')");
  await signInForNow(page);
  await sample.session({ expiresIn: 20 * minute, canExtend: true });
  await page.goto('/settings');
  await expect(bar(page)).toBeVisible();
  // Listening starts before the window is opened, so that the event can't be missed.
  const opened = context.waitForEvent('page');
  // The void keeps the new window from being the result, which evaluate would try to send back.
  await page.evaluate("void open('/goals')");
  const other = await opened;
  // Three rounds of 12 minutes make 36, well past the 20 of the session. The first tab is never
  // touched, so it is the visits in the other one that keep the session alive. The name of a
  // heading in lower case is also its path.
  for (const heading of ['Goals', 'Budget', 'Goals']) {
    await other.goto(`/${heading.toLowerCase()}`);
    await expect(other.getByRole('heading', { name: heading, level: 1 })).toBeVisible();
    await page.clock.fastForward(12 * minute);
  }
  await expect(page).toHaveURL('/settings');
  await expect(dialog(page)).toHaveCount(0);
  // The last visit is now 12 + 4 = 16 minutes ago, which leaves four and brings the warning.
  await page.clock.fastForward(4 * minute);
  await expect(dialog(page)).toContainText('your session will expire');
  await other.goto('/budget');
  await expect(other.getByRole('heading', { name: 'Budget', level: 1 })).toBeVisible();
  // The visit in the other tab has prolonged the session. This tab must find that out within a few
  // seconds and take its warning back.
  await page.clock.runFor(6_000);
  await expect(dialog(page)).toHaveCount(0);

  const now = await page.evaluate<number>('Date.now()');
  // Only the time of day jumps, and no timer fires for the hour in between, as on a computer that
  // slept. The six seconds after it let the app compare the clock with the end of the session.
  await page.clock.setSystemTime(now + 60 * minute);
  await page.clock.runFor(6_000);
  await expect(page).toHaveURL(/homepage/);
});

test('a dialog that is opened while its page loads other data stays open with what was typed in it', async ({
  signedIn: page,
}) => {
  // Gives the history an entry before the budget, which the last step goes back to.
  await page.goto('/goals');
  await page.goto('/budget');
  await expect(page.getByRole('button', { name: 'Previous month' })).toBeVisible();
  const typed = Promise.withResolvers<undefined>();
  // The data of the other month waits until the test has typed, so the dialog is certain to be
  // open when it arrives.
  await page.route(/budget\/month/, async (route) => {
    await typed.promise;
    await route.continue();
  });
  // The wait is set up before the click and awaited after it. The dialog is therefore opened while
  // the month is still loading.
  const request = page.waitForRequest(/budget\/month/);
  await page.getByRole('button', { name: 'Previous month' }).click();
  await request;
  await page.getByRole('button', { name: 'Add Category' }).first().click();
  const name = dialog(page).getByLabel('Category name');
  await name.pressSequentially('Cats');
  // The address stays as it was until the data is there. This proves that the name was typed
  // before the change of month, not after it.
  await expect(page).toHaveURL('/budget');
  typed.resolve(undefined);
  await expect(page).toHaveURL(/\/budget\?month=/);
  await expect(name).toHaveValue('Cats');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page).toHaveURL(/\/budget\?month=/);
  // One step back leads to the goals, so neither the other month nor the dialog may have left an
  // entry of its own.
  await page.goBack();
  await expect(page).toHaveURL('/goals');
});

test('what was typed while another page was loading is only lost if the member agrees', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/budget');
  const add = page.getByRole('button', { name: 'Add Category' }).first();
  await expect(add).toBeVisible();
  // Delays up to 20 calls of any name by 1.5 seconds. That leaves time to open the dialog and type
  // before the next page is ready.
  await sample.faults([{ name: '*', delay: 1_500, times: 20 }]);
  await page.getByRole('link', { name: 'Credit report' }).click();
  await add.click();
  const name = dialog(page).getByLabel('Category name');
  await name.pressSequentially('Cats');
  // The question appears when the loaded page wants to take over. Keeping the draft must also keep
  // the address, and only the later Discard gives the text up.
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await expect(name).toHaveValue('Cats');
  await expect(page).toHaveURL('/budget');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(dialog(page)).toHaveCount(0);
});

test('after a reload with an open dialog, one press of the back button leads to the page before', async ({
  signedIn: page,
}) => {
  await page.getByRole('link', { name: 'Budget' }).click();
  await page.getByRole('button', { name: 'Add Category' }).first().click();
  await expect(dialog(page)).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Budget' })).toBeVisible();
  // The open dialog must not cost a press of its own after the reload: a single step back goes
  // past it and the budget to the dashboard.
  await page.goBack();
  await expect(page).toHaveURL('/dashboard');
});

test('pulling down at the top loads new data, and keeps the address', async ({ browser, baseURL, sample }) => {
  // The page is made by hand, because a pull needs touch and the size of a phone. The test
  // therefore signs in itself and closes the page at the end.
  const page = await browser.newPage({ baseURL, hasTouch: true, viewport: { width: 390, height: 844 } });
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings/main?from=here#top');
  await expect(page.getByText('member@quill.test')).toBeVisible();
  // The next profile has another address for mail, so that a refresh can be seen on the page.
  await sample.faults([
    { name: 'get-profile', answer: { firstName: 'Maia', lastName: 'Torres', email: 'new@quill.test' } },
  ]);
  // Pulling works once the bars around the page have loaded.
  await expect(page.locator('pull-to-refresh')).toBeAttached();
  // A pull of 60 pixels is too short and must change nothing. The one of 200 below does load the
  // new profile.
  await pull(page, 60);
  await expect(page.getByText('member@quill.test')).toBeVisible();
  await pull(page, 200);
  await expect(page.getByText('new@quill.test')).toBeVisible();
  const { searchParams, hash } = new URL(page.url());
  expect([searchParams.get('from'), hash]).toEqual(['here', '#top']);
  await page.close();
});

test('a pull brings new data, but keeps what was typed, and scrolling back up in a text is no pull', async ({
  browser,
  baseURL,
}) => {
  const page = await browser.newPage({ baseURL, hasTouch: true, viewport: { width: 390, height: 844 } });
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings/feedback');
  await page.getByRole('button', { name: 'Complaint' }).click();
  const text = page.getByRole('main').locator('textarea');
  // Forty lines are more than the box can show, so the text has a scroll position of its own.
  const words = 'Nobody answers.\n'.repeat(40);
  await text.fill(words);
  const indicator = page.locator('pull-to-refresh');
  await expect(indicator).toBeAttached();
  // The page is put at its top, so that only the scrolled text can be the reason why the first
  // gesture isn't a pull.
  await page.evaluate("document.getElementById('scroller').scrollTop = 0");
  const { y = 0 } = (await text.boundingBox()) ?? {};
  // Passing the box's own y makes the finger land inside the text. The check runs while the finger
  // is still down, as the class would be gone afterwards.
  await pull(page, 200, y, () => expect(indicator).not.toHaveClass(/held/));
  // With the text at its top too, there is nothing left to scroll, and the same gesture counts as
  // a pull.
  await text.evaluate((box) => (box.scrollTop = 0));
  // The call is recognized by the body of its request. The wait begins before the gesture, or a
  // quick answer could slip by.
  const renewed = page.waitForResponse((response) => /get-profile/.test(response.request().postData() ?? ''));
  await pull(page, 200, y, () => expect(indicator).toHaveClass(/held/));
  await renewed;
  await expect(indicator).not.toHaveClass(/held/);
  await expect(text).toHaveValue(words);
  await page.close();
});

test('dragging a card down is no pull', async ({ browser, baseURL }) => {
  const page = await browser.newPage({ baseURL, hasTouch: true, viewport: { width: 390, height: 844 } });
  await page.goto('/');
  await signIn(page);
  const handle = page.getByRole('button', { name: 'Options for Credit score' });
  const indicator = page.locator('pull-to-refresh');
  await expect(indicator).toBeAttached();
  const { x = 0, y = 0 } = (await handle.boundingBox()) ?? {};
  // The gesture adds 5 to the start, so the finger lands 20 pixels to the right of and below the
  // handle's corner. It then moves 400 pixels, twice as far as the pull that refreshes a page
  // elsewhere.
  await pull(page, 400, y + 15, () => expect(indicator).not.toHaveClass(/held/), x + 20);
  await page.close();
});

test('a failure is shown once, the back button closes it, and our support gets what it needs', async ({
  signedIn: page,
}) => {
  await page.goto('/settings');
  await page.goto('/credit-score-changes');
  await expect(older(page).getByRole('heading', { name: 'What Changed' })).toBeVisible();
  await page
    .frames()[1]
    ?.evaluate("parent.postMessage({ type: 'event', event: '$app:error', data: { type: 'Older Error' } }, '*')");
  await expect(dialog(page)).toContainText("Sorry, it's not you. It's us.");
  await expect(dialog(page)).toContainText('mention: Older Error');
  // No mail app opens in the test, so it reads the address of the draft instead.
  const draft = page.evaluate<string>(
    'new Promise((mail) => (HTMLAnchorElement.prototype.click = function () { mail(this.href) }))',
  );
  // The promise above is left open on purpose: it is settled by the click of the link that this
  // button sets off.
  await page.getByRole('button', { name: 'email us' }).click();
  expect(decodeURIComponent(await draft)).toMatch(/^mailto:.*Support ID: .*Error Code: Older Error/s);

  // The first step back closes the dialog without changing the address, and the second leaves the
  // page.
  await page.goBack();
  await expect(dialog(page)).toBeHidden();
  await expect(page).toHaveURL('/credit-score-changes');
  await page.goBack();
  await expect(page).toHaveURL('/settings');
});

test('a page of the older application works like the others: address, links, way back, overlays', async ({
  signedIn: page,
}) => {
  const frame = older(page);
  // The frame's own Back button must return to this page later on.
  await page.goto('/settings/main');
  await page.goto(card_savings);
  await expect(frame.getByText('How Much You Save')).toBeVisible();
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeHidden();

  // The phone's back button first closes whatever is open over the page.
  await frame.getByRole('button', { name: 'Edit your card' }).click();
  await expect(frame.getByRole('dialog')).toBeVisible();
  // The dialog lives inside the frame, yet the browser's back button has to close it before it may
  // change the address.
  await page.goBack();
  await expect(frame.getByRole('dialog')).toBeHidden();
  await expect(page).toHaveURL(card_savings);

  await frame.getByRole('link', { name: 'Harvest Table Card' }).click();
  await expect(page).toHaveURL(/\/d\//);
  await expect(page.locator('iframe')).toBeHidden();
  await page.goBack();
  await expect(frame.getByText('How Much You Save')).toBeVisible();

  // The same message from another window is ignored.
  await page.evaluate("postMessage({ type: 'event', event: '$page:navigate', data: { url: '/settings' } }, '*')");
  // If the posted message had been obeyed, the app would have gone to /settings. Coming back to
  // /settings/main shows that it wasn't.
  await frame.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/settings/main');

  await page.goto('/credit-score-changes');
  // A link inside the frame has to change the address of the whole app, with the part after the #
  // as well.
  await frame.getByRole('link', { name: 'Your Privacy Choices' }).click();
  await expect(page).toHaveURL('/settings/private-info#privacy-choice');

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
  // After logging out the frame must be gone, not merely hidden, since it would still hold the
  // member's page.
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('a page of the older application says when it has no data, and opens again after its session ended', async ({
  signedIn: page,
  sample,
}) => {
  const frame = older(page);
  // The failures have to last for both visits below and be used up when Retry is pressed, so that
  // the last attempt gets real data.
  await sample.faults([{ name: 'get-score-changes', times: 4, status: 500 }]);
  await page.getByRole('button', { name: 'Recent Changes' }).click();
  await frame.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/dashboard');
  await page.getByRole('button', { name: 'Recent Changes' }).click();
  await frame.getByRole('button', { name: 'Retry' }).click();
  await expect(frame.getByRole('heading', { name: 'What Changed' })).toBeVisible();

  // The status 401 stands for a session that has ended. Unlike the 500 above it leads to the
  // sign-in, and from there back to the same page.
  await sample.faults([{ name: 'get-score-changes', status: 401 }]);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
  await expect(page.locator('iframe')).toBeHidden();
  await signIn(page);
  await expect(page).toHaveURL('/credit-score-changes');
  await expect(frame.getByRole('heading', { name: 'What Changed' })).toBeVisible();
});

test('a page of the older application that cannot start says so, and can be tried again', async ({
  signedIn: page,
}) => {
  await page.route('**/legacy/', (route) => route.abort());
  await page.getByRole('button', { name: 'Recent Changes' }).click();
  await expect(page.getByRole('alert')).toContainText("This page couldn't be loaded");
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeHidden();
  // The block is lifted before Retry, so the second attempt can load the frame.
  await page.unroute('**/legacy/');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(older(page).getByRole('heading', { name: 'What Changed' })).toBeVisible();
});

test('a page of the older application that has not started after half a minute says so', async ({ signedIn: page }) => {
  // The clock is replaced before the frame is opened, because the wait of half a minute has to run
  // on it.
  await page.clock.install();
  // The handler neither answers nor refuses the request, so it stays pending, as with a server
  // that is silent.
  await page.route('**/legacy/', () => undefined);
  await page.getByRole('button', { name: 'Recent Changes' }).click();
  await expect(page.locator('iframe')).toBeVisible();
  // At 29 seconds the page must still be loading. One more makes 30, and the failure is shown.
  await page.clock.fastForward(29_000);
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  await page.clock.fastForward(1000);
  await expect(page.getByRole('alert')).toContainText("This page couldn't be loaded");
});

test('a dialog of the older application comes back after its session has ended, and can be saved', async ({
  signedIn: page,
  sample,
}) => {
  const frame = older(page);
  await page.goto(card_savings);
  await frame.getByRole('button', { name: 'Edit your card' }).click();
  await frame.getByLabel('Regular interest rate').fill('21.5');
  await frame.getByLabel('Groceries').fill('123');
  // With a frame, the browser may never report that it is idle.
  let asked = 0;
  // Returns how many calls have come in since it was last asked, and remembers the new total. With
  // 12 calls and no more after them, it gives 12 first and then 0.
  const newCalls = async (): Promise<number> => {
    const before = asked;
    asked = (await sample.calls()).length;
    return asked - before;
  };
  // Asks once a second until no call has been added. The total is kept between uses, so the second
  // wait counts on from the first.
  const idle = (): Promise<void> => expect.poll(newCalls, { intervals: [1000] }).toBe(0);
  // What the page still asks for would find out first.
  await idle();
  // Ended on the sample's side, the session is still good in the eyes of the page. Saving is what
  // finds out.
  await sample.session({ expiresIn: 0 });
  await frame.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
  // The frame asks once more whether there is a session. Nobody signs in faster than that.
  await idle();
  await signIn(page);
  // The frame has kept its dialog and the entered number during the sign-in, so it can be saved
  // below without typing it again.
  await expect(frame.getByLabel('Groceries')).toHaveValue('$123');

  await frame.getByRole('button', { name: 'Save' }).click();
  await expect(frame.getByRole('dialog')).toBeHidden();
  await expect(bar(page)).toBeHidden();
});

test('on the fifth start the dashboard asks once how the member likes the app', async ({ page }) => {
  // The script runs on each load of the page, so ??= sets the count only where none is stored and
  // leaves later changes by the app alone. With 4 starts stored, this one is the fifth.
  await page.addInitScript("localStorage['cy_review_prompt.object'] ??= JSON.stringify({ starts: 4 })");
  await page.goto('/');
  await signIn(page);
  await page.getByRole('button', { name: 'I like it' }).click();
  await expect(dialog(page)).toContainText('Would you mind leaving us a review on the Google Play?');
  // Going back to the question lets the same test try the other answer too.
  await page.getByRole('button', { name: 'edit' }).click();
  await page.getByRole('button', { name: 'Could be better' }).click();
  await page.getByRole('button', { name: 'Skip', exact: true }).click();
  await expect(dialog(page)).toBeHidden();
  // The stored version shows that the answer has been recorded.
  expect(await page.evaluate("localStorage['cy_review_prompt.object']")).toContain('"version":"5.2.0"');
});

test('a page that could not load offers a way back, until its data arrives', async ({ signedIn: page, sample }) => {
  // Just one call fails. The retry gets the real data, after which the page covers the bar again.
  await sample.faults([{ name: 'settings/GetPrivateInfo', status: 400 }]);
  await page.goto('/settings/private-info');
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible();
  await expect(bar(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
  await retry.click();
  await expect(retry).toBeHidden();
  await expect(bar(page)).toBeHidden();
});

/**
 * Drags one finger straight down by the given pixels, starting 5 below from. It speaks to the
 * browser's debugging protocol, because Playwright's touchscreen can only tap, and so it needs
 * Chromium.
 */
async function pull(page: Page, pixels: number, from = 200, check?: () => Promise<void>, x = 200): Promise<void> {
  const client = await page.context().newCDPSession(page);
  // Without a y, the list of points is empty, which is what the protocol expects when the last
  // finger is lifted.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x, y }] });
  await touch('touchStart', from + 5);
  // Moves in steps of 20 pixels as a finger would, instead of one jump. For 60 pixels these are
  // four events, at 0, 20, 40 and 60.
  for (let done = 0; done <= pixels; done += 20) await touch('touchMove', from + 5 + done);
  // Runs before the finger is lifted, so a caller can look at a state that exists only during the
  // gesture.
  await check?.();
  await touch('touchEnd');
}
