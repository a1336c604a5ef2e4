import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { ngFocus } from '../../../shared/directives/focus';
import { NumberInput } from '../../../shared/forms/number/number-input';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { returnFocus } from '../../../shared/page/return-focus';
import { mayEdit } from '../../../shared/session/user-session';
import { dollars, readSigned, signedText } from './budget-rules';

const is_touch = matchMedia('(pointer: coarse)');

/** The budgeted amount of a line. A tap turns it into a field, and leaving the field saves the amount. */
@Component({
  selector: 'budget-amount',
  imports: [ngFocus, NumberInput, pageParts],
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

  protected readonly may_edit = mayEdit();
  protected readonly isEditAmount = signal(false);
  protected readonly saving = change({
    send: (amount: number, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budget/set-amount',
        data: { ...this.target(), yearMonth: this.month(), amount },
        ...once,
      }),
    says: () => [`the amount for ${this.name()}`, 'was saved'],
  });
  readonly isLoadingAmount = this.saving.busy;
  /** The amount when editing started. New data doesn't change the field while the member is typing. */
  protected readonly old_amount = signal(0);
  /** The amount that the field begins with. */
  protected readonly shown_amount = signal(0);
  /** The field is back because its amount wasn't saved. */
  protected readonly reopened = signal(false);
  /** The typed text isn't an amount. It stays in the field, with a message. */
  protected readonly unreadable = signal(false);
  /** null if the field is empty, undefined if the text isn't an amount. */
  private _typed: number | null | undefined = null;

  protected readonly text = computed(
    () => `${this.signed() ? signedText(this.amount()) : dollars(this.amount())} budgeted`,
  );
  protected readonly signedText = signedText;
  protected readonly options = { decimalPlaces: 0, selectOnFocus: true };
  private readonly _current = inject(CurrentPage);
  private readonly _button = viewChild<ElementRef<HTMLElement>>('button');
  private readonly _field = viewChild<ElementRef<HTMLElement>>('field');

  protected Edit(): void {
    if (this.isLoadingAmount()) return;
    this.old_amount.set(Math.round(this.amount()));
    this.shown_amount.set(this.old_amount());
    this._typed = this.old_amount();
    this.saving.clear();
    this.unreadable.set(false);
    this.reopened.set(false);
    this.isEditAmount.set(true);
  }

  protected SetAmountInput(amount: number | null | undefined): void {
    this._typed = amount;
    this.unreadable.set(false);
  }

  protected SetSignedInput(text: string): void {
    this.SetAmountInput(text.trim() ? (readSigned(text) ?? undefined) : null);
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
    this.saving.clear();
    this.unreadable.set(false);
    this._Focus();
  }

  protected async SetBudget(by_key = false): Promise<void> {
    if (!this.isEditAmount()) return;
    const amount = this._typed;
    if (amount === undefined) return this.unreadable.set(true);
    this.isEditAmount.set(false);
    if (by_key) this._Focus();
    // An empty field keeps the old amount, because the member probably changed their mind. "0" is a valid amount.
    if (amount === null || amount === this.old_amount()) return;

    if (await this.saving.run(amount)) return this._current.DataRetry();
    // What was typed isn't lost. The member can correct it, or save it again.
    this.shown_amount.set(amount);
    this.reopened.set(true);
    this.isEditAmount.set(true);
    setTimeout(() => returnFocus(this._field()?.nativeElement));
  }

  private _Focus(): void {
    setTimeout(() => returnFocus(this._button()?.nativeElement));
  }
}
