import type {
  OfferRecord,
  ProductList,
  ProductListMore,
  ProductListRequest,
  Provider,
} from '../../contract/products.ts';
import { questions } from '../seed/best-of.ts';
import { cities, placeName } from '../seed/cities.ts';
import { loanExperts } from '../seed/product-experts.ts';

const providerOf = ({ inst_name: name, inst_slug: slug, rating, reviews, distanceText, distanceUrl }: OfferRecord) => ({
  name,
  slug,
  rating,
  reviews,
  ...(distanceText && { distanceText, distanceUrl }),
});

/** The institutions behind these offers, each once and in the same order. */
function providers(offers: readonly OfferRecord[]): Provider[] {
  const slugs = offers.map(({ inst_slug }) => inst_slug);
  return offers.filter(({ inst_slug }, i) => slugs.indexOf(inst_slug) === i).map(providerOf);
}

/** The distance in miles. "in town" counts as 0. */
const miles = ({ distanceText = '' }: Provider): number => Number.parseFloat(distanceText) || 0;

/** The best offer of each lender that many members have rated, those with most ratings first. */
function popular(offers: ProductList['people']): ProductList['people'] {
  const names = offers.map(({ inst_slug }) => inst_slug);
  return offers
    .filter(({ inst_slug }, i) => names.indexOf(inst_slug) === i)
    .toSorted((a, b) => b.reviews - a.reviews)
    .slice(0, 3);
}

const byCity = cities.slice(0, 5).map(placeName);

/**
 * What is shown below a list. It depends only on the subject, the place and the requested loan, not on the other
 * filters.
 */
export function listMore(
  { page, at, dca, crd, amt, income, loc }: ProductListRequest,
  list: (request: ProductListRequest) => ProductList,
): ProductListMore {
  const subject = { page, at, dca, crd, amt, income };
  /** The products on all pages of a list. */
  const all = (request: ProductListRequest): ProductList['people'] => {
    const { people, totalPages } = list(request);
    const others = Array.from({ length: Math.max(0, totalPages - 1) }, (_, i) => list({ ...request, p: i + 2 }).people);
    return [people, ...others].flat();
  };
  const offers = all(subject);
  const is_personal = page === 'personal-loans';
  const is_account = page === 'savings' || page === 'checking';
  return {
    featured: providers(offers.filter(({ sponsored }) => sponsored === 'Y')),
    nearby: is_personal && loc ? providers(all({ ...subject, loc })).sort((a, b) => miles(a) - miles(b)) : [],
    questions: questions[is_account ? 'accounts' : 'loans'],
    experts: is_personal ? loanExperts : [],
    ...(is_personal && {
      popular: popular(offers),
      crosslinks: {
        links: byCity.map((place) => ({ href: `/personal-loans?loc=${encodeURIComponent(place)}`, label: place })),
      },
    }),
  };
}
