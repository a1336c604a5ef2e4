/*
 * Watches a boolean input in an effect and speaks through the live announcer only after the next
 * render, so text changed by the same update is included.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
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

/** Reads the element's text out loud when the value becomes true. */
@Directive({ selector: '[ng-speak-when]' })
export class SpeakWhen {
  readonly when = input(false, { alias: 'ng-speak-when', transform: booleanAttribute });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const announcer = inject(LiveAnnouncer);
    const injector = inject(Injector);
    effect(() => {
      // An effect's callback has no injection context, so `afterNextRender` needs the injector
      // handed to it.
      if (this.when()) afterNextRender(() => void announcer.announce(nativeElement.textContent.trim()), { injector });
    });
  }
}
