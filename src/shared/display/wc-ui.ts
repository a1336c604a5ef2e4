import { type ApplicationRef, createComponent, type Injector, inputBinding, type Type } from '@angular/core';

export interface Placed {
  destroy(): void;
}

/**
 * Creates a component inside an element that is already on the page, for example in the markup of an article. `module`
 * isn't needed any more: it named the module that declared the component in the older pages.
 */
export async function injectModuleAsync<T>(
  app: ApplicationRef,
  injector: Injector,
  module: unknown,
  component: Type<T>,
  selector: string,
  inputs: Record<string, unknown> = {},
): Promise<Placed> {
  const place = document.querySelector(selector);
  if (!place) throw new Error(`No element "${selector}"`);
  // The component gets an element of its own, so that `place` stays when the component is removed.
  const hostElement = place.appendChild(document.createElement('div'));
  const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
  const created = createComponent(component, {
    environmentInjector: app.injector,
    elementInjector: injector,
    hostElement,
    bindings,
  });
  app.attachView(created.hostView);
  await app.whenStable();
  return {
    destroy() {
      created.destroy();
      hostElement.remove();
    },
  };
}
