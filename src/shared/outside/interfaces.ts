/** What the app needs from outside services, whichever company provides them. */

// ---- captcha

export interface CaptchaSignals {
  solved: (token: string) => void;
  expired: () => void;
}

/** Shows the captcha in an element. Returns a function that removes it. */
export type CaptchaForm = (place: HTMLElement, signals: CaptchaSignals) => Promise<() => void>;

// ---- cards

export type PaymentKind = 'card' | 'google_pay';

export interface BillingAddress {
  name?: string;
  line1?: string;
  line2?: string;
  city?: string;
  state?: string;
  postal_code?: string;
}

export interface CardOptions {
  /** "setup" saves a card for later, without charging it. */
  kind: 'payment' | 'setup';
  /** In cents. */
  amount: number;
  /** The payment methods, in the order in which they are offered. */
  order?: PaymentKind[];
  /** If given, the form also asks for the billing address, and is filled in with this one. */
  address?: BillingAddress;
}

export interface CardError {
  /** "validation_error" means that the form is incomplete or contains an error. */
  type: string;
  message: string;
}
export type CardResult = { id: string; error?: undefined } | { error: CardError };

/** The form where members enter a card. Its number and security code never reach the app. */
export interface Cards {
  /** Shows the form. This doesn't start a payment yet. */
  mount(options: CardOptions): void;
  /** Keeps what was typed, unless `kind` changes. Without an `address`, the form stops asking for it. */
  update(options: Partial<CardOptions>): void;
  /** Returns the processor's id for the card. `holder` gives the billing address if the form doesn't ask for it. */
  createMethod(holder?: BillingAddress): Promise<CardResult>;
  confirmSetup(secret: string, holder?: BillingAddress): Promise<CardResult>;
  /** Also works without the form, for a saved card. */
  confirmCardPayment(secret: string): Promise<CardResult>;
  destroy(): void;
}

export interface CardSignals {
  ready?: () => void;
  failed?: (message: string) => void;
}

// ---- maps

export interface Place {
  lat: number;
  lng: number;
}

export interface MapOptions {
  center: Place;
  zoom: number;
  /** The controls that members can use. By default, all are off. */
  controls?: { zoom?: boolean; street_view?: boolean; map_type?: boolean };
}

export interface MapMarker {
  at: Place;
  title: string;
  /** The address of a picture. */
  icon?: string;
  /** Creates the info window when the marker is tapped. Only one is open at a time. */
  info?: () => HTMLElement;
}

export interface MapView {
  setCenter(place: Place): void;
  /** Call this after the map's element has changed its size. */
  resize(): void;
  addMarker(marker: MapMarker): void;
  clearMarkers(): void;
}

export interface Maps {
  show(element: HTMLElement, options: MapOptions): MapView;
}
