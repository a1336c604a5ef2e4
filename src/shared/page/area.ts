import type { CanMatchFn } from '@angular/router';
import type { PageFacts } from '../core/address-kind';

/** An area's page modules by their path: see its `modules.ts`. */
export type ModuleTable = Record<`modules:/${string}`, () => Promise<object>>;

/**
 * An address of an area: see its `routes.ts`. "banks/**" matches everything that begins with "banks", "best-*" every
 * such name.
 */
export interface PageRow<Path> extends PageFacts {
  title: string;
  module: Path;
  /** The name under which the module exports its routes. */
  export?: string;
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
