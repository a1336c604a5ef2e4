import type { CanMatchFn } from '@angular/router';

/** An area's page modules by their path: see its `modules.ts`. */
export type ModuleTable = Record<`modules:/${string}`, () => Promise<object>>;

/** An address of an area: see its `routes.ts`. "banks/**" serves all that begins with "banks", "best-*" all such names. */
export interface PageRow<Path> {
  path: string;
  title: string;
  module: Path;
  /** The name under which the module exports its routes. */
  export?: string;
  /** One page serves all addresses of the row, and stays while they change. */
  onePage?: true;
  /** A pull, or coming back after a while, asks for its data anew. */
  shouldRefresh?: true;
  canMatch?: CanMatchFn[];
}

/** An older address, or a short one. Query and fragment go along. */
export interface RedirectRow {
  path: string;
  redirectTo: string;
}
