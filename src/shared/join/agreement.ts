/*
 * Provides the checkbox for the terms, and the rule that makes a form invalid until it is checked.
 * The form's errors come in through `errors`, and the first one is shown below the box once the
 * field has been touched.
 */
import { Component, computed, ElementRef, inject, input, model } from '@angular/core';
import { type FormCheckboxControl, type SchemaPath, validate, type ValidationError } from '@angular/forms/signals';
import { pageParts } from '../forms/page-parts';

export const missingAgreement = 'Please agree to the terms by checking the above box.';

/**
 * Returning `undefined` means that the field is valid.
 */
export const agreementRule = (field: SchemaPath<boolean>): void =>
  validate(field, ({ value }) => (value() ? undefined : { kind: 'agree', message: missingAgreement }));

/** What new members have to agree to. It takes `[formField]`. */
@Component({
  selector: 'join-agreement',
  imports: [pageParts],
  template: `
    <ng-checkbox label-with-links [label]="label()" [checked]="checked()" (checkedChange)="checked.set($event)" />
    @if (message(); as text) {
      <field-message role="alert" [text]="text" />
    }
  `,
})
export class Agreement implements FormCheckboxControl {
  readonly checked = model(false);
  /** May contain links. */
  readonly label = input(
    `I agree to Quillfin's <a href="/settings/legal/terms">Terms of Service</a> and <a href="/settings/legal/privacy">Privacy Policy</a>`,
  );
  readonly touched = model(false);
  readonly errors = input<readonly ValidationError[]>([]);

  /**
   * New visitors see no error at first, because `touched` starts as false.
   */
  protected readonly message = computed(() => this.touched() && this.errors()[0]?.message);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * The input belongs to the checkbox component, so it is looked up in the DOM when needed.
   */
  focus(): void {
    this._element.querySelector('input')?.focus();
  }
}
