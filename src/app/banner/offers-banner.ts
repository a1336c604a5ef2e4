import { Component, computed, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { Fields } from '../../../contract/calls.ts';
import type { Profile } from '../../../contract/profile.ts';
import type { OffersNotice } from '../../../contract/session.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { Busy } from '../../shared/directives/busy';
import { ngFocus } from '../../shared/directives/focus';
import { Icon } from '../../shared/display/icon';
import { NumberField } from '../../shared/forms/number/number-field';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { numberToCurrency } from '../../shared/util/numbers';

/** Asks for details that offers depend on, if they are missing or may be out of date. */
@Component({
  selector: 'offers-banner',
  imports: [Busy, Icon, ngFocus, ngModalDialog, NumberField, RouterLink],
  templateUrl: 'offers-banner.html',
  styleUrls: ['top-banner.scss', 'offers-banner.scss'],
})
export class OffersBanner {
  readonly notice = input.required<OffersNotice>();
  readonly profile = input.required<Profile>();
  /** The member has entered the details or confirmed them. */
  readonly onDone = output();

  protected readonly down = down;
  protected readonly right = right;
  protected readonly most = 5_000_000;
  private readonly _modal = viewChild.required(ngModalDialog);

  protected readonly isExpanded = signal(false);
  private readonly _missing = signal(false);
  private readonly _details = change({
    send: (data: Fields<'update-income-with-expenses'>, once) =>
      API.fetch({ data: { action: 'update-income-with-expenses', ...data }, silent: true, ...once }),
    says: () => ['your details', 'were saved'],
  });
  private readonly _income = change({
    send: (_: null, once) => API.fetch({ data: { action: 'confirm-income-time' }, silent: true, ...once }),
    says: () => ['your income', 'was confirmed'],
  });
  protected readonly inprogress = computed(() => this._details.busy() || this._income.busy());
  protected readonly problem = computed(
    () => this._details.problem() || this._income.problem() || (this._missing() ? 'Please enter an amount.' : ''),
  );

  protected readonly verb = computed(() =>
    this.profile().monthlyExpenses === null ? 'Please provide' : 'Please confirm',
  );
  // The profile is loaded again and again. What the member typed stays until the service knows another value.
  protected readonly expenses = linkedSignal(computed(() => this.profile().monthlyExpenses));
  protected readonly rent = linkedSignal(computed(() => this.profile().monthlyRent));
  protected readonly owns = linkedSignal(computed(() => this.profile().ownHome ?? false));
  protected readonly income_text = computed(() => {
    const { income } = this.profile();
    return income ? `Please confirm your income of ${numberToCurrency(income)}` : 'Please add your income';
  });

  protected SetOwner(owns: boolean): void {
    this.owns.set(owns);
    if (owns) this.rent.set(null);
  }

  protected async Update(): Promise<void> {
    const MonthlyExpenses = this.expenses();
    this._missing.set(MonthlyExpenses === null);
    if (MonthlyExpenses === null) return;
    const { ownHome, monthlyRent } = this.profile();
    const [OwnHome, MonthlyRent] = [this.owns(), this.rent()];
    const home = { ...(OwnHome !== ownHome && { OwnHome }), ...(MonthlyRent !== monthlyRent && { MonthlyRent }) };
    if (await this._details.run({ MonthlyExpenses, ...home })) this.onDone.emit();
  }

  protected async Confirm(): Promise<void> {
    if (await this._income.run(null)) this.onDone.emit();
  }

  protected async EditIncome(): Promise<void> {
    const { AmountOv } = await import('../../shared/settings/amount-ov');
    const { income: amount } = this.profile();
    const saved = await this._modal().Ask(AmountOv, {
      title: amount ? 'Is this still your income?' : 'How much do you earn?',
      label: 'Yearly income',
      amount,
      max: 5_000_000,
      button: 'Save',
      confirm: 'Confirm',
      required: true,
      save: async (income, once) =>
        void (await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { income }, ...once })),
    });
    if (saved) this.onDone.emit();
  }
}
