/**
 * Gives an element the focus because the form or the button that had it has disappeared. Members who have gone on
 * meanwhile, for example to type in another field, keep the focus there.
 */
export function returnFocus(element: Element | null | undefined, options?: FocusOptions): void {
  if (isLost() && element instanceof HTMLElement) element.focus(options);
}

/** What `followFocus()` has chosen isn't where the member wanted to be either. */
export const isLost = (): boolean => document.activeElement?.matches('body, main, [lent]') ?? true;

/**
 * To be called when a form is sent. The function that it returns says whether the answer may move the focus: not if the
 * member has gone on to something else meanwhile.
 */
export function keepFocus(): () => boolean {
  const before = document.activeElement;
  return () => isLost() || document.activeElement === before;
}
