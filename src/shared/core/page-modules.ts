import type { Routes } from '@angular/router';

/** What a page module exports: its routes, mostly under this name. */
export type PageModule = Record<string, Routes> & { RoutePageModule?: Routes };
type Loader = () => Promise<object>;

type Table = Record<string, Loader>;

let table: Table = {};
let loadMore = (): Promise<Table> => Promise.resolve({});

/** Called once by the app, which knows all areas. What isn't a page stands in a table that is loaded when it is asked for. */
export function registerModules(pages: Table, others = loadMore): void {
  table = pages;
  loadMore = others;
}

/** The one way to load a module by its path. An unknown path rejects. */
export async function importModule<T extends object = PageModule>(path: string): Promise<T> {
  const load = table[path] ?? (await loadMore())[path];
  if (!load) throw new Error(`No module "${path}"`);
  return (await load()) as T;
}
