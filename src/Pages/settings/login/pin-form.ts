import { Component, inject, output, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { Busy } from '../../../shared/directives/busy';
import { CodeField } from '../../../shared/forms/code/code-field';
import { messageForm } from '../../../shared/settings/message-form';
import { Toast } from '../../../shared/overlay/toast';
import { notSaved } from '../../../shared/settings/not-saved';

const pattern = /^\d{4}$/;
const four = 'The PIN has 4 digits.';
const blocked = 'There were too many wrong PINs. To choose a new PIN, log out and log in with your password.';

@Component({
  selector: 'pin-form',
  imports: [Busy, CodeField, FormField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); SavePin()">
      <code-field
        label="Current PIN"
        [length]="4"
        secret
        autocomplete="off"
        [formField]="form.fields.current_passcode"
      />
      <code-field label="New PIN" [length]="4" secret autocomplete="off" [formField]="form.fields.new_passcode" />
      <code-field
        label="Confirm new PIN"
        [length]="4"
        secret
        autocomplete="off"
        [formField]="form.fields.match_passcode"
      />
      <button class="qf-button" type="submit" [busy]="pending()">Update PIN</button>
      <button class="qf-button quiet" type="button" [disabled]="pending()" (click)="cancelled.emit()">Cancel</button>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-5);
    }
  `,
})
export class PinForm {
  readonly updated = output();
  readonly cancelled = output();

  protected readonly form = messageForm({ current_passcode: '', new_passcode: '', match_passcode: '' });
  protected readonly pending = signal(false);
  private readonly _toast = inject(Toast);

  protected ValidateInputs(): boolean {
    const { current_passcode: current, new_passcode: wanted, match_passcode: again } = this.form.input();
    return !this._Tell({
      current_passcode: !current ? 'Please enter your current PIN.' : pattern.test(current) ? '' : four,
      new_passcode: !pattern.test(wanted) ? four : wanted === current ? 'Please choose another PIN.' : '',
      match_passcode: again === wanted ? '' : 'The PINs do not match.',
    });
  }

  protected async SavePin(): Promise<void> {
    if (this.pending() || !this.ValidateInputs()) return;
    const { current_passcode, new_passcode } = this.form.input();
    this.pending.set(true);
    try {
      const { hasPasscode, passwordCheck, savePasscode } = await import('../../../native/app-auth');
      if (await passwordCheck(current_passcode)) {
        await savePasscode(new_passcode);
        this.updated.emit();
      } else {
        const still_works = await hasPasscode().catch(() => false);
        this._Tell({ current_passcode: still_works ? 'This is not your current PIN.' : blocked });
      }
    } catch {
      void this._toast.Show(notSaved);
    } finally {
      this.pending.set(false);
    }
  }

  /** Clears the PINs with an error. Otherwise, the member might type new digits between the old ones. */
  private _Tell(errors: Partial<Record<'current_passcode' | 'new_passcode' | 'match_passcode', string>>): boolean {
    const wrong = Object.entries(errors).filter(([, message]) => message);
    this.form.input.update((typed) => ({ ...typed, ...Object.fromEntries(wrong.map(([name]) => [name, ''])) }));
    return this.form.tell(errors);
  }
}
