import { effect } from '@angular/core';
import { events } from '../../shared/core/events';

/** Hides the menu bars while a member goes through questions. */
export function withoutBars(is_asking: () => boolean): void {
  let shown = true;
  effect(() => {
    // Until the bars have been hidden once, their visibility is left to the usual rule.
    if (shown === !is_asking()) return;
    shown = !shown;
    events.emit('$page:vlm:tabs', shown);
    events.emit('$page:vlm:leftnav', shown);
    events.emit('$page:vlm:tabs:mobnav', shown);
  });
}
