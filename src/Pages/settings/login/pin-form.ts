import { Component, output } from '@angular/core';
import { HttpFailure } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { CodeField } from '../../../shared/forms/code/code-field';
import { pageParts } from '../../../shared/forms/page-parts';
import { notSaved } from '../../../shared/settings/not-saved';

const pattern = /^\d{4}$/;
const four = 'The PIN has 4 digits.';
const blocked = 'There were too many wrong PINs. To choose a new PIN, log out and log in with your password.';

/** The phone couldn't read or write its store. */
const fail = (): never => {
  throw new HttpFailure(200, { message: notSaved });
};

@Component({
  selector: 'pin-form',
  imports: [CodeField, pageParts],
  template: `
    <form [formRoot]="pin.fields" (submit)="SavePin()">
      <code-field
        label="Current PIN"
        [length]="4"
        secret
        autocomplete="off"
        [formField]="pin.fields.current_passcode"
      />
      <code-field label="New PIN" [length]="4" secret autocomplete="off" [formField]="pin.fields.new_passcode" />
      <code-field
        label="Confirm new PIN"
        [length]="4"
        secret
        autocomplete="off"
        [formField]="pin.fields.match_passcode"
      />
      <button class="qf-button" [busy]="pin.busy()">Update PIN</button>
      <button class="qf-button quiet" type="button" [disabled]="pin.busy()" (click)="cancelled.emit()">Cancel</button>
    </form>
  `,
})
export class PinForm {
  readonly updated = output();
  readonly cancelled = output();

  protected readonly pin = draft({
    start: () => ({ current_passcode: '', new_passcode: '', match_passcode: '' }),
    check: ({ current_passcode: current, new_passcode: wanted, match_passcode: again }) => ({
      current_passcode: !current ? 'Please enter your current PIN.' : pattern.test(current) ? '' : four,
      new_passcode: !pattern.test(wanted) ? four : wanted === current ? 'Please choose another PIN.' : '',
      match_passcode: again === wanted ? '' : 'The PINs do not match.',
    }),
    send: async ({ current_passcode, new_passcode }) => {
      const { hasPasscode, passwordCheck, savePasscode } = await import('../../../native/app-auth');
      if (await passwordCheck(current_passcode).catch(fail)) return savePasscode(new_passcode).catch(fail);
      const still_works = await hasPasscode().catch(() => false);
      throw new HttpFailure(200, { message: still_works ? 'This is not your current PIN.' : blocked });
    },
    says: () => ['your PIN', 'was changed'],
    refused: ({ message }) => (message === notSaved ? {} : { current_passcode: message }),
  });

  protected async SavePin(): Promise<void> {
    if (await this.pin.send()) this.updated.emit();
  }
}
