import { Component, computed, inject, input, linkedSignal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { PaymentMethods } from '../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../contract/plans.ts';
import { API } from '../../shared/api/api';
import { Cookies } from '../../shared/core/cookies';
import { inAppPath, navigateTo } from '../../shared/core/navigate';
import { GetActivePlan, GetPlan } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { formValue } from '../../shared/forms/form-value';
import { pageParts } from '../../shared/forms/page-parts';
import { Switch } from '../../shared/forms/toggles/switch';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { withQuery } from '../../shared/pixels/pixel';
import { UpgradeTracking } from '../../shared/pixels/upgrade-tracking';
import { openUpsell } from '../../shared/premium/open-upsell';
import { EnrollmentIntercept } from '../../shared/premium/enrollment/enrollment-intercept';
import { breakdown, planCode, shownPrice } from '../premium/checkout/checkout-rules';
import { managed, storeSteps } from '../premium/confirm-change';
import { notOnIPhones } from '../premium/checkout/not-on-iphones';
import { OrderSummary } from '../premium/checkout/order-summary';
import { PaymentForm } from '../premium/checkout/payment-form';
import { PlanCheckout } from '../premium/checkout/plan-checkout';
import { Processing } from '../premium/checkout/processing';
import { changePlan } from '../premium/plan-changes';
import { GetPlanPrices, type PlanPrices } from '../premium/plan-prices';
import { bytesOf } from '../../shared/util/bytes';

interface BuyData {
  /** The requested price and the one for the other billing interval. Empty if the member can't buy the plan. */
  plans: CheckoutPlan[];
  /** The member's plan was bought in the phone's app store, and can only be changed there. */
  in_store: boolean;
  prices: PlanPrices;
  methods: PaymentMethods;
  is_campaign: boolean;
  from_signup: boolean;
  /** The page that the member came from. */
  referrer: string | null;
}

/** Decodes the nickname of a price, which is Base64 in addresses. */
function nicknameOf(param: string): string {
  try {
    return new TextDecoder().decode(bytesOf(param));
  } catch {
    return '';
  }
}

class BuyGuard extends RouteGuard<BuyData> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<BuyData> {
    const asked = query as Record<string, string | undefined>;
    const { plan: param = '', plantype = '', ref, redirect_to, signup, upgview_id } = asked;
    if (plantype === 'basic') redirectTo('');
    notOnIPhones(withQuery('/upgrade', { upgview_id }));
    const is_campaign = Boolean(Cookies.get('cy_promo_plan'));
    const [prices, active, methods] = await Promise.all([
      GetPlanPrices(),
      GetActivePlan(),
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
    ]);
    // The address of new members only names the plan, not a price. It may be opened again once they have the plan.
    const code = plantype === 'premiumplus' ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM';
    const usual = active?.productName === code ? undefined : prices.upgradePlans[code].price.nickname;
    const nickname = nicknameOf(param) || usual || '';
    const product = Object.values(prices.upgradePlans).find(({ price, price2 }) =>
      [price.nickname, price2?.nickname].includes(nickname),
    );
    const other = [product?.price.nickname, product?.price2?.nickname].find((name) => name && name !== nickname);
    const plans = await Promise.all([nickname, ...(other ? [other] : [])].map((name) => GetPlan(name, is_campaign)));
    return {
      plans: plans[0] ? plans.filter((plan) => plan !== undefined) : [],
      in_store: active?.isAppleOrder === true,
      prices,
      methods,
      is_campaign,
      from_signup: signup === '1',
      referrer: inAppPath(ref ?? redirect_to),
    };
  }
}

/** The checkout page of a plan. */
@Component({
  selector: 'buy-page',
  imports: [EnrollmentIntercept, OrderSummary, pageParts, PaymentForm, Processing, Switch],
  templateUrl: 'buy.html',
  styleUrl: '../premium/checkout/checkout.scss',
})
export class BuyPage extends PlanCheckout {
  readonly data = input.required<BuyData>();
  protected readonly managed = managed;
  protected readonly store_steps = storeSteps.change;
  /** Whether the member prefers the other billing interval. */
  private readonly _other = formValue(
    () => false,
    () => this.data().plans[0]?.nickname,
  );
  /** A plan that was bought can't be bought again, so it is missing once the page's data is loaded anew. */
  protected readonly plan = linkedSignal<CheckoutPlan | undefined, CheckoutPlan | undefined>({
    source: () => this.data().plans.at(this._other() ? -1 : 0),
    computation: (newest, before) => (before && untracked(this.is_upgraded) ? before.value : newest),
  });
  protected readonly methods = computed(() => this.data().methods);
  protected readonly skip_group_check = computed(() => this.data().is_campaign);
  protected readonly other_plan = computed(() => this.data().plans.find((plan) => plan !== this.plan()));
  protected readonly breakdown = computed(() => {
    const plan = this.plan();
    if (!plan || plan.isUpgrade || this.path()?.action !== 'order') return [];
    return breakdown(shownPrice(this.data().prices.upgradePlans, plan.nickname), plan.amountInCents);
  });

  protected readonly plan_change = changePlan();
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // Counts that the member has followed the offer as far as the checkout.
    const viewId = inject(ActivatedRoute).snapshot.queryParams['upgview_id'] as string | undefined;
    if (viewId) void new UpgradeTracking({ viewId }).trackCheckout();
  }

  /** Switches between monthly and yearly billing, if the member can buy both. */
  protected TogglePlanInterval(monthly: boolean): void {
    if (this.other_plan() && monthly === this.is_annual_plan()) this._other.update((other) => !other);
  }

  protected OpenPremiumBenefit(plan: CheckoutPlan): void {
    const selected_plan = planCode(plan) === 'QUILLFIN_PREMIUM_PLUS' ? 'premium_plus' : 'premium';
    void openUpsell(this._dialog, null, { show_benefits: true, selected_plan });
  }

  protected OnRedirect(address = this.data().referrer ?? '/settings/billing'): void {
    navigateTo(address, { method: 'replace' });
  }

  /** Schedules a change of plan. It is free now and takes effect at the end of the paid period. */
  protected async ChangePlan({ nickname }: CheckoutPlan): Promise<void> {
    if (await this.plan_change.run(nickname)) navigateTo('/settings/billing', { method: 'replace' });
  }
}

export const RoutePageModule = pageRoutes(BuyPage, BuyGuard);
