type Table = Record<string, () => Promise<object>>;

let table: Table = {};
let loadMore = (): Promise<Table> => Promise.resolve({});

/** Called once by the app, which knows all files. The second table loads when a name isn't in the first. */
export function registerModules(first: Table, others: typeof loadMore): void {
  table = first;
  loadMore = others;
}

/**
 * Loads a module by its name, for code that can't import the file: a lower room, another area or the older application.
 * An unknown name rejects.
 */
export async function importModule<T extends object>(path: string): Promise<T> {
  const load = table[path] ?? (await loadMore())[path];
  if (!load) throw new Error(`No module "${path}"`);
  return (await load()) as T;
}
