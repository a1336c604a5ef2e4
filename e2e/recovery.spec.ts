/*
 * Plays members who sign in with a texted code, or who have lost their password, phone, email
 * address or all of these, and checks which proofs are asked for and in what order. The helpers
 * each carry out one stretch of a recovery and mostly expect the page to be at its start already.
 * Throughout, 246810 is the code that works from a mail and 135790 the one from a text. The
 * members are reset before each test, so a changed password or address doesn't reach the next one.
 * Some tests also replace the clock or the camera, or call the service directly.
 */
import { expect, type Page } from '@playwright/test';
import { encipher } from '../contract/cipher.ts';
import type { Message } from '../service/state.ts';
import { mailedLink, signIn, solveCaptcha, test } from './sample.ts';

/**
 * Clicks only the first box of the group and then types, so the page itself has to move the focus
 * from box to box. It presses no button; where the page doesn't go on by itself, the caller does
 * that. The name also selects the groups for the birthday and the SSN.
 */
async function code(page: Page, digits: string, name: string | RegExp = 'Code'): Promise<void> {
  await page.getByRole('group', { name }).getByRole('textbox').first().click();
  await page.keyboard.type(digits);
}

test('a sign-in with a texted code leads to the requested page', async ({ page, sample }) => {
  // Takes over the page's timers, so that the 30 seconds before another code can be skipped. It
  // comes before the first visit so that the page starts with these timers.
  await page.clock.install();
  // Puts /settings into the history before the page that needs the sign-in. Going back at the end
  // has to land here and not on a step of the sign-in.
  await page.goto('/settings');
  await page.goto('/settings/main');
  await signIn(page, 'twostep');
  await go(page, 'Back');
  await expect(page.getByLabel('Email')).toHaveValue('twostep@quill.test');
  await signIn(page, 'twostep');
  await expect(page.getByText('texted to (•••) ••• - 0143')).toBeVisible();
  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(page.getByRole('timer')).toHaveText(/^Please wait \d\d more seconds before requesting another code\.$/);
  await page.clock.runFor(30_000);
  await page.getByRole('button', { name: 'Resend Code' }).click();
  // The first click came too early and brought only the notice, so just the second one may reach
  // the service.
  await expect
    .poll(async () => (await sample.calls()).filter(({ name }) => name === 'resend-auth-sms-code').length)
    .toBe(1);

  await code(page, '111111');
  await expect(page.getByText('The code provided is invalid')).toBeVisible();
  // A code works only once, but a lost answer doesn't make it wrong.
  await sample.faults([{ name: 'login-verify-code', drop: 'after' }]);
  await code(page, '135790');
  await expect(page).toHaveURL('/settings/main');
  // After a reload nothing is left of the page's memory, so the address can only appear if the
  // session itself is signed in.
  await page.reload();
  await expect(page.getByText('twostep@quill.test')).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/settings');
});

test('wrong passwords of somebody else don’t keep a member from another code', async ({ page, browser }) => {
  await page.clock.install();
  await page.goto('/applogin');
  await signIn(page, 'twostep');
  await expect(page.getByText('texted to (•••) ••• - 0143')).toBeVisible();

  // A new context has cookies of its own, so to the service this is a different browser from the
  // member's.
  const stranger = await (await browser.newContext()).newPage();
  await stranger.goto('/applogin');
  await stranger.getByLabel('Email').fill('twostep@quill.test');
  await stranger.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  for (let tries = 0; tries < 3; tries += 1) {
    // The wait begins before the click, or a quick answer could be missed. Awaiting it in each
    // round makes sure that all three wrong passwords have been handled before the member asks for
    // a code.
    const answer = stranger.waitForResponse(/user_action=login/);
    await go(stranger, 'Log In');
    await answer;
  }
  await page.clock.runFor(30_000);
  const sent = page.waitForResponse(/resend-auth-sms-code/);
  await go(page, 'Resend Code');
  await sent;
  // Begins only after the first answer has arrived, so it can't match that one. The empty object
  // expected below is the answer to the request that follows the captcha.
  const again = page.waitForResponse(/resend-auth-sms-code/);
  await solveCaptcha(page);
  expect(await (await again).json()).toEqual({});
});

test('after many codes for an address, people get theirs once they have solved a captcha', async ({
  page,
  request,
}) => {
  // The request fixture keeps its cookies apart from the page's. The ten codes therefore come from
  // another session, and what the two have in common is the email address.
  const headers = { 'X-QFID': (await (await request.get('/sid.php?a=1')).json()).__qfid };
  const data = { action: 'send-password-reset-code', email: 'member@quill.test' };
  for (let sent = 0; sent < 10; sent += 1) await request.post('/home/rpc', { headers, data });

  await startReset(page, 'member@quill.test');
  await solveCaptcha(page);
  await code(page, '246810');
  await expect(page.getByRole('group', { name: 'Birthday' })).toBeVisible();
});

test('a code page without its sign-in asks to sign in again, and keeps the destination', async ({ page }) => {
  await page.goto('/join/loginverify?nt_redirect_to=%2Fsettings%2Fmain');
  await signIn(page);
  await expect(page).toHaveURL('/settings/main');
});

/**
 * Presses a button, unlike the function of the same name in sample.ts, which opens an address. The
 * tests above can use this constant because their bodies run only after the whole module has been
 * loaded.
 */
const go = (page: Page, name = 'Continue') => page.getByRole('button', { name, exact: true }).click();

/**
 * Waits for the confirmation, so that a code typed next finds its boxes. The text is the same for
 * an address without an account.
 */
async function startReset(page: Page, email: string): Promise<void> {
  await page.goto('/join/lostpass');
  await page.getByLabel('Email').fill(email);
  await go(page);
  await expect(page.getByText(`just sent to ${email}`)).toBeVisible();
}

async function newPassword(page: Page, password: string): Promise<void> {
  // Without the exact match, this label would also fit "Confirm new password", and the locator
  // would find two fields.
  await page.getByLabel('New password', { exact: true }).fill(password);
  await page.getByLabel('Confirm new password').fill(password);
  await go(page);
  await expect(page.getByText('Your password has been changed.')).toBeVisible();
}

test('a forgotten password: mailed code, texted code, birthday and SSN', async ({ page, sample }) => {
  await startReset(page, 'twostep@quill.test');
  await code(page, '246810');
  // The mailed and the texted code are both typed into a group named Code. Without waiting for
  // empty boxes and the new text, the second code could go into the boxes of the first.
  await expect(page.getByText('0 of 6 digits entered')).toBeVisible();
  await expect(page.getByText('texted')).toBeVisible();
  await code(page, '135790');

  // Typed with slashes and a month of one digit. Other tests type the same date as 04121988, and
  // the page has to accept both.
  await code(page, '4/12/1988', 'Birthday');
  // What the keyboard leaves of a small phone's screen.
  await page.setViewportSize({ width: 360, height: 400 });
  await code(page, '1111', 'Last 4 Digits of SSN');
  await page.keyboard.press('Enter');
  // The ratio of 1 asks for the whole message to be visible, not just an edge of it, in the 400
  // pixels of height that are left.
  await expect(page.getByText("don't match your account")).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 390, height: 844 });
  // Only these digits are typed again, so the birthday has to survive the failed attempt.
  await code(page, '4320', 'Last 4 Digits of SSN');
  await go(page);

  await page.getByLabel('New password', { exact: true }).fill('abc');
  await go(page);
  const weak = "Password isn't strong enough. It must be at least 8 characters long";
  // Reads the message through the field's accessible description, so it has to be tied to the
  // field and not merely stand near it.
  await expect(page.getByLabel('New password', { exact: true })).toHaveAccessibleDescription(weak);
  await newPassword(page, 'Recover#2026');
  // None of the recorded calls may hold the password, the birthday or the SSN digits in plain
  // text. The quotes around 4320 keep it from matching inside a longer number.
  expect(JSON.stringify(await sample.calls())).not.toMatch(/Recover#|04121988|"4320"/);

  await go(page, 'Back');
  await expect(page.getByLabel('Email')).toHaveValue('twostep@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await go(page, 'Log In');
  await expect(page.getByRole('alert')).toContainText("don't match");
  await signIn(page, 'twostep', 'Recover#2026');
  await expect(page.getByText('texted to (•••) ••• - 0143')).toBeVisible();
});

test('an address without an account gets the same messages as any other, up to the last wrong code', async ({
  page,
  baseURL,
}) => {
  const seen: string[][] = [];
  for (const email of ['nobody@quill.test', 'member@quill.test']) {
    await startReset(page, email);
    const texts = [];
    for (let tries = 1; tries <= 5; tries++) {
      // Keeps the raw text of each answer, so that the comparison at the end also notices
      // differences that the page wouldn't show.
      const answer = page.waitForResponse(/lostpass-verify-email/);
      await code(page, '000000');
      texts.push(await (await answer).text());
      await expect(page.getByText('0 of 6 digits entered')).toBeVisible();
    }
    await expect(page.getByText('incorrect code too many times')).toBeVisible();
    seen.push(texts);
  }
  expect(seen[0]).toEqual(seen[1]);
  const mails = (await (await fetch(`${baseURL}/__sample/outbox`)).json()) as Message[];
  // The mail is where the missing account is mentioned, so only somebody who can read that mailbox
  // learns of it.
  expect(mails.find(({ to }) => to === 'nobody@quill.test')?.text).toContain('there isn’t one');
});

test('a mailed link opens the recovery in any browser, and leaves no token in the address', async ({
  page,
  context,
}) => {
  await page.goto('/?shell=web');
  await startReset(page, 'member@quill.test');
  const link = await mailedLink(page);
  await context.clearCookies(); // Without its cookies, the browser counts as another phone.
  await page.goto(link);
  await code(page, '04121988', 'Birthday');
  // The whole address has to match, so a token left in the query would fail here. The birthday was
  // asked for without a typed code, because the link takes its place.
  await expect(page).toHaveURL('/join/lostpass');
  await code(page, '4320', 'Last 4 Digits of SSN');
  await go(page);
  await newPassword(page, 'Recover#2026');

  // The link has served its purpose once the password is changed, and opening it again must not
  // start another recovery.
  await page.goto(link);
  await expect(page.getByRole('heading', { name: "This link doesn't work anymore" })).toBeVisible();
  await go(page, 'Get a new one');
  await expect(page.getByLabel('Email')).toBeVisible();
});

async function identify(page: Page): Promise<void> {
  await code(page, '04121988', 'Birthday');
  await code(page, '4320', 'Last 4 Digits of SSN');
}

test('a member who signs in without the old phone gets the code on a new one', async ({ page }) => {
  await page.goto('/join/login?nt_redirect_to=%2Fsettings%2Fmain');
  await signIn(page, 'twostep');
  await page.getByRole('button', { name: 'edit' }).click();
  await identify(page);
  await go(page);

  await code(page, '000000');
  // This number belongs to an account already, but with a wrong code the page complains only about
  // the code. That the number is taken comes out once the code is right.
  await page.getByLabel('New cell phone number').fill('212 555 0142');
  await go(page);
  await expect(page.getByText('The code provided is invalid')).toBeVisible();
  await code(page, '246810');
  await go(page);
  await expect(page.getByLabel('New cell phone number')).toHaveAccessibleDescription(/already used/);
  // The code isn't typed again: a refused number doesn't use it up.
  await page.getByLabel('New cell phone number').fill('212 555 0160');
  await go(page);

  await expect(page.getByText('texted to (•••) ••• - 0160')).toBeVisible();
  await code(page, '135790');
  await expect(page).toHaveURL('/settings/main');
});

for (const proof of ['answers', 'a document'])
  test(`a forgotten password without the old phone, but with ${proof}`, async ({ page }) => {
    if (proof === 'answers') await startReset(page, 'twostep@quill.test');
    else {
      // Members with a light account never gave the answers that the sign-in asks for.
      await page.goto('/join/login');
      await signIn(page, 'twostep');
      await page.getByRole('button', { name: 'edit' }).click();
      await page.getByRole('button', { name: "I can't answer this" }).click();
      await expect(page.getByLabel('Email')).toHaveValue('twostep@quill.test');
      await go(page);
    }
    // Both ways meet here. Whether the recovery began on its own page or from the sign-in, the
    // mailed code comes first.
    await code(page, '246810');
    await page.getByRole('button', { name: "I don't have access to my phone" }).click();
    if (proof === 'answers') await identify(page);
    else {
      await go(page, 'Use an identity document instead');
      await go(page, "Let's do it");
      await go(page, 'Complete');
    }
    await page.getByLabel('New cell phone number').fill('212 555 0160');
    await go(page);
    // Makes sure that the page for the texted code is there before typing, since the boxes for the
    // mailed code have the same name.
    await expect(page.getByRole('button', { name: 'Verify' })).toBeVisible();
    await code(page, '135790');
    await newPassword(page, 'Recover#2026');
  });

/**
 * Starts on the first page of the recovery and ends after the texted code, where the identity
 * check is offered.
 */
async function provePhone(page: Page): Promise<void> {
  await page.getByRole('button', { name: "I don't have access to my email" }).click();
  await page.getByLabel('Cell phone number').fill('212 555 0142');
  await page.getByRole('checkbox').check();
  await go(page);
  await code(page, '135790');
}

test('without the address, the phone and an identity document lead to a new one', async ({ page }) => {
  await page.goto('/join/lostpass');
  await provePhone(page);
  await go(page, "Let's do it");
  await go(page, 'Fail');
  await expect(page.getByText('we could not successfully verify your identity')).toBeVisible();
  await go(page, 'Try Again');
  await go(page, 'Complete');

  await page.getByLabel('Email').fill('maya.new@quill.test');
  await go(page);
  // This code went to the new address, which has to be proved before it replaces the old one.
  await code(page, '246810');
  await expect(page.getByText('Your email address has been changed.')).toBeVisible();
  await go(page, 'Back');
  // Signs in with the default password, so changing the address has to leave the password as it
  // was.
  await signIn(page, 'maya.new');
  await page.goto('/settings/main');
  await expect(page.getByText('maya.new@quill.test')).toBeVisible();
});

/** Imitates a desktop browser with this many cameras. `answer` is what it says when the page asks for a picture. */
async function withCamera(page: Page, cameras: number, answer: string): Promise<void> {
  // Init scripts run before the page's own scripts, but only on later visits, so this precedes the
  // goto. The answer is inserted as source text and becomes the body of getUserMedia. A canvas
  // supplies a real stream without a camera, and its tracks stay on the window so that a test can
  // see whether the page stopped them. The labels are empty, as browsers leave them until the
  // camera is allowed.
  await page.addInitScript(`
    const stream = document.createElement('canvas').captureStream();
    window.tracks = stream.getTracks();
    navigator.mediaDevices.enumerateDevices = async () => Array(${cameras}).fill({ kind: 'videoinput', label: '' });
    navigator.mediaDevices.getUserMedia = async () => { ${answer} };
  `);
  await page.goto('/join/lostpass?shell=web');
  await provePhone(page);
  await go(page, "Let's do it");
}

test('somebody who has forgotten everything signs up anew', async ({ page }) => {
  await page.goto('/join/lostpass');
  await page.getByRole('button', { name: "I don't have access to my email" }).click();
  await page.getByRole('button', { name: 'I forgot my phone number' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('heading', { name: 'Join Quillfin' })).toBeVisible();
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(page.getByLabel('Email')).toHaveValue('member@quill.test');
});

test('without a camera, a link is sent to the phone', async ({ page }) => {
  // With no cameras the device list is empty. The error would matter only if the page asked for a
  // picture all the same.
  await withCamera(page, 0, 'throw new Error()');
  await expect(page.getByRole('heading', { name: 'No camera detected on this device' })).toBeVisible();
  await go(page, 'Continue on my phone');
  await expect(page.getByText('We just sent you an SMS')).toBeVisible();
  await page.goto(await mailedLink(page));
  await go(page);
  await expect(page.getByLabel('Cell phone number')).toBeVisible();
});

test('a blocked camera shows how to allow it, and then the check begins', async ({ page }) => {
  await withCamera(page, 1, "if (!window.allowed) throw new DOMException('', 'NotAllowedError'); return stream");
  await expect(page.getByRole('heading', { name: 'Camera blocked' })).toBeVisible();
  await expect(page.getByText('Please check your browser settings.')).toBeVisible();
  await page.evaluate('window.allowed = true');
  await go(page, 'Retry');
  await expect(page.getByRole('dialog', { name: 'Confirm your identity' })).toBeVisible();
  // The page asked for the stream just to get permission. It has to stop the track again, or a
  // real camera would stay on.
  expect(await page.evaluate('window.tracks.map((track) => track.readyState)')).toEqual(['ended']);
  await go(page, 'Cancel');
  await go(page, 'Continue on this device');
  await go(page, 'Complete');
  await expect(page.getByRole('heading', { name: 'Your new email' })).toBeVisible();
});

test('the service trusts only what was verified, not what the client says', async ({ page }) => {
  await startReset(page, 'member@quill.test');
  // Requests made through the page share its cookies, so the calls below belong to the recovery
  // that was just started. Its code has been sent but not yet entered.
  const { __qfid, qfencrypt } = await (await page.request.get('/sid.php?a=1')).json();
  const ask = async (action: string, data: object) => {
    const headers = { 'X-QFID': __qfid };
    return (await page.request.post('/home/rpc', { headers, data: { action, ...data } })).json();
  };
  const email = 'thief@quill.test';
  // Each call tries a later step or claims that a proof was given. The data still have to fit the
  // contract, because the sample fixture fails a test whose calls were answered with status 400.
  for (const [action, data] of [
    ['lostpass-update-password', { password: encipher(qfencrypt, 'Brand-New7'), full: false, twofactor: false }],
    ['resend-auth-sms-code', { email: 'member@quill.test' }],
    ['verify-reset-phone', { changeNumber: true, ecode: '246810' }],
    ['email-change', { emailChange: true, email, token: '246810', skipPhone: true }],
    ['update-verification-status', { inquiryId: 'inq_1', completed: true }],
    ['quillpass_send_verify_id_sms', { url: '/join/lostpass?ar=1', phone: '2125550199' }],
  ] as const)
    expect(await ask(action, data), action).toMatchObject({ error: true, message: 'not verified' });

  // Two of the refused calls carried this very code. It still works, so they neither used it up
  // nor ended the recovery.
  await code(page, '246810');
  await expect(page.getByRole('group', { name: 'Birthday' })).toBeVisible();
  // The same action was refused above as not verified. Now that the mailed code is accepted, the
  // check of the link is reached, and it turns down an address on another site.
  const foreign = await ask('quillpass_send_verify_id_sms', { url: 'https://evil.test/' });
  expect(foreign).toMatchObject({ error: true, message: 'invalid link' });
});
