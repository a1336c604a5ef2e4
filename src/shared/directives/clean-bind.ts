import { computed, Directive, input } from '@angular/core';
import { plainText } from '../util/sanitize';

/** Names and texts of the service, which come encoded: "Smith &amp; Co" reads "Smith & Co". Never markup. */
@Directive({ selector: '[ng-context]', host: { '[textContent]': '_text()' } })
export class CleanBind {
  readonly value = input<unknown>(undefined, { alias: 'ng-context' });
  protected readonly _text = computed(() => plainText(String(this.value() ?? '')));
}
