/**
 * Gives an element the focus because the form or the button that had it has disappeared. Members who have gone on
 * meanwhile, for example to type in another field, keep the focus there.
 */
export function returnFocus(element: Element | null | undefined, options?: FocusOptions): void {
  const is_lost = document.activeElement?.matches('body, main') ?? true;
  if (is_lost && element instanceof HTMLElement) element.focus(options);
}
