import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { markSession, setUserDetails } from '../session/user-session';
import { VerifyEmail } from './verify-email';

it('guests aren’t asked to confirm the address of the owner', async () => {
  markSession(true);
  setUserDetails({ authUser: '10562', viewedName: 'Ana Lindqvist' });
  const fixture = TestBed.createComponent(VerifyEmail);
  fixture.componentRef.setInput('email', 'ana@quill.test');
  fixture.componentRef.setInput('reason', 'to activate your account.');
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  expect(card.textContent).toContain('Ana Lindqvist hasn’t confirmed their email address.');
  // The banner that says whose account it is only makes room for a card with buttons.
  expect(card.querySelector('button')).toBeNull();
});
