let typed = false;
document.addEventListener('input', () => void (typed = true), { capture: true, once: true });

/**
 * Whether the member has typed something since the app was started. In a page of the older application, which runs in a
 * frame, this window notices only the focus.
 */
export const hasTyped = (): boolean => typed || document.activeElement instanceof HTMLIFrameElement;
