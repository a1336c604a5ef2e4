import { Component, inputBinding } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { beforeEach, expect, it, vi } from 'vitest';
import { baseUrl } from '../../shared/core/addresses';
import { pageParts } from '../../shared/forms/page-parts';
import { setVisit } from '../../shared/http/visit';
import { JoinPage, type JoinState } from './join-page';

@Component({
  imports: [pageParts],
  template: '<qf-text-field label="First" [formField]="fields.first_name" />',
})
class Screen extends JoinPage<'join-name', { first_name: string; last_name: string }> {
  protected override action = 'join-name' as const;

  constructor() {
    super({ first_name: '', last_name: 'Ode' });
  }

  protected override _ValidateInputs(): void {
    if (!this.input().first_name) this._SetError('first_name', 'Please enter your first name');
  }

  Go(screen: string, state?: JoinState): Promise<void> {
    return this._NextScreen(screen, { state });
  }
}

const sent = vi.fn<(address: URL, options: RequestInit) => Promise<Response>>(() =>
  Promise.resolve(Response.json({ error: true, message: 'validation error', errors: [{ message: 'No' }] })),
);
const went = vi.fn<Router['navigateByUrl']>(() => Promise.resolve(true));
let page: ComponentFixture<Screen>;

beforeEach(async () => {
  vi.stubGlobal('fetch', sent);
  sent.mockClear();
  baseUrl(location.origin);
  setVisit('visit', btoa('k'.repeat(32)));
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(went);
  page = TestBed.createComponent(Screen, { bindings: [inputBinding('data', () => null)] });
  await page.whenStable();
});

async function type(value: string): Promise<void> {
  const field = (page.nativeElement as HTMLElement).querySelector('input');
  if (!field) throw new Error('No field');
  field.value = value;
  field.dispatchEvent(new Event('input'));
  await page.whenStable();
}

it('shows an error until the next change, and sends nothing until then', async () => {
  const text = () => (page.nativeElement as HTMLElement).textContent;
  await page.componentInstance.Submit();
  await page.whenStable();
  expect(text()).toContain('Please enter your first name');
  expect(sent).not.toHaveBeenCalled();
  await type('N');
  expect(text()).not.toContain('Please enter your first name');
});

it('sends a solved captcha with one request', async () => {
  await type('Nia');
  page.componentInstance.SubmitCaptcha('token-1');
  await expect.poll(() => page.componentInstance.error_list()).toEqual([{ message: 'No' }]);
  await page.componentInstance.Submit();
  const bodies = sent.mock.calls.map(([, { body }]) => ({
    ...(JSON.parse(body as string) as object),
    requestId: undefined,
  }));
  expect(bodies).toEqual([
    { action: 'join-name', first_name: 'Nia', last_name: 'Ode', captcha: 'token-1' },
    { action: 'join-name', first_name: 'Nia', last_name: 'Ode' },
  ]);
});

it.each([
  ['address', undefined, ['/join/address', 'fwd']],
  ['phone', { transition: 'back', next: 'ssn' } as const, ['/join/phone', 'back']],
])('opens %s with the state %j', async (screen, state, [address, transition]) => {
  await page.componentInstance.Go(screen, state);
  expect(went).toHaveBeenLastCalledWith(address, { replaceUrl: undefined, state: { transition, ...state } });
});

it('leaves for an address on the web without the router', async () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  went.mockClear();
  await page.componentInstance.Go('https://bureau.test/form');
  expect(opened).toHaveBeenCalledWith('https://bureau.test/form', '_top');
  expect(went).not.toHaveBeenCalled();
});
