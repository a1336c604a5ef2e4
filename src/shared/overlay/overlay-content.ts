import { Directive, input } from '@angular/core';

/** The base of what a modal host shows: it takes its data, and ends itself with its result. */
@Directive()
export abstract class OverlayContent<D = unknown, R = unknown> {
  readonly data = input.required<D>();
  /** Set by the host. What lives outside of one has nothing to close. */
  closeDialog?: (result?: R) => void;
}
