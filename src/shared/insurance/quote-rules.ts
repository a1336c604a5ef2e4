import { type InsuranceType, insuranceTypes } from '../../../contract/insurance.ts';
import type { QuoteQuery } from './quotes';

export const typeOf = ({ type }: QuoteQuery): InsuranceType =>
  type && Object.hasOwn(insuranceTypes, type) ? (type as InsuranceType) : 'car';

const car_only = ['license', 'sr_22', 'dui', 'accident', 'ho'];
const request_only = ['retun_json', 'initial'];

/** The filters that apply to this type of insurance, for the request and the page's address. */
export const queryOf = (query: QuoteQuery): QuoteQuery =>
  Object.fromEntries(
    Object.entries(query).filter(
      ([key, value]) => value && !request_only.includes(key) && (typeOf(query) === 'car' || !car_only.includes(key)),
    ),
  );

/** Most drivers have a clean record, so these are the defaults. */
const clean = { accident: undefined, dui: '0', sr_22: '0', license: 'active' };

/**
 * Resets the filters. "all" also resets the questions about the driver. The type of insurance and the ZIP code always
 * stay.
 */
export const resetFilters = (query: QuoteQuery, type?: 'all'): QuoteQuery =>
  queryOf({
    ...query,
    ...clean,
    ...(type === 'all' && { currently_insured: undefined, ho: undefined, score: undefined, age: undefined }),
  });

/** Whether a filter behind "More" has an unusual answer. */
export const hasMore = ({ accident, dui, sr_22 }: QuoteQuery): boolean =>
  accident === '1' || accident === '0' || dui === '1' || sr_22 === '1';

export const IsValidZip = (zip: string): boolean => /^(?!000)\d{5}$/.test(zip);
