/*
 * Draws the closed state of a picker and sends taps and keys back to it; all state stays in the
 * picker. A click toggles the list through `controlList`, while the down arrow passes true and so
 * can only open it. The button's id is the picker's `id`, or one made from `optionid`, and the
 * label and the error message are tied to the button by such ids. The `combobox` role matters
 * beyond accessibility, because `GetLabel` finds the button by it.
 */
import { Component, input } from '@angular/core';
import open from '@phosphor-icons/core/regular/caret-down.svg';
import clear from '@phosphor-icons/core/regular/x.svg';
import { CleanHTML } from '../../directives/clean-html';
import { Icon } from '../../display/icon';
import { FieldMessage } from '../field-message';
import type { DropDownComponent } from './dropdown-component';

/** The closed picker. It shows the choice, opens the list, and can clear the choice. */
@Component({
  selector: 'dropdown-head',
  imports: [CleanHTML, FieldMessage, Icon],
  template: `
    @let picker = dropdown();
    @let id = picker.id() || picker.optionid + '-head';
    @if (picker.label(); as label) {
      <label class="qf-label" [for]="id">{{ label }}</label>
    }
    <div class="qf-field" [class.bad]="picker.wrong()" [class.third]="picker.third()">
      <button
        type="button"
        role="combobox"
        aria-haspopup="dialog"
        [id]="id"
        [disabled]="picker.disabled()"
        [attr.aria-expanded]="picker.opened()"
        [attr.aria-controls]="picker.opened() ? picker.optionid : null"
        [attr.aria-labelledby]="picker.labelledby() || null"
        [attr.aria-label]="
          picker.label() || picker.labelledby() || picker.id() ? null : picker.placeholder() || 'Choose'
        "
        [attr.aria-invalid]="picker.wrong() ? true : null"
        [attr.aria-describedby]="picker.message() ? picker.optionid + '-message' : null"
        (click)="picker.controlList($event)"
        (keydown.arrowdown)="picker.controlList($event, true); $event.preventDefault()"
      >
        <span
          [class.qf-muted]="picker.noselection()"
          [cleanHTML]="picker.display_value() || picker.placeholder()"
        ></span>
        @if (!can_clear()) {
          <qf-icon [src]="open" />
        }
      </button>
      @if (can_clear()) {
        <button class="qf-icon-btn" type="button" aria-label="Clear" (click)="picker.Clear($event)">
          <qf-icon [src]="clear" />
        </button>
      }
    </div>
    @if (picker.message(); as text) {
      <field-message [id]="picker.optionid + '-message'" [text]="text" />
    }
  `,
  styleUrl: 'dropdown-head.scss',
})
export class DropDownHead {
  /**
   * Typed as the base class, so the template may use only what all pickers share.
   */
  readonly dropdown = input.required<DropDownComponent>();

  /**
   * Templates reach only members of their class, so the imported icons are repeated as fields.
   */
  protected readonly open = open;
  protected readonly clear = clear;
  /**
   * Decides between the two icons: the clear button takes the place of the caret. It reads signals
   * while the template renders, so the caret returns as soon as `display_value` is empty or the
   * picker is disabled.
   */
  protected readonly can_clear = (): boolean => {
    const picker = this.dropdown();
    return picker.clearable() && !picker.disabled() && !picker.noselection();
  };
}
