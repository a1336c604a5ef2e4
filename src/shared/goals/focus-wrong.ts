import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** Moves the focus to the first wrong field, once the errors are there. */
export function focusWrong(): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return () =>
    void afterNextRender(() => host.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus(), { injector });
}
