import { settings } from '../core/settings';
import type { Cards, CardSignals } from './interfaces';
import { localForms } from './local-forms';

/** Shows the form for card payments. Rejects if the payment processor's code can't be loaded. */
export async function openCards(place: HTMLElement, signals: CardSignals = {}): Promise<Cards> {
  if (settings.outside.cards) return (await import('./clients/cards')).showCards(place, signals);
  if (localForms) return localForms.cards(place, signals);
  throw new Error("Cards can't be used at the moment.");
}
