import { debtTypes, moneyTypes } from '../money/queries';

/** Every kind of account that a member can name. */
export const accountTypes: readonly string[] = [...moneyTypes, ...debtTypes];
