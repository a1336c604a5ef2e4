import { Observable } from 'rxjs';

export interface Drag {
  kind: 'move' | 'end' | 'cancel';
  /** Pixels from where it began. */
  deltaX: number;
  deltaY: number;
  /** Pixels a millisecond, over the last moments. */
  velocityX: number;
  velocityY: number;
  event: PointerEvent;
}

/** Less is a trembling finger. */
const slop = 10;
/** A swipe goes at least this far, or is at least this fast. */
const far = 60;
const fast = 0.3;

/** Which way the finger was thrown; null when it only moved something. */
export function swipeOf({ deltaX, deltaY, velocityX, velocityY }: Omit<Drag, 'kind' | 'event'>) {
  const across = Math.abs(deltaX) > Math.abs(deltaY);
  const [way, speed] = across ? [deltaX, velocityX] : [deltaY, velocityY];
  // Who turns back at the end has thought better of it.
  if (way * speed < 0 || (Math.abs(way) < far && Math.abs(speed) < fast)) return null;
  if (across) return way < 0 ? 'left' : 'right';
  return way < 0 ? 'up' : 'down';
}

/** Drags of one finger or the mouse on an element, for as long as somebody listens. What is dragged isn't clicked. */
export const dragsOn = (element: HTMLElement): Observable<Drag> =>
  new Observable((heard) => {
    let first: PointerEvent | undefined;
    let last: PointerEvent | undefined;
    let speed: readonly [x: number, y: number] = [0, 0];
    let dragging = false;

    const tell = (kind: Drag['kind'], event: PointerEvent): void => {
      if (!first) return;
      const [velocityX, velocityY] = speed;
      const { clientX, clientY } = kind === 'cancel' ? (last ?? event) : event;
      heard.next({
        kind,
        deltaX: clientX - first.clientX,
        deltaY: clientY - first.clientY,
        velocityX,
        velocityY,
        event,
      });
    };

    const begin = (event: PointerEvent): void => {
      dragging = false;
      first = last = event.isPrimary && event.button === 0 ? event : undefined;
      speed = [0, 0];
    };
    const move = (event: PointerEvent): void => {
      if (!first || !last || event.pointerId !== first.pointerId) return;
      if (!dragging) {
        if (Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < slop) return;
        dragging = true;
        element.setPointerCapture(event.pointerId);
      }
      const time = Math.max(1, event.timeStamp - last.timeStamp);
      speed = [(event.clientX - last.clientX) / time, (event.clientY - last.clientY) / time];
      last = event;
      tell('move', event);
    };
    const finish = (event: PointerEvent): void => {
      if (event.pointerId !== first?.pointerId) return;
      // Held still before letting go: nothing was thrown.
      if (last && event.timeStamp - last.timeStamp > 100) speed = [0, 0];
      if (dragging) tell(event.type === 'pointerup' ? 'end' : 'cancel', event);
      first = undefined;
      // The click of this very press still comes.
      setTimeout(() => (dragging = false));
    };
    const swallow = (event: Event): void => {
      if (!dragging) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    // The browser would carry a link or a picture away instead.
    const stay = (event: Event): void => event.preventDefault();

    const ends = new AbortController();
    const { signal } = ends;
    element.addEventListener('pointerdown', begin, { signal });
    element.addEventListener('pointermove', move, { signal });
    element.addEventListener('pointerup', finish, { signal });
    element.addEventListener('pointercancel', finish, { signal });
    element.addEventListener('click', swallow, { signal, capture: true });
    element.addEventListener('dragstart', stay, { signal });
    return () => ends.abort();
  });
