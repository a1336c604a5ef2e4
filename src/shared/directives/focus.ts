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

/** Runs each time the value becomes true, once the page has been updated. */
function whenTrue(value: () => boolean, run: (element: HTMLElement) => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const injector = inject(Injector);
  effect(() => {
    if (value()) afterNextRender(() => run(nativeElement), { injector });
  });
}

/**
 * Moves the focus to this element when the value becomes true, for example to a field, or to a heading for screen
 * readers.
 */
@Directive({ selector: '[focus-when]' })
export class ngFocus {
  readonly when = input(false, { alias: 'focus-when', transform: booleanAttribute });

  constructor() {
    whenTrue(this.when, (element) => {
      if (element.tabIndex < 0) element.tabIndex = -1;
      element.focus();
    });
  }
}

/** For forms: when the value becomes true, the first wrong field gets the focus and is scrolled into view. */
@Directive({ selector: '[focus-scroll]' })
export class FocusScroll {
  readonly when = input(false, { alias: 'focus-scroll', transform: booleanAttribute });

  constructor() {
    whenTrue(this.when, (form) => {
      const wrong = form.querySelector<HTMLElement>('[aria-invalid="true"]');
      wrong?.focus({ preventScroll: true });
      wrong?.scrollIntoView({ block: 'center' });
    });
  }
}
