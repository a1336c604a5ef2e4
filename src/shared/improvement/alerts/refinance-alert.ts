/*
 * Compares the member's current loan with an offered one, side by side, above a link to apply.
 * Column heads and row values all derive from _loans, so they keep the same order and length, and
 * a loan that is absent drops out of both. The alert's type decides which rows appear.
 */
import { Component, computed } from '@angular/core';
import { TouchGestures } from '../../directives/touch-gestures';
import { SideBySide } from '../../display/side-by-side';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { cents, formatMoney } from '../../util/money';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';

/** Suggests a lender with a lower rate for a debt. */
@Component({
  selector: 'refinance-alert',
  imports: [AdPixelViewDirective, AlertFrame, SideBySide, TouchGestures],
  template: `
    <alert-frame [card]="this">
      <side-by-side [heads]="heads()" [rows]="rows()" />
      <p class="qf-caption qf-muted">
        This is an advertisement: {{ extra().newLoan?.lender }} may pay us when you apply. The savings are over the rest
        of the loan.
      </p>
      <div actions ad-pixel #ad="adPixel" [addl-queries]="{ adview_alert_uuid: braindata().uuid }">
        <a
          class="qf-button blue-brds"
          zing-url
          target="_blank"
          rel="noopener"
          [href]="extra().applylink"
          (click)="ad.TriggerClickPixel({ should_return: true })"
          >Apply Now</a
        >
      </div>
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class RefinanceAlert extends BrainAlert {
  /** The member's own loan comes first. */
  private readonly _loans = computed(() =>
    [this.extra().currentLoan, this.extra().newLoan].flatMap((loan) => loan ?? []),
  );
  /**
   * Each head belongs to the value at the same index in every row, so don't filter or sort here
   * without doing the same in the rows.
   */
  protected readonly heads = computed(() => this._loans().map(({ lender }) => lender));
  /** Cards have several rates. We only estimate theirs, so it can't be compared with a lender's rate. */
  private readonly _has_rate = computed(() => !/creditCard/i.test(this.braindata().alertType));
  /**
   * A type such as carLoanRefinance gets four rows: APR, Each month, Months and In all.
   * creditCardRefinance gets three, without APR and with First month instead. The pattern behind
   * _has_rate ignores case because some types spell the words with a capital C in the middle of
   * the name.
   */
  protected readonly rows = computed(() => [
    ...(this._has_rate() ? [{ label: 'APR', values: this._loans().map(({ apr }) => `${apr}%`) }] : []),
    {
      // Of several cards, some are paid off before the others.
      label: this._has_rate() ? 'Each month' : 'First month',
      values: this._loans().map((loan) => formatMoney(cents(loan.monthlyPayment))),
    },
    { label: 'Months', values: this._loans().map(({ months }) => String(months)) },
    {
      label: 'In all',
      values: this._loans().map(({ total }) => formatMoney(cents(total))),
      total: true as const,
    },
  ]);
}
