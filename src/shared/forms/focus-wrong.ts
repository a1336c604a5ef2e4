import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** Returns a function that moves the focus to the first wrong field, once the errors are shown. */
export function focusWrong(): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return () =>
    void afterNextRender(() => host.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus(), { injector });
}
