/*
 * Draws one radio button, which is ticked while the group's `selected` value is its own `value`.
 * It reports a choice but leaves storing it to the parent.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';

@Component({
  selector: 'ng-radio',
  imports: [CleanHTML],
  template: `
    <label class="qf-check">
      <input
        type="radio"
        [attr.name]="name() || null"
        [checked]="selected() === value()"
        [disabled]="disabled()"
        [attr.aria-label]="arialabel() || null"
        (click)="onTap.emit($event)"
        (change)="selectedChange.emit(value())"
      />
      @if (label()) {
        <span [cleanHTML]="label()" [cleanHTML-sett]="plain"></span>
      }
      <ng-content />
    </label>
  `,
  styles: `
    span {
      white-space: pre-line;
    }
  `,
})
export class Radio<T = string> {
  /**
   * Compared by identity, so an object has to be the same instance as the one in `selected`.
   */
  readonly value = input.required<T>();
  /** The chosen value of the group. */
  readonly selected = input<T | '' | null>();
  /**
   * Without a name the browser doesn't group the buttons, and only a new `selected` unticks the
   * others.
   */
  readonly name = input('');
  readonly label = input<string | null>();
  readonly arialabel = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Emitted only when the button becomes ticked, while `onTap` also reports a click on one that
   * already is.
   */
  readonly selectedChange = output<T>();
  readonly onTap = output<Event>();

  /** The label may contain line breaks, but no other markup. */
  protected readonly plain = { ALLOWED_TAGS: ['br'] };
}
