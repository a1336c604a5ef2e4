/*
 * Shows a labelled row of one-character boxes with a digit count and at most one message. The
 * joined text from `InputSplit` goes into `value`, which is bound back to the boxes, so the form
 * and the boxes share one text. Errors from the form and the service's problem feed one message,
 * which also colours the boxes.
 */
import { booleanAttribute, Component, computed, input, model, output, viewChild } from '@angular/core';
import type { FormValueControl, ValidationError } from '@angular/forms/signals';
import { FieldMessage } from '../field-message';
import type { InputDefinition } from './boxes';
import { InputSplit } from './input-split';

/**
 * Numbers the fields on a page, so that labels and messages refer to the right one.
 */
let fields = 0;

/** A field for a code from a message, a PIN, or the last digits of a number. It takes `[formField]` or `[(value)]`. */
@Component({
  selector: 'code-field',
  imports: [FieldMessage, InputSplit],
  template: `
    <div class="qf-label" [id]="id">{{ label() }}</div>
    <input-split
      role="group"
      numeric
      [attr.aria-labelledby]="id"
      [attr.aria-describedby]="id + '-count' + (message() ? ' ' + id + '-message' : '')"
      [inputs]="boxes()"
      [autocomplete]="autocomplete()"
      [disabled]="disabled()"
      [value]="value()"
      (valueChange)="_Typed($event.value)"
      (focusout)="_Left($event)"
    />
    <div class="qf-message" [id]="id + '-count'">{{ value().length }} of {{ length() }} digits entered</div>
    @if (message(); as text) {
      <field-message [id]="id + '-message'" [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class CodeField implements FormValueControl<string> {
  readonly value = model('');
  readonly label = input('Code');
  readonly length = input(6);
  readonly autocomplete = input('one-time-code');
  /** Shows dots instead of characters, for PINs. */
  readonly secret = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touched = input(false);
  readonly touch = output();
  readonly errors = input<readonly ValidationError[]>([]);
  /** The service's problem with this code. */
  readonly problem = input('');
  /** Emits when the last digit is entered. Most screens then send the code at once. */
  readonly completed = output<string>();

  protected readonly id = `code-${fields++}`;
  /**
   * The first form error wins, but only once the field was touched. The service's problem shows
   * regardless.
   */
  protected readonly message = computed(() => (this.touched() && this.errors()[0]?.message) || this.problem());
  protected readonly boxes = computed<InputDefinition[]>(() =>
    Array.from({ length: this.length() }, () => ({
      type: this.secret() ? 'password' : 'text',
      css: this.message() ? ['ng-qf-error'] : [],
      labelledby: this.id,
    })),
  );

  private readonly _split = viewChild.required(InputSplit);

  /**
   * Lands on the first empty box, or on the first box if all are filled.
   */
  focus(): void {
    this._split().focus();
  }

  /**
   * Sets the value first, so that listeners to `completed` already find the full code in it.
   * Changing one digit of a full code emits again.
   */
  protected _Typed(value: string): void {
    this.value.set(value);
    if (value.length === this.length()) this.completed.emit(value);
  }

  /**
   * Moving between boxes also fires `focusout`, but the new target is then still inside. If
   * nothing gets the focus, the target is null and the field counts as left.
   */
  protected _Left({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!(currentTarget as Node).contains(relatedTarget as Node | null)) this.touch.emit();
  }
}
