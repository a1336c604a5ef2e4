import type { OfferRecord } from '../../contract/products.ts';
import { institutions, slugOf } from './institutions.ts';

/** A product as all lists handle it. */
export interface Listed {
  offer: Pick<OfferRecord, 'id' | 'inst_slug' | 'inst_name' | 'inst_type'>;
  inst_id: number;
  branches: ('online' | 'traditional')[];
  /** The position in a list that is sorted by "featured". */
  place: number;
}

/** Our editors' rating of each institution, out of five. */
export const editors: Record<string, number> = {
  'Bayline Savings': 4.7,
  'Beacon Home Lending': 4.6,
  'Clearwater Credit Union': 4.4,
  'Copperfield Trust': 4,
  'Fenwick Bank': 3.7,
  'Fieldstone Bank': 4.1,
  'Harbor Bank': 4.6,
  'Juniper Bank': 4.8,
  'Lakeside Credit Union': 4.3,
  'Larkspur Online Bank': 4.5,
  'Old Mill Savings Bank': 3.8,
  'Prairie Light Credit Union': 4.5,
  'Sentry Post Credit Union': 4.6,
  'Slate & Gable Home Loans': 3.9,
  'Summit Bank': 4.3,
  'Threshold Mortgage': 4.4,
};

const steps = [0.2, 0, -0.3];
/** The total rating and its parts, which are a little higher or lower than the total. */
function editorsRating(need: string, total: number, term: number | null): string {
  const keys = need === 'prepaid' ? ['cost', 'otherFeatures', 'fees'] : ['interest', 'fees', 'otherFeatures'];
  return [['total', total] as const, ...keys.map((key, i) => [key, Math.min(5, total + (steps[i] ?? 0))] as const)]
    .map(([key, value]) => [need, key, value.toFixed(1), ...(term ? [term] : [])].join('|'))
    .join(', ');
}

interface Own {
  id: number;
  /** What the product is rated for. */
  need: string;
  sponsored?: 'Y' | 'N';
  /** The term of a CD, because each term has its own rating. */
  term?: number | null;
}

type Common = Omit<OfferRecord, 'name' | 'description' | 'disclosure' | 'rating' | 'reviews'>;

/** The fields that an offer takes from its institution. */
export function offeredBy(name: string, own: Own): Omit<Listed, 'offer'> & { offer: Common } {
  const { id, need, sponsored = 'N', term = null } = own;
  const match = institutions.find((institution) => institution.name === name);
  if (!match) throw new Error(`No institution "${name}"`);
  const branches: Listed['branches'] = match.types.includes('online-only') ? ['online'] : ['traditional'];
  if (!match.offline && !branches.includes('online')) branches.push('online');
  const rating = editors[name] ?? 0;
  return {
    offer: {
      id,
      inst_name: name,
      inst_slug: slugOf(match),
      inst_type: match.kind === 'cu' || match.kind === 'mc' ? match.kind : 'bank',
      must_join: match.membership && slugOf(match),
      phone: match.phone,
      webLink: `${match.website}/apply?product=${id}`,
      sponsored,
      qf_ratings: editorsRating(need, rating, term),
    },
    inst_id: match.id,
    branches,
    // Institutions that pay come first. After that, our own rating decides.
    place: (sponsored === 'Y' ? 0 : 100) - rating,
  };
}
