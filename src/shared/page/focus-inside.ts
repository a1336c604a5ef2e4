import { afterNextRender, ApplicationRef, ElementRef, inject } from '@angular/core';
import { returnFocus } from './return-focus';

/**
 * For components in which what has the focus can disappear. The function that it returns gives the focus to the first
 * element that matches, once the page has been updated, unless the member has gone on to something else.
 */
export function focusInside(): (selector: string) => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const { injector } = inject(ApplicationRef);
  return (selector) =>
    void afterNextRender(() => returnFocus(host.querySelector(selector), { preventScroll: true }), { injector });
}
