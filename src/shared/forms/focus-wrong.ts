import { afterNextRender, ApplicationRef, ElementRef, inject, Injector } from '@angular/core';

/** A group of radio buttons can't get the focus itself, so its first answer gets it. */
const wrong = '[aria-invalid="true"], fieldset:has(> field-message) input';

function focusIn(element: Element): void {
  const field = element.querySelector<HTMLElement>(wrong);
  field?.focus({ preventScroll: true });
  field?.scrollIntoView({ block: 'center' });
}

/**
 * Makes every form move the focus to its first wrong field when it is sent, so that screen readers say what is wrong.
 * Called once, by what surrounds all pages.
 */
export function watchForms(): void {
  const injector = inject(Injector);
  document.addEventListener('submit', ({ target }) => {
    if (target instanceof Element) afterNextRender(() => focusIn(target), { injector });
  });
}

/** Returns a function that does the same for fields that are saved without a form. */
export function focusWrong(): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // A dialog may be closed before the answer arrives.
  const { injector } = inject(ApplicationRef);
  return () => void afterNextRender(() => focusIn(host), { injector });
}
