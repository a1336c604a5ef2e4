import type { UpdatePackage } from '../../../contract/native.ts';

/** Ends a subscription; a second call does nothing. */
export type Off = () => void;

export type BiometricError =
  | 'BIOMETRIC_DISMISSED'
  | 'BIOMETRIC_AUTHENTICATION_FAILED'
  | 'BIOMETRIC_PIN_OR_PATTERN_DISMISSED'
  | 'BIOMETRIC_LOCKED_OUT'
  | 'BIOMETRIC_LOCKED_OUT_PERMANENT'
  | 'BIOMETRIC_NO_SECRET_FOUND';

export interface PromptText {
  title?: string | null;
  description?: string | null;
}

export interface Notification {
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

export interface HttpRequest {
  url: string;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** The query of a GET, else the body. */
  data?: unknown;
  headers?: Record<string, string>;
  /** A name to cancel it by. */
  id?: string;
}

export interface HttpResponse {
  status: number;
  /** The body as text. */
  data: string;
  headers: Record<string, string>;
}

/** What the system's search shows of the app, and finds it by. */
export interface SearchItem {
  title: string;
  description: string;
  /** Address of a picture, or empty. */
  image: string;
  keywords: string[];
  uri: string;
}

/** A page of somebody else, open inside the app. */
export interface BrowserView {
  on(event: string, handle: (event: unknown) => void): Promise<Off>;
  run(code: string): Promise<unknown>;
  close(): Promise<void>;
}

export interface Photo {
  /** "jpeg", "png" … */
  format: string;
  /** Where the file is; one of these holds the picture. */
  webPath?: string;
  path?: string;
  dataUrl?: string;
  base64String?: string;
}

/**
 * The phone. What a group needs is loaded when it is first used, so every call gives a promise. A refusal of the system
 * rejects; what simply isn't there is null.
 */
export interface Device {
  app: {
    info(): Promise<{ name: string; id: string; version: string }>;
    on(event: 'pause' | 'resume' | 'back', handle: () => void): Promise<Off>;
    /** Addresses that the system opens the app with, the one that started it included. */
    onOpen(handle: (address: string) => void): Promise<Off>;
    minimise(): Promise<void>;
  };
  info: {
    get(): Promise<{ platform: string; model: string; version: string }>;
    id(): Promise<string>;
    /** Milliseconds since the phone was started. Nobody can set it, as they can the clock. */
    upTime(): Promise<number>;
  };
  /** The system's secure store, for what must never lie in the open. */
  keys: {
    get(name: string): Promise<string | null>;
    set(name: string, value: string): Promise<void>;
    remove(name: string): Promise<void>;
  };
  /** Failures have a `code`: see `BiometricError`. */
  biometrics: {
    kind(): Promise<'face' | 'touch' | 'biometric' | 'none'>;
    /** Resolves when the member has passed. */
    ask(text?: PromptText): Promise<void>;
    /** Whether a secret can lie behind the prompt itself: only then the next three work. */
    holdsSecret(): Promise<boolean>;
    keepSecret(secret: string, text?: PromptText): Promise<void>;
    secret(text?: PromptText): Promise<string>;
    removeSecret(): Promise<void>;
  };
  /** Plain texts that outlast an update of the app. `native/app-storage` keeps other values too. */
  storage: {
    get(key: string): Promise<string | null>;
    set(key: string, value: string): Promise<void>;
    remove(key: string): Promise<void>;
    clear(): Promise<void>;
  };
  push: {
    permission(): Promise<'prompt' | 'granted' | 'denied'>;
    ask(): Promise<'granted' | 'denied'>;
    /** The answer comes as a token. */
    register(): Promise<void>;
    onToken(handle: (token: string) => void): Promise<Off>;
    onFailure(handle: (error: unknown) => void): Promise<Off>;
    /** One that came while the app was open. */
    onReceived(handle: (notification: Notification) => void): Promise<Off>;
    /** Also the one whose tap started the app. */
    onTapped(handle: (notification: Notification) => void): Promise<Off>;
    badge(count: number): Promise<void>;
  };
  /** The phone's own client: it has its own cookies, and no page's origin. */
  http: {
    send(request: HttpRequest): Promise<HttpResponse>;
    upload(request: HttpRequest & { path: string; name?: string }): Promise<HttpResponse>;
    /** Gives the path of the file. */
    download(request: HttpRequest & { path: string }): Promise<string>;
    cookies(address: string): Promise<Record<string, string>>;
    cancel(id: string): Promise<void>;
  };
  browser: {
    /** In whatever the system opens such an address with. */
    open(address: string): Promise<void>;
    view(address: string, options?: Record<string, unknown>): Promise<BrowserView>;
  };
  share: {
    possible(): Promise<boolean>;
    open(content: { title?: string; text?: string; url?: string; dialogTitle?: string }): Promise<void>;
  };
  files: {
    /** Base64, or the data itself. */
    read(address: string): Promise<string | Blob>;
    save(name: string, base64: string, type: string): Promise<{ path: string; uri: string }>;
    view(file: { path: string; uri: string }, type: string): Promise<void>;
  };
  photos: {
    /** null when the member takes none. */
    pick(source: 'camera' | 'library'): Promise<Photo | null>;
  };
  clipboard: {
    write(text: string): Promise<void>;
  };
  /** The system's own search, over all that is on the phone. */
  search: {
    /** In place of what it was told before. */
    index(items: SearchItem[]): Promise<void>;
    /** Results that are opened, by their `uri`; also the one that started the app. */
    onOpen(handle: (uri: string) => void): Promise<Off>;
  };
  bars: {
    color(hex: string): Promise<void>;
    /** Of what lies behind the texts; "auto" is the system's own. */
    style(background: 'light' | 'dark' | 'auto'): Promise<void>;
    overlay(on: boolean): Promise<void>;
  };
  /** The system's own picture, which is there before any of ours. */
  splash: {
    hide(): Promise<void>;
  };
  keyboard: {
    on(
      event: 'keyboardWillShow' | 'keyboardWillHide',
      handle: (event: { keyboardHeight?: number }) => void,
    ): Promise<Off>;
  };
  reader: {
    running(): Promise<boolean>;
    speak(text: string): Promise<void>;
  };
  settings: {
    open(action: 'application_details' | 'biometric'): Promise<void>;
  };
  analytics: {
    start(): Promise<void>;
    log(name: string, params?: Record<string, unknown>): Promise<void>;
    screen(name: string): Promise<void>;
    crash(): Promise<void>;
  };
  updates: {
    /** The running bundle, null for the one that came with the app, and those that didn't start. */
    state(): Promise<{ label: string | null; failed: string[] }>;
    /** Tells how far it is, from 0 to 1. A download that doesn't fit its checksum rejects. */
    download(update: UpdatePackage, tell: (done: number) => void): Promise<void>;
    /** It runs from the next restart on. */
    install(update: UpdatePackage): Promise<void>;
    restart(): Promise<void>;
    /** The running bundle is good: without this the one before comes back. */
    ready(): Promise<void>;
  };
  referrer: {
    /** Where the app was installed from, as a query. */
    get(): Promise<string>;
  };
  purchases: {
    initStripe(options: { publishableKey: string; config: object }): Promise<void>;
    loadProducts(options: { productIds: string[] }): Promise<{ products: object[] }>;
    loadSubscriptions(): Promise<{ subscriptions: object[] }>;
    purchase(options: { productId: string; token: string }): Promise<{ status: string }>;
  };
  finicity: {
    launch(options: { url: string }): Promise<unknown>;
  };
  persona: {
    launch(options: { inquiryId: string; sandbox: boolean }): Promise<unknown>;
  };
}

/** Where a form has its groups. */
export type DeviceForm = { [Group in keyof Device]: () => Promise<Device[Group]> };
