import {
  afterNextRender,
  booleanAttribute,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
} from '@angular/core';

/**
 * Moves the focus to this element when the value becomes true, for example to a field, or to a heading for screen
 * readers.
 */
@Directive({ selector: '[focus-when]' })
export class ngFocus {
  readonly when = input(false, { alias: 'focus-when', transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const injector = inject(Injector);
    const focus = (): void => {
      if (element.tabIndex < 0) element.tabIndex = -1;
      element.focus();
    };
    // Waits until the page has been updated.
    effect(() => {
      if (this.when()) afterNextRender(focus, { injector });
    });
  }
}
