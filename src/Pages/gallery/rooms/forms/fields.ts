/*
 * Shows form controls in the gallery, through a list that pairs the name of each entry with a
 * component. The largest component draws one set of fields once per look and binds all copies to
 * the same signals, so a value typed in one copy appears in the others too. The one for numbers
 * prints its signals below the controls, which shows what the controls hand back. The other two
 * have fixed markup and keep no state.
 */
import { Component, signal } from '@angular/core';
import { Slider } from '../../../../shared/forms/number/slider';
import { pageParts } from '../../../../shared/forms/page-parts';
import { QpField } from '../../../../shared/forms/qp/qp-field';
import { yesOrNo } from '../../../../shared/forms/toggles/radio-group';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * Begins as the text of the note, which has three rows, so that a long sentence is seen there in
 * every look.
 */
const long = 'The savings account that we opened together for the new roof and everything below it';

/** Every kind of field: as it begins, wrong, and disabled. */
@Component({
  imports: [pageParts],
  template: `
    @for (look of looks; track look.name) {
      <fieldset [attr.aria-label]="look.name">
        <qf-text-field
          label="Name"
          placeholder="As on your card"
          [disabled]="!!look.disabled"
          [problem]="look.problem"
          [(value)]="name"
        />
        <qf-text-field label="Note" [rows]="3" [disabled]="!!look.disabled" [problem]="look.problem" [(value)]="note" />
        <qf-text-field
          label="Due date"
          type="date"
          [disabled]="!!look.disabled"
          [problem]="look.problem"
          [(value)]="due"
        />
        <qf-number-field [disabled]="!!look.disabled" [problem]="look.problem" [(value)]="price">Price</qf-number-field>
        <ng-dropdown
          label="Paid with"
          placeholder="Choose an account"
          [items]="accounts"
          [disabled]="!!look.disabled"
          [problem]="look.problem"
          [(value)]="account"
        />
        @if (!look.disabled) {
          <radio-group question="Is it a gift?" [answers]="yesOrNo" [problem]="look.problem" [(value)]="gift" />
        }
      </fieldset>
    }
  `,
  styles: `
    :host,
    fieldset {
      display: grid;
      gap: 20px;
      min-width: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }
    :host {
      gap: 40px;
    }
  `,
})
class Fields {
  /**
   * Each entry becomes one fieldset. The name is both its aria-label and its track key, so names
   * must stay unique. An entry without `disabled` gives false through `!!`: 'Wrong' has enabled
   * fields with a message, while 'Disabled' has no message and leaves out the radio group.
   */
  protected readonly looks: { name: string; problem?: string; disabled?: true }[] = [
    { name: 'Fields' },
    { name: 'Wrong', problem: 'Please check this' },
    { name: 'Disabled', disabled: true },
  ];
  /**
   * A template reads only members of its class, so the imported answers need a field here.
   */
  protected readonly yesOrNo = yesOrNo;
  protected readonly accounts = ['Everyday Checking', 'Harbor Rewards Card'];
  /**
   * This signal and those below exist once, not once per look. Moving them into `looks` would end
   * the sharing between the fieldsets.
   */
  protected readonly name = signal('');
  protected readonly note = signal(long);
  protected readonly due = signal('2026-12-21');
  /**
   * The type admits null, so code that reads the price has to allow for there being no number.
   */
  protected readonly price = signal<number | null>(1240.5);
  protected readonly account = signal('');
  /**
   * Null is a third state beside true and false: the question begins without an answer.
   */
  protected readonly gift = signal<boolean | null>(null);
}

/**
 * Uses plain elements and imports nothing, so the look of the box depends on the page's styles for
 * `qf-field`.
 */
@Component({
  template: `
    <div class="qf-field">
      <input type="search" aria-label="Search accounts" placeholder="Search accounts" />
    </div>
  `,
})
class Search {}

/** For pages that keep their texts and errors themselves. */
@Component({
  imports: [QpField],
  template: `
    <qp-field label="Institution" value="First Bank" tooltip="Where the account is held" />
    <qp-field label="Number" invalid invalid_msg="Enter the last four digits" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
    }
  `,
})
class OlderFields {}

/**
 * Each number field is bound both ways to its own signal, while the slider only reports through
 * its input event. The limits differ per field: the amount runs from 10 to 10,000 and begins
 * inside that range.
 */
@Component({
  imports: [pageParts, Slider],
  template: `
    <qf-number-field look="plain" [max]="360" [options]="{ decimalPlaces: 0 }" [(value)]="left"
      >Payments left</qf-number-field
    >
    <qf-number-field [min]="10" [max]="10_000" [options]="{ padDecimals: true }" [(value)]="amount"
      >Amount</qf-number-field
    >
    <qf-number-field look="percent" [max]="100" [(value)]="rate">Rate</qf-number-field>
    <p role="status">{{ left() }} | {{ amount() }} | {{ rate() }}</p>
    <ui-slider aria-label="Months" [value]="[12, 36]" [range]="[6, 60]" (input)="months.set($event)" />
    <p>{{ months().join(' to ') }} months</p>
  `,
  styles: `
    qf-number-field {
      margin-bottom: 20px;
    }
  `,
})
class Numbers {
  /**
   * Angular prints null as empty text, so the status line begins with nothing before its first
   * bar, then 1240.5 and 5.25.
   */
  protected readonly left = signal<number | null>(null);
  protected readonly amount = signal<number | null>(1240.5);
  protected readonly rate = signal<number | null>(5.25);
  /**
   * Repeats the pair in the slider's `value`, which is a literal in the template. Change both
   * together, or the text disagrees with the slider until it is first moved. It begins as "12 to
   * 36 months".
   */
  protected readonly months = signal<readonly number[]>([12, 36]);
}

export const fields: GalleryEntry[] = [
  { name: 'Fields', component: Fields },
  { name: 'Numbers', component: Numbers },
  { name: 'A search', component: Search },
  { name: 'Older fields', component: OlderFields },
];
