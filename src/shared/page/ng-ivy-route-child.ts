import type { Routes } from '@angular/router';
import { importModule } from '../core/page-modules';

/** The lazy entry of a route whose page has to be loaded by name: see `importModule`. */
export const NgIvyRouteChild =
  (path: string, name = 'RoutePageModule') =>
  async (): Promise<Routes> => {
    const routes = (await importModule<Record<string, Routes>>(path))[name];
    if (!routes) throw new Error(`"${path}" has no "${name}"`);
    return routes;
  };
