/*
 * Shows the fields for a debt's rate and passes each edit on. The component keeps no copy of the
 * input: it draws what `value` holds and emits a complete new `RateInput`, which the parent has to
 * hand back before the fields follow. Ticking the checkbox goes through `SwitchInterest`, which
 * moves the typed rate, while the number fields go through `Set`.
 */
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { endPeriod, monthOf, type RateInput, SwitchInterest } from './rate-rules';

/** The rate of a debt, and how long an intro rate lasts. */
@Component({
  selector: 'debt-rate-fields',
  imports: [pageParts],
  template: `
    <qf-number-field
      look="percent"
      [placeholder]="mark_missing() ? '' : '0%'"
      [max]="100"
      [value]="rate()"
      [problem]="problems().rate"
      (valueChange)="Set(value().promotionalRate ? { promotionalInterestRate: $event } : { interestRate: $event })"
    >
      @if (value().promotionalRate) {
        Intro rate
      } @else {
        <ng-content />
      }
      @if (mark_missing() && rate() === null) {
        <span class="missing">Missing</span>
      }
    </qf-number-field>
    <ng-checkbox
      label="This is an intro rate"
      [checked]="value().promotionalRate"
      (checkedChange)="valueChange.emit(SwitchInterest(value(), $event))"
    />
    @if (value().promotionalRate) {
      <qf-number-field
        look="plain"
        placeholder="12"
        [max]="120"
        [options]="{ decimalPlaces: 0 }"
        [value]="value().promotionalPeriod"
        [problem]="problems().period"
        (valueChange)="Set({ promotionalPeriod: $event })"
        >How many more months will it last? <span class="qf-muted">{{ until() }}</span></qf-number-field
      >
      <qf-number-field
        look="percent"
        placeholder="0%"
        [max]="100"
        [value]="value().interestRate"
        (valueChange)="Set({ interestRate: $event })"
        >Your rate after that (optional)</qf-number-field
      >
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-3);
    }
    .missing {
      margin-left: 4px;
      color: var(--qf-warn);
    }
  `,
})
export class DebtRateFields {
  readonly value = input.required<RateInput>();
  /**
   * Messages come from the parent; nothing is checked here. Without them the fields show no
   * problem.
   */
  readonly problems = input<{ rate?: string; period?: string }>({});
  /** The form says which facts are missing, instead of showing an example. */
  readonly mark_missing = input(false, { alias: 'mark-missing', transform: booleanAttribute });
  readonly valueChange = output<RateInput>();

  protected readonly SwitchInterest = SwitchInterest;
  /**
   * The first field shows one of two rates. Its change handler in the template makes the same
   * choice, so both must be changed together.
   */
  protected readonly rate = computed(() => {
    const { promotionalRate, promotionalInterestRate, interestRate } = this.value();
    return promotionalRate ? promotionalInterestRate : interestRate;
  });
  protected readonly until = computed(() => {
    const { promotionalPeriod } = this.value();
    // Null and 0 give no text, so the hint appears only once a number of months is entered.
    return promotionalPeriod ? `(till ${monthOf(endPeriod(promotionalPeriod))})` : '';
  });

  protected Set(change: Partial<RateInput>): void {
    // Builds on the last value received, so the fields that weren't edited keep their content.
    this.valueChange.emit({ ...this.value(), ...change });
  }
}
