/*
 * Shows a question with one radio button per answer and reports the chosen one. The choice isn't
 * stored here: a `Radio` emits its value, `valueChange` passes it on, and the new `value` comes
 * back from the form or the page. The error message depends on `touched`, which the owner sets
 * after hearing `touch`.
 */
import { booleanAttribute, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import type { ValidationError } from '@angular/forms/signals';
import { uniqid } from '../../util/uniqid';
import { FieldMessage } from '../field-message';
import { Radio } from './radio';

/**
 * Shown in this order. The values also identify the rows of the template, so they have to differ
 * from each other.
 */
export type Answers<T> = readonly (readonly [value: T, text: string])[];

export const yesOrNo: Answers<boolean> = [
  [true, 'Yes'],
  [false, 'No'],
];

/** A question with a few answers. At first, none is chosen. It takes `[formField]` or, outside of forms, `[(value)]`. */
@Component({
  selector: 'radio-group',
  imports: [FieldMessage, Radio],
  template: `
    <fieldset [class.stacked]="stacked()" (focusout)="touch.emit()">
      <legend class="qf-label" [class.cdk-visually-hidden]="headed()">{{ question() }}</legend>
      @for (answer of answers(); track answer[0]) {
        <ng-radio
          [name]="name"
          [label]="answer[1]"
          [value]="answer[0]"
          [selected]="value()"
          (selectedChange)="valueChange.emit($event)"
        />
      }
      @if (message(); as text) {
        <field-message role="alert" [text]="text" />
      }
    </fieldset>
  `,
  styles: `
    :host {
      display: block;
    }
    fieldset {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qf-8);
      min-width: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }
    .stacked {
      display: block;
    }
    legend {
      padding: 0;
    }
    field-message {
      flex-basis: 100%;
    }
  `,
})
export class RadioGroup<T> {
  readonly question = input.required<string>();
  readonly answers = input.required<Answers<T>>();
  /**
   * Compared with `===` to each answer. Undefined, null or an empty string leaves all of them
   * open, unless an answer has that very value.
   */
  readonly value = input<T | '' | null>();
  readonly problem = input<string>();
  /** Set by `[formField]`. */
  readonly touched = input(false);
  readonly errors = input<readonly ValidationError[]>([]);
  /** Shows the answers below each other. */
  readonly stacked = input(false, { transform: booleanAttribute });
  /** A heading already asks the question, so only screen readers get it here. */
  readonly headed = input(false, { transform: booleanAttribute });
  readonly valueChange = output<T>();
  /**
   * Emitted on `focusout`, which bubbles, so moving from one answer to the next already counts.
   */
  readonly touch = output();

  /**
   * The radio buttons need a common name so that the browser lets only one be ticked, and a unique
   * one so that two questions don't interfere.
   */
  protected readonly name = uniqid('answer-');
  /**
   * The first form error wins, but only after a touch. Before that, or without errors, `problem`
   * is shown, which doesn't wait for a touch.
   */
  protected readonly message = computed(() => (this.touched() && this.errors()[0]?.message) || this.problem());
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Goes to the first answer, even if another one is chosen.
   */
  focus(): void {
    this._host.querySelector('input')?.focus();
  }
}
