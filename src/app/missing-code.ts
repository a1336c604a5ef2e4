const signs = /dynamically imported module|importing a module script failed/i;

/** What a tap needs is loaded then. Without a connection, or after a release, it can't be: that is said, not swallowed. */
export function tellMissingCode(tell: (text: string) => void): void {
  addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof TypeError && signs.test(event.reason.message))) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    tell("We can't load this right now. Check your connection and try again.");
  });
}
