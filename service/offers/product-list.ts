import type { OfferRecord, ProductList, ProductListRequest } from '../../contract/products.ts';
import { cityOf, nearbyBranches } from '../public/directories.ts';
import { findInstitution } from '../public/institutions.ts';
import { mayJoin, mustJoin, type Reader } from '../public/membership.ts';
import type { Listed } from '../seed/offered-by.ts';

const per_page = 10;

export interface ListRequest extends ProductListRequest {
  /** For credit unions that accept only some people. */
  reader?: Reader;
}

export type Rule<Product> = (product: Product) => boolean;

/** What is different for each page of products. */
interface Shelf<Product extends Listed, Offer extends OfferRecord> {
  products: readonly Product[];
  rules: Rule<Product>[];
  /** The value to sort by. The smallest comes first. */
  order: (product: Product) => number;
  recordOf: (product: Product) => Offer;
}

export const listOf = (text: string | undefined): string[] | null => (text ? text.split(',') : null);

/** The offer, with a note if it comes from a credit union that may not accept this reader. */
export const offerFor = <Offer extends OfferRecord>(offer: Offer, inst_id: number, reader?: Reader): Offer => ({
  ...offer,
  must_join: mustJoin(findInstitution(inst_id), reader),
});

/** What all lists have in common: filters by institution and place, sorting, and pages. */
export function listFrom<Product extends Listed, Offer extends OfferRecord>(
  { inst, pr, branch, loc, reader, p }: ListRequest,
  { products, rules, order, recordOf }: Shelf<Product, Offer>,
): ProductList<Offer> {
  const kinds = listOf(pr);
  const where = listOf(branch);
  const ids = [...new Set(products.map(({ inst_id }) => inst_id))];
  const nearby = new Map(loc ? nearbyBranches(ids.join(), loc).map((nearest) => [nearest.id, nearest]) : []);
  const isOpenTo = ({ offer, inst_id }: Product): boolean => {
    const union = offer.inst_type === 'cu' && kinds?.includes('ecu') && findInstitution(inst_id);
    return Boolean(union && mayJoin(union, reader?.eligible));
  };
  const all: Rule<Product>[] = [
    ({ offer }) => !inst || offer.inst_slug === inst,
    // A request for one institution shows all its products, whatever kind of institution it is.
    (product) => Boolean(inst) || !kinds || kinds.includes(product.offer.inst_type) || isOpenTo(product),
    ({ branches }) => !where || branches.some((kind) => where.includes(kind)),
    ({ inst_id, branches }) => !loc || (nearby.has(inst_id) && branches.includes('traditional')),
    ...rules,
  ];
  const results = products
    .filter((product) => all.every((rule) => rule(product)))
    .sort((a, b) => order(a) - order(b) || a.place - b.place || a.offer.id - b.offer.id);

  const totalPages = Math.ceil(results.length / per_page);
  const currentPage = Math.min(Math.max(1, Math.trunc(Number(p)) || 1), Math.max(1, totalPages));
  const from = (currentPage - 1) * per_page;
  const inst_name = products.find(({ offer }) => offer.inst_slug === inst)?.offer.inst_name;
  return {
    people: results.slice(from, from + per_page).map((product) => {
      const branch = nearby.get(product.inst_id);
      return {
        ...offerFor(recordOf(product), product.inst_id, reader),
        ...(branch && { distanceText: branch.distance, distanceUrl: branch.distanceUrl }),
      };
    }),
    total: results.length,
    currentPage,
    totalPages,
    ...(inst_name && { inst_name }),
    ...(loc && !cityOf(loc) && { unknown_place: true }),
  };
}
