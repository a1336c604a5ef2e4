import { booleanAttribute, Component, input, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { TouchGestures } from '../../directives/touch-gestures';
import { ToolTipComponent } from '../../display/tool-tip';

/**
 * Returns the new state of a checkbox or toggle. Unless it `moves`, the control is set back to the state that the page
 * binds.
 */
export function toggled({ target }: Event, bound: boolean, moves: boolean): boolean {
  const control = target as HTMLInputElement;
  const { checked } = control;
  if (!moves) control.checked = bound;
  return checked;
}

@Component({
  selector: 'ng-checkbox',
  imports: [CleanHTML, ToolTipComponent, TouchGestures],
  template: `
    <label class="qf-check" [class.off]="disabled() && with_disabled_style()">
      <input
        type="checkbox"
        [checked]="checked()"
        [disabled]="disabled()"
        [attr.aria-label]="arialabel() || null"
        (click)="onTap.emit($event)"
        (change)="_Change($event)"
      />
      @if (label_with_links()) {
        <span zing-url-container [cleanHTML]="label()"></span>
      } @else if (label()) {
        <span [cleanHTML]="label()"></span>
      }
      <ng-content />
    </label>
    @if (tooltip()) {
      <tool-tip [popupcontent]="tooltip()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 16px;
    }
    .off {
      color: var(--qf-muted);
    }
  `,
})
export class Checkbox {
  readonly checked = input(false, { transform: booleanAttribute });
  /** May contain markup. */
  readonly label = input<string | null>();
  readonly arialabel = input('');
  /** The explanation behind an icon next to the checkbox. It may contain markup. */
  readonly tooltip = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** If false, the checkbox always shows what the page binds, and a tap only requests the other state. */
  readonly clicktoggle = input(true, { transform: booleanAttribute });
  readonly label_with_links = input(false, { alias: 'label-with-links', transform: booleanAttribute });
  readonly with_disabled_style = input(true, { alias: 'with-disabled-style', transform: booleanAttribute });
  readonly checkedChange = output<boolean>();
  readonly onTap = output<Event>();

  protected _Change(event: Event): void {
    this.checkedChange.emit(toggled(event, this.checked(), this.clicktoggle()));
  }
}
