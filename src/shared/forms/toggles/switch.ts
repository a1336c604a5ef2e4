/*
 * Lets the member choose between true and false, drawn either as two labelled radio buttons or as
 * one `Toggle`. Both views read `checked` and answer through `checkedChange`, so the page binds
 * them the same way.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { uniqid } from '../../util/uniqid';
import { Toggle } from './toggle';

/**
 * Switches between two sides. Without labels, it looks like a toggle. Name it with `aria-label` or `aria-labelledby`.
 */
@Component({
  selector: 'ng-switch',
  imports: [CleanHTML, Toggle],
  template: `
    @if (show_label()) {
      @for (side of [true, false]; track side) {
        <label>
          <input
            type="radio"
            [name]="name() || own_name"
            [checked]="checked() === side"
            (change)="checkedChange.emit(side)"
          />
          <span [cleanHTML]="side ? on_label() : off_label()"></span>
        </label>
      }
    } @else {
      <ng-toggle [arialabel]="on_label()" [checked]="checked()" (checkedChange)="checkedChange.emit($event)" />
    }
  `,
  styleUrl: 'switch.scss',
  host: { '[attr.role]': 'show_label() ? "radiogroup" : null', '[class.sides]': 'show_label()' },
})
export class Switch {
  readonly checked = input(false, { transform: booleanAttribute });
  readonly name = input('');
  /** Both labels may contain markup. */
  readonly on_label = input('Yes', { alias: 'on-label' });
  /**
   * Appears only next to the radio buttons. The toggle has a single name, which is `on_label`.
   */
  readonly off_label = input('No', { alias: 'off-label' });
  /**
   * Also decides the role of the host: it is a `radiogroup` with labels and has no role without
   * them, since the toggle inside brings its own.
   */
  readonly show_label = input(true, { alias: 'show-label', transform: booleanAttribute });
  readonly checkedChange = output<boolean>();

  /**
   * Used if the page gives no name. It is unique, because switches with a common name would untick
   * each other's sides.
   */
  protected readonly own_name = uniqid('switch-');
}
