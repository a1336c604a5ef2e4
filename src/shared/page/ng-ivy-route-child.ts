import type { Routes } from '@angular/router';
import { importModule, type PageModule } from '../core/page-modules';

/** The lazy entry of a route: the routes that a page module exports under this name. */
export const NgIvyRouteChild =
  (path: string, name = 'RoutePageModule') =>
  async (): Promise<Routes> => {
    const routes = (await importModule<PageModule>(path))[name];
    if (!routes) throw new Error(`"${path}" has no "${name}"`);
    return routes;
  };
