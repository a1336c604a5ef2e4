import { type InsuranceType, insuranceTypes } from '../../../contract/insurance.ts';
import type { QuoteQuery } from './quotes';

export const typeOf = ({ type }: QuoteQuery): InsuranceType =>
  type && Object.hasOwn(insuranceTypes, type) ? (type as InsuranceType) : 'car';

const car_only = ['license', 'sr_22', 'dui', 'accident', 'ho'];
const asked = ['retun_json', 'initial'];

/** What counts for this insurance: it is what the service is asked with, and what stands in the address. */
export const queryOf = (query: QuoteQuery): QuoteQuery =>
  Object.fromEntries(
    Object.entries(query).filter(
      ([key, value]) => value && !asked.includes(key) && (typeOf(query) === 'car' || !car_only.includes(key)),
    ),
  );

/** A record without a stain is what most have. */
const clean = { accident: undefined, dui: '0', sr_22: '0', license: 'active' };

/** "all" forgets who the driver is, too; what is insured, and where, stays. */
export const resetFilters = (query: QuoteQuery, type?: 'all'): QuoteQuery =>
  queryOf({
    ...query,
    ...clean,
    ...(type === 'all' && { currently_insured: undefined, ho: undefined, score: undefined, age: undefined }),
  });

/** One of the filters behind "More" has an answer that isn't the usual one. */
export const hasMore = ({ accident, dui, sr_22 }: QuoteQuery): boolean =>
  accident === '1' || accident === '0' || dui === '1' || sr_22 === '1';

export const IsValidZip = (zip: string): boolean => /^(?!000)\d{5}$/.test(zip);
