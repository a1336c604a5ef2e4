import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** Can't be scrolled by touch. Taps inside still work. */
@Directive({ selector: '[ng-scroll-prevent]', host: { '[style.touch-action]': '"none"' } })
export class ngScrollPrevent {}

/** Ignores clicks on the element and inside it. */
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

/** For the parent of a range input. The bar, an `i` element, gets the length that fits the input's value. */
@Directive({
  selector: '[zing-slider]',
  host: {
    '(input)': '_Draw()',
    // Moving the slider must not count as a swipe on the elements around it.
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
