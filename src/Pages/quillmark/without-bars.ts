import { effect } from '@angular/core';
import { events } from '../../shared/core/events';

/** While a member is led through questions, nothing else is offered around them. */
export function withoutBars(is_asking: () => boolean): void {
  let shown = true;
  effect(() => {
    // Without a wish of ours, the usual rule holds.
    if (shown === !is_asking()) return;
    shown = !shown;
    events.emit('$page:vlm:tabs', shown);
    events.emit('$page:vlm:leftnav', shown);
    events.emit('$page:vlm:tabs:mobnav', shown);
  });
}
