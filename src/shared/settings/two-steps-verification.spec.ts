/*
 * Drives the phone number dialog through its rendered page, with `fetch` replaced by a stub that
 * records requests and plays back prepared answers. A test fills `answers`, opens the dialog with
 * some data, and goes through the steps with `enter` and `tap`. It then checks the visible text,
 * the recorded requests or the result passed to `closed`. These variables are shared by the
 * helpers and reset before each test.
 */
import { inputBinding } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { baseUrl } from '../core/addresses';
import { setVisit } from '../http/visit';
import { apiSession } from '../session/api-session';
import { type TwoStepsData, type TwoStepsResult, TwoStepsVerification } from './two-steps-verification';

/** The service's answers by action, in order. Actions without an answer succeed. */
let answers: Record<string, object[]>;
let requests: { action: string; body: string }[];
let page: ComponentFixture<TwoStepsVerification>;
/**
 * Created once for all tests, so its calls have to be cleared before each one.
 */
const closed = vi.fn<(result?: TwoStepsResult) => void>();

beforeEach(() => {
  answers = {};
  requests = [];
  closed.mockClear();
  vi.stubGlobal('fetch', (address: URL | string, { body }: RequestInit) => {
    const action = new URL(address, location.origin).searchParams.get('user_action') ?? '';
    requests.push({ action, body: typeof body === 'string' ? body : '' });
    // Each prepared answer is used once. When a list runs out, the action gets {}, which counts as
    // success.
    return Promise.resolve(Response.json(answers[action]?.shift() ?? {}));
  });
  baseUrl(location.origin);
  setVisit('visit', btoa('k'.repeat(32)));
  apiSession({ pvt_id: '10', sess_id: 's1', qfid: 'visit' });
});

async function open(data: TwoStepsData): Promise<void> {
  page = TestBed.createComponent(TwoStepsVerification, { bindings: [inputBinding('data', () => data)] });
  // No overlay hosts the component here. It calls `closeDialog?.()`, so without this line closing
  // would do nothing and go unnoticed.
  page.componentInstance.closeDialog = closed;
  await page.whenStable();
}

const text = () => (page.nativeElement as HTMLElement).textContent;
const tap = (name: string) =>
  [...(page.nativeElement as HTMLElement).querySelectorAll('button')]
    .find(({ textContent }) => textContent.trim() === name)
    ?.click();

async function enter(value: string): Promise<void> {
  // Takes the first input on the page, whichever step is showing, so the same helper enters
  // numbers, passwords and codes.
  const [field] = (page.nativeElement as HTMLElement).querySelectorAll('input');
  if (!field) throw new Error('No field');
  field.value = value;
  field.dispatchEvent(new Event('input'));
  await page.whenStable();
  // Only the length is tested, so a password of exactly six characters would never be submitted.
  if (value.length !== 6) tap('Continue'); // a complete code is sent automatically
  await page.whenStable();
}

it('asks for number, password and code, and saves the settings to turn on', async () => {
  answers['update-phone'] = [
    { error: true, message: 'BLOCK_PHONE_NUMBER' },
    { error: true, message: 'invalid password' },
  ];
  await open({ type: 'settings', noremove: true, turnOn: { twoFactorAuthentication: true } });
  await enter('12');
  // The number is checked without a request, so the text is there at once. Texts that depend on an
  // answer are polled.
  expect(text()).toContain('Please enter a valid US mobile phone number.');
  await enter('(212) 555-0142');
  await enter('Wrong-Pass1');
  // The first prepared answer sends the member back to the number step, which is why number and
  // password are both entered again. The second one stays at the password.
  await expect.poll(text).toContain('Sorry this phone number is already used.');

  await enter('(212) 555-0160');
  await enter('Wrong-Pass1');
  await expect.poll(text).toContain('This is not your current password.');
  await enter('Quill-Fin7');
  await expect.poll(text).toContain('Please enter the code that we just texted at (212) 555-0160');
  // Both earlier answers are used up by now, and "Quill-Fin7" was accepted by default. This one
  // refuses the first code, and the second code succeeds again.
  answers['update-phone'] = [{ error: true, message: 'invalid code' }];
  await enter('000000');
  await expect.poll(text).toContain('The code provided is invalid');
  expect(closed).not.toHaveBeenCalled();
  await enter('135790');
  // The outer array is the argument list of the last call. Polling is needed because two calls,
  // for the number and for the settings, come before closing.
  await expect.poll(() => closed.mock.lastCall).toEqual([{ phone: '2125550160', updated: true }]);

  const saved = requests.at(-1);
  expect(saved?.action).toBe('update-notification-info');
  expect(saved?.body).toContain('"twoFactorAuthentication":true');
  // Neither the password nor the number's digits may be readable in any recorded request.
  expect(JSON.stringify(requests)).not.toMatch(/Quill-Fin7|2125550160/);
});

it('continues without a number only for authorized users', async () => {
  await open({ type: 'settings' });
  await enter('');
  expect(text()).toContain('Please enter your mobile phone number.');
  // Replaces `page` with a second dialog, so the helpers work on that one from here on.
  await open({ type: 'authorized-users' });
  await enter('');
  expect(text()).toContain('Please enter your Quillfin password.');
  // Set before the password is entered, because that one step both checks the number and requests
  // the code. The check succeeds, and sending the code is what fails.
  answers['phone_send_verify_code'] = [{ error: true, message: 'phone invalid' }];
  await enter('Quill-Fin7');
  await expect.poll(text).toContain('Please enter a valid US mobile phone number.');
});

it('shows why a number is blocked, and nothing else', async () => {
  answers['update-phone'] = [{ error: true, message: 'changing blocked', displayMessage: 'Not before Friday.' }];
  await open({ phone: { number: '2125550151', code: '' } });
  // The current number is already filled in, so it can be submitted without typing.
  tap('Continue');
  await page.whenStable();
  await enter('Quill-Fin7');
  await expect.poll(text).toContain('Not before Friday.');
  // A blocked member gets no way to continue within the dialog, so no button may remain.
  expect((page.nativeElement as HTMLElement).querySelector('button')).toBeNull();
});
