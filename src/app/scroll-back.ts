/**
 * Scrolls back to where the page was. A page that loads more as it goes gets there once it is long enough, unless the
 * member scrolls or leaves first.
 */
export function scrollBack(scroller: HTMLElement, place: number, left: AbortSignal): void {
  const arrived = (): boolean => {
    scroller.scrollTop = place;
    return scroller.scrollTop >= place - 1;
  };
  if (arrived()) return;
  const growth = new MutationObserver(() => arrived() && stop());
  const stop = (): void => growth.disconnect();
  growth.observe(scroller, { childList: true, subtree: true });
  for (const moves of ['pointerdown', 'wheel', 'keydown']) addEventListener(moves, stop, { once: true, signal: left });
  left.addEventListener('abort', stop);
}
