import { booleanAttribute, Directive, effect, input, output, type OutputEmitterRef, type Signal } from '@angular/core';

/** Announces each change after the page has been updated. Elements are assumed to be visible at first. */
export function tellOfChange(hidden: Signal<boolean>, onChange: OutputEmitterRef<boolean>): void {
  let before = false;
  effect((onCleanup) => {
    const now = hidden();
    if (now === before) return;
    const frame = requestAnimationFrame(() => onChange.emit((before = now)));
    onCleanup(() => cancelAnimationFrame(frame));
  });
}

@Directive({ selector: '[ng-hidden]', host: { '[attr.hidden]': 'hidden() ? "true" : null' } })
export class Hidden {
  readonly hidden = input(false, { alias: 'ng-hidden', transform: booleanAttribute });
  readonly onHide = output<boolean>();

  constructor() {
    tellOfChange(this.hidden, this.onHide);
  }
}
