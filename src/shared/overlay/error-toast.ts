import { Component, effect, inject, input, untracked } from '@angular/core';
import { Toast } from './toast';

/** Shows a short error message for a few seconds, each time `show` becomes true. */
@Component({ selector: 'error-toast', template: '', host: { hidden: '' } })
export class ngErrorToast {
  readonly show = input(false);
  readonly message = input('Something went wrong. Please try again.');
  /** Public, but without effect: toasts are always in the same place. */
  readonly center = input(false);

  private readonly _toast = inject(Toast);

  constructor() {
    effect(() => {
      if (this.show()) untracked(() => void this._toast.Show(this.message()));
    });
  }
}
