/*
 * Puts together the page of a single card from its seed and the records made from it. cardPage
 * finds the seed by its id, others sorts the remaining cards by similarity, and consecutive slices
 * of that one list fill the comparison and the related cards. takeOn writes the editors' text from
 * the figures of the card. The place of the seed in cardSeeds also decides its neighbours, so the
 * order of that array matters.
 */
import type { CardNeed, CardPage, CardRecord, EditorsTake, RelatedItem } from '../../contract/cards.ts';
import { shiftDays } from '../../contract/days.ts';
import type { Link } from '../../contract/profiles.ts';
import { cardRecord, categoriesOf, isSpecial, needNames } from './cards.ts';
import { beganOn, dayFromNow, showDay } from '../core/clock.ts';
import { personOf } from '../public/education.ts';
import type { Reader } from '../public/membership.ts';
import { questionsPage } from '../public/questions.ts';
import { reviewsPage } from '../public/reviews.ts';
import { type CardSeed, cardSeeds, issuerService } from '../seed/cards.ts';
import { cardExperts } from '../seed/product-experts.ts';

const linkOf = (seed?: CardSeed): Link | undefined =>
  seed && { name: seed.name, href: `/d/${cardRecord(seed).details_page}` };

function relatedItem(seed: CardSeed): RelatedItem {
  const { name, issuer, partner } = seed;
  const { rating = 0, details_page } = cardRecord(seed);
  const affiliate = partner === false ? 'N' : 'Y';
  // Just an explicit false makes the affiliate "N"; a card whose partner isn't set counts as "Y".
  return { id: `${seed.id}c`, name, issuer, link: `/d/${details_page}`, rating, affiliate };
}

/** The needs about which our editors wrote a page. */
const bestPages: Partial<Record<CardNeed, string>> = {
  'cash-back': 'cash-back',
  travel: 'travel',
  'balance-transfer': 'balance-transfer',
  'low-rate': 'low-interest',
  'no-annual-fee': 'no-annual-fee',
  student: 'student',
  secured: 'secured',
  business: 'business',
};

/** The other cards, the most similar first. Cards are similar if they are good for the same things. */
function others(seed: CardSeed): CardSeed[] {
  const shared = ({ needs, kind }: CardSeed): number => {
    const both = needs.filter((need) => seed.needs.includes(need));
    // Cards that only some members can get come last.
    const is_apart = isSpecial({ needs }) && !isSpecial({ needs: both });
    // Two shared needs and the same kind give 2.5; a card that is apart falls to -2.5 with the
    // same matches. The half point can't outweigh a shared need, it only orders cards that have
    // equally many.
    return both.length + (kind === seed.kind ? 0.5 : 0) - (is_apart ? 5 : 0);
  };
  return cardSeeds
    .filter((other) => other !== seed && !other.ended)
    .sort((a, b) => shared(b) - shared(a) || b.editors - a.editors);
}

/**
 * Falsy entries vanish, so callers can put a condition with && in front of a text: a 0 or
 * undefined leaves no empty paragraph.
 */
const paragraphs = (texts: (string | false | 0 | undefined)[]): string =>
  texts.map((text) => (text ? `<p>${text}</p>` : '')).join('');

function takeOn(seed: CardSeed, { editors_pros, editors_cons }: CardRecord): EditorsTake {
  const { name, kind, apr, fee, transfers, purchases, deposit, take, earns } = seed;
  // Without transfers both are undefined, and the paragraph about them is left out. A missing or
  // zero fee removes just the words that mention it.
  const [months, transfer_fee] = transfers ?? [];
  return {
    author: personOf('Edith Marlowe'),
    fact_checker: personOf('Wesley Okonjo'),
    text: paragraphs([
      take,
      fee > 0
        ? `It costs $${fee} a ${kind === 'PREPAID' ? 'month' : 'year'}. Add up what it brings you: below that, a card without a fee is the better one.`
        : kind !== 'PREPAID' &&
          `It costs nothing to keep, so the ${name} can end up in a drawer and still make your credit history longer.`,
      months &&
        `If you bring a balance from another card, you have ${months} months without interest${transfer_fee ? `, for a fee of ${transfer_fee}% at the start` : ''}. Divide the balance${transfer_fee ? ' and the fee' : ''} by the months: that is what you should pay each month.`,
      purchases && `New purchases are free of interest for ${purchases} months.`,
      deposit && 'The deposit is yours. It comes back when you close the card, or earlier if the bank says so.',
      earns && apr !== null && 'Rewards only pay off when you pay in full: a month of interest costs more.',
    ]),
    procons: { pros: editors_pros as string[], cons: editors_cons as string[] },
  };
}

/** Old links name a card by its number alone, without the "c". */
export function cardPage(asked: string, reader: Reader): CardPage | undefined {
  // "12" becomes "12c", while "12c" doesn't end in a digit and stays as it is.
  const pid = asked.replace(/\d$/, '$&c');
  const place = cardSeeds.findIndex(({ id }) => `${id}c` === pid);
  // An unknown id has the place -1, which gives an undefined seed.
  const seed = cardSeeds[place];
  if (!seed) return undefined;
  const { issuer, partner, ended, promotion, needs } = seed;
  // Counts from the day that beganOn gives. The offer still shows on the last day itself, since
  // the check below includes today.
  const last_day = promotion && shiftDays(beganOn(), promotion.days);
  const card = { ...cardRecord(seed, reader), pid };
  // Sorted once and then cut: places 0 and 1 go into the comparison, 2 to 4 into people_compared
  // and 5 to 8 into related, so no card is in two of them.
  const like = others(seed);
  const offered = like.find((other) => other.partner !== false);
  const service = issuerService[issuer];
  return {
    card,
    cust_svc_phnum: service?.phone,
    cust_svc_url: service?.url,
    discontinued: ended ?? false,
    ...(partner === false &&
      !ended && {
        no_sponsor: `${issuer} doesn’t pay us for this card. What we say about it is the same either way. <a href="#disclosure">Ad Disclosure</a>`,
        popup: offered && cardRecord(offered, reader),
      }),
    ...(last_day &&
      last_day >= dayFromNow(0) && {
        promotional_offer: {
          title: promotion.title,
          content: `<p>${promotion.text}</p>`,
          expires: showDay(last_day),
        },
      }),
    editor: takeOn(seed, card),
    compare: [...(ended ? [] : [card]), ...like.slice(0, 2).map((other) => cardRecord(other, reader))],
    people_compared: like.slice(2, 5).map(relatedItem),
    related: like.slice(5, 9).map(relatedItem),
    reviews: reviewsPage(pid, reader.self),
    qna: questionsPage(`/d/${pid}`, reader.self),
    experts: cardExperts,
    categories: categoriesOf(needs),
    picks: needs.flatMap((need) => {
      // A need without a page of its own adds nothing; low-rate leads to
      // /best-low-interest-credit-cards.
      const page = bestPages[need];
      return page ? [{ name: `Best for ${needNames[need]}`, href: `/best-${page}-credit-cards` }] : [];
    }),
    // Nobody is led on to a card that has ended.
    previous: linkOf(cardSeeds.findLast((other, at) => at < place && !other.ended)),
    next: linkOf(cardSeeds.find((other, at) => at > place && !other.ended)),
  };
}
