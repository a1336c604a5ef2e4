import { Component, computed, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TextField } from '../text-field';
import { PasswordRequirementCheck } from './password-requirement-check';
import { PasswordRequirements } from './password-requirements';

/** Asks for a new password and its confirmation. Content of the element, such as the current password, comes first. */
@Component({
  selector: 'new-password',
  imports: [FormField, PasswordRequirements, TextField],
  template: `
    <input
      class="cdk-visually-hidden"
      type="email"
      autocomplete="username"
      tabindex="-1"
      aria-hidden="true"
      readonly
      [value]="email()"
    />
    <ng-content />
    <div>
      <qf-text-field [label]="label()" type="password" autocomplete="new-password" [formField]="password()" />
      <password-requirements [password]="typed()" />
    </div>
    @if (!one_by_one() || valid()) {
      <qf-text-field
        [label]="'Confirm ' + label().toLowerCase()"
        type="password"
        autocomplete="new-password"
        [formField]="confirmation()"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class NewPassword {
  readonly label = input('New password');
  /** For password managers, which store the password with this address. */
  readonly email = input.required<string>();
  readonly password = input.required<FieldTree<string>>();
  readonly confirmation = input.required<FieldTree<string>>();
  /** Shows the field for the confirmation only once the password meets the requirements. */
  readonly one_by_one = input(false);

  protected readonly typed = computed(() => this.password()().value());
  protected readonly valid = computed(() => PasswordRequirementCheck(this.typed()).valid);
}
