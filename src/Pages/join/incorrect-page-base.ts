import { Directive } from '@angular/core';
import type { Action } from '../../../contract/calls.ts';
import { navigateTo } from '../../shared/core/navigate';
import { isWeb } from '../../shared/util/platform';
import { JoinPage } from './join-page';

/** The base of the screens that explain why somebody can't continue. */
@Directive()
export abstract class IncorrectPageBase<Data = unknown> extends JoinPage<Action, object, Data> {
  /** The number of days until they can try again. */
  protected days = (this.state['days'] as number | undefined) ?? 30;
  protected readonly isWeb = isWeb();
  protected heading = 'Oops, Account Locked';

  GoHome(): void {
    navigateTo(this.isWeb ? '/' : '/homepage');
  }
}
