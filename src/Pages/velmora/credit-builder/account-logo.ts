import { Component, input, linkedSignal } from '@angular/core';
import bank from '@phosphor-icons/core/regular/bank.svg';
import type { CheckingAccount } from '../../../../contract/credit-builder.ts';
import { pageParts } from '../../../shared/forms/page-parts';

/** The logo of an account's bank, or a general icon if there is none. */
@Component({
  selector: 'account-logo',
  imports: [pageParts],
  template: `
    @if (logo()) {
      <img [src]="logo()" [alt]="account().display_name + ' logo'" (error)="logo.set('')" />
    } @else {
      <qf-icon [src]="bank" />
    }
  `,
  styles: `
    img {
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: contain;
    }
  `,
  host: { class: 'qf-tile' },
})
export class AccountLogo {
  readonly account = input.required<CheckingAccount>();

  protected readonly bank = bank;
  /** Empty once it has failed to load. */
  protected readonly logo = linkedSignal(() => this.account().avatar);
}
