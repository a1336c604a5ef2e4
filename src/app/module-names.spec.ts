/*
 * Checks that a page name leads to the very class its module exports, and that a wrong module or
 * export name comes back in the error.
 */
import { expect, it } from 'vitest';
import { RoutePageModule } from '../Pages/velmora/goal/goals-module';
import { importModule } from '../shared/core/page-modules';
import { NgIvyRouteChild } from '../shared/page/ng-ivy-route-child';
import './routes';

const path = 'modules:/Pages/velmora/goal/goals-module';

it('finds a page by its name', async () => {
  await expect(importModule(path)).resolves.toHaveProperty('RoutePageModule', RoutePageModule);
  await expect(NgIvyRouteChild(path)()).resolves.toBe(RoutePageModule);
});

// The second path is registered, so only the export name can fail.
it('says which module or export does not exist', async () => {
  await expect(importModule('modules:/Pages/nowhere')).rejects.toThrow('modules:/Pages/nowhere');
  await expect(NgIvyRouteChild(path, 'Nothing')()).rejects.toThrow('Nothing');
});
