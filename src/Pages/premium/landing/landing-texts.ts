import { priceText } from '../../../shared/plans/plan-prices';
import { introText, type Price, startTrialText, trialText } from '../../../shared/plans/price-texts';

/** The text of the first button: what it starts, and the price. */
export function topButtonText(price: Price, is_logged_in: boolean): string {
  const start = is_logged_in ? 'Upgrade' : 'Sign Up';
  const { freeTrial, introOffer, recurringInterval } = price;
  if (freeTrial) return `${start} now for a free ${trialText(price)} trial`;
  if (priceText(price.effectivePrice) === '$') return start;
  if (introOffer) return `${start} for ${introText(price)}`;
  return `${start} now for ${priceText(price.effectivePrice)}/month${recurringInterval === 'YEAR' ? ' (billed annually)' : ''}`;
}

/** The text of the last button. */
export const trialButtonText = (price: Price, otherwise: string): string =>
  price.freeTrial ? startTrialText(price) : `${otherwise} Now`;
