declare module '*.svg' {
  const address: string;
  export default address;
}

interface Window {
  /** The web view's own, before a plugin replaces it. */
  BrowserFile: typeof File;
  isLocalEv: boolean;
  isDevEv: boolean;
  CDN_URL: string;
  QF_HOST: string;
  trustedTypes?: { createPolicy(name: string, rules: { createScriptURL(address: string): string }): void };
}
