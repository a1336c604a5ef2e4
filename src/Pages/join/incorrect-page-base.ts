import { Directive } from '@angular/core';
import { navigateTo } from '../../shared/core/navigate';
import { isWeb } from '../../shared/util/platform';
import { JoinPage } from './join-page';

/** The base of the screens that say why somebody can't go on. */
@Directive()
export abstract class IncorrectPageBase extends JoinPage {
  /** How long it takes until they can try again. */
  protected days = 30;
  protected readonly isWeb = isWeb();
  protected heading = 'Oops, Account Locked';

  GoHome(): void {
    navigateTo(this.isWeb ? '/' : '/homepage');
  }
}
