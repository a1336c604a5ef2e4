const signs = /dynamically imported module|importing a module script failed/i;

/**
 * Some code is loaded only when a tap needs it. Without a connection, or after a release, that fails, and the member is
 * told instead of seeing nothing happen.
 */
export function tellMissingCode(show: (text: string) => void): void {
  addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof TypeError && signs.test(event.reason.message))) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    show("We can't load this right now. Check your connection and try again.");
  });
}
