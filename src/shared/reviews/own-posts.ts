interface Named {
  id: string;
}

/**
 * What the member has just written stands at the end of its list, even if the service has more to come in between: these
 * aren't counted when the next ones are asked for.
 */
export class OwnPosts {
  private readonly _ids = new Set<string>();

  add(id: string): void {
    this._ids.add(id);
  }

  /** How far the list is loaded. */
  reached(list: readonly Named[]): number {
    return list.filter(({ id }) => !this._ids.has(id)).length;
  }

  /** The list with what came next. */
  joined<T extends Named>(list: readonly T[], next: readonly T[]): T[] {
    const before = list.filter(({ id }) => !this._ids.has(id));
    for (const { id } of next) this._ids.delete(id);
    return [...before, ...next, ...list.filter(({ id }) => this._ids.has(id))];
  }
}
