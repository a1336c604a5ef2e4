/*
 * Shows a dialog with one number field and hands the amount to the caller's save function. The
 * draft starts with the amount from the data, checks it and calls save. Only when sending succeeds
 * does the overlay close, with the amount as its result.
 */
import { Component } from '@angular/core';
import type { Once } from '../change/change';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';

export interface AmountData {
  title: string;
  label: string;
  /** In whole dollars. */
  amount: number | null;
  max: number;
  /**
   * Also shown for an unchanged amount of 0 or null, because the template only uses confirm when
   * the starting amount is truthy.
   */
  button: string;
  /** The text of the button while the amount is unchanged. */
  confirm?: string;
  /** An empty field doesn't stand for 0. */
  required?: boolean;
  save: (amount: number, once: Once) => Promise<void>;
}

/** Asks for an amount. Returns it once it is saved. */
@Component({
  selector: 'amount-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="form.fields" (submit)="Save()">
      <h2>{{ data().title }}</h2>
      <qf-number-field
        placeholder="$0"
        [max]="data().max"
        [options]="{ decimalPlaces: 0 }"
        [problem]="form.problem()"
        [formField]="form.fields.amount"
        >{{ data().label }}</qf-number-field
      >
      <div class="qf-dialog-actions">
        <button class="qf-button" [busy]="form.busy()">
          {{ (data().amount && data().amount === form().amount && data().confirm) || data().button }}
        </button>
      </div>
    </form>
  `,
})
export class AmountOv extends OverlayContent<AmountData, number> {
  protected readonly form = draft({
    start: () => ({ amount: this.data().amount }),
    // Only an empty required field is refused here; a typed 0 passes.
    check: ({ amount }) => ({ amount: amount === null && this.data().required ? 'Please enter an amount.' : '' }),
    send: ({ amount }, once): Promise<void> => this.data().save(amount ?? 0, once),
    says: () => ['the amount', 'was saved'],
  });

  protected async Save(): Promise<void> {
    // An empty optional field was sent as 0, so the caller gets 0 as well, not null.
    if (await this.form.send()) this.closeDialog?.(this.form().amount ?? 0);
  }
}
