import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** Can't be scrolled by touch. Taps inside still arrive. */
@Directive({ selector: '[ng-scroll-prevent]', host: { '[style.touch-action]': '"none"' } })
export class ngScrollPrevent {}

/** Swallows the clicks on its element, and on what is inside. */
@Directive({ selector: '[no-click]' })
export class NoClick {
  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const swallow = (event: Event): void => {
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    nativeElement.addEventListener('click', swallow, { capture: true });
  }
}

/** Around a range input: the bar inside, an `i`, is as long as the input's value says. */
@Directive({
  selector: '[zing-slider]',
  host: {
    '(input)': '_Draw()',
    // Moving the handle is no swipe of what is around.
    '(pointermove)': '$event.stopPropagation()',
    '(touchmove)': '$event.stopPropagation()',
    '(mousemove)': '$event.stopPropagation()',
  },
})
export class TouchSlider {
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this._Draw());
  }

  protected _Draw(): void {
    const range = this._host.querySelector('input');
    const bar = this._host.querySelector('i');
    if (!range || !bar) return;
    const [min, max] = [Number(range.min || 0), Number(range.max || 100)];
    bar.style.width = `${max > min ? ((range.valueAsNumber - min) / (max - min)) * 100 : 0}%`;
  }
}
