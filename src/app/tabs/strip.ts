import { Observable } from 'rxjs';
import { dragsOn } from '../../shared/directives/drag';

/** How much of the next tab stays visible, to show that there is more. */
const margin = 48;

interface Edges {
  left: number;
  width: number;
}

/** Where to scroll the strip so that the whole tab is visible, with some room beside it. */
export function scrollFor(strip: Edges, tab: Edges): number {
  const right = tab.left + tab.width;
  if (tab.left - margin < strip.left) return Math.max(0, tab.left - margin);
  if (right + margin > strip.left + strip.width) return Math.max(0, right - strip.width + margin);
  return strip.left;
}

/** Lets the mouse drag the strip. Fingers can do that without our help. */
export const dragScroll = (strip: HTMLElement): Observable<void> =>
  new Observable(() => {
    let from: number | null = null;
    return dragsOn(strip).subscribe(({ kind, deltaX, event }) => {
      if (event.pointerType !== 'mouse') return;
      from ??= strip.scrollLeft;
      strip.scrollLeft = from - deltaX;
      if (kind !== 'move') from = null;
    });
  });
