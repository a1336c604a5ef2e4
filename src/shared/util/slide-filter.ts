/** Lets a bar of buttons scroll sideways, and reports how far. Call the returned function to stop. */
export function SlideFilterInit(element: HTMLElement, on_slide: (offset: { translateX: number }) => void): () => void {
  // The browser's own scrolling follows the finger, the wheel and the keyboard focus.
  Object.assign(element.style, { overflowX: 'auto', scrollbarWidth: 'none' });
  const tell = (): void => on_slide({ translateX: -element.scrollLeft });
  element.addEventListener('scroll', tell, { passive: true });
  return () => element.removeEventListener('scroll', tell);
}
