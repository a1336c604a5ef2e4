import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { Config } from 'dompurify';
import { defaultSett, sanitizedNodes } from '../util/sanitize';

/** Markup from the service may only get into a page through this directive. */
@Directive({ selector: '[cleanHTML]' })
export class CleanHTML {
  readonly cleanHTML = input.required<string | null | undefined>();
  readonly settings = input<Config | undefined>(undefined, { alias: 'cleanHTML-sett' });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Angular's own binding would sanitize it again, and remove ids, roles and names.
    effect(() => nativeElement.replaceChildren(sanitizedNodes(this.cleanHTML(), this.settings() ?? defaultSett)));
  }
}
