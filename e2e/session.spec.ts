/*
 * Covers the life of a sign-in: how it starts, what keeps it, how it ends and what the next person
 * may see. Sessions are ended and the service is taken away through the sample, and the tests then
 * act on the page as a member would. Two members take turns, so that an address or a figure which
 * belongs to one can be shown not to reach the other. Several tests depend on a page that is
 * already open, so they move by its links, because a fresh load would take another path.
 */
import { expect, type Page } from '@playwright/test';
import { go, signIn, signInForm, test } from './sample.ts';

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a member signs in and out, and the next one sees nothing of theirs', async ({ page }) => {
  await page.goto('/');
  await expect(signInForm(page)).toBeVisible();
  await page.getByLabel('Email').fill('member@quill.test');
  // The phone's keyboard leaves about as much of the screen.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  await page.keyboard.press('Enter');
  // The whole message must be in view on the shortened screen, or somebody typing on a phone would
  // miss why nothing happened.
  await expect(page.getByText("That email and password don't match")).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(page.getByLabel('Email')).toHaveValue('member@quill.test');

  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await page.reload();
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await page.goto('/settings');
  await expect(page.getByText('Maya Torres')).toBeVisible();
  await page.getByRole('link', { name: 'Settings' }).click();
  await expect(page.getByText('member@quill.test')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();

  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(signInForm(page)).toBeVisible();
  // This gathers both storages and the cookies that scripts can read. HttpOnly cookies don't
  // appear in it.
  const stored = await page.evaluate('JSON.stringify([{...localStorage}, {...sessionStorage}, document.cookie])');
  expect(stored).not.toMatch(/Maya|Torres|member@/);

  // The second member signs in without a fresh browser, so anything left in memory or storage
  // would have its chance to show.
  await signIn(page, 'sharer');
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await page.goto('/settings/main');
  await expect(page.getByText('sharer@quill.test')).toBeVisible();
  await expect(page.getByText('Maya')).toBeHidden();
});

test('a page that the browser brings back as it was left is loaded anew', async ({ signedIn: page }) => {
  // The event imitates a return from the browser's back/forward cache. The mark on the window
  // lasts only as long as the document, so its disappearance proves a real reload.
  await page.evaluate("window.kept = true; dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))");
  await page.waitForFunction('!window.kept');
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test("a member's address asks for the sign-in first, and another site's address is never opened", async ({ page }) => {
  await page.goto('/settings');
  // %26 is an ampersand inside the value. If the address were decoded on its way through the
  // sign-in, it would split into "from=a" and a separate "b".
  await page.goto('/settings/main?from=a%26b');
  await expect(signInForm(page)).toBeVisible();
  expect(new URL(page.url()).searchParams.get('session_expire')).toBe('1');
  await signIn(page);
  await expect(page).toHaveURL('/settings/main?from=a%26b');
  // One step back must reach the earlier address, not the sign-in form that stood in between.
  await page.goBack();
  await expect(page).toHaveURL('/settings');

  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(signInForm(page)).toBeVisible();
  // The parameter holds an encoded address on another host. The sign-in ignores it and goes to the
  // dashboard.
  await page.goto('/applogin?nt_redirect_to=https%3A%2F%2Felsewhere.test%2Fsettings');
  await signIn(page);
  await expect(page).toHaveURL('/dashboard');
});

test('after a session ends during work, the same address opens again, but only for the same member', async ({
  signedIn: page,
  sample,
}) => {
  const end = async () => {
    await page.goto('/settings');
    await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
    await sample.session({ expiresIn: 0 });
    // The click moves within the open page, so it is the running app that discovers the ended
    // session.
    await page.getByRole('link', { name: 'Settings' }).click();
    await expect(signInForm(page)).toBeVisible();
  };
  await end();
  await signIn(page);
  await expect(page).toHaveURL('/settings/main');
  await expect(page.getByText('member@quill.test')).toBeVisible();

  await end();
  // The address was left by the other member, so this one starts at the dashboard and not at
  // /settings/main.
  await signIn(page, 'sharer');
  await expect(page).toHaveURL('/dashboard');
});

test('whoever signs in again the next day sees its figures, and what they had typed', async ({
  signedIn: page,
  sample,
}) => {
  const signInOn = async (day: string) => {
    await sample.session({ expiresIn: 0 });
    await sample.clock({ now: `${day}T12:00:00Z` });
    // The tab was never really hidden, so the event is sent by hand to make the page notice that
    // its session is over.
    await page.evaluate("document.dispatchEvent(new Event('visibilitychange'))");
    await expect(page.getByText('Your session has ended')).toBeVisible();
    await signIn(page);
  };
  // The clock is moved before the reset and the page is loaded after both, so the first figures
  // carry Dec 24.
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({});
  await page.goto('/dashboard');
  await expect(page.getByText('Dec 24 · Synced').first()).toBeVisible();
  await signInOn('2026-12-25');
  await expect(page.getByText('Dec 25 · Synced').first()).toBeVisible();

  await page.goto('/settings/private-info');
  await page.getByLabel('Occupation').pressSequentially('Baker');
  // The occupation hasn't been saved at this point, so it can only come back from what the page
  // kept through the sign-in.
  await signInOn('2026-12-26');
  await page.waitForLoadState('networkidle');
  await expect(page.getByLabel('Occupation')).toHaveValue('Baker');
});

test('when the service is down the page says so, and "Retry" brings it back', async ({ signedIn: page, sample }) => {
  await page.goto('/settings');
  await expect(page.getByText('Maya Torres')).toBeVisible();
  await sample.gone({ gone: true });
  // The app is already loaded, so it can still react to the link and show the message itself while
  // the service is away.
  await page.getByRole('link', { name: 'Settings' }).click();
  await expect(page.getByText('Connection could not be established')).toBeVisible();
  await sample.gone({ gone: false });
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('member@quill.test')).toBeVisible();
});

test('slow, failing and refused answers each say what happened', async ({ signedIn: page, sample }) => {
  // Each call loads the page afresh and hands back its alert, so a fault has to be set before this
  // is called.
  const open = async () => {
    await page.goto('/settings/main');
    return page.getByRole('alert');
  };
  await sample.faults([{ name: 'get-profile', times: 2, status: 500 }]);
  await expect(await open()).toContainText('Oops, there was a problem retrieving data');
  // The retry is slowed by a second, which gives the busy state time to be seen before the answer
  // replaces it.
  await sample.faults([{ name: 'get-profile', delay: 1000 }]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('button', { name: 'Retry' })).toHaveAttribute('aria-busy', 'true');
  await expect(page.getByText('member@quill.test')).toBeVisible();
  // Here the service answers and gives a reason, so its own words are shown in place of the
  // general message.
  await sample.faults([{ name: 'get-profile', answer: { error: true, message: 'Your profile is being moved.' } }]);
  await expect(await open()).toContainText('Your profile is being moved.');
});

test("members who don't stay signed in keep the session after a reload, but not in a new tab", async ({ page }) => {
  await page.goto('/join/login');
  await page.getByLabel('Stay signed in').uncheck();
  await signIn(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await page.reload();
  await expect(heading(page, 'Dashboard')).toBeVisible();

  const other = await page.context().newPage();
  // The new tab shares cookies and local storage with the first but has its own session storage.
  // It must still ask for a sign-in, since the member chose not to stay signed in.
  await other.goto('/');
  await expect(signInForm(other)).toBeVisible();

  // Signing in there doesn't end the session here, although the budget makes several calls at once.
  await signIn(other);
  await go(page, '/budget');
  await expect(heading(page, 'Budget')).toBeVisible();
});

test('a member who has lost the cookie of the visit gets a new one, and stays signed in', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(page.getByRole('alert')).toContainText("That email and password don't match");
  // The failed attempt comes first, so that the page has already dealt with the service when its
  // cookies vanish. The form isn't reloaded, and only the password is typed again.
  await page.context().clearCookies();
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(heading(page, 'Dashboard')).toBeVisible();
});
