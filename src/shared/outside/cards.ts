import { settings } from '../core/settings';
import { localForms } from './local-forms';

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
  /** The id under which the processor knows what was typed. */
  createMethod(): Promise<CardResult>;
  confirmSetup(secret: string): Promise<CardResult>;
  /** Also without a form, for a card that is kept. */
  confirmCardPayment(secret: string): Promise<CardResult>;
  destroy(): void;
}

export interface CardSignals {
  ready?: () => void;
  failed?: (message: string) => void;
}

/** Rejects when the processor's client can't be loaded. */
export async function openCards(place: HTMLElement, signals: CardSignals = {}): Promise<Cards> {
  if (settings.outside.cards) return (await import('./clients/cards')).showCards(place, signals);
  if (localForms) return localForms.cards(place, signals);
  throw new Error("Cards can't be used at the moment.");
}
