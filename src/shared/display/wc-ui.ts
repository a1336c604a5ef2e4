import { type ApplicationRef, createComponent, type Injector, inputBinding, type Type } from '@angular/core';

export interface Placed {
  destroy(): void;
}

/**
 * Creates a component in an element that already stands, as in the markup of an article. `module` is where the older pages
 * declared it; a component brings what it needs by itself now.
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
  // A child of its own: the element around it stays when the component goes.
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
