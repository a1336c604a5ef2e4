import { Component, computed, input, model, output, viewChild } from '@angular/core';
import type { FormValueControl, ValidationError } from '@angular/forms/signals';
import type { InputDefinition } from '../../../shared/forms/code/boxes';
import { InputSplit } from '../../../shared/forms/code/input-split';
import { pageParts } from '../../../shared/forms/page-parts';

/** Separate fields for month, day and year. The value consists of digits only. Works with `[formField]`. */
@Component({
  selector: 'birthday-field',
  imports: [InputSplit, pageParts],
  template: `
    <div class="qf-label" id="birthday-label">Birthday</div>
    <input-split
      role="group"
      numeric
      aria-labelledby="birthday-label"
      [attr.aria-describedby]="message() ? 'birthday-message' : null"
      [inputs]="inputBirthFields()"
      [value]="value()"
      (valueChange)="value.set($event.value)"
      (focusout)="_Left($event)"
    />
    @if (message(); as text) {
      <field-message id="birthday-message" [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class BirthdayField implements FormValueControl<string> {
  readonly value = model('');
  readonly touched = input(false);
  readonly touch = output();
  readonly errors = input<readonly ValidationError[]>([]);

  protected readonly message = computed(() => this.touched() && this.errors()[0]?.message);
  protected readonly inputBirthFields = computed<InputDefinition[]>(() =>
    [
      { name: 'month', placeholder: 'MM', length: 2 },
      { name: 'day', placeholder: 'DD', length: 2 },
      { name: 'year', placeholder: 'YYYY', length: 4 },
    ].map((box) => ({ ...box, labelledby: 'birthday-label', css: this.message() ? ['ng-qf-error'] : [] })),
  );

  private readonly _split = viewChild.required(InputSplit);

  focus(): void {
    this._split().focus();
  }

  protected _Left({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!(currentTarget as Node).contains(relatedTarget as Node | null)) this.touch.emit();
  }
}
