/*
 * A joining step without fields of its own: the base class and the shared screen do the work, and
 * this class adds only the action and the demand for a captcha.
 */
import { Component } from '@angular/core';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

/** Checks that a human is joining. The solved captcha is submitted automatically. */
@Component({
  selector: 'security-check-page',
  imports: [JoinScreen],
  template: `
    <join-screen
      [page]="this"
      heading="One quick check"
      sub="It keeps bots from opening accounts in your name."
      button=""
    />
  `,
})
export class SecurityCheckPage extends JoinPageWithSession<'join-security-check'> {
  protected override action = 'join-security-check' as const;

  constructor() {
    super({});
    // The signal belongs to the base class, so it can only be set after super.
    this.needcaptcha.set(true);
  }
}

export const RoutePageModule = joiningScreen(SecurityCheckPage, 'security-check');
