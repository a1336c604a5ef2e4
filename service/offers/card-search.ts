/*
 * Turns card seeds into the rows of a card search. Each row starts as the record from cardRecord,
 * and searchCard adds fields derived from the seed's needs and reward texts. The reader is only
 * passed on to cardRecord.
 */
import type { SearchCard } from '../../contract/card-search.ts';
import { cardRecord } from './cards.ts';
import type { Reader } from '../public/membership.ts';
import { cardSeeds, type CardSeed } from '../seed/cards.ts';
import { issuerCodes, networks, searchFacts } from '../seed/card-search.ts';

/**
 * Unmet conditions give false and are dropped, so a card that matches none gets an empty text.
 */
const listed = (texts: (string | false | undefined)[]): string => texts.filter(Boolean).join(', ');

function classification({ needs }: CardSeed): string {
  // Business is checked first, so it wins for a card with both needs.
  if (needs.includes('business')) return 'Business';
  return needs.includes('student') ? 'Student' : 'Personal';
}

function searchCard(seed: CardSeed, reader: Reader): SearchCard {
  const { id, issuer, needs, earns = '', rewards = [] } = seed;
  const miles = /mile/.test(earns);
  const points = /point/.test(earns);
  // The order matters: facts from searchFacts come last and replace derived values of the same
  // name.
  return {
    ...cardRecord(seed, reader),
    FAKE_CARD_CLASSIFICATION: classification(seed),
    NETWORK: networks[issuer] ?? 'VISA',
    ISSUER_CODE: issuerCodes[issuer] ?? -1,
    REWARD_REDEMPTION: listed([
      /%/.test(earns) && 'Cash',
      miles && 'Airline',
      points && 'Points',
      needs.includes('travel') && 'Travel',
    ]),
    REWARDS_EXTRA_ON: listed([/\bgas\b/i.test(rewards.join()) && 'Gas', needs.includes('dining') && 'Dining']),
    EMV_CHIP: needs.includes('travel') ? 'Yes, PIN and signature' : 'Yes, signature',
    ...searchFacts[id],
  };
}

/** The cards that people can still get. Prepaid cards have a list of their own, because they lend nothing. */
export const searchCards = (reader: Reader): SearchCard[] =>
  cardSeeds.filter(({ kind, ended }) => kind !== 'PREPAID' && !ended).map((seed) => searchCard(seed, reader));
