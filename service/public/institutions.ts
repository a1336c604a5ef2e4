import type { InstitutionRecord, NamedLink } from '../../contract/institutions.ts';
import { ratingSummary } from './reviews.ts';
import { placeName } from '../seed/cities.ts';
import { type Institution, institutions, slugOf, specialityNames } from '../seed/institutions.ts';

export { slugOf };

export const findInstitution = (id: number): Institution | undefined => institutions.find((one) => one.id === id);

/** The average rating and the number of ratings, as directories, profiles and reviews show them. */
export const ratingsOf = ({ id }: Institution): { overall: number; total: number } => ratingSummary(String(id));

export const addressOf = ({ street, city, zip }: Institution): string => `${street}, ${placeName(city)} ${zip}`;

export const specialitiesOf = ({ directory, specialities }: Institution): NamedLink[] =>
  specialities.map((key) => ({ name: specialityNames[directory][key] ?? key }));

/** An institution in the form that directories list. */
export function recordOf(one: Institution): InstitutionRecord {
  const { id, name, title, kind: type, pdt_type, city, phone, website, description, award, credentials } = one;
  const { overall: rating, total: reviews } = ratingsOf(one);
  return {
    id,
    name,
    title,
    type,
    pdt_type,
    address: addressOf(one),
    lat: one.lat,
    lng: one.lng,
    phone,
    website,
    description,
    award,
    credentials,
    specialities: specialitiesOf(one),
    products: one.products.map((product) => ({ name: product })),
    branches: one.branches,
    rating,
    reviews,
    answers: one.answers,
    inst_slug: slugOf(one),
    city: city.name,
    state: city.state,
  };
}
