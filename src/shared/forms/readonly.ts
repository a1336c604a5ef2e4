import { booleanAttribute, Directive, input } from '@angular/core';
import { isServerRender } from '../util/platform';

/** Pages bind it to what they are sending, so that nobody types into a form on its way. */
@Directive({ selector: '[readonly]', host: { '[attr.readonly]': '_attribute()' } })
export class ngReadonly {
  readonly readonly = input(false, { transform: booleanAttribute });

  protected _attribute(): string | null {
    if (isServerRender()) return String(this.readonly());
    return this.readonly() ? 'readonly' : null;
  }
}
