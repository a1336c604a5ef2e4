/*
 * Opens addresses outside the app or in a view inside it. The class wraps that view and remembers
 * each listener with its `off` function, so that listeners can be removed by event and callback,
 * or all together on closing.
 */
import { type BrowserView, Device, type Off } from './device';

type Callback = (event: unknown) => void;

/** A page of another site, inside the app. */
export class InAppBrowser {
  private _listeners: { event: string; callback: Callback; off: Off }[] = [];

  constructor(private readonly _view: BrowserView) {}

  async addListener(event: string, callback: Callback): Promise<{ remove: Off }> {
    const off = await this._view.on(event, callback);
    this._listeners.push({ event, callback, off });
    return { remove: off };
  }

  /**
   * Returns at once, as its DOM namesake does. A subscription that fails is ignored, so use
   * `addListener` where the failure matters.
   */
  addEventListener(event: string, callback: Callback): void {
    this.addListener(event, callback).catch(() => undefined);
  }

  removeEventListener(event: string, callback: Callback): void {
    // Both must match, and the callback must be the very same function: an equal arrow function
    // written anew removes nothing.
    const isSame = (entry: { event: string; callback: Callback }) =>
      entry.event === event && entry.callback === callback;
    // The same pair may have been added several times. All its entries go, the latest first.
    for (const { off } of this._listeners.filter(isSame).reverse()) off();
    this._listeners = this._listeners.filter((entry) => !isSame(entry));
  }

  async executeScript({ code }: { code?: string }): Promise<unknown> {
    // Missing or empty code never reaches the view.
    return code ? this._view.run(code) : undefined;
  }

  removeAllListeners(): void {
    for (const { off } of this._listeners) off();
    this._listeners = [];
  }

  async close(): Promise<void> {
    this.removeAllListeners();
    await this._view.close();
  }
}

const look = { activeNativeNavigationForWebview: false, showReloadButton: false };

/**
 * "_system" opens the address in whatever app the phone uses for it. Any other target opens and returns a view inside
 * the app.
 */
export async function OpenInAppBrowser(url: string, target: '_system'): Promise<void>;
export async function OpenInAppBrowser(
  url: string,
  target?: string,
  options?: Record<string, unknown>,
): Promise<InAppBrowser>;
export async function OpenInAppBrowser(
  url: string,
  target?: string,
  options?: Record<string, unknown>,
): Promise<InAppBrowser | void> {
  if (target === '_system') return Device.browser.open(url);
  // The caller's options come last, so they win over `look`.
  return new InAppBrowser(await Device.browser.view(url, { ...look, ...options }));
}

export const BrowserTabOpen = (url: string): Promise<void> => OpenInAppBrowser(url, '_system');
