/*
 * Covers the settings that matter without a session, which are writing to support and reading the
 * legal documents, and a member's request to close their account. The support tests count the
 * calls or the messages in the outbox, because the page alone can't show that something was sent
 * twice.
 */
import { expect } from '@playwright/test';
import { solveCaptcha, test } from './sample.ts';

test('a visitor writes to our support', async ({ page, sample }) => {
  await page.goto('/settings');
  await page.getByRole('link', { name: 'Feedback & Support' }).click();
  await expect(page.getByRole('button', { name: 'Other' })).toBeVisible();
  // The visitor has no account to delete. The check comes after a button that is shown, as an
  // empty page would pass it, too.
  await expect(page.getByRole('button', { name: 'Delete My Account' })).toBeHidden();
  await page.getByRole('button', { name: 'Report a Bug' }).click();
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByLabel('Your message')).toHaveAccessibleDescription('Please enter your message.');
  await page.getByLabel('Your message').fill('It says <b>no</b>');
  await page.getByLabel('Email').fill('visitor@quill.test');
  await page.getByRole('button', { name: 'Send' }).click();
  await solveCaptcha(page);
  await expect(page.getByLabel('Your message')).toHaveAccessibleDescription('Please leave this out: <b>');
  await page.getByLabel('Your message').fill('It says no');
  await page.getByRole('button', { name: 'Send' }).click();
  await solveCaptcha(page);
  await expect(page.getByText('Thank You! We appreciate your feedback')).toBeVisible();
  const captchas = (await sample.calls()).filter(({ name }) => name.endsWith('submit-feedback'));
  // Each message that isn't empty takes two calls: one without a captcha, and the same again once
  // it is solved. A solved captcha isn't kept for the corrected message, so the pattern repeats.
  // The empty message was stopped in the page and made no call.
  expect(captchas.map(({ data }) => 'captcha' in data)).toEqual([false, true, false, true]);
});

test('a member asks once for their account to be closed, though the answer is lost', async ({
  signedIn: page,
  sample,
  address,
}) => {
  await page.goto('/settings/feedback?complaint=1');
  await expect(page.getByRole('heading', { name: 'Complaint' })).toBeVisible();
  await page.getByLabel('Your message').fill('Half a thought');
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Discard' }).click();
  await page.getByRole('button', { name: 'Delete My Account' }).click();
  await expect(page.getByText("This doesn't end your paid plan.")).toBeVisible();
  // The member is signed in, so the form doesn't ask for an address as it does with visitors.
  await expect(page.getByLabel('Email')).toBeHidden();
  // The request arrives, but its answer is lost, so the page can't know that it worked. It must
  // still reach the farewell without a second message to support.
  await sample.faults([{ name: 'POST /home/submit-feedback', drop: 'after' }]);
  await page.getByRole('button', { name: 'Request Account Deletion' }).click();
  await expect(page.getByText('We are sorry to see you go.')).toBeVisible();
  // The outbox is read straight from the sample server, past the page.
  const messages = (await (await fetch(`${address}/__sample/outbox`)).json()) as { to: string }[];
  expect(messages.filter(({ to }) => to === 'our support')).toHaveLength(1);
});

test('legal documents open without a session, at the section in the address', async ({ page }) => {
  // The window is low on purpose: in a high one, the section could be in view without any
  // scrolling.
  await page.setViewportSize({ width: 390, height: 400 });
  await page.goto('/settings/legal/terms');
  await expect(page.getByRole('heading', { level: 1, name: 'Terms of Service' })).toBeVisible();
  await page.goto('/settings/legal/privacy#your-choices');
  await expect(page.getByRole('heading', { name: 'Your choices' })).toBeInViewport();
  await page.getByRole('link', { name: 'Tellurin California Privacy Notice' }).first().click();
  const title = page.getByRole('heading', { level: 1 });
  await expect(title).toHaveText('Tellurin California Privacy Notice');
  // The link may be far down in its document, but the next document has to start at its top.
  await expect(title).toBeInViewport();
  // An unknown document falls back to the terms, and an unknown section does no harm.
  await page.goto('/settings/legal/nothing#nowhere');
  await expect(page.getByRole('heading', { level: 1, name: 'Terms of Service' })).toBeVisible();
});
