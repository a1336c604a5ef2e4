import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ngFocus } from '../../../shared/directives/focus';
import { NumberInput } from '../../../shared/forms/number/number-input';
import { CurrentPage } from '../../../shared/page/current-page';
import { dollars, readSigned, signedText } from './budget-rules';

const is_touch = matchMedia('(pointer: coarse)');

/** The budgeted amount of a line. A tap turns it into a field, and leaving the field saves the amount. */
@Component({
  selector: 'budget-amount',
  imports: [ngFocus, NumberInput],
  templateUrl: 'budget-amount.html',
  styleUrl: 'budget-amount.scss',
})
export class BudgetAmount {
  /** In dollars. */
  readonly amount = input.required<number>();
  readonly editable = input(false);
  /** The line can have more income than expenses. Such an amount is negative, and is shown with a "+". */
  readonly signed = input(false);
  /** The name of the line, and the fields by which the service identifies it. */
  readonly name = input.required<string>();
  readonly target = input.required<BudgetTarget>();
  /** The month as "YYYY-MM". */
  readonly month = input.required<string>();

  protected readonly isEditAmount = signal(false);
  readonly isLoadingAmount = signal(false);
  protected readonly error = signal('');
  /** The amount when editing started. New data doesn't change the field while the member is typing. */
  protected readonly old_amount = signal(0);
  private _typed: number | null = null;

  protected readonly text = computed(
    () => `${this.signed() ? signedText(this.amount()) : dollars(this.amount())} budgeted`,
  );
  protected readonly signedText = signedText;
  protected readonly readSigned = readSigned;
  protected readonly options = { decimalPlaces: 0, selectOnFocus: true };
  private readonly _current = inject(CurrentPage);
  private readonly _button = viewChild<ElementRef<HTMLElement>>('button');

  protected Edit(): void {
    if (this.isLoadingAmount()) return;
    this.old_amount.set(Math.round(this.amount()));
    this._typed = this.old_amount();
    this.error.set('');
    this.isEditAmount.set(true);
  }

  protected SetAmountInput(amount: number | null): void {
    this._typed = amount;
  }

  /**
   * Switching to another window keeps the field open. On phones the app may never come back, so the amount is saved.
   */
  protected onBlurSetBudget(field: HTMLElement): void {
    if (document.activeElement === field && !is_touch.matches) return;
    void this.SetBudget();
  }

  protected Cancel(): void {
    this.isEditAmount.set(false);
    this._Focus();
  }

  protected async SetBudget(by_key = false): Promise<void> {
    if (!this.isEditAmount()) return;
    this.isEditAmount.set(false);
    if (by_key) this._Focus();
    const amount = this._typed;
    // An empty field keeps the old amount, because the member probably changed their mind. "0" is a valid amount.
    if (amount === null || amount === this.old_amount()) return;

    this.isLoadingAmount.set(true);
    try {
      const data = { ...this.target(), yearMonth: this.month(), amount };
      accepted(await API.fetchV3({ method: 'POST', action: 'budget/set-amount', data, events: false }));
      await this._current.DataRetry();
    } catch (failure) {
      this.error.set(failure instanceof HttpFailure ? failure.message : "This amount couldn't be saved.");
    } finally {
      this.isLoadingAmount.set(false);
    }
  }

  private _Focus(): void {
    setTimeout(() => this._button()?.nativeElement.focus());
  }
}
