type Texts = Record<string, string>;

const methods = {
  getItem(this: Texts, name: string): string | null {
    return this[name] ?? null;
  },
  setItem(this: Texts, name: string, text: string): void {
    this[name] = text;
  },
  removeItem(this: Texts, name: string): void {
    Reflect.deleteProperty(this, name);
  },
};

/**
 * Some people let no website store anything, and then the browser throws as soon as a script uses its storage. For them,
 * the app stores everything in the page itself, until that is closed.
 */
export function replaceBlockedStorage(): void {
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    try {
      window[name].setItem('cy_test', '');
      window[name].removeItem('cy_test');
    } catch {
      Object.defineProperty(window, name, { value: Object.create(methods) });
    }
  }
}
