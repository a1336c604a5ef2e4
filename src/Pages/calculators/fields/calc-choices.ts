/*
 * Fields for answers that are picked instead of typed: checkboxes, a row of buttons, and a month
 * with its year. They keep no value of their own: they show what `fields` holds and emit each
 * choice through `InputSet`, marked as final, so that the page needn't wait for more input.
 */
import { Component, computed } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { pageParts } from '../../../shared/forms/page-parts';
import { months } from '../../../shared/util/dates';
import { uniqid } from '../../../shared/util/uniqid';
import { ngCalcField } from './calc-field';

/**
 * One definition covers several answers, as each item has its own name and its own boolean. A
 * value that is missing counts as unchecked.
 */
@Component({
  selector: 'calc-check',
  imports: [pageParts],
  template: `
    <div role="group" [attr.aria-label]="definition().label">
      @for (item of definition().items; track item.name) {
        <ng-checkbox
          [label]="item.label"
          [checked]="fields()[item.name] === true"
          (checkedChange)="InputSet(item.name, $event, true)"
        />
      }
    </div>
  `,
})
export class ngCalcCheck extends ngCalcField<'check'> {}

/**
 * One answer with several options. The buttons show none as selected as long as the stored value
 * equals no option's value.
 */
@Component({
  selector: 'calc-radio',
  imports: [MatButtonToggle, MatButtonToggleGroup],
  template: `
    <div class="qf-label" [id]="label_id">{{ definition().label }}</div>
    <mat-button-toggle-group
      [attr.aria-labelledby]="label_id"
      hideSingleSelectionIndicator
      tabindex="-1"
      [value]="fields()[definition().name]"
      (change)="InputSet(definition().name, $event.value, true)"
    >
      @for (option of definition().options; track option.value) {
        <mat-button-toggle [value]="option.value">{{ option.label }}</mat-button-toggle>
      }
    </mat-button-toggle-group>
  `,
})
export class ngCalcRadio extends ngCalcField<'radio'> {
  protected readonly label_id = uniqid('choice-');
}

@Component({
  selector: 'calc-date',
  imports: [pageParts],
  template: `
    <div class="qf-label" [id]="label_id">{{ definition().label }}</div>
    <div class="both">
      <span class="cdk-visually-hidden" [id]="label_id + 'm'">Month</span>
      <span class="cdk-visually-hidden" [id]="label_id + 'y'">Year</span>
      <ng-dropdown
        placeholder="Select"
        [labelledby]="label_id + ' ' + label_id + 'm'"
        [items]="months"
        [value]="month()"
        (valueChange)="_Set(year(), $event)"
      />
      <ng-dropdown
        placeholder="Select"
        [labelledby]="label_id + ' ' + label_id + 'y'"
        [items]="years()"
        [value]="year()"
        (valueChange)="_Set($event, month())"
      />
    </div>
    @if (definition().description; as text) {
      <p class="qf-message">{{ text }}</p>
    }
  `,
  styles: `
    .both {
      position: relative;
      display: grid;
      grid-template-columns: 3fr 2fr;
      gap: var(--qf-3);
    }
  `,
})
export class ngCalcDate extends ngCalcField<'date'> {
  protected readonly label_id = uniqid('date-');
  protected readonly months = months;
  /**
   * Text, because `year` is cut out of a text and the dropdown has to find it among its items.
   */
  protected readonly years = computed(() => this.definition().years.map(String));
  private readonly _parts = computed(() => String(this.fields()[this.definition().name] ?? '').split('-'));
  protected readonly year = computed(() => this._parts()[0] ?? '');
  /**
   * For "2027-03" the second part is "03", which gives index 2. If the value is missing or its
   * month is "00", there is no such index, and the empty text leaves the placeholder visible.
   */
  protected readonly month = computed(() => months[Number(this._parts()[1]) - 1] ?? '');

  /**
   * The inverse of `year` and `month`. The dropdowns report one half each, so the other is passed
   * along unchanged. The third month gives index 2 and thus "03". A month that isn't chosen yet
   * gives index -1 and thus "00", which `month` reads as empty again.
   */
  protected _Set(year: string, month: string): void {
    this.InputSet(this.definition().name, `${year}-${String(months.indexOf(month) + 1).padStart(2, '0')}`, true);
  }
}
