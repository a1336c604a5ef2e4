import type { UpdatePackage } from '../../../contract/native.ts';

/** Ends a subscription. A second call does nothing. */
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
  id?: string;
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

export interface HttpRequest {
  url: string;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** The query of a GET request, or the body of any other. */
  data?: unknown;
  headers?: Record<string, string>;
  /** A name by which the request can be cancelled. */
  id?: string;
}

export interface HttpResponse {
  status: number;
  /** The body as text. */
  data: string;
  headers: Record<string, string>;
}

/** A page of the app as the system's search shows it, with the words that find it. */
export interface SearchItem {
  title: string;
  description: string;
  /** The address of a picture, or empty. */
  image: string;
  keywords: string[];
  uri: string;
}

/** A page of another site, open inside the app. */
export interface BrowserView {
  on(event: string, handle: (event: unknown) => void): Promise<Off>;
  /** Runs a script in the page, and returns the list of its results. */
  run(code: string): Promise<unknown[]>;
  close(): Promise<void>;
}

export interface Photo {
  /** "jpeg", "png" … */
  format: string;
  /** One of these three holds the picture. */
  webPath?: string;
  path?: string;
  dataUrl?: string;
  base64String?: string;
}

/**
 * The phone. Each group of operations is loaded when it is first used, so every call returns a promise. It rejects when
 * the system refuses, and resolves to null when something simply doesn't exist.
 */
export interface Device {
  app: {
    info(): Promise<{ name: string; id: string; version: string }>;
    on(event: 'pause' | 'resume' | 'back', handle: () => void): Promise<Off>;
    /** Reports addresses with which the system opens the app, including the one that started it. */
    onOpen(handle: (address: string) => void): Promise<Off>;
    minimize(): Promise<void>;
  };
  info: {
    get(): Promise<{ platform: string; model: string; version: string }>;
    id(): Promise<string>;
    /** Milliseconds since the phone was started. Unlike the clock, nobody can change this. */
    upTime(): Promise<number>;
  };
  /** The system's secure store, for secrets. */
  keys: {
    get(name: string): Promise<string | null>;
    set(name: string, value: string): Promise<void>;
    remove(name: string): Promise<void>;
  };
  /** Failures have a `code`: see `BiometricError`. */
  biometrics: {
    kind(): Promise<'face' | 'touch' | 'biometric' | 'none'>;
    /** Resolves when the member has passed the prompt. */
    ask(text?: PromptText): Promise<void>;
    /** Whether a secret can be stored behind the prompt itself. The next three work only then. */
    holdsSecret(): Promise<boolean>;
    keepSecret(secret: string, text?: PromptText): Promise<void>;
    secret(text?: PromptText): Promise<string>;
    removeSecret(): Promise<void>;
  };
  /** Plain texts that survive an update of the app. `native/app-storage` can store other values too. */
  storage: {
    get(key: string): Promise<string | null>;
    set(key: string, value: string): Promise<void>;
    remove(key: string): Promise<void>;
    clear(): Promise<void>;
  };
  push: {
    permission(): Promise<'prompt' | 'granted' | 'denied'>;
    ask(): Promise<'granted' | 'denied'>;
    /** Asks the push service for a token, which `onToken` receives. */
    register(): Promise<void>;
    onToken(handle: (token: string) => void): Promise<Off>;
    onFailure(handle: (error: unknown) => void): Promise<Off>;
    /** Reports notifications that arrive while the app is open. */
    onReceived(handle: (notification: Notification) => void): Promise<Off>;
    /** Reports tapped notifications, including the one that started the app. */
    onTapped(handle: (notification: Notification) => void): Promise<Off>;
    badge(count: number): Promise<void>;
    /** Removes the notifications that the phone still shows. */
    clear(): Promise<void>;
  };
  /** The phone's own HTTP client. It has its own cookies, and isn't limited by the page's origin. */
  http: {
    send(request: HttpRequest): Promise<HttpResponse>;
    upload(request: HttpRequest & { path: string; name?: string }): Promise<HttpResponse>;
    /** Returns the path of the file. */
    download(request: HttpRequest & { path: string }): Promise<string>;
    cookies(address: string): Promise<Record<string, string>>;
    cancel(id: string): Promise<void>;
  };
  browser: {
    /** Opens the address in whatever app the system uses for it. Rejects with a message for the member. */
    open(address: string): Promise<void>;
    view(address: string, options?: Record<string, unknown>): Promise<BrowserView>;
  };
  share: {
    possible(): Promise<boolean>;
    /** `files` are addresses of files on the phone. */
    open(content: {
      title?: string;
      text?: string;
      url?: string;
      files?: string[];
      dialogTitle?: string;
    }): Promise<void>;
  };
  files: {
    /** Returns the data, or a text in Base64. */
    read(address: string): Promise<string | Blob>;
    save(name: string, base64: string, type: string): Promise<{ path: string; uri: string }>;
    view(file: { path: string; uri: string }, type: string): Promise<void>;
  };
  photos: {
    /** Resolves to null if the member chooses no photo. */
    pick(source: 'camera' | 'library'): Promise<Photo | null>;
    /** Resolves with a photo that was taken after Android had ended the app. Without one, it never resolves. */
    lost(): Promise<Photo>;
  };
  clipboard: {
    write(text: string): Promise<void>;
  };
  /** The system's own search, which covers everything on the phone. */
  search: {
    /** Replaces everything that the search knew about the app. */
    index(items: SearchItem[]): Promise<void>;
    /** Reports opened results by their `uri`, including the one that started the app. */
    onOpen(handle: (uri: string) => void): Promise<Off>;
  };
  bars: {
    color(hex: string): Promise<void>;
    /** The color behind the texts of the status bar; "auto" follows the system. */
    style(background: 'light' | 'dark' | 'auto'): Promise<void>;
    overlay(on: boolean): Promise<void>;
  };
  /** The system's own splash screen, which appears before anything of ours. */
  splash: {
    hide(): Promise<void>;
  };
  keyboard: {
    on(
      event: 'keyboardWillShow' | 'keyboardWillHide',
      handle: (event: { keyboardHeight?: number }) => void,
    ): Promise<Off>;
    /** Adds "Done" above the keys of an iPhone, whose number keys can't be closed otherwise. */
    showDone(): Promise<void>;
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
    /** The running bundle, with null for the one that came with the app, and those that failed to start. */
    state(): Promise<{ label: string | null; failed: string[] }>;
    /** Reports the progress from 0 to 1. Rejects if the download doesn't match its checksum. */
    download(update: UpdatePackage, tell: (done: number) => void): Promise<void>;
    /** The bundle runs from the next start on. */
    install(update: Pick<UpdatePackage, 'label'>): Promise<void>;
    restart(): Promise<void>;
    /**
     * Confirms that the running bundle works. Without this, the phone goes back to the one that came with the app. Then
     * `failed` is the one that didn't start. Null stands for the one that came with the app.
     */
    ready(): Promise<{ label: string | null; failed: string | null }>;
    /** Deletes all bundles but these, the one that the next start takes, and the one that came with the app. */
    keep(labels: string[]): Promise<void>;
  };
  referrer: {
    /** Where the app was installed from, in the form of a query. */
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

/** How to load each group of operations. */
export type DeviceLoaders = { [Group in keyof Device]: () => Promise<Device[Group]> };
