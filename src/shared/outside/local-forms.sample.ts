/*
 * Loads each local form through a dynamic import inside its own function, so a form's code is
 * fetched only once something asks for that form.
 */
import type { LocalForms } from './local/forms';

export const localForms: LocalForms | null = {
  captcha: async () => (await import('./local/captcha')).captcha,
  cards: async (place, signals) => (await import('./local/cards')).showCards(place, signals),
  geocode: async (address) => (await import('./local/places')).geocode(address),
  maps: async () => (await import('./local/map')).maps,
  // Uses the same panel as on a phone.
  identity: async (inquiryId) => (await import('../../native/modules/persona')).launch(inquiryId, true),
  reports: async () => (await import('./local/reports')).reporter,
};
