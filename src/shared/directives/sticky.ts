import {
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  numberAttribute,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ScrollerService } from './scroller-service';

/** Announces when the element's top crosses a line on the screen: true on the way up, false on the way down. */
@Directive({ selector: '[onThreshold]' })
export class ngStickyOberserver {
  /** Pixels from the top of the screen. */
  readonly threshold = input(0, { transform: numberAttribute });
  readonly onThreshold = output<boolean>();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    let [frame, passed] = [0, false];
    const measure = (): void => {
      const { top, height } = nativeElement.getBoundingClientRect();
      if (!height || top <= this.threshold() === passed) return;
      passed = !passed;
      this.onThreshold.emit(passed);
    };
    inject(ScrollerService)
      .onScroll.pipe(takeUntilDestroyed())
      .subscribe(() => {
        cancelAnimationFrame(frame);
        frame = requestAnimationFrame(measure);
      });
    inject(DestroyRef).onDestroy(() => cancelAnimationFrame(frame));
  }
}

/** Keeps a block in view while the page scrolls. */
@Directive({
  selector: '[sticky-scroller-offset]',
  host: {
    '[style.position]': 'on() ? "sticky" : null',
    '[style.top.px]': 'offset()',
    '[style.z-index]': '"var(--qf-z-sticky)"',
    '[style.width]': 'full() ? "100%" : null',
  },
})
export class StickyScroller {
  readonly on = input(true, { alias: 'sticky-scroller-offset', transform: booleanAttribute });
  readonly offset = input(0, { alias: 'stickyoffset', transform: numberAttribute });
  /** As wide as its parent. */
  readonly full = input(false, { alias: 'stickyfull', transform: booleanAttribute });
  /** Public, but without effect: the browser calculates the position, so it never has to be refreshed. */
  readonly refresh = input<unknown>(undefined, { alias: 'sticky-refresh-toggle' });
}
