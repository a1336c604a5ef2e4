import { Directive } from '@angular/core';
import type { Action } from '../../../contract/calls.ts';
import { navigateTo } from '../../shared/core/navigate';
import { isWeb } from '../../shared/util/platform';
import { JoinPage } from './join-page';

/** The base of the screens that say why somebody can't go on. */
@Directive()
export abstract class IncorrectPageBase<
  N extends Action = Action,
  Input extends object = object,
  Data = unknown,
> extends JoinPage<N, Input, Data> {
  /** How long it takes until they can try again. */
  protected days = 30;
  protected readonly isWeb = isWeb();
  protected heading = 'Oops, Account Locked';

  GoHome(): void {
    navigateTo(this.isWeb ? '/' : '/homepage');
  }
}
