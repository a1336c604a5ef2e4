/*
 * Builds the amount and credit filters for the loan lists and works out the member's credit code
 * from the session. A list first asks for the code, then passes it to the credit filter as its
 * starting value.
 */
import { creditCodeOf } from '../../../contract/approval-odds.ts';
import { type CreditCode, creditCodes, usualCredit } from '../../../contract/products.ts';
import { scoreRanges } from '../../shared/cards/credit-levels';
import type { ChoiceFilter, Filter } from '../../shared/listing/filters';
import { getSignOn, getVelmoraUserDetails, hasSession } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';

/** Filters that several lists of loans share. */

const codes = Object.keys(creditCodes) as CreditCode[];

/** The filter for credit starts at the member's own level, if the credit bureau has told us. */
export function ownCredit(): CreditCode {
  const member = getVelmoraUserDetails();
  // The `||` is evaluated before the `?`, so either sign is enough to use `vs`, with 0 standing in
  // for a missing one.
  return member?.full || getSignOn()?.report_from ? creditCodeOf(member?.vs ?? 0) : usualCredit;
}

export function credit(own: CreditCode): ChoiceFilter {
  // Without a `vs`, or with 0, even the selected level shows its scores instead of 'as yours'.
  const is_known = Boolean(getVelmoraUserDetails()?.vs);
  return {
    id: 'crd',
    title: 'Your Credit',
    kind: 'one',
    value: own,
    front: true,
    ...(!hasSession() && !isNativeApp() && { link: { text: 'get my free credit score', address: '/join/email' } }),
    choices: codes.map((value) => {
      // Ranges are matched by name. A range from 700 to 749 reads '700 – 749', and one that starts
      // at 750 reads 'above 749'.
      const range = scoreRanges.find(({ name }) => name === creditCodes[value]);
      if (!range) return { value, text: 'No Credit/Limited History', short: 'No Credit History' };
      const short = `${range.name} Credit`;
      const score = range.low > 749 ? 'above 749' : `${range.low} – ${range.high}`;
      return { value, short, text: `${short}, ${is_known && value === own ? 'as yours' : score}` };
    }),
  };
}

/**
 * Filter values are text, so 10000 becomes '10000', while the limits stay numbers.
 */
export const amount = (id: string, title: string, value: number, [min, max]: readonly [number, number]): Filter => ({
  id,
  title,
  kind: 'amount',
  value: String(value),
  min,
  max,
  front: true,
});
