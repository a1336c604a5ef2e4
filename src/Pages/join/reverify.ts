/*
 * Shows the identity form again, prefilled by the base class, and sends the corrected details.
 * _ValidateInputs checks the fields, _GetParams turns them into request data, and _Refused sorts a
 * refusal into an apartment warning or a notice that the details still don't match. RevalidatePage
 * inherits all of this and changes only the action and with_bureau.
 */
import { Component, signal } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { HomeAddress } from './home-address';
import { birthdayDigits } from './birthday-digits';
import { joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { ReverifyPageBase } from './reverify-page-base';

/** Members enter their personal details again because they didn't match the bureau's data. */
@Component({
  selector: 'reverify-page',
  imports: [HomeAddress, JoinScreen, pageParts],
  templateUrl: 'reverify.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class ReverifyPage extends ReverifyPageBase {
  protected override action: 'join-reverify' | 'join-revalidate' = 'join-reverify';
  /** True if the bureau found no report at all. */
  protected readonly with_bureau: boolean = false;
  protected readonly apt_warning = signal(false);
  /** The corrected details didn't match either. */
  protected readonly still_error = signal(false);

  protected override _ValidateInputs(): void {
    this.apt_warning.set(false);
    const typed = this.input();
    for (const name of ['first_name', 'last_name'] as const)
      if (!this.regex.name.test(typed[name].trim())) this._SetError(name, 'Please enter your name with letters only');
    if (!birthdayDigits(typed.birthday)) this._SetError('birthday', 'Please enter month, day and year: 04/12/1988');
    if (!/^\d{9}$/.test(typed.ssn1.replace(/[\s-]/g, ''))) this._SetError('ssn1', 'Please enter all 9 digits');
    for (const name of ['street', 'city', 'state', 'zip'] as const) {
      // With moved set, the second address is checked: an error for street lands on street2, but
      // the rule applied is the one for street.
      const field = typed.moved ? (`${name}2` as const) : name;
      const { error, message } = this._ValidateAddres(typed[field], name);
      if (error) this._SetError(field, message);
    }
  }

  protected override _GetParams() {
    const { birthday, ssn1 } = this.input();
    const params = super._GetParams();
    // These two follow the spread so that they replace the base's values: '123-45-6789' goes out
    // as '123456789'.
    return { ...params, birthday: birthdayDigits(birthday) ?? '', ssn: ssn1.replace(/[\s-]/g, '') };
  }

  /**
   * 'invalid apartment' sets only apt_warning and returns true. 'validation error' or a text
   * starting with 'captcha' sets neither flag, and other texts set still_error.
   */
  protected override _Refused(message: string): boolean {
    this.apt_warning.set(message === 'invalid apartment');
    // Then the bureau hasn't been asked.
    const is_incomplete = this.apt_warning() || message === 'validation error' || message.startsWith('captcha');
    this.still_error.set(!is_incomplete);
    return this.apt_warning();
  }

  ByPass(): void {
    // Has to be set before the submit, because _GetParams in the base class reads it. It stays set
    // for later attempts on this page.
    this.addr_bypass = true;
    this.ShowAuthQuestions();
  }

  /** Continues with the bureau's questions. */
  ShowAuthQuestions(): void {
    void this.Submit();
  }
}

export const RoutePageModule = joiningScreen(ReverifyPage, 'reverify');
