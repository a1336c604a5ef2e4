import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { Config } from 'dompurify';
import { defaultSett, sanitizedNodes } from '../util/sanitize';

/** The one place where markup from the service gets into a page. */
@Directive({ selector: '[cleanHTML]' })
export class CleanHTML {
  readonly cleanHTML = input.required<string | null | undefined>();
  readonly settings = input<Config | undefined>(undefined, { alias: 'cleanHTML-sett' });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // The framework's own binding would clean a second time, and drop ids, roles and names.
    effect(() => nativeElement.replaceChildren(sanitizedNodes(this.cleanHTML(), this.settings() ?? defaultSett)));
  }
}
