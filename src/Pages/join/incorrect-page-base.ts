import { Directive } from '@angular/core';
import type { Action } from '../../../contract/calls.ts';
import { navigateTo } from '../../shared/core/navigate';
import { isVelmoraUser } from '../../shared/session/user-session';
import { isWeb } from '../../shared/util/platform';
import { JoinPage } from './join-page';

/** The base of the screens that explain why somebody can't continue. */
@Directive()
export abstract class IncorrectPageBase<Data = unknown> extends JoinPage<Action, object, Data> {
  /** The number of days until they can try again. */
  protected days = (this.state['days'] as number | undefined) ?? 30;
  protected readonly isWeb = isWeb();
  protected heading = 'Oops, Account Locked';

  /** In the app, only members have pages of their own to go back to. */
  GoHome(): void {
    navigateTo(this.isWeb || isVelmoraUser() ? '/' : '/homepage');
  }
}
