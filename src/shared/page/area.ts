import type { CanMatchFn, Routes } from '@angular/router';
import type { PageFacts } from '../core/address-kind';

/** What the file of a page exports. */
export interface PageModule {
  RoutePageModule: Routes;
  /** Loads the page's data while another page is open. It is called in an injection context. */
  prepare?: () => Promise<unknown>;
}

/**
 * An address of an area: see its `routes.ts`. "banks/**" matches everything that begins with "banks", "best-*" every
 * such name.
 */
export interface PageRow extends PageFacts {
  title: string;
  /** Loads the page: `() => import('./goals-module')`. */
  load: () => Promise<PageModule>;
  /** One page serves all addresses of the row, and stays open while they change. */
  onePage?: true;
  /** The page loads its data again after a pull to refresh, and when the member comes back after a while. */
  shouldRefresh?: true;
  /**
   * Requests the page's data when a member starts the app on it, before the framework and the page's code are ready.
   */
  ahead?: () => Promise<unknown>;
  canMatch?: CanMatchFn[];
}

/** An old or a short address that leads to another. Query and fragment are passed on. */
export interface RedirectRow {
  path: string;
  redirectTo: string;
  /** The page is a list, and begins with what is near the member. */
  near_me?: true;
}
