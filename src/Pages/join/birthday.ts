/*
 * Shows a screen with one text field for the date of birth and sends the date as eight digits. The
 * same parser decides whether the input is valid and what is sent, so a spelling that it learns to
 * read needs no second change here.
 */
import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { birthdayDigits } from './birthday-digits';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

@Component({
  selector: 'birthday-page',
  imports: [JoinScreen, pageParts],
  template: `
    <join-screen [page]="this" heading="When were you born?" sub="It helps us find the right credit report.">
      <qf-text-field
        label="Birthday"
        placeholder="MM/DD/YYYY"
        inputmode="numeric"
        autocomplete="bday"
        [formField]="fields.birthday"
      />
    </join-screen>
  `,
})
export class BirthdayPage extends JoinPageWithSession<'join-birthday', { birthday: string }> {
  protected override action = 'join-birthday' as const;

  constructor() {
    super({ birthday: '' });
  }

  /**
   * The parser's null stands for an empty, incomplete, impossible or future date alike, so one
   * message covers them. 4/2/1988 passes and goes out as 04021988, while 02/30/1988 gets the
   * error.
   */
  protected override _ValidateInputs(): void {
    if (!birthdayDigits(this.input().birthday))
      this._SetError('birthday', 'Please enter your birthday as month, day and year, such as 04/12/1988');
  }

  protected override _GetParams() {
    return { birthday: birthdayDigits(this.input().birthday) ?? '' };
  }
}

export const RoutePageModule = joiningScreen(BirthdayPage, 'birthday');
