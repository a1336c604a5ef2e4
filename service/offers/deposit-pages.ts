/*
 * Builds the page of one deposit account out of the seeded products. depositPage looks the account
 * up twice: productsById gives the record as the reader sees it, and the seed entry supplies what
 * takeOn needs for the editor's text and its pros and cons. Accounts with the same pdtType then
 * provide the related items and the links to the neighbours, while reviews and questions are
 * fetched for reader.self. Everything is derived on each call and nothing is stored here.
 */
import type { DepositPage, EditorsTake, RelatedItem } from '../../contract/cards.ts';
import type { Link } from '../../contract/profiles.ts';
import { centsOf, shortDollars } from '../core/cents.ts';
import { personOf } from '../public/education.ts';
import { findInstitution, ratingsOf } from '../public/institutions.ts';
import { onlyTexts } from './cards.ts';
import { productsById } from './products.ts';
import type { Reader } from '../public/membership.ts';
import { questionsPage } from '../public/questions.ts';
import { reviewsPage } from '../public/reviews.ts';
import { accountExperts } from '../seed/product-experts.ts';
import { type ProductSeed, products } from '../seed/products.ts';

type Offer = ProductSeed['offer'];

const addressOf = ({ id }: Offer): string => `/b/${id}`;

const linkOf = (product?: ProductSeed): Link | undefined =>
  product && { name: product.offer.name, href: addressOf(product.offer) };

const relatedItem = ({ offer, inst_id }: ProductSeed): RelatedItem => ({
  id: String(offer.id),
  name: offer.name,
  issuer: offer.inst_name,
  link: addressOf(offer),
  rating: ratingsOf(inst_id).rating,
  affiliate: offer.sponsored,
});

function takeOn({ offer, rewards, students, branches }: ProductSeed): EditorsTake {
  const { name, inst_name, monthly_fee, min_balance_to_avoid_monthly_fee: free_from, min_to_open, foreign_fee } = offer;
  // The fourth field of a tier is its rate. The leading 0 covers an account without tiers, where
  // Math.max would otherwise give -Infinity; a best of 0 then selects the sentence about no
  // interest.
  const best = Math.max(0, ...offer.rateInfos.map((tier) => Number(tier.split('|')[3])));
  // A free_from of null means that no balance waives the fee. The same distinction picks between
  // the two cons about the fee further down.
  const costs = monthly_fee
    ? `The ${name} costs ${shortDollars(centsOf(monthly_fee))} a month${free_from === null ? '' : `, unless you keep $${free_from.toLocaleString('en-US')} in it`}.`
    : `The ${name} has no monthly fee.`;
  const brings = best
    ? `It pays up to ${best.toFixed(2)}%. Look at that rate again from time to time: ${inst_name} can change it${offer.term ? ' for new CDs' : ' at any time'}.`
    : 'It pays no interest, so keep here only what you need for the month.';
  // The rate earns a pro from 3% and a con when it is above 0 but below 1, so 1.5% gets neither.
  // At 0 there is no con either, because the text already says that the account pays nothing.
  return {
    author: personOf('Samuel Okonjo'),
    fact_checker: personOf('Wesley Okonjo'),
    text: `<p>${costs}</p><p>${brings}</p>`,
    procons: {
      pros: onlyTexts([
        !monthly_fee && 'No monthly fee',
        best >= 3 && 'One of the better rates',
        !min_to_open && 'No opening deposit',
        foreign_fee === 0 && 'No fees abroad',
        rewards === true && 'Pays some of your purchases back',
        students === true && 'Made for students',
      ]),
      cons: onlyTexts([
        monthly_fee > 0 && free_from === null && 'The monthly fee can’t be avoided',
        monthly_fee > 0 && free_from !== null && 'A fee when the balance is low',
        best > 0 && best < 1 && 'Hardly any interest',
        !branches.includes('traditional') && 'No branches',
        offer.term !== null && 'Taking the money out early costs interest',
      ]),
    },
  };
}

export function depositPage(pid: string, reader: Reader): DepositPage | undefined {
  const [record] = productsById([Number(pid)], { reader });
  // Ids are compared as text here. Number('012') is 12, but no id prints as '012', so such a pid
  // ends in undefined instead of a second address for the same account.
  const product = products.find(({ offer }) => String(offer.id) === pid);
  if (!record || !product) return undefined;
  const { inst_id, offer } = product;
  // The previous, the next and the other products are of the same kind.
  const peers = products.filter((other) => other.offer.pdtType === offer.pdtType);
  // Neighbours follow the order of the seed, whereas related items follow each product's own
  // place. The sort below works on a filtered copy, so it can't shift this index. At either end
  // the neighbour is undefined, and linkOf passes that on.
  const place = peers.indexOf(product);
  const bank = findInstitution(inst_id);
  return {
    prd: { ...record, pid, inst_uid: String(inst_id) },
    cust_svc_phnum: bank?.phone,
    cust_svc_url: bank?.website,
    discontinued: false,
    editor: takeOn(product),
    related: peers
      .filter((other) => other !== product)
      .sort((a, b) => a.place - b.place)
      .slice(0, 5)
      .map(relatedItem),
    reviews: reviewsPage(String(inst_id), reader.self),
    qna: questionsPage(`/b/${pid}`, reader.self),
    experts: accountExperts,
    previous: linkOf(peers[place - 1]),
    next: linkOf(peers[place + 1]),
  };
}
