import { booleanAttribute, Directive, input, output } from '@angular/core';
import { tellOfChange } from './hidden';

/** Hides an element from screen readers and from the tab order, while it stays visible. */
@Directive({
  selector: '[ng-aria-hidden]',
  host: {
    '[attr.aria-hidden]': 'hidden() ? "true" : null',
    '[attr.tabindex]': 'hidden() ? "-1" : notab() ? null : tabindex()',
  },
})
export class AriaHidden {
  readonly hidden = input(false, { alias: 'ng-aria-hidden', transform: booleanAttribute });
  /** Its place in the tab order while it isn't hidden. */
  readonly tabindex = input<string | number>('0', { alias: 'ng-tabindex' });
  /** The element can't be used, so it isn't in the tab order. */
  readonly notab = input(false, { transform: booleanAttribute });
  readonly onHide = output<boolean>();

  constructor() {
    tellOfChange(this.hidden, this.onHide);
  }
}
