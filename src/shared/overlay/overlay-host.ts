import { inject, Injector, Service, type Type } from '@angular/core';
import { whenQuiet } from '../util/when-quiet';
import type { OverlayContent } from './open-dialog';

const load = () => import('./open-dialog');

/** What dialogs are made of is loaded after the first paint, so that a page, or the root, can have some and stay small. */
@Service()
export class OverlayHost {
  private readonly _injector = inject(Injector);

  constructor() {
    whenQuiet(load);
  }

  /** Resolves once, when the overlay is gone and the focus is back: with the result, or undefined if the member just left. */
  async Open<D, R>(component: Type<OverlayContent<D, R>>, data: D, options: { label: string }): Promise<R | undefined> {
    const { openDialog } = await load();
    return openDialog(this._injector, component, data, options);
  }
}
