import type { CardRecord } from '../../../contract/cards.ts';
import { LocalStorage } from '../core/stored';

/** Adds to a card's links which page of the app offered it. `more` is added to the link to apply. */
export function ParseCard(card: CardRecord, source: string, more: CardRecord['_applyUTM'] = {}): CardRecord {
  const utm = (utm_action: string) => ({
    group_id: LocalStorage.get('logout_group_id'),
    utm_action,
    utm_campaign: 'basic',
    utm_medium: 'app',
    utm_source: source,
    utm_term: card.id,
    utm_type: LocalStorage.get('logout_id_type'),
  });
  return { ...card, _applyUTM: { ...more, vlm: 1, ...utm('apply-now') }, _detailsUTM: utm('learn-more') };
}
