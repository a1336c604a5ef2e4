import { booleanAttribute, Component, input, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { TouchGestures } from '../../directives/touch-gestures';
import { ToolTipComponent } from '../../display/tool-tip';

/** What checkbox and toggle have in common. The browser's own control keeps the state between two bindings. */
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
  /** May have markup. */
  readonly label = input<string | null>();
  readonly arialabel = input('');
  /** What a sign beside it explains; may have markup. */
  readonly tooltip = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** False: it always shows what the page binds. A tap only asks for the other state. */
  readonly clicktoggle = input(true, { transform: booleanAttribute });
  readonly label_with_links = input(false, { alias: 'label-with-links', transform: booleanAttribute });
  readonly with_disabled_style = input(true, { alias: 'with-disabled-style', transform: booleanAttribute });
  readonly checkedChange = output<boolean>();
  readonly onTap = output<Event>();

  protected _Change(event: Event): void {
    this.checkedChange.emit(toggled(event, this.checked(), this.clicktoggle()));
  }
}
