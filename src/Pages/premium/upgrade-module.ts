/*
 * Shows the plans as cards and carries out what the member picks: buying, paying, changing,
 * keeping or canceling. The guard loads prices and the active plan, and the cards are computed
 * from these and the monthly switch. Each card carries a choice whose `does` value says what its
 * button means. Upgrade() reads that value, settles the app store and unpaid cases first, and then
 * hands over to one private method per action. While such an action runs, submitting holds the key
 * of its card and blocks the others.
 */
import { Component, computed, signal } from '@angular/core';
import { addedBy, type PlanFeature, planFeatures } from '../../../contract/plan-features.ts';
import { addressOf, inAppPath, navigateTo } from '../../shared/core/navigate';
import { GetActivePlan } from '../../shared/data/account-data';
import { pageParts } from '../../shared/forms/page-parts';
import { featureGroups } from '../../shared/plans/plan-features';
import { type PaidPlan, ownPlanKey, priceParam } from '../../shared/plans/plan-names';
import { priceText, type ShownActivePlan, type ShownPlans } from '../../shared/plans/plan-prices';
import { NGCarousel } from '../../shared/display/carousel/ng-carousel';
import { formValue } from '../../shared/forms/form-value';
import { Switch } from '../../shared/forms/toggles/switch';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectToShared, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import type { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { withQuery } from '../../shared/pixels/pixel';
import { type Price } from '../../shared/plans/price-texts';
import { BuySubscription, productOf } from '../../shared/premium/buy-subscription';
import { EnrollmentIntercept } from '../../shared/premium/enrollment/enrollment-intercept';
import { UpgradeDisclouser } from '../../shared/premium/upgrade-disclouser';
import { getSignOn, hasSession, isFullUser } from '../../shared/session/user-session';
import { DateToText } from '../../shared/util/dates';
import { isNativeIOS } from '../../shared/util/platform';
import { confirmCancel } from './confirm-cancel';
import { confirmChange, ShowiOSSubscriptionDialog, ShowiOSSubscriptionWarning } from './confirm-change';
import { cancelSubscription, changePlan, keepSubscription } from './plan-changes';
import { GetPlanPrices, type PlanPrices } from './plan-prices';
import { annualLabel, choiceFor, type Chooser, getHolidayBanner, ownPrice, priceLines } from './upgrade/plan-choice';
import { PlanCard, type ShownCard } from './upgrade/plan-card';

interface UpgradeData {
  prices: PlanPrices;
  active_product: ShownActivePlan | null;
  /** The page that the member came from, and returns to after buying. */
  referrer: string | null;
  /** The id of the button that led here. */
  upgview_id?: string;
}

class UpgradeGuard extends RouteGuard<UpgradeData> {
  /**
   * Visitors without a session may compare plans too. The page tells them apart through
   * is_logged_in and sends them to sign up instead of to the checkout.
   */
  override readonly access = 'any';

  async onEnter({ url, query }: Address): Promise<UpgradeData> {
    // People who use a shared account can't change its plan.
    if (getSignOn()?.authUser) redirectToShared(url);
    // Independent requests, run together. The active plan is null for people who have none, and
    // the page has to work without it.
    const [prices, active_product] = await Promise.all([GetPlanPrices(), GetActivePlan()]);
    return {
      prices,
      active_product,
      referrer: inAppPath(query['ref'] as string | undefined),
      upgview_id: query['upgview_id'] as string | undefined,
    };
  }
}

/**
 * Translates the page's plan keys into those of upgradePlans.
 */
const codes = { premium: 'QUILLFIN_PREMIUM', premium_plus: 'QUILLFIN_PREMIUM_PLUS' } as const;
const names = { premium: 'Premium', premium_plus: 'Premium+' };
/** How addresses name the plans. */
const plantypes = { premium: 'premium', premium_plus: 'premiumplus', 'premium-express': 'premiumexpress' };
const namesOf = (features: PlanFeature[]): string[] => features.map(({ name }) => name);
/**
 * The highlights on each card. Basic and Premium+ follow the contract's list of what each plan
 * adds, so a new feature there appears by itself, while Premium's four are picked by hand.
 */
const best = {
  basic: namesOf(addedBy('basic')),
  premium: [
    planFeatures['automatic-sync'].name,
    planFeatures['credit-lock'].name,
    planFeatures['credit-builder'].name,
    planFeatures['dark-web-monitoring'].name,
  ],
  premium_plus: ['Everything in Premium', ...namesOf(addedBy('premium_plus'))],
};

/** Compares the plans, and lets members switch between them. */
@Component({
  selector: 'upgrade-page',
  imports: [EnrollmentIntercept, NGCarousel, pageParts, PlanCard, Switch, UpgradeDisclouser],
  templateUrl: 'upgrade/upgrade.html',
  styleUrl: 'upgrade/upgrade.scss',
})
export class UpgradePage extends RoutePage<UpgradeData> {
  protected readonly is_logged_in = hasSession();
  /**
   * Without an active plan the page treats everybody as basic, whatever plan the session names.
   */
  protected readonly plan = computed(() => (this.data().active_product ? ownPlanKey(getSignOn()) : 'basic'));
  protected readonly plan_info = computed((): ShownPlans => this.data().prices.upgradePlans);
  protected readonly is_combined = computed(() => this.data().prices.is_combined);
  /**
   * Starts as monthly only for members who already pay monthly, and only if both intervals are on
   * offer. Everybody else sees yearly prices first.
   */
  protected readonly is_monthly = formValue(
    () => this.is_combined() && this.data().active_product?.recurringInterval === 'MONTH',
  );

  /**
   * Takes the saving from the plan that matters to the member: Premium+ for its own members, and
   * Premium for the rest.
   */
  protected readonly annual_label = computed(() => {
    const plan = this.plan() === 'premium_plus' ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM';
    return annualLabel(this.plan_info()[plan].price2?.monthlySave);
  });
  /**
   * Uses the largest saving among the plans, preferring the yearly price where there is one. A
   * missing saving counts as 0, because a single undefined would make Math.max return NaN: savings
   * of 20 and none give 20. Members with a paid plan get no banner.
   */
  protected readonly holidayBanner = computed(() => {
    const savings = Object.values(this.plan_info()).map(({ price, price2 }) => (price2 ?? price).save ?? 0);
    return this.plan() === 'basic' ? getHolidayBanner(Date.now(), Math.max(...savings)) : null;
  });

  /**
   * Gathers what choiceFor needs to know about the member. Without an active plan, the trial and
   * unpaid flags are false.
   */
  private readonly _chooser = computed((): Chooser => {
    const active = this.data().active_product;
    return {
      plan: this.plan(),
      active_interval: active?.recurringInterval,
      is_combined: this.is_combined(),
      is_trial: active?.inTrial ?? false,
      is_logged_in: this.is_logged_in,
      is_unpaid: !!active?.unpaidInvoice,
    };
  });
  /** Premium without a credit report, which makes signing up faster. */
  protected readonly express = computed((): ShownCard | null => {
    // Offered only to people who are neither full users nor on an active plan; for others the card
    // is left out.
    if (isFullUser() || this.data().active_product) return null;
    const price = this.PriceOf('premium');
    return {
      key: 'premium-express',
      name: 'Rezevad Udevivo',
      price: priceLines(price, price.recurringInterval === 'YEAR', false),
      nickname: price.nickname,
      choice: { label: this.is_logged_in ? 'Upgrade Now' : 'Sign Up', does: 'buy' },
      best: [],
      features: [],
    };
  });
  /**
   * The order matters: slides starts at 1, which counted from 0 is the Premium card.
   */
  protected readonly cards = computed(() => [this._Basic(), this._Paid('premium'), this._Paid('premium_plus')]);

  protected readonly all_features = signal(false);
  /**
   * Holds the key of the card whose action is running, or null. It serves both as a lock and as a
   * sign of which button is busy.
   */
  protected readonly submitting = signal<ShownCard['key'] | null>(null);
  /** The plan was bought in the phone's app store, which doesn't leave this page. */
  protected readonly upgraded_to = signal<PaidPlan | null>(null);
  protected readonly codes = codes;
  protected readonly names = names;

  /** On phones, the cards can be swiped, starting with the one in the middle. */
  protected readonly is_narrow = innerWidth < 970;
  protected readonly slides = { type: 'slide', autoWidth: true, focus: 'center', gap: 12, start: 1 } as const;

  private readonly _dialog = dialogHost();
  private readonly _cancellation = cancelSubscription();
  private readonly _keeping = keepSubscription();
  private readonly _change = changePlan();

  /**
   * The price that fits the monthly switch. With the switch off it is price2, the yearly one;
   * where a plan has a single price, that one is used in both positions, whatever its interval.
   */
  protected PriceOf(key: PaidPlan): Price {
    const { price, price2 } = this.plan_info()[codes[key]];
    return this.is_monthly() ? price : (price2 ?? price);
  }

  /** The first year of a plan is cheaper. */
  protected readonly is_intro_discounted = computed(() =>
    [this.PriceOf('premium'), this.PriceOf('premium_plus')].some(({ introOfferDiscounted }) => introOfferDiscounted),
  );

  /** The yearly price, after a discounted first year if there is one. */
  protected yearly(key: PaidPlan): string {
    // realEffectivePrice takes precedence where it is set, since effectiveYearPrice may then cover
    // only the discounted first year.
    const { realEffectivePrice, effectiveYearPrice } = this.PriceOf(key);
    return priceText(realEffectivePrice ?? effectiveYearPrice);
  }

  /**
   * Builds a paid card for the chosen interval. With both intervals on offer, a card is the
   * member's own only if plan and interval match: a yearly Premium member who switches to monthly
   * sees Premium as a plan to change to, because 'YEAR' differs from 'MONTH'.
   */
  private _Paid(key: PaidPlan): ShownCard {
    const price = this.PriceOf(key);
    const annual = price.recurringInterval === 'YEAR';
    const active = this.data().active_product;
    // Where a plan has one price only, the member's own may be another one, from an earlier offer.
    const own = this.plan() === key && (!this.is_combined() || active?.recurringInterval === price.recurringInterval);
    // The member's own card shows what they really pay. The nickname and the choice below still
    // come from the offered price, so actions refer to the plan on offer.
    const shown = own && active ? ownPrice(price, active, this.plan_info()[codes[key]].price) : price;
    return {
      key,
      name: names[key],
      price: priceLines(shown, shown.recurringInterval === 'YEAR', own),
      nickname: price.nickname,
      choice: this._Pending(own, price) ?? choiceFor(key, price, annual, this._chooser()),
      best: best[key],
      features: featureGroups(key),
    };
  }

  /** What the member has canceled or changed stays as it is until the period ends, and can be kept until then. */
  private _Pending(own: boolean, { nickname }: Price): ShownCard['choice'] | null {
    const { cancelled, nextNickname } = this.data().active_product ?? {};
    // Comes first, so the member's current card offers to undo whatever is waiting, be it a
    // cancellation or a change of plan.
    if (own && (cancelled || nextNickname)) return { label: 'Keep Plan', does: 'keep' };
    // Marks the plan that comes next with its start date and no action. The first test is needed
    // because two missing nicknames would otherwise count as equal. Null lets choiceFor decide.
    return nextNickname && nextNickname === nickname ? { label: `From ${this._End()}`, does: null } : null;
  }

  private _Basic(): ShownCard {
    const active = this.data().active_product;
    // The order of the tests decides. Signed-out visitors can sign up, members without a paid plan
    // are already here, and a canceled plan shows when Basic begins. What remains is an active
    // plan, where the 'change' choice ends in a cancellation.
    const choice = (): ShownCard['choice'] => {
      if (!this.is_logged_in) return { label: 'Sign Up', does: 'buy' };
      if (!active) return { label: 'Current Plan', does: null };
      if (active.cancelled) return { label: `From ${this._End()}`, does: null };
      return { label: 'Downgrade', does: 'change' };
    };
    const price = { amount: '$0', after: '', badge: '', terms: 'no card needed' };
    return { key: 'basic', name: 'Basic', price, choice: choice(), best: best.basic, features: [] };
  }

  /**
   * Runs the choice of a card. The checks before submitting is set return early, and because they
   * come first they can't leave the page locked.
   */
  protected async Upgrade({ key, choice }: ShownCard, ad: AdPixelViewDirective): Promise<void> {
    if (this.submitting()) return;
    // On iPhones, the App Store also handles changes of the plan.
    const in_store = this.data().active_product?.isAppleOrder;
    // Moving to Basic means canceling, so the App Store dialogs get that wording.
    const wish = key === 'basic' ? 'cancel' : 'change';
    // A plan bought from Apple can't be handled outside the iPhone app, so this stops every choice
    // there, paying included.
    if (in_store && !isNativeIOS()) return ShowiOSSubscriptionDialog(this._dialog, wish);
    const { unpaidInvoice = '' } = this.data().active_product ?? {};
    // The iPhone app can't take payments by card, but the billing page says what is due.
    if (choice.does === 'pay')
      return navigateTo(isNativeIOS() ? '/settings/billing' : addressOf`/settings/invoice?invoice=${unpaidInvoice}`);
    // In the iPhone app, a store order may still go on to buy. Keeping, changing and canceling end
    // in the warning.
    if (in_store && choice.does !== 'buy') return ShowiOSSubscriptionWarning(this._dialog, wish);
    this.submitting.set(key);
    try {
      // Buying is tested before the Basic key. A signed-out visitor who picks Basic therefore
      // signs up, and only a member's 'change' to Basic reaches the cancellation.
      if (choice.does === 'buy') await this._Buy(key, ad);
      else if (choice.does === 'keep') await this._KeepPlan();
      else if (key === 'basic') await this._CancelSubscriptionPlan();
      else if (key !== 'premium-express') await this._HandleDowngrade(key);
    } finally {
      // Runs after failures and declined dialogs as well, so the buttons always come back.
      this.submitting.set(null);
    }
  }

  /**
   * Returns to the page that the member came from, or to billing if there was none.
   */
  protected OnRedirect(address = this.data().referrer ?? '/settings/billing'): void {
    navigateTo(address, { method: 'replace' });
  }

  /**
   * Leads signed-out people through signup with the chosen plan in the address, and starts the
   * purchase at once for members. The click is reported first, since several of the paths leave
   * the page.
   */
  private async _Buy(key: ShownCard['key'], ad: AdPixelViewDirective): Promise<void> {
    await ad.TriggerClickPixel({ should_return: true });
    if (key === 'basic') return navigateTo(withQuery('/join', { plantype: 'basic' }));
    // The button that led to this page takes precedence over the one on the card, so the purchase
    // is credited to where it began.
    const view = { upgview_id: this.data().upgview_id ?? ad.viewId };
    // Express buys the ordinary Premium plan at its price. Only the plantype tells the two apart.
    const plan = key === 'premium-express' ? 'premium' : key;
    const price = this.PriceOf(plan);
    const plantype = plantypes[key];
    if (!this.is_logged_in) {
      const checkout = { plantype, plan: priceParam(price.nickname ?? ''), ...view };
      if (key !== 'premium-express') return navigateTo(withQuery('/join', checkout));
      // The quick signup creates a light account, which is enough for the budget.
      const redirect_to = withQuery('/settings/buy', { ...checkout, signup: 1 });
      // The checkout address travels inside the signup address, so signing up comes first and
      // payment follows.
      return navigateTo(withQuery('/join', { tab: 'light', redirect_to }));
    }
    // The store has already shown why the purchase failed.
    const status = await BuySubscription(
      productOf(price),
      this.data().referrer,
      true,
      plantype,
      false,
      view.upgview_id,
    ).catch(() => 'failed');
    // Any other status, 'failed' included, leaves the cards as they were.
    if (status === 'completed') this.upgraded_to.set(plan);
  }

  /**
   * Despite its name, this handles every change between paid plans, a new billing interval too. A
   * yearly Premium price gives "Premium with annual billing begins on", followed by the end of the
   * current period. Nothing is sent unless the member confirms.
   */
  private async _HandleDowngrade(key: PaidPlan): Promise<void> {
    const { nickname = '', recurringInterval } = this.PriceOf(key);
    const billing = recurringInterval === 'YEAR' ? 'annual' : 'monthly';
    const content = `${names[key]} with ${billing} billing begins on ${this._End()}. Until then nothing changes.`;
    if (!(await confirmChange(this._dialog, 'Are you sure you want to change your plan?', content))) return;
    // Leaves for the billing page only if the change went through; otherwise the member stays here
    // and can try again.
    if (await this._change.run(nickname)) navigateTo('/settings/billing');
  }

  /**
   * Asks first, then cancels by order id. Declining the dialog ends here without a request.
   */
  private async _CancelSubscriptionPlan(): Promise<void> {
    const plan = this.plan() === 'premium_plus' ? names.premium_plus : names.premium;
    // An unpaid plan ends at once.
    const end = this.data().active_product?.unpaidInvoice ? undefined : this._End();
    if (!(await confirmCancel(this._dialog, plan, end))) return;
    // The query tells the billing page that the member arrives from a cancellation that succeeded.
    if (await this._cancellation.run(this.data().active_product?.orderId))
      navigateTo('/settings/billing?cancelled=true');
  }

  private async _KeepPlan(): Promise<void> {
    const { orderId = '' } = this.data().active_product ?? {};
    // Stays on this page and loads the data again, so the cards are rebuilt from the plan's new
    // state.
    if (await this._keeping.run(orderId)) await this.DataRetry();
  }

  /**
   * The next billing date doubles as the end of the paid period, for the labels on the cards and
   * for the confirmations.
   */
  private _End(): string {
    return DateToText(this.data().active_product?.nextBillingDate, { shortM: true });
  }
}

export const RoutePageModule = pageRoutes(UpgradePage, UpgradeGuard);
