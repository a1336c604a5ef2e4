import { Directive, InjectionToken, input } from '@angular/core';

/** The changes that an overlay is saving now. Its result waits for them, even after the member has closed it. */
export const ChangesUnderWay = new InjectionToken<Set<Promise<unknown>>>('changes under way');

/** The base of all overlays. The host passes `data`, and the overlay closes itself with a result. */
@Directive()
export abstract class OverlayContent<D = unknown, R = unknown> {
  readonly data = input.required<D>();
  /** Set by the host. It is missing if the component isn't in an overlay. */
  closeDialog?: (result?: R) => void;
  /** For overlays with several questions: returns to the one before, and says whether there was one. */
  StepBack?(): boolean;
}
