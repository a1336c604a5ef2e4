import { type ActivatedRouteSnapshot, BaseRouteReuseStrategy, type Route, type Routes } from '@angular/router';
import { olderPages, type OlderPath } from '../../shared/core/older-pages';
import { servedAt } from '../../shared/page/served-at';
import { pages } from '../pages';
import { onlyWhereTold } from './place';

const guarded = { canActivate: [onlyWhereTold], runGuardsAndResolvers: 'always' } satisfies Route;

export const routes: Routes = [
  ...(Object.keys(olderPages) as OlderPath[]).map((path): Route => ({
    ...servedAt(path),
    ...guarded,
    title: olderPages[path].title,
    loadChildren: async () => (await pages[path]()).RoutePageModule,
  })),
  // All other addresses are pages of the app.
  { path: '**', ...guarded, children: [] },
];

/** Another record needs a new page. The page stays when only the query changes. */
export class PageOfAddress extends BaseRouteReuseStrategy {
  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    return super.shouldReuseRoute(future, current) && future.url.join('/') === current.url.join('/');
  }
}
