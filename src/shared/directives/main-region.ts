import { Directive } from '@angular/core';

/** The app's main region: a page to read and to tap, without the web's grey flash and its wait for a second tap. */
@Directive({
  selector: '[zing-main-region]',
  host: { '[style.touch-action]': '"manipulation"', '[style.-webkit-tap-highlight-color]': '"transparent"' },
})
export class NativeTouchGesturesMainRegion {}
