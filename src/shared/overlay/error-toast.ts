import { Component, effect, inject, input, untracked } from '@angular/core';
import { Toast } from './toast';

/** Shows a short error message for a few seconds, each time `show` becomes true. */
@Component({ selector: 'error-toast', template: '', host: { hidden: '' } })
export class ngErrorToast {
  readonly show = input(false);
  readonly message = input('Something went wrong. Please try again.');
  /** Has no effect, because toasts are always in the same place. Some templates still set it. */
  readonly center = input(false);

  private readonly _toast = inject(Toast);

  constructor() {
    effect(() => {
      if (this.show()) untracked(() => void this._toast.Show(this.message()));
    });
  }
}
