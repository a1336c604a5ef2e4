const signs = /dynamically imported module|importing a module script failed/i;

export const isMissingCode = (error: unknown): boolean => error instanceof TypeError && signs.test(error.message);

const mainScript = (text: string): string | undefined => /main-[\w-]+\.js/.exec(text)?.[0];

/** Whether there was a release since this tab was opened. Files that it hasn't loaded by then are gone. */
export async function isOutOfDate(): Promise<boolean> {
  const own = mainScript([...document.scripts].map(({ src }) => src).join());
  try {
    const page = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(3_000) });
    const newest = mainScript(await page.text());
    return newest !== undefined && newest !== own;
  } catch {
    return false;
  }
}

/**
 * Some code is loaded only when a tap needs it. Without a connection, or after a release, that fails, and the member is
 * told instead of seeing nothing happen.
 */
export function tellMissingCode(show: (text: string) => void): void {
  addEventListener('unhandledrejection', (event) => {
    if (!isMissingCode(event.reason)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    void isOutOfDate().then((is_old) =>
      show(
        is_old
          ? 'There is a new version of Quillfin. Please reload this page.'
          : "We can't load this right now. Check your connection and try again.",
      ),
    );
  });
}
