import { Component, computed, inject, input, signal } from '@angular/core';
import { type RetirementPlans, retirementValue } from '../../../shared/assets/retirement-value';
import { change } from '../../../shared/change/change';
import { UpdateInfo } from '../../../shared/data/quillmark-data';
import { Busy } from '../../../shared/directives/busy';
import { MoneyFigure } from '../../../shared/display/money-figure';
import { formValue } from '../../../shared/forms/form-value';
import { NumberField } from '../../../shared/forms/number/number-field';
import { CurrentPage } from '../../../shared/page/current-page';
import { mayEdit } from '../../../shared/session/user-session';
import { balanceOf } from './account-facts';
import type { SavingAccountData } from './saving-account';
import { saveUserData } from './user-data';

/** Only what the member has changed. */
interface ProjectionInput {
  id: string;
  monthlyContribution?: number | null;
  annualReturn?: number | null;
  retirementAge?: number;
}

/** Estimates the account's balance at retirement. It changes while the member types. */
@Component({
  selector: 'retirement-projection',
  imports: [Busy, MoneyFigure, NumberField],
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
  // Without a projection, the card only asks for the numbers that it needs.
  host: {
    class: 'qf-card',
    role: 'region',
    'aria-labelledby': 'retirement',
    '[hidden]': '!may_edit && retirement_value() === null',
  },
})
export class TrdRetirement {
  readonly data = input.required<SavingAccountData>();
  readonly plans = input.required<RetirementPlans>();

  protected readonly may_edit = mayEdit();
  private readonly _account = computed(() => this.data().tradeline.tradeLineUserData.financialAccountUserData);
  protected readonly monthlyContribution = formValue(() => this.data().monthlyContribution);
  protected readonly annualReturn = formValue(() => this._account()?.annualReturn ?? null);
  protected readonly retirementAge = formValue<number | null>(() => this.plans().retirementAge);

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
  protected readonly projection = change({
    send: async ({ id, retirementAge, ...input }: ProjectionInput, once) => {
      await saveUserData(id, input, once);
      if (retirementAge) await UpdateInfo({ retirementInfo: { retirementAge } }, once);
    },
    says: () => ['your retirement projection', 'was saved'],
  });

  private readonly _current = inject(CurrentPage);

  protected async Save(): Promise<void> {
    const [id, retirementAge] = [this._account()?.budgetingId, this.retirementAge()];
    if (!id || this.problem() || retirementAge === null) return;
    const input: ProjectionInput = {
      id,
      ...(this.monthlyContribution.changed() && { monthlyContribution: this.monthlyContribution() }),
      ...(this.annualReturn.changed() && { annualReturn: this.annualReturn() }),
      ...(this.retirementAge.changed() && { retirementAge }),
    };
    if (!(await this.projection.run(input))) return;
    for (const value of [this.monthlyContribution, this.annualReturn, this.retirementAge]) value.saved();
    this.retirement_balance_input.set(false);
    await this._current.DataRetry();
  }
}
