interface Named {
  id: string;
}

/**
 * Keeps posts that the member has just written at the end of the list. The service would send them later, after posts
 * that aren't loaded yet. So they must not count when the next posts are requested.
 */
export class OwnPosts {
  private readonly _ids = new Set<string>();

  /**
   * Adds a post that the member has just written or changed. The list has it already if it was changed, or if the first
   * answer was lost.
   */
  written<T extends Named>(list: readonly T[], post: T): T[] {
    if (list.some(({ id }) => id === post.id)) return list.map((other) => (other.id === post.id ? post : other));
    this._ids.add(post.id);
    return [...list, post];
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
