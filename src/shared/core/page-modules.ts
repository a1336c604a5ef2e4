import type { Routes } from '@angular/router';

/** What a page module exports: its routes, mostly under this name. */
export type PageModule = Record<string, Routes> & { RoutePageModule?: Routes };
type Loader = () => Promise<object>;

let table: Record<string, Loader> = {};

/** Called once by the app, which knows all areas. */
export const registerModules = (modules: Record<string, Loader>): void => void (table = modules);

/** The one way to load a module by its path. An unknown path rejects. */
export async function importModule<T extends object = PageModule>(path: string): Promise<T> {
  const load = table[path];
  if (!load) throw new Error(`No module "${path}"`);
  return (await load()) as T;
}
