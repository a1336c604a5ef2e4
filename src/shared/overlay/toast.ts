import { inject, Injector, Service } from '@angular/core';
import { whenQuiet } from '../util/when-quiet';

const load = () => import('@angular/material/snack-bar');

@Service()
export class Toast {
  private readonly _injector = inject(Injector);

  constructor() {
    whenQuiet(load); // loaded early, because it may have to report a lost connection
  }

  /** Shows a message for a few seconds. Failures that were reported already have none. */
  async Show(text: string): Promise<void> {
    if (!text) return;
    const { MatSnackBar } = await load();
    this._injector.get(MatSnackBar).open(text, undefined, { duration: 5000, panelClass: 'above-nav' });
  }
}
