import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { toggled } from './checkbox';

/** A setting that is on or off at once, without a button to save it. */
@Component({
  selector: 'ng-toggle',
  template: `
    <label class="qf-check" [class.small]="small()">
      @if (label()) {
        <span>{{ label() }}</span>
      }
      <input
        type="checkbox"
        role="switch"
        [checked]="on()"
        [disabled]="disabled()"
        [attr.aria-label]="arialabel() || null"
        (click)="onTap.emit($event)"
        (change)="_Change($event)"
      />
    </label>
  `,
  styleUrl: 'toggle.scss',
})
export class Toggle {
  readonly checked = input(false, { transform: booleanAttribute });
  /** Some pages say it with this word. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly label = input('');
  readonly arialabel = input('');
  readonly small = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** False: it always shows what the page binds. A tap only asks for the other state. */
  readonly clicktoggle = input(true, { transform: booleanAttribute });
  readonly checkedChange = output<boolean>();
  readonly onTap = output<Event>();

  protected readonly on = computed(() => this.checked() || this.active());

  protected _Change(event: Event): void {
    this.checkedChange.emit(toggled(event, this.on(), this.clicktoggle()));
  }
}
