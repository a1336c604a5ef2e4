import type { Amount, Interval } from '../../../../contract/plans.ts';
import type { PaidPlan, PlanKey } from '../../../shared/plans/plan-names';
import { centsOf, priceText, savingPercent, type ShownPrice } from '../../../shared/plans/plan-prices';

export type Price = Partial<ShownPrice>;

/** Who chooses. */
export interface Chooser {
  plan: PlanKey;
  /** Of what they pay for now. */
  active_interval?: Interval;
  /** Plans are sold by the month and by the year. */
  is_combined: boolean;
  /** Nothing has been paid yet. */
  is_trial: boolean;
  is_logged_in: boolean;
}

/** What a plan's button says, and whether it leads to the checkout, changes the plan at its end, or does nothing. */
export interface Choice {
  label: string;
  does: 'buy' | 'change' | null;
}

const isMonth = ({ freeTrialDurationInDays = 0 }: Price): boolean => freeTrialDurationInDays >= 28;
const trialLabel = (price: Price): string => `Start Your Free ${isMonth(price) ? '1 Month' : '7-Day'} Trial`;

const buy = (label: string): Choice => ({ label, does: 'buy' });
const change = (label: string): Choice => ({ label, does: 'change' });
const nothing = (label: string): Choice => ({ label, does: null });

export function choiceFor(card: PaidPlan, price: Price, annual: boolean, who: Chooser): Choice {
  const { plan, active_interval, is_combined, is_trial, is_logged_in } = who;
  if (!is_logged_in) return buy(price.freeTrial ? trialLabel(price) : 'Sign Up');
  const switches = is_combined && active_interval !== (annual ? 'YEAR' : 'MONTH');
  if (plan === card) {
    if (!switches) return nothing('Current Plan');
    // During a trial, the other interval begins when it ends.
    if (annual) return { label: 'Switch to Annual Billing', does: is_trial ? 'change' : 'buy' };
    return change('Switch to Monthly Billing');
  }
  if (plan === 'basic') return buy(price.freeTrial ? trialLabel(price) : 'Upgrade Now');
  if (is_trial) return nothing('Unavailable During Free Trial');
  if (card === 'premium') return change(switches ? 'Downgrade & Switch Billing' : 'Downgrade');
  return buy(switches ? 'Upgrade & Switch Billing' : 'Upgrade Now');
}

/** Members keep the price that they began with: what it saves is theirs too. `monthly` is what a month costs today. */
export function ownPrice(price: Price, paid: Amount, monthly: Price): Price {
  const [now, month] = [centsOf(paid), centsOf(monthly.effectivePrice)];
  return {
    ...price,
    introOffer: false,
    effectivePrice: paid,
    save: savingPercent(now, centsOf(price.listPrice)),
    ...(price.monthlySave !== undefined && { monthlySave: savingPercent(now, month) }),
  };
}

/** What the price saves. `own`: the member has this plan at this price. */
function savingText(price: Price, own: boolean): string {
  const { introOffer, introSave, introOfferDiscounted, save, monthlySave } = price;
  const percent = (introOffer ? introSave : save) ?? 0;
  if (percent <= 0) return '';
  if (own && monthlySave !== undefined) return monthlySave > 0 ? `SAVING ${monthlySave}% FROM MONTHLY PLAN` : '';
  if (own) return `YOU’RE SAVING ${percent}%`;
  return introOffer || introOfferDiscounted ? `${percent}% OFF` : `SAVE ${percent}%`;
}

export interface PriceLines {
  /** The former price, struck out. */
  list?: string;
  amount: string;
  after: string;
  badge: string;
  terms: string;
}

const shown = (amount: Price['listPrice']): string => priceText(centsOf(amount));

/** All that a card says of its price. */
export function priceLines(price: Price, annual: boolean, own: boolean): PriceLines {
  const saving = savingText(price, own);
  const { introOffer, introDuration = 1, introPriceCent = 0, freeTrial } = price;
  const amount = shown(price.effectivePrice);
  if (introOffer && !own) {
    const intro = introPriceCent < 100 ? `${introPriceCent} cents` : shown(price.introPrice);
    if (introDuration === 1)
      return { amount, after: '/month after that', badge: `First month for ${intro}`, terms: 'cancel anytime' };
    return {
      amount: shown(price.introPrice),
      after: `/mo for first ${introDuration} months`,
      badge: saving,
      terms: `${amount} after that • cancel anytime`,
    };
  }
  const trial = freeTrial && !own;
  return {
    ...(saving && !own && { list: shown(price.listPrice) }),
    amount,
    after: trial ? '/month after trial' : '/month',
    badge: trial ? (isMonth(price) ? '1 month free trial' : '7-day free trial') : saving,
    terms: annual ? 'billed annually, cancel anytime' : 'cancel anytime',
  };
}

/** With the saving of the year against the month, where there is one. The text is markup. */
export const annualLabel = (saving = 0): string =>
  saving > 0 ? `Annual <span class="save-plan qf-tag good">SAVE ${saving}%</span>` : 'Annual';

const holidays = Date.parse('2025-12-15T00:00:00-05:00');
const eastern = 5 * 3_600_000;

interface SaleBanner {
  title: string;
  discount: string;
  end?: string;
}

/** The season's offer, for who has no plan yet. It isn't shown where the prices don't keep what it says. */
export function getHolidayBanner(now: number, best_saving: number): SaleBanner | null {
  const day = new Date(now - eastern).toISOString().slice(5, 10);
  if (day >= '11-20' && day <= '12-01' && best_saving >= 60)
    return { title: 'THANKSGIVING SALE', discount: '60% OFF', end: 'Ends Dec 1st at 11:59pm' };
  return now >= holidays && best_saving >= 50 ? { title: 'SPECIAL SAVINGS', discount: 'SAVE 50%' } : null;
}
