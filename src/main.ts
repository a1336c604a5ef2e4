import { start } from './app/start';

// Scripts and workers are loaded by their plain addresses: the page's policy says which. As text, code and markup stay
// refused.
window.trustedTypes?.createPolicy('default', { createScriptURL: (address) => address });

// One build, two starts: the older application runs in a frame of the app, at an address of its own.
if (parent !== window && location.pathname.endsWith('/legacy/'))
  void import('./legacy/boot').then(({ boot }) => boot());
else void start();
