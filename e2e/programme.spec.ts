/*
 * Works through a member's tasks and alerts on the task page, the credit analysis, the dashboard
 * and the page reached from an email. A test usually starts the list, skips to the task it needs,
 * answers it and then opens the page again to see what was kept. The order of the tasks depends on
 * the sample data, so tests that need another situation reset the sample with a variant before
 * they sign in. Faults, the clock and the record of calls also come from the sample fixture.
 * Answers change which tasks follow, so steps can't be swapped freely.
 */
import { expect, type Page } from '@playwright/test';
import type { Message } from '../service/state.ts';
import { signIn, test } from './sample.ts';

/**
 * The title of the current task is the heading of level 3, and the lists below rely on that to
 * follow the order.
 */
const title = (page: Page, name: string | RegExp) => page.getByRole('heading', { level: 3, name });
/**
 * Exact names matter because many buttons share words. The click is returned as a promise and has
 * to be awaited.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/** Skips tasks until the one with this title is shown. */
async function skipTo(page: Page, name: string): Promise<void> {
  // The page must show the start of the list when this is called, so callers open the task page
  // again before they skip a second time.
  await press(page, "Let's Start");
  // The loop looks at the title without waiting, so the first task has to be on the screen before
  // it begins.
  await expect(page.getByRole('heading', { level: 3 })).toBeFocused();
  // Starts at 2 because the first skip leads from task 1 to task 2. If the title isn't in the
  // list, the expected number fails to appear at some point and the test stops there.
  for (let place = 2; !(await title(page, name).isVisible()); place += 1) {
    await press(page, 'Skip Task');
    // Number and focus must both have moved on, or the next look at the title could still see the
    // old task and skip one too many.
    await expect(page.getByText(`Task ${place} of`)).toBeVisible();
    await expect(page.getByRole('heading', { level: 3 })).toBeFocused();
  }
}

test('a member who needs help with late payments gets it, and an answered task makes way for the next', async ({
  signedIn: page,
}) => {
  await page.goto('/credit-analysis?jump_to=alerts');
  const section = page.getByRole('region', { name: 'How to Improve' });
  await expect(section).toContainText(
    'your Summit Personal Loan account is 30 days past due in the amount of $126. Payment history',
  );
  await press(page, 'No I Need Help');
  await expect(section).toContainText('Contact Your Lender');
  // The same button opens the help and closes it again.
  await press(page, 'No I Need Help');
  await expect(section).not.toContainText('Contact Your Lender');
  await press(page, "Yes, I'm On It");
  await expect(section).toContainText('Glad to hear!');
  // The thanks stay for a while before the next task takes over, so this waits longer than the
  // other checks.
  await expect(title(page, 'Pay off your collections account')).toBeVisible({ timeout: 15_000 });
  await page.reload();
  await expect(title(page, 'Pay off your collections account')).toBeVisible();
});

test('the buttons of a card have their names from the start', async ({ signedIn: page }) => {
  // This script runs in the browser before the page's own scripts, so the observer sees a button
  // in the moment it is added. One that gets its text later is recorded even if it looks right at
  // the end.
  await page.addInitScript(`
    window.nameless = [];
    new MutationObserver(() => {
      for (const button of document.querySelectorAll('alert-frame button'))
        if (!button.textContent.trim()) window.nameless.push(button.outerHTML);
    }).observe(document, { childList: true, subtree: true });
  `);
  await page.goto('/credit-analysis');
  // Waits until the cards are there, as an empty record would prove nothing before any button was
  // drawn.
  await expect(page.getByRole('button', { name: /^Learn More/ })).toBeVisible();
  expect(await page.evaluate('window.nameless')).toEqual([]);
});

test('a dismissal can be undone', async ({ signedIn: page }) => {
  await page.goto('/tasks');
  // Answers the first task on one page, so that the one about collections can be dismissed on
  // another.
  await press(page, "Let's Start");
  await press(page, "Yes, I'm On It");
  await expect(page.getByRole('status')).toHaveText('Glad to hear!');
  await page.goto('/credit-analysis');
  await page.getByRole('button', { name: /^Learn More, Pay off/ }).click();
  await press(page, 'Not for me');
  await press(page, 'This debt is not mine');
  await press(page, 'Undo');
  await expect(title(page, 'Pay off your collections account')).toBeVisible();
  // The undo has to reach the service too. Without the reload, a title put back only on the screen
  // would pass.
  await page.reload();
  await expect(title(page, 'Pay off your collections account')).toBeVisible();
});

test('the tasks come one after the other, and the skipped ones come back at the end', async ({
  signedIn: page,
  sample,
}) => {
  // Takes the first number in the heading, so "14 tasks for you" gives 14.
  const count = async () => Number(/\d+/.exec(await page.getByRole('heading', { name: /tasks for/ }).innerText()));
  await page.goto('/tasks');
  const all = await count();
  await skipTo(page, 'Ask for a higher limit on your Harbor Rewards Card');
  // Fails once. The task must stay in place after the refusal, so that the same button can be
  // pressed again and succeed.
  await sample.faults([{ name: 'user-action-feedback', answer: { error: true, message: 'Not today.' } }]);
  await press(page, 'Got It');
  await expect(page.getByText('Not today.')).toBeVisible();
  await press(page, 'Got It');
  await expect(title(page, 'Move the balance of your Northstar Cash Card')).toBeFocused();
  await expect(page.getByRole('status').getByText('Alert confirmed.')).toBeVisible();
  const finished = page.getByRole('heading', { name: "That's all for now" });
  // Fixes the order of the tasks that follow. For some cards only the end of the title is given,
  // which leaves its beginning open.
  for (const next of [
    'Open a new credit card',
    'Save $65 on your card debt',
    /the Harvest Table Card$/,
    /the Larkspur Double Cash Back$/,
    /the Northlight Skies$/,
    'Your score went up 12 points',
    'New inquiry',
  ]) {
    await press(page, 'Skip Task');
    await expect(title(page, next)).toBeFocused();
  }
  await press(page, 'Not Accurate');
  await press(page, 'Continue');
  // isVisible answers at once, possibly between two tasks. The click then waits for whichever
  // comes, the button or the final heading, and a click on the heading changes nothing.
  while (!(await finished.isVisible())) await page.getByRole('button', { name: 'Skip Task' }).or(finished).click();
  await page.goto('/tasks');
  // It is done, but now there is a suggestion about the limit of the other card.
  expect(await count()).toBe(all);
});

test('members who follow a link find the same task when they come back', async ({ signedIn: page }) => {
  await page.goto('/tasks');
  await press(page, "Let's Start");
  // Three skips, for the places 1 to 3, lead to the fourth task.
  for (let place = 1; place < 4; place += 1) await press(page, 'Skip Task');
  const fourth = title(page, 'Let your phone and utility bills build your credit');
  await expect(fourth).toBeFocused();
  await press(page, 'Get Started');
  await expect(page.getByRole('region', { name: 'Eligible Bills' })).toBeVisible();
  // The place in the list must survive the way back as well as a reload, and the number must still
  // be 4 instead of starting again at 1.
  await page.goBack();
  await expect(fourth).toBeVisible();
  await page.reload();
  await expect(fourth).toBeVisible();
  await expect(page.getByText('Task 4 of')).toBeVisible();
  await press(page, 'Skip Task');
  await expect(title(page, 'Ask for a higher limit on your Harbor Rewards Card')).toBeVisible();
});

test('the warning about missed payments can be answered for a month, and the answer can be undone', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/credit-analysis?jump_to=alerts');
  const warning = title(page, 'Bring your Summit Personal Loan into good standing');
  await press(page, "Yes, I'm On It");
  // Answering, undoing and answering again ends as answered, so the undo must not cancel the later
  // answer.
  await press(page, 'Undo');
  await press(page, "Yes, I'm On It");
  await expect(page.getByText('Glad to hear!')).toBeVisible();
  await page.reload();
  await expect(title(page, 'Pay off your collections account')).toBeVisible();
  // Checked after the next task is visible. On a page that is still loading, the warning would be
  // missing for the wrong reason.
  await expect(warning).toBeHidden();
  // Moves the sample's clock past the month instead of waiting for it, so the answer has run out
  // at the next load.
  await sample.clock({ now: '2027-01-05T15:00:00Z' });
  await page.reload();
  await expect(warning).toBeVisible();
});

test('the text of a task leads to the credit lock', async ({ signedIn: page, sample }) => {
  // The description holds a real button whose data-link names its target, and the page has to turn
  // a press on it into an action.
  const description = 'Was it you? <button data-link="SHOW_CREDIT_LOCK_STATUS">Keep others out</button>';
  const event = { eventId: 'x', category: 'financial', title: 'New inquiry', description, details: [], insertionTs: 1 };
  // With both lists of suggestions empty, the single event is the only task, and it comes up as
  // soon as the list is started.
  await sample.faults([
    { name: 'get-quillstride-pii', answer: { creditImprovementAlerts: [], ccSavingsAlerts: [] } },
    { name: 'get-timeline-events', answer: { events: [event], total: 1 } },
  ]);
  await page.goto('/tasks');
  await press(page, "Let's Start");
  await press(page, 'Keep others out');
  await expect(page.getByRole('dialog')).toContainText('Unlock your TransUnion credit report?');
});

test('a card that the member doesn’t like is replaced by the next offer, until there is none', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/tasks');
  await skipTo(page, 'Open a new credit card');
  for (const name of ['Juniper Everyday Card', 'Fieldstone Travel Card', 'Clearwater Zero Card']) {
    // The next offer has to be shown before the buttons are pressed, or a press could go to the
    // card that was just refused.
    await expect(page.getByRole('region', { name })).toContainText('Approval Odds');
    await press(page, 'Not for me');
    await press(page, "I don't like this card");
  }
  await expect(page.getByText('We will work on finding better deals for you.')).toBeVisible();
  const sent = (await sample.calls()).filter(({ name }) => name === 'user-action-feedback');
  // The offers come in the order 302, 303, 301. alertExpired turns true with the last one, when
  // there is no other card to offer. Further fields of a request are ignored, but the number of
  // requests must be three.
  expect(sent.map(({ data }) => data['Request'])).toMatchObject([
    { cardId: '302', alertExpired: false },
    { cardId: '303', alertExpired: false },
    { cardId: '301', alertExpired: true },
  ]);
});

test('the suggestions depend on which cards are paid in full', async ({ signedIn: page }) => {
  await page.goto('/tasks');
  await skipTo(page, 'Keep a lower balance on your Harbor Rewards Card');
  await expect(page.getByRole('main')).toContainText('Keeping the balance on this card below $600');
  await press(page, 'update your info');
  // A card that isn't paid in full has a balance that costs interest, so the advice changes from
  // keeping it low to moving it elsewhere.
  await page.getByRole('checkbox', { name: /Harbor Rewards Card/ }).uncheck();
  await press(page, 'Submit');
  await expect(page.getByText('Thanks! We have updated your suggestions.')).toBeVisible();
  await page.goto('/tasks');
  await skipTo(page, 'Move the balance of 2 of your cards');
  // The first row is the heading, and one row for each of the two cards follows. The s flag lets
  // the pattern run across line breaks within a row.
  await expect(page.getByRole('row')).toHaveText([
    /Current Card/,
    /Harbor Rewards Card.*\$1,118 .*Transfer \$1,118 from this credit card/s,
    /Northstar Cash Card.*\$642 .*Transfer \$642 from this credit card/s,
  ]);
  await page.goto('/tasks');
  // The saving was $65 while the Harbor card counted as paid in full. Its balance now adds to it
  // and makes $103.
  await skipTo(page, 'Save $103 on your card debt');
});

test('the plan for collections follows what the member can afford', async ({ signedIn: page, sample }) => {
  await page.goto('/tasks');
  await skipTo(page, 'Pay off your collections account');
  await press(page, '$50 monthly payment');
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Each month').fill('100');
  // The first calculation fails once. The dialog stays open with the amount in it, so pressing
  // Submit again is enough.
  await sample.faults([{ name: 'run_payoff_simulation', answer: { error: true, message: 'Not today.' } }]);
  await press(page, 'Submit');
  await expect(dialog).toContainText('Not today.');
  await press(page, 'Submit');
  // The new plan is calculated first, which can take longer than an ordinary request.
  await expect(page.getByRole('button', { name: '$100 monthly payment' })).toBeVisible({ timeout: 15_000 });
  await press(page, 'Proposed Payment Plan');
  // The debt is $138, so $100 a month leaves $38 for the second and last month.
  await expect(dialog.getByRole('row')).toHaveText([/Ridgeline Recovery/, /1\s*\$100.00/, /2\s*\$38.00/]);
  await page.keyboard.press('Escape');
  await press(page, "I'm Paying");
  await expect(page.getByRole('status').getByText('Thanks for letting us know!')).toBeVisible();
});

test('an amount that is too small for collections is answered, and not kept', async ({ signedIn: page }) => {
  await page.goto('/tasks');
  await skipTo(page, 'Pay off your collections account');
  // An empty field counts as 0, so the two messages speak of $1 and $0. The second turn finds the
  // button with $50 again, which shows that the refused amount wasn't kept.
  for (const amount of ['1', '']) {
    await press(page, '$50 monthly payment');
    await page.getByLabel('Each month').fill(amount);
    await press(page, 'Submit');
    await expect(page.getByText(`a $${amount || 0} monthly payment is unlikely to help`)).toBeVisible({
      timeout: 15_000,
    });
  }
  await page.reload();
  await expect(page.getByRole('button', { name: '$50 monthly payment' })).toBeVisible();
});

test('a member whose agency refuses an agreement finds tips', async ({ signedIn: page }) => {
  await page.goto('/tasks');
  await skipTo(page, 'Pay off your collections account');
  await press(page, 'Not for me');
  await press(page, "I couldn't reach an agreement with the agency");
  // The link is looked for in the thanks, since the page may have others with the same name.
  await page.getByRole('status').getByRole('link', { name: 'helpful tips' }).click();
  await expect(page.getByRole('heading', { name: 'Dealing with debt collectors' })).toBeInViewport();
});

test('renters are asked to have their rent reported until it is', async ({ page, sample }) => {
  // The variant has to be chosen before signing in, because the reset starts the sample anew.
  await sample.reset({ variants: ['renter'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/tasks');
  await skipTo(page, 'Let your rent build your credit');
  // Some of the promised points come anyway.
  await expect(page.getByRole('main')).toContainText(/Without this step, it could be around 74\d\./);
  await press(page, 'Get Started');
  await press(page, 'ADD Rent');
  await page.getByLabel('Riverside Apartments').check();
  await press(page, 'Continue');
  await page.getByLabel('I certify that this rent payment').check();
  await press(page, 'Add Bill');
  // Limited to the dialog, as tasks can have a button of the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Got It' }).click();
  await page.goto('/tasks');
  // This was the task before the one about rent.
  await skipTo(page, 'Pay off your collections account');
  await press(page, 'Skip Task');
  // The task about rent stood between these two. Now one follows directly on the other, so it has
  // been dropped from the list.
  await expect(title(page, 'Keep a lower balance on your Harbor Rewards Card')).toBeFocused();
});

test('members without a score are warned about late payments, and offered cards that they can get', async ({
  page,
  sample,
}) => {
  await sample.reset({ variants: ['no-score'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/tasks');
  await expect(page.getByText('3 for a better credit score and 3 alerts to confirm')).toBeVisible();
  await press(page, "Let's Start");
  await expect(title(page, 'Bring your Summit Personal Loan into good standing')).toBeVisible();
  // There is no score that could fall, so the late payment is mentioned without that threat.
  await expect(page.getByRole('main')).not.toContainText('your score could drop');
  await page.goto('/tasks');
  await skipTo(page, 'Open a new credit card');
  await expect(page.getByRole('region', { name: 'Clearwater First Step' })).toBeVisible();
});

test('other debts bring other suggestions', async ({ page, sample }) => {
  await sample.reset({ variants: ['card-debt'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/tasks');
  await skipTo(page, 'Leave an account that isn’t yours');
  await expect(page.getByRole('main')).toContainText(
    'Lakeside Family Card account, which was reported as 60 days late',
  );
  await page.goto('/tasks');
  await skipTo(page, 'Pay down your Northstar Cash Card with a personal loan');
  await expect(page.getByRole('main')).toContainText('a personal loan of $3,000');
  await expect(page.getByRole('main')).toContainText('Keep the balance on this credit card below $350 at all times.');
  await page.goto('/tasks');
  await skipTo(page, 'Save $1,316 on your car loan');
  // $14,290.54 less $12,974.40 is $1,316.14, which the title gives as $1,316.
  await expect(page.getByRole('row', { name: /^In all/ })).toContainText(/\$14,290.54.*\$12,974.40/s);
});

test('the mail shows the tasks without a login, and can be turned off there', async ({
  signedIn: page,
  browser,
  address,
}) => {
  await page.goto('/settings/login');
  await page.getByRole('switch', { name: 'Quillstride Snapshot' }).click();
  // Waits until the setting is stored. The mail is read from the outbox right after this and
  // wouldn't be there yet.
  await expect(page.getByText('Saved')).toBeVisible();
  const [mail] = (await (await fetch(`${address}/__sample/outbox`)).json()) as Message[];
  // A page made by the browser gets a context of its own, without the member's cookies, so it
  // stands for someone who only has the mail.
  const visitor = await browser.newPage({ baseURL: address });
  await visitor.goto(mail?.link ?? '');
  const tasks = (await visitor.getByRole('heading', { name: 'tasks for you' }).textContent()) ?? '';
  // It shows the same tasks where another member is signed in.
  const member = await browser.newPage({ baseURL: address });
  await member.goto('/applogin');
  await signIn(member, 'monthly');
  await member.goto('/tasks');
  // This member has another number of tasks. Without that difference, the comparison after opening
  // the link would prove nothing.
  await expect(member.getByRole('heading', { name: 'tasks for you' })).not.toHaveText(tasks);
  await member.goto(mail?.link ?? '');
  // The link decides whose tasks are shown, even where someone else is signed in.
  await expect(member.getByRole('heading', { name: 'tasks for you' })).toHaveText(tasks);
  await press(member, "Let's Start");
  await expect(member.getByText('your Summit Personal Loan account')).toBeVisible();
  // The account is named in the text but doesn't lead to its page, which is kept for members who
  // are signed in.
  await expect(member.getByRole('link', { name: 'Summit Personal Loan' })).toBeHidden();
  await press(visitor, 'Turn Off Quillstride Snapshot');
  await expect(visitor.getByText("You won't get Quillstride Snapshot emails anymore.")).toBeVisible();
  await press(visitor, "Let's Start");
  // The tasks can be answered through the link as well, including the plan for collections, though
  // nobody is signed in here.
  await press(visitor, "Yes, I'm On It");
  await expect(title(visitor, 'Pay off your collections account')).toBeFocused();
  await press(visitor, '$50 monthly payment');
  await visitor.getByLabel('Each month').fill('100');
  await press(visitor, 'Submit');
  await expect(visitor.getByRole('button', { name: '$100 monthly payment' })).toBeVisible({ timeout: 15_000 });
  await press(visitor, 'Skip Task');
  const finished = visitor.getByRole('heading', { name: "That's all for now" });
  // Ends the list in the same way as above: the click waits for another task or for the final
  // heading.
  while (!(await finished.isVisible())) await visitor.getByRole('button', { name: 'Skip Task' }).or(finished).click();
  await press(visitor, 'Log in to see more');
  await signIn(visitor);
  // The count is the old one less one answer plus four alerts, so 10 tasks would become 13.
  await expect(visitor).toHaveURL(/tasks\?remaining=1/);
  // One was answered. Four alerts about the report are shown only to members who are signed in, before what was skipped.
  await expect(visitor.getByRole('heading', { name: `${Number.parseInt(tasks, 10) + 3} tasks for you` })).toBeVisible();
  await press(visitor, "Let's Start");
  await expect(title(visitor, 'Your score went up 12 points')).toBeFocused();
  await expect(visitor.getByText('You have already confirmed some of the alerts from the email')).toBeVisible();

  // A fresh context again: a wrong token is refused outright, and an address without one asks for
  // a login.
  const other = await browser.newPage({ baseURL: address });
  await other.goto('/tasks?token=wrong');
  await expect(other.getByRole('heading', { name: 'Invalid Access' })).toBeVisible();
  await other.goto('/tasks');
  await expect(other.getByRole('button', { name: 'Log In' })).toBeVisible();
});

test('alerts are confirmed together on the dashboard, and can be brought back', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'sharer');
  const card = page.getByRole('region', { name: 'Credit alerts' });
  await card.getByRole('button', { name: 'Confirm 3 alerts below' }).click();
  await expect(card).toContainText('3 alerts confirmed.');
  // The confirmation covers three alerts, and a single undo brings them back together, ready to be
  // confirmed again.
  await card.getByRole('button', { name: 'Undo' }).click();
  await expect(card.getByRole('heading', { name: 'New inquiry' })).toBeVisible();
  await card.getByRole('button', { name: 'Confirm 3 alerts below' }).click();
  await expect(card.getByRole('button', { name: /Confirm/ })).toBeHidden();
  // The alerts stay for some time after the button is gone, so their removal gets a longer wait.
  await expect(card.getByRole('heading', { name: 'New inquiry' })).toBeHidden({ timeout: 15_000 });
});
