/** What the app asks of outside services, whoever stands behind them. */

// ---- captcha

export interface CaptchaSignals {
  solved: (token: string) => void;
  expired: () => void;
}

/** Draws the question into the place. What it gives removes it. */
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
  /** "setup" keeps a card for later and charges nothing. */
  kind: 'payment' | 'setup';
  /** In cents. */
  amount: number;
  /** The first one is offered first. */
  order?: PaymentKind[];
  /** Asks for the billing address too, beginning with this one. */
  address?: BillingAddress;
}

export interface CardError {
  /** "validation_error": something in the form is missing or wrong. */
  type: string;
  message: string;
}
export type CardResult = { id: string; error?: undefined } | { error: CardError };

/** The form where a card is typed. Neither the number nor the check digits ever reach the app. */
export interface Cards {
  /** Drawing the form orders nothing. */
  mount(options: CardOptions): void;
  update(options: Partial<CardOptions>): void;
  /** The id under which the processor knows what was typed. Whose it is can be given, where the form doesn't ask for it. */
  createMethod(holder?: BillingAddress): Promise<CardResult>;
  confirmSetup(secret: string, holder?: BillingAddress): Promise<CardResult>;
  /** Also without a form, for a card that is kept. */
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
  centre: Place;
  zoom: number;
  /** What the member can change; all of it is off unless asked for. */
  controls?: { zoom?: boolean; street_view?: boolean; map_type?: boolean };
}

export interface MapMarker {
  at: Place;
  title: string;
  /** Address of a picture. */
  icon?: string;
  /** Drawn when the marker is tapped. One info window is open at a time. */
  info?: () => HTMLElement;
}

export interface MapView {
  setCentre(place: Place): void;
  /** After its element has another size. */
  resize(): void;
  addMarker(marker: MapMarker): void;
  clearMarkers(): void;
}

export interface Maps {
  show(element: HTMLElement, options: MapOptions): MapView;
}
