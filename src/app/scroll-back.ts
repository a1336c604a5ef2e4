/** Milliseconds in which something may still appear above the place, as it did when the page was opened first. */
const settling = 1_000;

/**
 * Scrolls back to where the page was. A page that loads more as it goes gets there once it is long enough, unless the
 * member scrolls or leaves first.
 */
export function scrollBack(scroller: HTMLElement, place: number, left: AbortSignal): void {
  scroller.scrollTop = place;
  if (!place) return;
  const growth = new MutationObserver(() => {
    scroller.scrollTop = place;
    settle();
  });
  const stop = (): void => growth.disconnect();
  const settle = (): void => {
    if (scroller.scrollTop >= place - 1) setTimeout(stop, settling);
  };
  growth.observe(scroller, { childList: true, subtree: true });
  for (const moves of ['pointerdown', 'wheel', 'keydown']) addEventListener(moves, stop, { once: true, signal: left });
  left.addEventListener('abort', stop);
  settle();
}
