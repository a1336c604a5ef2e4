/*
 * Browser tests drive the credit report, the score analysis, the timeline of alerts and the score
 * simulator against a sample server. Some start from the signedIn page, while others take the
 * plain page and call signIn themselves, which lets them choose the member or prepare the server
 * first. The sample fixture steers that server: reset picks data variants, faults queues answers
 * for named calls, clock moves the time and calls lists what was received. A fault must be queued
 * before the click or navigation that triggers its call. Several tests reload the page after a
 * change, to show that it was stored and not just drawn.
 */
import { expect } from '@playwright/test';
import type { Message } from '../service/state.ts';
import { signIn, test } from './sample.ts';

test('the report shows everything that the bureau says about each account', async ({ signedIn: page }) => {
  await page.goto('/credit-report');
  const loan = page.getByRole('button', { name: 'Summit Personal Loan' });
  await loan.click();
  await expect(loan).toHaveAttribute('aria-expanded', 'true');
  // Playwright refuses a locator that matches several elements, so first() is needed in case the
  // same amount stands in more than one definition.
  await expect(page.getByRole('definition').filter({ hasText: '$126.00' }).first()).toBeVisible();
  await expect(page.getByRole('definition').filter({ hasText: '3 late' })).toBeVisible();
  // The pattern needs the year at the start of the row's name and the delay later in it, so a row
  // of another year or an on-time row can't satisfy the check.
  await expect(page.getByRole('row', { name: /^2026 .*30 days late/ })).toBeVisible();

  // Role names match on a part of the text. The locator therefore still finds this button after
  // its label has gained "Hide details", as long as the count stays in front of "Closed Accounts".
  const closed = page.getByRole('button', { name: '2 Closed Accounts' });
  await expect(page.getByText('Orchard Store Card')).toBeHidden();
  await closed.click();
  await expect(page.getByText('Orchard Store Card')).toBeVisible();
  await expect(closed).toContainText('Hide details');
  // Opening the closed accounts must leave the closed collection folded, because each group keeps
  // its own state.
  await expect(page.getByRole('button', { name: '1 Closed Collection' })).toContainText('Show details');

  await page.getByRole('button', { name: 'Harbor Bank' }).click();
  await expect(page.getByRole('region', { name: 'Inquiries' })).toContainText('We have linked this inquiry with the');
});

test('an address leads to its entry, even if the account is closed', async ({ signedIn: page }) => {
  await page.goto('/credit-report');
  // The address is loaded directly, not reached by a click, so the page has to find the entry,
  // unfold it and scroll to it from the path and the closed parameter alone.
  await page.goto('/credit-report/collection/t10427-11?closed=true');
  const entry = page.getByRole('button', { name: 'Pinecrest Collections' });
  await expect(entry).toHaveAttribute('aria-expanded', 'true');
  await expect(entry).toBeInViewport();
  // The entry is already open, so this click closes it. The address must then fall back to the
  // plain report, or a reload would open the entry again.
  await entry.click();
  await expect(page).toHaveURL(/credit-report$/);

  // No account has this id. The page has to explain that the entry is gone instead of showing the
  // report without a word.
  await page.goto('/credit-report/collection/paid-long-ago');
  await expect(page.getByText('permanently removed from your credit report')).toBeVisible();
});

test('nobody sees a report before the address is confirmed', async ({ page, sample }) => {
  await page.goto('/applogin');
  await signIn(page, 'unconfirmed');
  await page.goto('/credit-report');
  await expect(page.getByText('your credit report and personalized tips are ready!')).toBeVisible();
  // The name has to match exactly here: the confirmation page also has "Edit Email" and "Resend
  // Email", and a partial match would find those visible buttons.
  await expect(page.getByRole('button', { name: 'Email', exact: true })).toBeHidden();
  const check = page.getByRole('button', { name: "I've clicked on it" });
  // The first click comes before the confirmation and must be turned down. The same button is
  // clicked again after sample.confirm, so the page has to ask the server anew each time and can't
  // rely on its first answer.
  await check.click();
  await expect(page.getByText("Your email hasn't been confirmed yet.")).toBeVisible();
  await sample.confirm({ email: 'unconfirmed@quill.test' });
  await check.click();
  await expect(page.getByRole('heading', { name: 'Open Accounts' })).toBeVisible();
  await expect(page.getByText("Thanks! We've updated your info.")).toBeVisible();
});

test('the link in the mail confirms the address that it was sent to, even after a login', async ({
  page,
  browser,
  address,
}) => {
  // The steps up to Cancel try three addresses that must not be accepted as they are: the current
  // one, one that belongs to another member and one with a misspelt domain. The address on file
  // stays the same, so the mail that is sent afterwards goes to the original one.
  await page.goto('/applogin');
  await signIn(page, 'unconfirmed');
  await page.goto('/credit-report');
  await page.getByRole('button', { name: 'Edit Email' }).click();
  await page.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('This is the email we already have.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Email' }).fill('member@quill.test');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Email is in use')).toBeVisible();
  await page.getByRole('textbox', { name: 'Email' }).fill('una@gmial.com');
  // The error has to disappear as soon as the field changes, before the next Save, since it was
  // about the previous address.
  await expect(page.getByText('Email is in use')).toBeHidden();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Did you mean: una@gmail.com')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Resend Email' }).click();
  await expect(page.getByText("We've sent you another email.")).toBeVisible();
  // The outbox is read straight from the sample server, because the link exists only in the mail.
  // The first message is taken, and it is undefined if nothing was sent, hence the optional access
  // below.
  const [mail] = (await (await fetch(`${address}/__sample/outbox`)).json()) as Message[];

  // A page made from browser gets a context of its own, so it shares no session with page. It
  // needs baseURL to resolve relative addresses.
  const foreign = await browser.newPage({ baseURL: address });
  await foreign.goto(mail?.link ?? '');
  await signIn(foreign, 'member');
  await expect(foreign.getByText('This link is no longer valid.')).toBeVisible();
  await expect(foreign).toHaveURL(/credit-report$/);
  // The attempt by the other member must neither confirm the address nor use up the link. The
  // reload shows the first, and opening the same link as its owner below shows the second.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Verify your email address' })).toBeVisible();

  await page.goto(mail?.link ?? '');
  await expect(page.getByRole('heading', { name: 'Open Accounts' })).toBeVisible();
  await expect(page).toHaveURL(/credit-report$/);
});

test('the report is unlocked for some days, and then locks by itself', async ({ signedIn: page, sample }) => {
  const lock = page.getByRole('switch', { name: 'Credit Lock' });
  const dialog = page.getByRole('dialog');
  // Goes through both steps of the dialog. It needs a report that is locked, because the switch
  // offers to unlock only then; that is why toBeChecked is awaited before the second use. The
  // focus check makes sure that the second step has replaced the first before a period is chosen.
  const unlock = async () => {
    await lock.click();
    await dialog.getByRole('button', { name: 'Unlock for a few days' }).click();
    await expect(dialog.getByRole('heading', { name: 'For how long?' })).toBeFocused();
    await dialog.getByRole('button', { name: '3 days' }).click();
  };
  await page.goto('/credit-report');
  await unlock();
  await expect(page.getByText('now unlocked for 3 days')).toBeVisible();
  await expect(lock).not.toBeChecked();
  // The switch must stay off after a reload, which shows that the server knows about the unlocking
  // and that it isn't just the state of the page.
  await page.reload();
  await expect(lock).not.toBeChecked();
  // Moving the clock of the sample server past the three days replaces the wait. Nothing is
  // clicked before the switch is found on again, so the lock came back by itself.
  await sample.clock({ now: '2026-12-24T16:00:00Z' });
  await page.reload();
  await expect(lock).toBeChecked();

  // The failing call is the one that locks, not the one that unlocks. Unlocking for some days must
  // therefore succeed in part: the report is open, but the member is told that it won't close by
  // itself. The fault has no times and is used up by then, so locking by hand works below.
  await sample.faults([{ name: 'make_credit_lock_lock', answer: { error: true } }]);
  await unlock();
  await expect(page.getByText("it won't lock automatically")).toBeVisible();
  await expect(lock).not.toBeChecked();
  await lock.click();
  await dialog.getByRole('button', { name: 'Lock', exact: true }).click();
  await expect(lock).toBeChecked();
});

test('a report that was frozen at the bureau, or needs a plan, says so', async ({ page, sample }) => {
  const lock = page.getByRole('switch', { name: 'Credit Lock' });
  await page.goto('/applogin');
  await signIn(page);
  // The fault makes the status call report a freeze. The switch still counts as on, but a click
  // may only explain where to lift the freeze, and the switch must be on afterwards, too.
  await sample.faults([{ name: 'get-credit-lock-status', answer: { lock: 'frozen' } }]);
  await page.goto('/credit-report');
  await lock.click();
  await expect(page.getByRole('link', { name: 'unfreeze your report with TransUnion' })).toBeVisible();
  await page.getByRole('button', { name: 'Got It' }).click();
  await expect(lock).toBeChecked();

  // The new variant takes effect without another sign-in, so the session has to survive a reset.
  await sample.reset({ variants: ['basic'] });
  await page.goto('/credit-report');
  await lock.click();
  await expect(page.getByRole('dialog')).toContainText('Premium');
  // The dialog alone doesn't prove that nothing was sent. The prefix covers locking and any other
  // call whose name starts in the same way, and none of them may have been made without the plan.
  expect((await sample.calls()).filter(({ name }) => name.startsWith('make_credit_lock'))).toEqual([]);
});

test('a report that fails to load can be requested again', async ({ signedIn: page, sample }) => {
  // Two failures are queued although the member sees one error. Both must be used up by the time
  // the retry is finished, or the report would not appear.
  await sample.faults([{ name: 'get-report', status: 500, times: 2 }]);
  await page.goto('/credit-report');
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'Open Accounts' })).toBeVisible();
});

test('a missing report can be requested again; a light member has none', async ({ page, sample }) => {
  await sample.reset({ variants: ['no-report'] });
  await page.goto('/applogin');
  await signIn(page);
  await page.goto('/credit-analysis');
  await expect(page.getByText('There was a problem retrieving your credit data.')).toBeVisible();
  await page.getByRole('button', { name: 'Full Credit Report Unavailable' }).click();
  await expect(page.getByRole('link', { name: '800-916-8800' })).toBeVisible();
  await page.goto('/credit-report');
  // The id is matched by its form only, a fixed prefix and some word characters, so the test
  // doesn't depend on its value.
  await expect(page.getByText(/mention ID: NR-\w+/)).toBeVisible();
  // The report is put back while the error is still on the screen. Retry must then fetch it
  // without a reload of the page.
  await sample.reset({ variants: [] });
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'Open Accounts' })).toBeVisible();

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await page.goto('/applogin');
  await signIn(page, 'light');
  await page.goto('/credit-report');
  await expect(page.getByRole('heading', { name: 'No credit report yet' })).toBeVisible();
  // A member without a report is led to a form, and Back must return to the same explanation and
  // not to a broken report.
  await page.getByRole('link', { name: 'Get My Report' }).click();
  await expect(page.getByRole('heading', { name: "What's your name?" })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'No credit report yet' })).toBeVisible();
});

test('the analysis explains the parts of the score, and leads to the accounts behind them', async ({
  signedIn: page,
}) => {
  await page.goto('/credit-analysis');
  await expect(page.getByRole('img', { name: /^Credit score 742/ })).toBeVisible();
  const headings = page.getByRole('main').getByRole('heading', { level: 2 });
  // With a list, toHaveText checks the number of headings and their order as well as their text,
  // so a section that is added, dropped or moved needs a change here.
  await expect(headings).toHaveText([
    'How to Improve',
    'Missed Payments',
    'Collections & Public Records',
    'Credit Utilization',
    'Account Age',
    'Account Mix',
    'Inquiries',
    'Credit Score Simulator',
    'Important Disclosures',
  ]);
  await expect(page.getByRole('region', { name: 'Credit Utilization' })).toContainText('$1,803 of $10,000 in use');
  // The link has to do more than open the report: the account behind the missed payment must
  // already be unfolded there.
  await page.getByRole('region', { name: 'Missed Payments' }).getByRole('link', { name: 'Summit' }).click();
  await expect(page.getByRole('button', { name: 'Summit Personal Loan' })).toHaveAttribute('aria-expanded', 'true');
});

test('the score is there before its analysis, and an analysis that fails can be repeated', async ({
  signedIn,
  sample,
}) => {
  const page = await signedIn.context().newPage(); // The usual page fixture fails the test when an error is logged.
  const score = page.getByRole('img', { name: /^Credit score 742/ });
  const factor = page.getByRole('region', { name: 'Missed Payments' });
  // The delay makes the time between score and analysis long enough to observe. The hidden check
  // makes sense only after the score is visible, since before that everything is missing. The
  // delay must also stay shorter than the time that the last check waits.
  await sample.faults([{ name: 'get-action-plan-events', delay: 4000 }]);
  await page.goto('/credit-analysis');
  await expect(score).toBeVisible();
  await expect(factor).toBeHidden();
  await expect(factor).toBeVisible();

  // This replacement worker ignores what it is asked and posts a failure as soon as it starts. It
  // lets the test break the calculation in the browser while every answer of the server stays
  // good.
  const body = "postMessage({ id: 1, error: true, message: 'failed' })";
  await page.route('**/worker-*.js', (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await page.reload();
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible();
  await expect(score).toBeVisible();
  // The route has to go before the click, because otherwise the retry would get the replacement
  // worker again and fail in the same way.
  await page.unroute('**/worker-*.js');
  await retry.click();
  await expect(factor).toBeVisible();
  await expect(retry).toBeHidden();
});

test('the analysis works without a score and without accounts', async ({ page, sample }) => {
  await sample.reset({ variants: ['no-score'] });
  await page.goto('/applogin');
  await signIn(page);
  await page.goto('/credit-analysis');
  await expect(page.getByRole('img', { name: 'No credit score yet' })).toBeVisible();
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await page.goto('/applogin');
  await signIn(page, 'light');
  await page.goto('/credit-analysis');
  await expect(page.getByRole('heading', { name: 'No credit report yet' })).toBeVisible();
});

test('a confirmed alert leaves the list, unless the member undoes it', async ({ signedIn: page, sample }) => {
  await page.goto('/timeline');
  // Finds an alert by the heading inside it, so that a button can be picked from the right one. A
  // part of the title is enough: "Late payment" finds "Late payment reported".
  const card = (title: string) => page.locator('timeline-event', { has: page.getByRole('heading', { name: title }) });
  const inquiry = page.getByRole('heading', { name: 'New inquiry' });
  const undo = page.getByRole('button', { name: 'Undo' });

  // The fault applies to one call. The first click shows the server's own message and leaves the
  // alert in place, and the second click on the same button goes through.
  await sample.faults([{ name: 'timeline_confirm', answer: { error: true, message: 'Not today.' } }]);
  await card('New inquiry').getByRole('button', { name: 'Got It' }).click();
  await expect(page.getByText('Not today.')).toBeVisible();
  await card('New inquiry').getByRole('button', { name: 'Got It' }).click();
  await expect(page.getByText('Event has been confirmed.')).toBeVisible();
  // The button that had the focus leaves with its alert. Undo must take over the focus, so that a
  // member with a keyboard can reach it at once.
  await expect(undo).toBeFocused();
  await undo.click();
  await expect(inquiry).toBeVisible();

  await card('Late payment').getByRole('button', { name: 'Got It' }).click();
  await expect(page.getByText('You confirmed the late payment.')).toBeVisible();
  // The offer to undo ends by itself after some seconds. The longer limit is needed because that
  // may take more than Playwright's usual 5 seconds.
  await expect(undo).toBeHidden({ timeout: 8_000 });
  await expect(page.getByRole('heading', { name: 'Late payment reported' })).toBeHidden();
  // Its month has no other alerts, so it needs no heading.
  await expect(page.locator('.qf-day + .qf-day')).toHaveCount(0);
  // After the reload, the list comes from the server again. The undone alert must be there and the
  // confirmed one must not, so both the confirmation and the undoing were stored.
  await page.reload();
  await expect(inquiry).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Late payment reported' })).toBeHidden();
});

test('the first visit introduces the timeline, and then shows the alert in the address', async ({
  signedIn: page,
  sample,
}) => {
  await sample.reset({ variants: ['new-timeline'] });
  await page.goto('/timeline?event=e21');
  const alert = page.locator('timeline-event', { has: page.getByRole('heading', { name: 'Other name' }) });
  // The apostrophe is the curly one. Names are compared character by character, so a straight
  // apostrophe would not find this button.
  await page.getByRole('button', { name: 'Let’s Check It Out' }).click();
  await expect(alert).toBeInViewport();
  await expect(alert.getByRole('button', { name: 'Hide Details' })).toBeVisible();
  await expect(page.getByText('reported by TransUnion without a date')).toBeVisible();
  await page.getByRole('button', { name: 'Unusual Timeline Activity' }).click();
  await expect(page.getByRole('link', { name: '1-800-916-8800' })).toBeVisible();

  // Alerts from before the member joined aren't new at the next visit.
  await page.goto('/timeline');
  await expect(page.getByRole('heading', { name: 'New inquiry' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Former employer' })).toBeHidden();
  await expect(page.getByRole('dialog')).toBeHidden();

  // An id that matches no alert must lead to an explanation in a dialog, not to a timeline that
  // silently ignores the address.
  await page.goto('/timeline?event=gone');
  await expect(page.getByRole('dialog')).toContainText('the event no longer exists on your timeline');
});

test('an alert that was reported as wrong stays until the matter is settled', async ({ signedIn: page }) => {
  await page.goto('/timeline?alerts=accounts');
  const late = page.locator('timeline-event', { has: page.getByRole('heading', { name: 'Late payment reported' }) });
  await late.getByRole('button', { name: 'Learn More' }).click();
  await expect(late).toContainText('We have linked this account with the Quillfin page for Summit Bank');
  const card = page.locator('timeline-event', { has: page.getByRole('heading', { name: 'New inquiry' }) });
  // The button belongs to the details. Checking that it is hidden first shows that it really comes
  // from Learn More.
  await expect(card.getByRole('button', { name: 'Not Accurate' })).toBeHidden();
  await card.getByRole('button', { name: 'Learn More' }).click();
  await card.getByRole('button', { name: 'Not Accurate' }).click();
  await expect(card.getByRole('link', { name: 'Report to TransUnion' })).toBeVisible();
  await card.getByRole('button', { name: 'Still Working on It' }).click();
  // The accessible name of the button changes once it is pressed. Finding it by the longer name
  // therefore checks the state, and it must remain visible even when the details are folded again.
  const working = card.getByRole('button', { name: 'Still Working on It. pressed' });
  await expect(working).toBeVisible();
  await card.getByRole('button', { name: 'Hide Details' }).click();
  await expect(working).toBeVisible();

  // "Confirm all" leaves out alerts that were reported as wrong.
  await page.getByRole('button', { name: 'Unconfirmed' }).click();
  await page.getByRole('button', { name: 'CONFIRM ALL ALERTS' }).click();
  // The list fixes both the number and the order of the alerts that are left. "New inquiry" was
  // marked as inaccurate above, so confirming everything must pass it over.
  await expect(page.locator('timeline-event h3')).toHaveText(['New inquiry', 'New collection']);
  await card.getByRole('button', { name: "It's Been Fixed" }).click();
  await expect(card).toHaveCount(0, { timeout: 8_000 });
});

test('the address contains the filters, and a star is saved', async ({ signedIn: page, sample }) => {
  await page.goto('/timeline');
  await page.getByRole('button', { name: 'Credit Score' }).click();
  await page.getByRole('button', { name: 'Public Records' }).click();
  // The filters are written in the order in which they were clicked, separated by a comma, and the
  // address ends there.
  await expect(page).toHaveURL(/alerts=credit_score,public_records$/);
  await expect(page.locator('timeline-event h3')).toHaveText(['Your score went up 12 points', 'New public record']);
  const star = page.getByRole('button', { name: 'Star New public record' });
  await star.click();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  // More failures are queued than one click should need, so that a repeated attempt fails as well.
  // The star must then go back to off, while the one that was saved before is still on after the
  // reload.
  await sample.faults([{ name: 'POST timeline/SaveAlertStar', status: 500, times: 5 }]);
  await page.getByRole('button', { name: 'Star Your score' }).click();
  await expect(page.getByRole('button', { name: 'Star Your score' })).toHaveAttribute('aria-pressed', 'false');
  await page.reload();
  await expect(star).toHaveAttribute('aria-pressed', 'true');

  await page.getByRole('link', { name: 'Albany City Court' }).click();
  await expect(page.getByRole('button', { name: 'Civil judgment' })).toHaveAttribute('aria-expanded', 'true');

  await page.goto('/timeline?alerts=spending');
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(page.getByRole('heading', { name: 'New inquiry' })).toBeVisible();
});

test('a member on the free plan reads what an upgrade adds', async ({ page, sample }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/timeline');
  const offer = page.getByRole('region', { name: 'Quillfin Premium' });
  await expect(offer).toHaveCount(1);
  // A double click is two quick clicks on the same offer. The page must open the upgrade once and
  // report a single click to the server, as the count of calls with an upgclick_id shows.
  await offer.getByRole('button').dblclick();
  await expect(page).toHaveURL(/\/upgrade\?ref=.*timeline/);
  expect((await sample.calls()).filter(({ data }) => data['upgclick_id'])).toHaveLength(1);
});

test('the timeline loads more while it is scrolled, until everything is there', async ({ signedIn: page, sample }) => {
  // Makes alerts that are one hour apart, newest first, counting back from 1 June 2026 in UTC
  // (months start at 0). Alert 1 is from 31 May, 23:00, and alert 130 from 26 May, 14:00, so the
  // two pages join without a gap or an overlap.
  const some = (from: number, count: number) =>
    Array.from({ length: count }, (_, i) => ({
      eventId: `x${from + i}`,
      title: `Alert ${from + i}.`,
      description: '',
      category: 'other',
      accurate: 'true',
      insertionTs: Date.UTC(2026, 5, 1) - (from + i) * 3_600_000,
      details: [],
    }));
  // Each fault answers one call: the first with alerts 1 to 100, the second with 101 to 130. Both
  // give 130 as the total, which tells the page when to stop.
  const faults = [some(1, 100), some(101, 30)].map((events) => ({
    name: 'get-timeline-events' as const,
    answer: { events, total: 130 },
  }));
  await sample.faults(faults);
  await page.goto('/timeline?alerts=all');
  await page.getByText('Alert 100.').scrollIntoViewIfNeeded();
  await page.getByText('Alert 130.').scrollIntoViewIfNeeded();
  await expect(page.locator('timeline-event')).toHaveCount(130);
  const calls = (await sample.calls()).filter(({ name }) => name === 'get-timeline-events');
  // The second request starts at 100, the number already loaded, and asks for 50 although 30 are
  // left. There must be no third request, because 100 + 30 reaches the total.
  expect(calls.map(({ data }) => [data['offset'], data['limit']])).toEqual([
    [0, 100],
    [100, 50],
  ]);
});

test('the report is mailed five times a month at most', async ({ signedIn: page, sample }) => {
  await page.goto('/credit-report');
  const dialog = page.getByRole('dialog');
  await sample.faults([{ name: 'pdf_credit_report_email', status: 500, times: 3 }]);
  await page.getByRole('button', { name: 'Email' }).click();
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog).toContainText("We couldn't tell whether your credit report was sent");
  // An empty list removes the failures that are still queued, so that Retry reaches the normal
  // answer.
  await sample.faults([]);
  await dialog.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Your credit report is on its way')).toBeVisible();
  // The retry above was the first report that was sent, so counting starts at 1 and the loop sends
  // four more. That makes five, and the attempt after the loop is the sixth. The failed attempts
  // must not count towards the limit.
  for (let sent = 1; sent < 5; sent += 1) {
    await expect(dialog).toBeHidden();
    await page.getByRole('button', { name: 'Email' }).click();
    await dialog.getByRole('button', { name: 'Send' }).click();
  }
  await expect(dialog).toBeHidden();
  await page.getByRole('button', { name: 'Email' }).click();
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog).toContainText('not allowed to use this feature more than 5 times per month');
  await expect(dialog.getByRole('button', { name: 'Send' })).toBeHidden();
});

test('in a browser, the whole report is printed and nothing else', async ({ page }) => {
  // The script runs before the page's own code on each load. Its print does nothing, so no dialog
  // of the browser can stop the test, and no afterprint event follows; the test sends that event
  // itself further down.
  await page.addInitScript("sessionStorage.setItem('shell', 'web'); window.print = () => undefined;");
  await page.goto('/applogin');
  await signIn(page);
  await page.goto('/credit-report');
  await page.getByRole('button', { name: 'Print' }).click();
  await page.emulateMedia({ media: 'print' });
  const printed = page.locator('credit-report-print');
  for (const text of ['Maya Torres', 'Orchard Store Card', 'Pinecrest Collections', 'Clearline Mobile', 'Harbor View'])
    await expect(printed.getByText(text).first()).toBeVisible();
  await expect(page.getByRole('main')).toBeHidden();
  await page.evaluate("dispatchEvent(new Event('afterprint'))");
  await expect(printed).toHaveCount(0);
  // The page still emulates print media here. The main part is back because the printed copy was
  // removed, not because the medium changed.
  await expect(page.getByRole('main')).toBeVisible();
});

test('a lender is rated from the report, and an earlier review can be read', async ({ signedIn: page, sample }) => {
  await page.goto('/credit-report/account/t10427-2');
  const stars = page.getByRole('group', { name: 'Northstar Cash Card' });
  await expect(stars.getByRole('button', { name: 'Good' })).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: 'Show review' }).click();
  await expect(page.getByText('The cash back is worth it')).toBeVisible();

  // The refused rating must not stick: the message quotes the server's reason, and the earlier
  // rating is marked again.
  await sample.faults([{ name: 'rate-item', answer: { error: true, message: 'No' } }]);
  await stars.getByRole('button', { name: 'Bad' }).click();
  await expect(page.getByText('Your rating was not saved. No')).toBeVisible();
  await expect(stars.getByRole('button', { name: 'Good' })).toHaveAttribute('aria-pressed', 'true');
  await stars.getByRole('button', { name: 'Excellent' }).click();
  await expect(stars.getByRole('button', { name: 'Excellent' })).toHaveAttribute('aria-pressed', 'true');
  await page.reload();
  await expect(stars.getByRole('button', { name: 'Excellent' })).toHaveAttribute('aria-pressed', 'true');
});

test('the simulator estimates what a step would do to the score', async ({ signedIn: page, sample }) => {
  await page.goto('/credit-analysis?jump_to=simulator');
  const start = page.getByRole('button', { name: 'Change a balance or a limit' });
  await expect(start).toBeInViewport();
  await start.click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'A credit limit changes' }).click();
  await dialog.getByRole('button', { name: 'Harbor Rewards Card' }).click();
  await dialog.getByLabel('Amount in dollars').fill('6000');
  await dialog.getByRole('button', { name: 'Estimate' }).click();
  // An amount of 6,000 is refused before any estimate, while 12,000 passes this check and gets as
  // far as the failing call. The limit of this card in the sample data thus lies between them.
  await expect(dialog).toContainText('Amount must be higher than current limit');
  await dialog.getByLabel('Amount in dollars').fill('12000');
  await sample.faults([{ name: 'get-crd-sim-score', status: 500, times: 3 }]);
  await dialog.getByRole('button', { name: 'Estimate' }).click();
  await expect(dialog).toContainText("We couldn't estimate a score for this scenario");
  await sample.faults([]);

  await dialog.getByRole('button', { name: 'Start Over' }).click();
  await dialog.getByRole('button', { name: 'A balance changes' }).click();
  await dialog.getByRole('button', { name: 'Northstar Cash Card' }).click();
  await dialog.getByLabel('Amount in dollars').fill('0');
  await dialog.getByRole('button', { name: 'Estimate' }).click();
  await expect(dialog).toContainText(/estimated to increase (by|between) \d/);
  // There is no space before the number, because the text of neighbouring elements is joined
  // without one.
  await expect(dialog).toContainText('Current Score742');
  await dialog.getByRole('button', { name: 'Finish' }).click();

  await page.getByRole('button', { name: 'Open or close an account' }).click();
  await dialog.getByRole('button', { name: 'Remove inquiries' }).click();
  await dialog.getByRole('button', { name: 'Estimate' }).click();
  await expect(dialog).toContainText('Please select at least one');
  await dialog.getByLabel('Harbor Bank').check();
  // The answer contains a new score and also says that no simulations are left. The dialog must
  // give priority to the limit and not show the 750.
  await sample.faults([{ name: 'get-crd-sim-score', answer: { simulationsAvailable: 0, newScore: 750 } }]);
  await dialog.getByRole('button', { name: 'Estimate' }).click();
  await expect(dialog).toContainText("you've run 30 simulations in the past 30 days");
  await dialog.getByRole('button', { name: 'Got It' }).click();
  await expect(dialog).toBeHidden();
});
