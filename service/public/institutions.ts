import type { InstitutionRecord, NamedLink } from '../../contract/institutions.ts';
import { ratingSummary } from './reviews.ts';
import { placeName } from '../seed/cities.ts';
import { type Institution, institutions, slugOf, specialityNames } from '../seed/institutions.ts';

export { slugOf };

export const findInstitution = (id: number): Institution | undefined =>
  institutions.find((institution) => institution.id === id);

/** The average rating and the number of ratings, as directories, profiles and reviews show them. */
export function ratingsOf(id: number): { rating: number; reviews: number } {
  const { overall: rating, total: reviews } = ratingSummary(String(id));
  return { rating, reviews };
}

export const addressOf = ({ street, city, zip }: Institution): string => `${street}, ${placeName(city)} ${zip}`;

export const specialitiesOf = ({ directory, specialities }: Institution): NamedLink[] =>
  specialities.map((key) => ({ name: specialityNames[directory][key] ?? key }));

/** An institution in the form that directories list. */
export function recordOf(institution: Institution): InstitutionRecord {
  const { id, name, title, kind: type, pdt_type, city, phone, website, description, award, credentials } = institution;
  return {
    id,
    name,
    title,
    type,
    pdt_type,
    address: addressOf(institution),
    lat: institution.lat,
    lng: institution.lng,
    phone,
    website,
    description,
    award,
    credentials,
    specialities: specialitiesOf(institution),
    products: institution.products.map((product) => ({ name: product })),
    branches: institution.branches,
    ...ratingsOf(id),
    answers: institution.answers,
    inst_slug: slugOf(institution),
    city: city.name,
    state: city.state,
  };
}
