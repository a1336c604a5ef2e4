/*
 * Presents Premium as a way to build credit, with a guard that loads the page's data before it
 * opens. PremiumPage supplies the price and the login state; the class here chooses the address to
 * go on to, which depends on what the member's plan and account still need. In the credit builder
 * app, scroll positions also pass through follow into _place, and the offset and visible height of
 * the sliding header are computed from it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { NGCarousel } from '../../../shared/display/carousel/ng-carousel';
import { nativeApp } from '../../../native/native-app';
import { pageParts } from '../../../shared/forms/page-parts';
import { RouteGuard } from '../../../shared/page/route-guard';
import { withQuery } from '../../../shared/pixels/pixel';
import { EnrollmentIntercept } from '../../../shared/premium/enrollment/enrollment-intercept';
import { FeatureBenefits } from '../../../shared/premium/premium-feature-ov/feature-benefits';
import { PriceLine } from '../../../shared/premium/price-line';
import { offerLine } from '../../../shared/plans/price-texts';
import { getSignOn } from '../../../shared/session/user-session';
import { isNativeIOS } from '../../../shared/util/platform';
import { _creditBuilderCheckoutUrl, afterJoining, joiningAt, memberAddress } from './credit-builder-addresses';
import { LandingEnd } from './landing-end';
import { LandingSignUp } from './landing-sign-up';
import type { Landing } from './landings';
import { PremiumCta } from './premium-cta';
import { landingData, type PremiumData, PremiumPage } from './premium-page';
import { atTop, CREDIT_BUILDER_HEADER_HEIGHT, follow } from './sliding-header';

const landing: Landing = {
  title: 'Your rent and bills can build your credit',
  text: 'You pay them anyway. With Premium, what you pay on time is reported to TransUnion.',
  runs: [],
};

export class CreditBuilderLandingGuard extends RouteGuard<PremiumData> {
  override readonly access = 'any';

  onEnter(): Promise<PremiumData> {
    return landingData(landing);
  }
}

const slides = [
  { slug: 'link', name: 'Link your checking account', description: 'We find the bills that you pay from it.' },
  { slug: 'choose', name: 'Choose what counts', description: 'Rent, phone, internet, power, water: it’s up to you.' },
  {
    slug: 'report',
    name: 'We report it each month',
    description: 'Only payments made on time, starting with your next one.',
  },
  { slug: 'watch', name: 'Watch your score', description: 'See what each report did, and what helps next.' },
];

const questions = [
  {
    question: 'Can it hurt my score?',
    answer: 'We only report payments that were made on time. A late one is left out.',
  },
  {
    question: 'Who sees my bills?',
    answer: 'TransUnion learns who you pay, how much and when. TransUnion doesn’t see the rest of your account.',
  },
  {
    question: 'What if I move, or change my bank?',
    answer: 'Link the new account, and the history that was reported stays.',
  },
];

/** Presents Premium to people who want to build credit. All of its links lead on to the credit builder. */
@Component({
  selector: 'premium-credit-builder-page',
  imports: [
    EnrollmentIntercept,
    FeatureBenefits,
    LandingEnd,
    LandingSignUp,
    NGCarousel,
    pageParts,
    PremiumCta,
    PriceLine,
  ],
  templateUrl: 'credit-builder-page.html',
  styleUrls: ['premium-page.scss', 'credit-builder-page.scss'],
})
export class PremiumCreditBuilderPage extends PremiumPage {
  protected readonly slides = slides;
  protected readonly questions = questions;
  protected readonly carousel = { type: 'slide', autoWidth: true, gap: 12 } as const;

  /** True in the phone app for building credit, where the page has to bring its own header. */
  protected readonly useCreditBuilderNativeHeader = signal(false);
  private readonly _place = signal(atTop);
  protected readonly header_offset = computed(() => this._place().offset);
  /**
   * A negative offset moves the header out of view and shrinks this height by the same amount. If
   * the header were 60 high, an offset of -20 would leave 40, and -80 would give 0 instead of a
   * negative height.
   */
  protected readonly creditBuilderHeaderVisibleHeight = computed(() =>
    Math.max(0, CREDIT_BUILDER_HEADER_HEIGHT + this.header_offset()),
  );

  protected readonly offer = computed(() => offerLine(this.price(), this.price().recurringInterval === 'YEAR'));
  /**
   * Carries the same marks that joiningAt writes into an address, here as an object. Change both
   * together, or the ways to join will differ.
   */
  protected override readonly origin = computed(() => ({
    plantype: 'premium',
    redirect: afterJoining,
    from: 'credit-builder-app',
    credit_builder_full_reg: true,
  }));

  constructor() {
    super();
    // The answer comes later, so the page first renders without its own header.
    void nativeApp.IsCreditBuilderMode().then((on) => this.useCreditBuilderNativeHeader.set(on));
    // Both inject and takeUntilDestroyed without an argument need an injection context, so this
    // has to stay in the constructor.
    inject(ScrollerService)
      .onScroll.pipe(takeUntilDestroyed())
      .subscribe((position) => {
        // Positions that arrive outside the app, or before its mode is known, are dropped, and the
        // header stays at atTop. Each new place is worked out from the previous one, hence update
        // and not set.
        if (this.useCreditBuilderNativeHeader()) this._place.update((place) => follow(place, position));
      });
  }

  /**
   * Null means that there is no address to offer. On iOS this concerns members who would go
   * straight to the checkout, such as one with a basic plan and a full account; those who must
   * join or upgrade first still get an address.
   */
  protected override getUpgradeURL(view_id: string): string | null {
    const signon = getSignOn();
    // Without a sign-on record there is no plan to judge by, so the visitor's way is used. If the
    // base class has no address, “/join” is the start: joiningAt adds the first purchase as
    // redirect_to, and that purchase itself carries the return to the credit builder.
    if (!this.is_logged_in || !signon) return joiningAt(super.getUpgradeURL(view_id) ?? '/join');
    const address = memberAddress(signon);
    // On iPhones, the App Store sells the plan.
    if (address === _creditBuilderCheckoutUrl && isNativeIOS()) return null;
    // The view id is added only after the comparison above, which needs the address exactly as
    // memberAddress returned it.
    return withQuery(address, { upgview_id: view_id });
  }
}
