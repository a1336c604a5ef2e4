/*
 * Shows code entry, password rules and refused input. Two samples hold a small signal form: what
 * is typed lands in its model, and the template reads the result from there. Sending is imitated
 * by a timer, so the resend buttons can be tried without a service.
 */
import { Component, signal } from '@angular/core';
import { form, minLength } from '@angular/forms/signals';
import { CodeField } from '../../../../shared/forms/code/code-field';
import { ResendButton } from '../../../../shared/forms/code/resend-button';
import { ErrorList } from '../../../../shared/forms/error-list';
import { pageParts } from '../../../../shared/forms/page-parts';
import { PasswordRequirements } from '../../../../shared/forms/password/password-requirements';
import { QpDigit } from '../../../../shared/forms/qp/qp-digit';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * Only the first field is bound to the form; its completed event fills the status line. The others
 * are set by attributes alone: a secret one of four digits, one with an error whose value fills
 * its five places, and a locked one.
 */
@Component({
  imports: [CodeField, pageParts, QpDigit, ResendButton],
  template: `
    <code-field label="Code from the text" [formField]="typed.code" (completed)="sent.set($event)" />
    <p role="status">{{ sent() && 'Sent ' + sent() }}</p>
    <resend-button [send]="send" />
    <resend-button caption="Text me a code" [sent]="false" [send]="send" />
    <code-field label="PIN" autocomplete="off" secret [length]="4" />
    <code-field label="Passcode" [length]="5" value="24680" problem="Please enter the correct passcode." />
    <code-field label="Locked" disabled value="246810" />
    <qp-digit label="Birthday" numeric invalid invalid_msg="Enter your birthday" [inputs]="birthday" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
      justify-items: start;
    }
    code-field,
    qp-digit {
      width: 100%;
    }
  `,
})
class Codes {
  /**
   * A code such as 12345 is one digit short of the limit and gets this message.
   */
  protected readonly typed = form(signal({ code: '' }), ({ code }) =>
    minLength(code, 6, { message: 'Enter all six digits' }),
  );
  protected readonly sent = signal('');
  /**
   * The lengths and placeholders are paired by position: 2 with MM, 2 with DD and 4 with YYYY.
   */
  protected readonly birthday = [2, 2, 4].map((length, i) => ({ length, placeholder: ['MM', 'DD', 'YYYY'][i] }));
  /**
   * Gives a new promise on each call, which resolves after 600 milliseconds and doesn't reject, so
   * a button shows its waiting state but no failure.
   */
  protected readonly send = () => new Promise((done) => setTimeout(done, 600));
}

@Component({
  imports: [pageParts, PasswordRequirements],
  template: `
    <qf-text-field label="New password" type="password" autocomplete="new-password" [formField]="typed.password" />
    <password-requirements [password]="typed.password().value()" />
  `,
})
class Passwords {
  /**
   * Starts with a text of seven letters, so the list of requirements has something to judge at
   * once. It is passed the form's current value and follows the typing.
   */
  protected readonly typed = form(signal({ password: 'Recover' }));
}

@Component({
  imports: [ErrorList],
  template: '<error-list [errors]="errors" />',
})
class Errors {
  /**
   * The first error names a parameter and carries markup with a link; the second has a message
   * alone.
   */
  protected readonly errors = [
    { parameterName: 'Phone', message: 'is used by <b>another account</b>. <a href="/settings">Settings</a>' },
    { message: 'An error occurred' },
  ];
}

export const codes: GalleryEntry[] = [
  { name: 'Codes', component: Codes },
  { name: 'A new password', component: Passwords },
  { name: 'What the service refused', component: Errors },
];
