declare module '*.svg' {
  const drawing: string;
  export default drawing;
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
