import { booleanAttribute, Directive, input } from '@angular/core';
import { isServerRender } from '../util/platform';

/** Makes a field read-only. While a form is being sent, nobody can then change it. */
@Directive({ selector: '[readonly]', host: { '[attr.readonly]': '_attribute()' } })
export class ngReadonly {
  readonly readonly = input(false, { transform: booleanAttribute });

  protected _attribute(): string | null {
    if (isServerRender()) return String(this.readonly());
    return this.readonly() ? 'readonly' : null;
  }
}
