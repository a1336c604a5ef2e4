import { Component, computed, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { Profile } from '../../../contract/profile.ts';
import type { OffersNotice } from '../../../contract/session.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { GetOffersClear } from '../../shared/data/offers-data';
import { ClearQMData } from '../../shared/data/quillmark-data';
import { ngFocus } from '../../shared/directives/focus';
import { Icon } from '../../shared/display/icon';
import { NumberField } from '../../shared/forms/number/number-field';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { numberToCurrency } from '../../shared/util/numbers';

/** Asks for details that offers depend on, if they are missing or may be out of date. */
@Component({
  selector: 'offers-banner',
  imports: [Icon, ngFocus, ngModalDialog, NumberField, RouterLink],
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
  protected readonly inprogress = signal(false);
  protected readonly problem = signal('');

  protected readonly verb = computed(() =>
    this.profile().monthlyExpenses === null ? 'Please provide' : 'Please confirm',
  );
  // The profile is loaded again and again. What the member typed stays until the service knows another value.
  protected readonly expenses = linkedSignal(computed(() => this.profile().monthlyExpenses));
  protected readonly rent = linkedSignal(computed(() => this.profile().monthlyRent));
  protected readonly owns = linkedSignal(computed(() => this.profile().ownHome));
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
    if (MonthlyExpenses === null) return this.problem.set('Please enter an amount.');
    if (this.inprogress()) return;
    this.inprogress.set(true);
    this.problem.set('');
    const data = {
      action: 'update-income-with-expenses',
      AnnualIncome: this.profile().income ?? 0,
      MonthlyExpenses,
      OwnHome: this.owns(),
      MonthlyRent: this.rent(),
    } as const;
    try {
      accepted(await API.fetch({ data, retry: 2, silent: true }));
      this._Done();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.inprogress.set(false);
    }
  }

  protected async Confirm(): Promise<void> {
    if (this.inprogress()) return;
    this.inprogress.set(true);
    // If this fails, the banner asks again another time.
    await API.fetch({ data: { action: 'confirm-income-time' }, retry: 2, silent: true }).catch(() => null);
    this.inprogress.set(false);
    this.onDone.emit();
  }

  protected async EditIncome(): Promise<void> {
    const { AmountOv } = await import('../../shared/overlay/amount-ov');
    const { income: amount } = this.profile();
    const saved = await this._modal().Ask(AmountOv, {
      title: amount ? 'Is this still your income?' : 'How much do you earn?',
      label: 'Yearly income',
      amount,
      max: 5_000_000,
      button: 'Save',
      confirm: 'Confirm',
      required: true,
      save: async (income) =>
        accepted(await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { income }, events: false })),
    });
    if (saved) this._Done();
  }

  private _Done(): void {
    ClearQMData();
    GetOffersClear();
    this.onDone.emit();
  }
}
