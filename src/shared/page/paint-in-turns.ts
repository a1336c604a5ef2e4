import { effect, signal, type WritableSignal } from '@angular/core';
import { afterPaint } from '../util/when-quiet';

/**
 * The number of groups that are on the page. There is one more after each paint, so that slow phones respond meanwhile.
 * Whatever scrolls to a group sets it to the number of all groups first.
 */
export function paintInTurns(groups: () => readonly unknown[]): WritableSignal<number> {
  const painted = signal(1);
  effect(() => {
    if (painted() < groups().length) void afterPaint().then(() => painted.update((number) => number + 1));
  });
  return painted;
}
