import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { AccountsChanged } from '../../../shared/accounts/accounts-changed';
import { HttpFailure } from '../../../shared/api/api';
import { type RetirementPlans, retirementValue } from '../../../shared/assets/retirement-value';
import { UpdateInfo } from '../../../shared/data/quillmark-data';
import { MoneyFigure } from '../../../shared/display/money-figure';
import { NumberField } from '../../../shared/forms/number/number-field';
import { CurrentPage } from '../../../shared/page/current-page';
import { balanceOf } from './account-facts';
import type { SavingAccountData } from './saving-account';
import { saveUserData } from './user-data';

/** Estimates the account's balance at retirement. It changes while the member types. */
@Component({
  selector: 'retirement-projection',
  imports: [MoneyFigure, NumberField],
  templateUrl: 'trd-retirement.html',
  styles: `
    form {
      display: grid;
      gap: 16px;
      margin-top: 16px;
    }
    p {
      margin: 4px 0 0;
    }
  `,
  host: { class: 'qf-card', role: 'region', 'aria-labelledby': 'retirement' },
})
export class TrdRetirement {
  readonly data = input.required<SavingAccountData>();
  readonly plans = input.required<RetirementPlans>();

  private readonly _account = computed(() => this.data().tradeline.tradeLineUserData.financialAccountUserData);
  protected readonly monthlyContribution = linkedSignal(() => this.data().monthlyContribution);
  protected readonly annualReturn = linkedSignal(() => this._account()?.annualReturn ?? null);
  protected readonly retirementAge = linkedSignal<number | null>(() => this.plans().retirementAge);

  protected readonly retirement_value = computed(() => {
    const [plans, retirementAge] = [this.plans(), this.retirementAge()];
    if (retirementAge === null || this.problem()) return null;
    // Without contributions and returns, inflation would make the balance shrink, which is misleading.
    if (this.monthlyContribution() === null && this.annualReturn() === null) return null;
    // The stored number of months belongs to the stored retirement age, so it is dropped when the age changes.
    const changed = retirementAge !== plans.retirementAge && { retirementAge, monthsTillRetirement: 0 };
    return retirementValue(
      {
        balance: balanceOf(this.data().tradeline) / 100,
        monthlyContribution: this.monthlyContribution(),
        // The same default as for the score.
        annualReturn: this.annualReturn() ?? plans.annualReturn,
      },
      { ...plans, ...changed },
    );
  });
  protected readonly retirement_balance_input = signal(false);
  protected readonly problem = computed(() => {
    const { age } = this.plans();
    return (this.retirementAge() ?? 0) > age ? '' : `You are ${age} now.`;
  });
  protected readonly failed = signal('');
  protected readonly saving = signal(false);

  private readonly _current = inject(CurrentPage);

  protected async Save(): Promise<void> {
    const [id, retirementAge] = [this._account()?.budgetingId, this.retirementAge()];
    if (!id || this.saving() || this.problem() || retirementAge === null) return;
    this.saving.set(true);
    this.failed.set('');
    try {
      await saveUserData(id, { monthlyContribution: this.monthlyContribution(), annualReturn: this.annualReturn() });
      if (retirementAge !== this.plans().retirementAge)
        await UpdateInfo({ retirementInfo: { retirementAge } }, { events: false });
      AccountsChanged();
      await this._current.DataRetry();
      this.retirement_balance_input.set(false);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
