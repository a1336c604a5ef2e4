/*
 * Tells somebody that their account is locked and for how many days, with a support address and
 * one button that leads away. The number of days and the target of the button come from the base
 * class.
 */
import { Component } from '@angular/core';
import { settings } from '../../shared/core/settings';
import { counted } from '../../shared/util/numbers';
import { IncorrectPageBase } from './incorrect-page-base';
import { visitorScreen } from './join-page';
import { JoinScreen } from './join-screen';

@Component({
  selector: 'incorrect-page',
  imports: [JoinScreen],
  template: `
    <join-screen [page]="this" [heading]="heading" button="" [with_back]="false">
      <p>
        For your security this account is locked for {{ counted(days, 'day') }}. If you think this is an error, please
        contact our support team at <a [href]="'mailto:' + support">{{ support }}</a>.
      </p>
      <button class="qf-button" type="button" (click)="GoHome()">Back to Quillfin</button>
    </join-screen>
  `,
})
export class IncorrectPage extends IncorrectPageBase {
  /**
   * A template can only reach members of its class, so the imported setting and function are
   * exposed as fields.
   */
  protected readonly support = settings.support;
  protected readonly counted = counted;

  constructor() {
    super({});
  }
}

/**
 * No condition on the state is given: if it holds no days, the base falls back to 30.
 */
export const RoutePageModule = visitorScreen(IncorrectPage);
