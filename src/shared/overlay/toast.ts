import { inject, Injector, Service } from '@angular/core';
import { whenQuiet } from '../util/when-quiet';

const load = () => import('@angular/material/snack-bar');

@Service()
export class Toast {
  private readonly _injector = inject(Injector);

  constructor() {
    whenQuiet(load); // it may have to say that the connection is gone
  }

  /** For what needs no answer: it goes by itself. */
  async Show(text: string): Promise<void> {
    const { MatSnackBar } = await load();
    this._injector.get(MatSnackBar).open(text, undefined, { duration: 5000, panelClass: 'above-nav' });
  }
}
