import { effect } from '@angular/core';
import { events } from '../../shared/core/events';

/** While a member is led through questions, nothing else is offered around them. */
export function withoutBars(is_asking: () => boolean): void {
  effect(() => {
    const shown = !is_asking();
    events.emit('$page:vlm:tabs', shown);
    events.emit('$page:vlm:leftnav', shown);
    events.emit('$page:vlm:tabs:mobnav', shown);
  });
}
