import { Directive } from '@angular/core';

/** The app's main region, without the browser's grey flash on taps and its delay for double taps. */
@Directive({
  selector: '[zing-main-region]',
  host: { '[style.touch-action]': '"manipulation"', '[style.-webkit-tap-highlight-color]': '"transparent"' },
})
export class NativeTouchGesturesMainRegion {}
