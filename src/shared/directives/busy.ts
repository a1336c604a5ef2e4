import { Directive, input } from '@angular/core';

/** A busy button keeps its size and shows a turning ring. It takes no taps, and screen readers say that it is busy. */
@Directive({ selector: 'button[busy]', host: { '[class.loadactive]': 'busy()', '[attr.aria-busy]': 'busy()' } })
export class Busy {
  readonly busy = input.required<boolean, unknown>({ transform: Boolean });
}
