import { type Institution, slugOf } from '../seed/institutions.ts';
import { departments } from '../seed/profiles.ts';

/**
 * The lists of products with only those of this company, which the path names before any query. Lists of cards don't
 * distinguish companies.
 */
export const departmentsOf = (institution: Institution): Partial<Record<string, string>> =>
  Object.fromEntries(
    Object.entries(departments).map(([name, list = '']) => [
      name,
      list === '/credit-cards' ? list : list.replace(/(?=\?|$)/, `/${slugOf(institution)}`),
    ]),
  );
