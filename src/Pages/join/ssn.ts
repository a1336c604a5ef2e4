import { Component } from '@angular/core';
import { TextField } from '../../shared/forms/text-field';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

@Component({
  selector: 'ssn-page',
  imports: [JoinScreen, TextField],
  template: `
    <join-screen
      [page]="this"
      heading="Your Social Security number"
      sub="It finds your credit report, and doesn't affect your score. It leaves your phone enciphered."
    >
      <qf-text-field
        label="Social Security number"
        type="password"
        inputmode="numeric"
        placeholder="123-45-6789"
        [field]="fields.ssn"
      />
    </join-screen>
  `,
})
export class SSNPage extends JoinPageWithSession<'join-ssn', { ssn: string }> {
  protected override action = 'join-ssn' as const;

  constructor() {
    super({ ssn: '' });
  }

  protected override _ValidateInputs(): void {
    if (!/^\d{9}$/.test(this._Digits())) this._SetError('ssn', 'Please enter all 9 digits');
  }

  protected override _GetParams() {
    return { ssn: this._Digits() };
  }

  private _Digits(): string {
    return this.input().ssn.replace(/[\s-]/g, '');
  }
}

export const RoutePageModule = joiningScreen(SSNPage);
