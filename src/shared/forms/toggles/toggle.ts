import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { toggled } from './checkbox';

/** A setting that is on or off. It takes effect at once, without a button to save. */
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
  /** Another name for `checked`, which some pages use. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly label = input('');
  readonly arialabel = input('');
  readonly small = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** If false, the toggle always shows what the page binds, and a tap only requests the other state. */
  readonly clicktoggle = input(true, { transform: booleanAttribute });
  readonly checkedChange = output<boolean>();
  readonly onTap = output<Event>();

  protected readonly on = computed(() => this.checked() || this.active());

  protected _Change(event: Event): void {
    this.checkedChange.emit(toggled(event, this.on(), this.clicktoggle()));
  }
}
