import { start } from './app/start';

// Scripts and workers are loaded by their plain addresses: the page's policy says which. As text, code and markup stay
// refused.
window.trustedTypes?.createPolicy('default', { createScriptURL: (address) => address });

async function applyStyles(): Promise<void> {
  const link = document.querySelector<HTMLLinkElement>('link[media=print]');
  if (!link) return;
  if (!link.sheet) await new Promise((end) => (link.onload = link.onerror = end));
  link.media = '';
}

const styled = applyStyles();
// One build, two starts: the older application runs in a frame of the app, at an address of its own.
if (parent !== window && location.pathname.endsWith('/legacy/'))
  void Promise.all([import('./legacy/boot'), styled]).then(([{ boot }]) => boot());
else void start(styled);
