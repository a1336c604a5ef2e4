import { Observable } from 'rxjs';

export interface Drag {
  kind: 'move' | 'end' | 'cancel';
  /** The distance from the start, in pixels. */
  deltaX: number;
  deltaY: number;
  /** The speed in the last moments, in pixels per millisecond. */
  velocityX: number;
  velocityY: number;
  event: PointerEvent;
}

/** Moves of fewer pixels may just be a trembling finger. */
const slop = 10;
/** A swipe covers at least this many pixels, or is at least this fast (in pixels per millisecond). */
const far = 60;
const fast = 0.3;

/** The direction of a swipe; null if the finger only dragged something. */
export function swipeOf({ deltaX, deltaY, velocityX, velocityY }: Omit<Drag, 'kind' | 'event'>) {
  const across = Math.abs(deltaX) > Math.abs(deltaY);
  const [way, speed] = across ? [deltaX, velocityX] : [deltaY, velocityY];
  // A finger that turns back at the end means that the member has changed their mind.
  if (way * speed < 0 || (Math.abs(way) < far && Math.abs(speed) < fast)) return null;
  if (across) return way < 0 ? 'left' : 'right';
  return way < 0 ? 'up' : 'down';
}

/**
 * Drags on an element, with one finger or the mouse. It listens while somebody is subscribed. A drag doesn't count as a
 * click.
 */
export const dragsOn = (element: HTMLElement): Observable<Drag> =>
  new Observable((subscriber) => {
    let first: PointerEvent | undefined;
    let last: PointerEvent | undefined;
    let speed: readonly [x: number, y: number] = [0, 0];
    let dragging = false;

    const tell = (kind: Drag['kind'], event: PointerEvent): void => {
      if (!first) return;
      const [velocityX, velocityY] = speed;
      const { clientX, clientY } = kind === 'cancel' ? (last ?? event) : event;
      subscriber.next({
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
      // The finger was held still before it was lifted, so this isn't a swipe.
      if (last && event.timeStamp - last.timeStamp > 100) speed = [0, 0];
      if (dragging) tell(event.type === 'pointerup' ? 'end' : 'cancel', event);
      first = undefined;
      // The browser still sends a click for this drag, which must be ignored.
      setTimeout(() => (dragging = false));
    };
    const swallow = (event: Event): void => {
      if (!dragging) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    // Otherwise the browser would drag the link or the picture itself.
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
