/*
 * Draws a filter as a chip that is marked as on while `display_value` has text. A tap on the chip
 * toggles the panel through `controlList`, and the second button, present only with an active
 * filter, calls `Clear`. For the filters, that closes the panel and emits `filterCleared`; the
 * head itself changes nothing.
 */
import { Component, input } from '@angular/core';
import remove from '@phosphor-icons/core/regular/x.svg';
import { CleanHTML } from '../../directives/clean-html';
import { TouchGestures } from '../../directives/touch-gestures';
import { Icon } from '../../display/icon';
import { plainText } from '../../util/sanitize';
import type { DropDownComponent } from './dropdown-component';

/** The closed filter. It shows its name or the active filter, and can remove that. */
@Component({
  selector: 'filter-head',
  imports: [CleanHTML, Icon, TouchGestures],
  template: `
    @let filter = dropdown();
    <div class="qf-chip" [class.on]="!filter.noselection()">
      <button
        type="button"
        aria-haspopup="dialog"
        zing-no-touch
        [attr.aria-expanded]="filter.opened()"
        [disabled]="filter.disabled()"
        [cleanHTML]="filter.display_value() || filter.placeholder()"
        (onClick)="filter.controlList($event)"
      ></button>
      @if (!filter.noselection()) {
        <button
          type="button"
          [attr.aria-label]="'Remove the filter ' + plainText(filter.display_value())"
          (click)="filter.Clear($event)"
        >
          <qf-icon [src]="remove" />
        </button>
      }
    </div>
  `,
  styleUrl: 'filter-head.scss',
})
export class FilterHead {
  readonly dropdown = input.required<DropDownComponent>();
  protected readonly remove = remove;
  /**
   * The active filter may contain markup, which a screen reader would read out literally from an
   * `aria-label`.
   */
  protected readonly plainText = plainText;
}
