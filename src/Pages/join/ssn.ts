/*
 * Asks for the Social Security number and the permission to get the credit report, and sends both
 * in one request. Validation and request data both read the number through _Digits, so what was
 * checked is exactly what is sent.
 */
import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { Agreement } from '../../shared/join/agreement';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

@Component({
  selector: 'ssn-page',
  imports: [Agreement, JoinScreen, pageParts],
  template: `
    <join-screen
      [page]="this"
      heading="Your Social Security number"
      sub="We need it to find your credit report. This doesn't affect your score, and your number is sent encrypted."
    >
      <qf-text-field
        label="Social Security number"
        type="password"
        inputmode="numeric"
        placeholder="123-45-6789"
        [formField]="fields.ssn"
      />
      <join-agreement [label]="allow_label" [formField]="fields.allow_report" />
    </join-screen>
  `,
})
export class SSNPage extends JoinPageWithSession<'join-ssn', { ssn: string; allow_report: boolean }> {
  protected override action = 'join-ssn' as const;
  protected readonly allow_label =
    "I allow Quillfin to get my credit report and score from TransUnion, now and as long as I'm a member";

  constructor() {
    super({ ssn: '', allow_report: false });
  }

  /**
   * The two checks are independent, so a member who missed both sees both messages at once.
   */
  protected override _ValidateInputs(): void {
    // Only the length and the digits are checked: '123-45-6789' passes, while '123-45-678' and a
    // number with a letter in it fail.
    if (!/^\d{9}$/.test(this._Digits())) this._SetError('ssn', 'Please enter all 9 digits');
    if (!this.input().allow_report)
      this._SetError(
        'allow_report',
        'Please allow this by checking the above box. Without it, we have no report to show.',
      );
  }

  protected override _GetParams() {
    return { ssn: this._Digits(), allow_report: this.input().allow_report };
  }

  /**
   * Drops spaces and hyphens and leaves other characters in, so that the validation can still
   * refuse them.
   */
  private _Digits(): string {
    return this.input().ssn.replace(/[\s-]/g, '');
  }
}

export const RoutePageModule = joiningScreen(SSNPage, 'ssn');
