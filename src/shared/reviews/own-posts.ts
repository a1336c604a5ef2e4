interface Named {
  id: string;
}

/**
 * Keeps posts that the member has just written at the end of the list. The service would send them later, after posts
 * that aren't loaded yet. So they must not count when the next posts are requested.
 */
export class OwnPosts {
  private readonly _ids = new Set<string>();

  add(id: string): void {
    this._ids.add(id);
  }

  /** How many posts of the list came from the service. */
  reached(list: readonly Named[]): number {
    return list.filter(({ id }) => !this._ids.has(id)).length;
  }

  /** Adds the next posts to the list. */
  joined<T extends Named>(list: readonly T[], next: readonly T[]): T[] {
    const before = list.filter(({ id }) => !this._ids.has(id));
    for (const { id } of next) this._ids.delete(id);
    return [...before, ...next, ...list.filter(({ id }) => this._ids.has(id))];
  }
}
