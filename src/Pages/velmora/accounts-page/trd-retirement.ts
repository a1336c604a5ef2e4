/*
 * Projects a retirement balance from three numbers that the member can edit. The draft starts with
 * the stored values, and the projected value is computed from the draft, so it follows unsaved
 * input as well. Saving sends only what differs from the stored values, split over two requests
 * because the retirement age is kept apart from the account's own data. After a successful save,
 * the page loads its data again.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { type RetirementPlans, retirementValue } from '../../../shared/assets/retirement-value';
import { draft } from '../../../shared/change/draft';
import { UpdateInfo } from '../../../shared/data/quillmark-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { mayEdit } from '../../../shared/session/user-session';
import { changedFields } from '../../../shared/util/diff';
import { balanceOf } from './account-facts';
import type { SavingAccountData } from './saving-account';
import { saveUserData } from './user-data';

/**
 * Null means that the number isn't known or the field is empty, which differs from an entered 0.
 */
interface ProjectionInput {
  monthlyContribution: number | null;
  annualReturn: number | null;
  retirementAge: number | null;
}

/** Estimates the account's balance at retirement. It changes while the member types. */
@Component({
  selector: 'retirement-projection',
  imports: [pageParts],
  templateUrl: 'trd-retirement.html',
  styles: `
    form {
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
  protected readonly projection = draft({
    start: (): ProjectionInput => ({
      monthlyContribution: this.data().monthlyContribution,
      annualReturn: this._account()?.annualReturn ?? null,
      retirementAge: this.plans().retirementAge,
    }),
    // The age must be above the current one: at 40, an entry of 40 is refused and 41 passes with
    // an empty message. An empty field counts as 0 and is refused too.
    check: ({ retirementAge }) => {
      const { age } = this.plans();
      return { retirementAge: (retirementAge ?? 0) > age ? '' : `You are ${age} now.` };
    },
    send: async (input, once): Promise<void> => {
      // The age is taken out because it goes to UpdateInfo, not to the account. The requests run
      // one after the other, so if the first one throws, the age isn't sent.
      const { retirementAge, ...changes } = changedFields(this.projection.before(), input);
      await saveUserData(this._account()?.budgetingId ?? '', changes, once);
      if (retirementAge) await UpdateInfo({ retirementInfo: { retirementAge } }, once);
    },
    says: () => ['your retirement projection', 'was saved'],
  });

  /**
   * Null means that there is nothing to project. The host then hides the card from those who may
   * not edit, since they couldn't fill in the numbers either.
   */
  protected readonly retirement_value = computed((): number | null => {
    const plans = this.plans();
    const { monthlyContribution, annualReturn, retirementAge } = this.projection();
    if (!retirementAge || retirementAge <= plans.age) return null;
    // Without contributions and returns, inflation would make the balance shrink, which is misleading.
    if (monthlyContribution === null && annualReturn === null) return null;
    // The stored number of months belongs to the stored retirement age, so it is dropped when the age changes.
    const changed = retirementAge !== plans.retirementAge && { retirementAge, monthsTillRetirement: 0 };
    // The balance is divided by 100, so 2500000 goes in as 25000. If the stored age is 65 and 67
    // is entered, the plans are passed with 67 and 0 months. If the age is unchanged, "changed" is
    // false, and spreading it adds nothing.
    return retirementValue(
      {
        balance: balanceOf(this.data().tradeline) / 100,
        monthlyContribution,
        // The same default as for the score.
        annualReturn: annualReturn ?? plans.annualReturn,
      },
      { ...plans, ...changed },
    );
  });
  protected readonly retirement_balance_input = signal(false);
  private readonly _current = inject(CurrentPage);

  /**
   * If sending doesn't succeed, the method stops here, so nothing is closed or reloaded and the
   * entered numbers remain.
   */
  protected async Save(): Promise<void> {
    if (!(await this.projection.send())) return;
    this.retirement_balance_input.set(false);
    await this._current.DataRetry();
  }
}
