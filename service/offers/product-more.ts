import type {
  OfferRecord,
  ProductList,
  ProductListMore,
  ProductListRequest,
  Provider,
} from '../../contract/products.ts';
import { questions } from '../seed/best-of.ts';
import { cities, placeName } from '../seed/cities.ts';
import { directoryExperts } from '../seed/directory-experts.ts';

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

/** What is shown below a list. It depends only on the subject and the place, not on the other filters. */
export function listMore(
  { page, at, dca, crd, loc }: ProductListRequest,
  list: (request: ProductListRequest) => ProductList,
): ProductListMore {
  const subject = { page, at, dca, crd };
  const is_personal = page === 'personal-loans';
  const is_account = page === 'savings' || page === 'checking';
  return {
    featured: providers(list(subject).people.filter(({ sponsored }) => sponsored === 'Y')),
    nearby: is_personal && loc ? providers(list({ ...subject, loc }).people).sort((a, b) => miles(a) - miles(b)) : [],
    questions: questions[is_account ? 'accounts' : 'loans'],
    experts: is_personal ? directoryExperts.banks : [],
    ...(is_personal && {
      popular: popular(list(subject).people),
      crosslinks: {
        links: byCity.map((place) => ({ href: `/personal-loans?loc=${encodeURIComponent(place)}`, label: place })),
      },
    }),
  };
}
