import { counted } from '../util/numbers';
import { priceText, type ShownPrice } from './plan-prices';

/** While the prices load, or if one is unknown, the texts leave out the amounts. */
export type Price = Partial<ShownPrice>;

/** A line of text. The list price is struck out, between `text` and `after`. */
export interface PriceText {
  text: string;
  list?: string;
  after?: string;
}

/** The introductory price, such as "$0.99 for the first month". */
export const introText = ({ introPrice, introDuration = 1 }: Price): string =>
  `${priceText(introPrice)} for the first ${introDuration === 1 ? 'month' : `${introDuration} months`}`;

/**
 * A trial lasts a week or a month. A month may be only four weeks. If the length is unknown, we promise only a week.
 */
export const isMonth = ({ freeTrialDurationInDays = 0 }: Price): boolean => freeTrialDurationInDays >= 28;
export const trialText = (price: Price): string => (isMonth(price) ? 'one-month' : '7-day');
export const buyText = (price: Price): string =>
  price.freeTrial ? `Start Free ${isMonth(price) ? '1 Month' : '7-Day'} Trial` : 'Upgrade Now';
export const startTrialText = (price: Price): string => `Start Your Free ${isMonth(price) ? '1 Month' : '7-Day'} Trial`;

/** The price next to a plan's name, where members choose a plan. */
export function choiceText(price: Price, annual: boolean): string {
  const { introOffer, introPrice, introDuration = 1, effectivePrice } = price;
  if (introOffer)
    return `${priceText(introPrice)}/month for the first ${counted(introDuration, 'month')}, ${priceText(effectivePrice)}/month after that`;
  if (priceText(effectivePrice) === '$') return '';
  return `${priceText(effectivePrice)}/month${annual ? ', paid annually' : ''}`;
}

export function saveText({ save, monthlySave, introOfferDiscounted }: Price, annual: boolean): string {
  if (!annual) return '';
  if (!save && monthlySave) return `SAVE ${monthlySave}%`;
  return introOfferDiscounted && save ? `${save}% OFF` : '';
}

/** The line below the choice. It says what happens when the member buys the plan. */
export function upgradeLine(price: Price, annual: boolean): PriceText {
  const amount = priceText(price.effectivePrice);
  const billed = annual ? ', billed annually' : '';
  if (price.freeTrial) {
    const then = amount === '$' ? '' : ` ${amount}/month after that${billed}.`;
    return { text: `Upgrade now for a free ${trialText(price)} trial.${then} Cancel anytime.` };
  }
  if (price.introOffer)
    return {
      text: `Upgrade for ${introText(price)}. ${amount}/month after that. Cancel anytime.`,
    };
  if (price.introOfferDiscounted)
    return {
      text: 'Upgrade for',
      list: priceText(price.listPrice),
      after: `${amount}/month${billed}. Cancel anytime.`,
    };
  return { text: `Upgrade now${amount === '$' ? '' : ` for only ${amount}/month`}${billed}. Cancel anytime.` };
}

/** For members who already have Premium: how much more they would pay. */
export function differenceLine(plus: Price, more: string): PriceText {
  if (plus.freeTrial) return { text: `Upgrade now for a free ${trialText(plus)} trial.` };
  if (!more) return { text: 'Upgrade now.' };
  return { text: `Upgrade now for only ${more}/month more relative to your current plan.` };
}

/** The price on cards and widgets that offer Premium. */
export function offerLine(price: Price, annual: boolean): PriceText {
  const { freeTrial, introOffer, introOfferDiscounted, save, monthlySave } = price;
  const amount = `${priceText(price.effectivePrice)}/month`;
  if (freeTrial) return { text: `Upgrade now for a free ${trialText(price)} trial.` };
  if (introOffer) return { text: `Upgrade for ${introText(price)}` };
  if (introOfferDiscounted) {
    const after = `${amount}${annual ? ', billed annually' : ''}${save ? ` (${save}% OFF)` : ''}`;
    return { text: 'Upgrade for', list: priceText(price.listPrice), after };
  }
  if (priceText(price.effectivePrice) === '$') return { text: 'Upgrade now' };
  if (save || !annual || !monthlySave)
    return { text: `Upgrade for ${amount}${annual && save ? ` (${save}% off)` : ''}` };
  return { text: `Upgrade for ${amount}, billed annually (SAVE ${monthlySave}%)` };
}
