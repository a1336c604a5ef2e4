import { effect, type Signal, signal, type Type } from '@angular/core';
import { captureException } from '../shared/core/report';

/** A component that the root shows beside the page. Its code is loaded when `wanted` is true for the first time. */
export function lazily(wanted: () => boolean, load: () => Promise<Type<unknown> | null>): Signal<Type<unknown> | null> {
  const loaded = signal<Type<unknown> | null>(null);
  const loading = effect(() => {
    if (!wanted()) return;
    loading.destroy();
    load().then((component) => loaded.set(component), captureException);
  });
  return loaded.asReadonly();
}
