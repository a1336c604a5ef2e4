import { debtTypes, moneyTypes } from '../money/queries';

/** Every type of account that a member can choose. */
export const accountTypes: readonly string[] = [...moneyTypes, ...debtTypes];
