import { start } from './app/start';

// Scripts and workers are loaded by their plain addresses: the page's policy says which. As text, code and markup stay refused.
window.trustedTypes?.createPolicy('default', { createScriptURL: (address) => address });

void start();
