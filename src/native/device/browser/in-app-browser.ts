/** Opens a view at once, although the code that shows it is loaded only then. */
export const inAppBrowser: NonNullable<Window['cordova']>['InAppBrowser'] = {
  open(address) {
    const view = import('./other-apps').then(({ showPage }) => showPage(address));
    return {
      addEventListener: (event, handle) => void view.then(({ events }) => events.addEventListener(event, handle)),
      removeEventListener: (event, handle) => void view.then(({ events }) => events.removeEventListener(event, handle)),
      executeScript: ({ code }, done) => void view.then(({ run }) => done(run(code))),
      close: () => void view.then(({ close }) => close()),
    };
  },
};
