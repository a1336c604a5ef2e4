import { computed, Directive, input } from '@angular/core';
import { plainText } from '../util/sanitize';

/**
 * Shows a name or text from the service, which comes encoded: "Smith &amp; Co" becomes "Smith & Co". It never adds
 * markup.
 */
@Directive({ selector: '[ng-context]', host: { '[textContent]': '_text()' } })
export class CleanBind {
  readonly value = input<unknown>(undefined, { alias: 'ng-context' });
  protected readonly _text = computed(() => plainText(String(this.value() ?? '')));
}
