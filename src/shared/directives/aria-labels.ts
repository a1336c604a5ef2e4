import { afterNextRender, DestroyRef, Directive, effect, ElementRef, inject, input } from '@angular/core';

/** The text that screen readers read instead of the element's content. */
@Directive({ selector: '[ng-aria-text]', host: { '[attr.aria-label]': 'text() || null' } })
export class ngAriaText {
  readonly text = input<string | null | undefined>('', { alias: 'ng-aria-text' });
}

/** Joins the texts of the children into one label: "Rent $1,200" for "self", "Rent. $1,200" for "split". */
@Directive({ selector: '[ng-aria-label-self]' })
export class AriaLabelSelf {
  readonly type = input('self', { alias: 'ng-aria-label-self', transform: (type: string) => type || 'self' });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const watcher = new MutationObserver(() => this._Update());
    inject(DestroyRef).onDestroy(() => watcher.disconnect());
    afterNextRender(() => {
      this._Update();
      watcher.observe(this._host, {
        childList: true,
        subtree: true,
        characterData: true,
        attributeFilter: ['aria-label'],
      });
    });
  }

  private _Update(): void {
    const pieces = [...this._host.childNodes].map((child) => {
      if (child instanceof HTMLElement) return child.ariaLabel?.trim() || (child.innerText ?? child.textContent).trim();
      return child instanceof Text ? child.data.trim() : '';
    });
    const label = pieces.filter(Boolean).join(this.type() === 'self' ? ' ' : '. ');
    // Setting the label triggers the observer again, so only set it if it differs.
    if (label !== this._host.ariaLabel) this._host.ariaLabel = label;
  }
}

/** Screen readers announce changes inside, without interrupting. A bound text becomes the element's content. */
@Directive({ selector: '[ng-aria-live]', host: { '[attr.aria-live]': 'type()' } })
export class ngAriaLive {
  readonly text = input<string | null>(null, { alias: 'ng-aria-live' });
  readonly type = input<'polite' | 'assertive' | 'off'>('polite', { alias: 'live-type' });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    let bound = false;
    effect(() => {
      bound ||= !!this.text();
      if (bound) nativeElement.textContent = this.text();
    });
  }
}
