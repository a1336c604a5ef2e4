import { Component, effect, inject, input, untracked } from '@angular/core';
import { Toast } from './toast';

/** Says a failure that needs no answer each time `show` turns true, however short, and long enough to be read. */
@Component({ selector: 'error-toast', template: '', host: { hidden: '' } })
export class ngErrorToast {
  readonly show = input(false);
  readonly message = input('Something went wrong. Please try again.');
  /** Kept for its callers: a toast has one place. */
  readonly center = input(false);

  private readonly _toast = inject(Toast);

  constructor() {
    effect(() => {
      if (this.show()) untracked(() => void this._toast.Show(this.message()));
    });
  }
}
