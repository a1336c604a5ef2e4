import type { Routes } from '@angular/router';

/** What a page module exports: its routes, usually under the name `RoutePageModule`. */
export type PageModule = Record<string, Routes> & { RoutePageModule?: Routes };
type Loader = () => Promise<object>;

type Table = Record<string, Loader>;

let table: Table = {};
let loadMore = (): Promise<Table> => Promise.resolve({});

/**
 * Called once by the app, which knows all areas. Modules that aren't pages are in a second table, which loads on
 * demand.
 */
export function registerModules(pages: Table, others = loadMore): void {
  table = pages;
  loadMore = others;
}

/** Every module is loaded by its path here. An unknown path rejects. */
export async function importModule<T extends object = PageModule>(path: string): Promise<T> {
  const load = table[path] ?? (await loadMore())[path];
  if (!load) throw new Error(`No module "${path}"`);
  return (await load()) as T;
}
