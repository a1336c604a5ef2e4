/*
 * Maps module names to functions that import the pages of this area and the store page. Nothing is
 * loaded until one of the functions is called, and each import path is a literal, so a bundler can
 * split the pages into chunks.
 */
import type { ModuleTable } from '../../../shared/page/area';

/**
 * The `satisfies` check rejects entries that don't fit ModuleTable but keeps the exact keys in the
 * type, which an annotation would widen.
 */
export const modules = {
  'modules:/Pages/velmora/credit-builder/credit-builder-page': () => import('./credit-builder-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-confirm': () => import('./credit-builder-confirm'),
  'modules:/Pages/velmora/credit-builder/credit-builder-add-page': () => import('./credit-builder-add-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-details-page': () => import('./credit-builder-details-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-confirm-account': () =>
    import('./credit-builder-confirm-account'),
  'modules:/Pages/velmora/credit-builder/credit-builder-payment': () => import('./credit-builder-payment'),
  'modules:/Pages/velmora/credit-builder/credit-builder-autopay-settings': () =>
    import('./credit-builder-autopay-settings'),
  'modules:/Pages/velmora/credit-builder/credit-builder-credit-account': () =>
    import('./credit-builder-credit-account'),
  'modules:/Pages/velmora/credit-builder/credit-builder-closed-credit-account': () =>
    import('./credit-builder-closed-credit-account'),
  'modules:/Pages/velmora/store/store-page': () => import('../store/store-page'),
} satisfies ModuleTable;
