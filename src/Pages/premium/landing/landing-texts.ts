import { centsOf, priceText } from '../../../shared/plans/plan-prices';
import { isMonth, type Price } from '../../../shared/plans/price-texts';

const shown = (price: Price): string => priceText(centsOf(price.effectivePrice));

/** The text of the first button: what it starts, and the price. */
export function topButtonText(price: Price, is_logged_in: boolean): string {
  const start = is_logged_in ? 'Upgrade' : 'Sign Up';
  const { freeTrial, introOffer, introPrice, introDuration = 1, recurringInterval } = price;
  if (freeTrial) return `${start} now for a free ${isMonth(price) ? 'one-month' : '7-day'} trial`;
  if (shown(price) === '$') return start;
  if (introOffer)
    return `${start} for ${priceText(centsOf(introPrice))} for the first ${introDuration === 1 ? 'month' : `${introDuration} months`}`;
  return `${start} now for ${shown(price)}/month${recurringInterval === 'YEAR' ? ' (billed annually)' : ''}`;
}

/** The text of the last button. */
export const trialButtonText = (price: Price, otherwise: string): string =>
  price.freeTrial ? `Start Your Free ${isMonth(price) ? '1 Month' : '7-Day'} Trial` : `${otherwise} Now`;
