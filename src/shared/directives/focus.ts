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

/** Runs each time the value turns true, when what it shows has been drawn. */
function whenTrue(value: () => boolean, run: (element: HTMLElement) => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const injector = inject(Injector);
  effect(() => {
    if (value()) afterNextRender(() => run(nativeElement), { injector });
  });
}

/** Moves the focus here when the value turns true: to a field to type in, or to a heading to read from. */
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

/** On a form: when the value turns true, the first wrong field gets the focus, and all of it is in view. */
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
