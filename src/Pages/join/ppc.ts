import { Component } from '@angular/core';
import { events } from '../../shared/core/events';
import { inAppPath, navigateTo } from '../../shared/core/navigate';
import { TextField } from '../../shared/forms/text-field';
import { getSignOn, setUserDetails } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import { type Accepted, JoinPageWithSession, memberScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { ppcAddress, splitName } from './ppc-address';

type Action = 'update-name';

/** What a visitor posted is live: now it gets a name. */
@Component({
  selector: 'ppc-page',
  imports: [JoinScreen, TextField],
  template: `
    <join-screen [page]="this" [heading]="'Your ' + postedcontent + ' is live!'" [with_back]="false">
      <p><button class="qf-link" type="button" (click)="GoTo()">See it</button></p>
      <qf-text-field label="First Name" autocomplete="given-name" [field]="fields.fname" />
      <qf-text-field label="Last Name" autocomplete="family-name" [field]="fields.lname" />
      <qf-text-field label="Username" autocomplete="nickname" [field]="fields.usrname" />
    </join-screen>
  `,
})
export class PpcPage extends JoinPageWithSession<Action, { fname: string; lname: string; usrname: string }> {
  protected override action = 'update-name' as const;
  protected readonly postedcontent = (this.state['content_type'] as string | undefined) ?? 'content';
  protected readonly redirect_to = ppcAddress(
    inAppPath(this.state['redirect_to'] as string | undefined) ?? '',
    getSignOn()?.un ?? '',
    isNativeApp(),
  );

  constructor() {
    const { un = '', ufn = '' } = getSignOn() ?? {};
    super({ ...splitName(ufn), usrname: un });
  }

  protected override _ValidateInputs(): void {
    const { fname, lname, usrname } = this.input();
    if (!this.regex.name.test(fname)) this._SetError('fname', 'Please enter your first name with letters only');
    if (!this.regex.name.test(lname)) this._SetError('lname', 'Please enter your last name with letters only');
    if (!/^[\w.]+$/.test(usrname))
      this._SetError('usrname', 'Username can only contain letters, numbers, underscores, and periods');
  }

  protected override _GetParams() {
    const { fname, lname, usrname } = this.input();
    return { first_name: fname, last_name: lname, user_name: usrname };
  }

  protected override _Accept({ user_name }: Accepted<Action>): void {
    const { fname, lname } = this.input();
    setUserDetails({ un: user_name, ufn: `${fname} ${lname}` });
    events.emit('header:reload', true);
    navigateTo(this.redirect_to, { method: 'replace' });
  }

  /** To what was posted. */
  GoTo(): void {
    navigateTo(this.redirect_to);
  }
}

export const RoutePageModule = memberScreen(PpcPage);
