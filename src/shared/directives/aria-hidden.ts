import { booleanAttribute, Directive, input, output } from '@angular/core';
import { tellOfChange } from './hidden';

/** Hidden from screen readers and from the tab order, while it can still be seen. */
@Directive({
  selector: '[ng-aria-hidden]',
  host: {
    '[attr.aria-hidden]': 'hidden() ? "true" : null',
    '[attr.tabindex]': 'hidden() ? "-1" : notab() ? null : tabindex()',
  },
})
export class AriaHidden {
  readonly hidden = input(false, { alias: 'ng-aria-hidden', transform: booleanAttribute });
  /** Its place in the tab order while it is there for all. */
  readonly tabindex = input<string | number>('0', { alias: 'ng-tabindex' });
  /** It has none: it can't be used. */
  readonly notab = input(false, { transform: booleanAttribute });
  readonly onHide = output<boolean>();

  constructor() {
    tellOfChange(this.hidden, this.onHide);
  }
}
