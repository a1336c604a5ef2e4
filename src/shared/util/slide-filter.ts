/** Lets a bar of buttons slide sideways, and tells how far it has. The function returned ends that. */
export function SlideFilterInit(element: HTMLElement, on_slide: (offset: { translateX: number }) => void): () => void {
  // The browser's own scrolling: it follows the finger, the wheel and the keyboard's focus.
  Object.assign(element.style, { overflowX: 'auto', scrollbarWidth: 'none' });
  const tell = (): void => on_slide({ translateX: -element.scrollLeft });
  element.addEventListener('scroll', tell, { passive: true });
  return () => element.removeEventListener('scroll', tell);
}
