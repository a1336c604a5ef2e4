import { Directive, input } from '@angular/core';

/** The base of all overlays. The host passes `data`, and the overlay closes itself with a result. */
@Directive()
export abstract class OverlayContent<D = unknown, R = unknown> {
  readonly data = input.required<D>();
  /** Set by the host. It is missing if the component isn't in an overlay. */
  closeDialog?: (result?: R) => void;
}
