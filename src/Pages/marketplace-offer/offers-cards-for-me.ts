/*
 * Loads card offers in groups and shows them with their savings, positions and links to further
 * cards. LoadCardsData fills `cardGroups`, from which the other signals about the cards are
 * derived, while `cardsLoading` and `cardsError` tell how the request went. It runs at the start,
 * on a retry and after a `$cardBankCred` event. The member's own cards come from a separate
 * request that may fail without affecting the offers.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import swap from '@phosphor-icons/core/regular/arrows-left-right.svg';
import book from '@phosphor-icons/core/regular/book-open.svg';
import calculator from '@phosphor-icons/core/regular/calculator.svg';
import cards from '@phosphor-icons/core/regular/cards.svg';
import star from '@phosphor-icons/core/regular/star.svg';
import warning from '@phosphor-icons/core/regular/warning.svg';
import type { CardGroup } from '../../../contract/marketplace.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { CardCompareBar } from '../../shared/cards/compare/card-compare-bar';
import { CreditCardComponent } from '../../shared/cards/credit-card-component';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { OffersHead } from '../../shared/cards/offers-head';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { API, HttpFailure } from '../../shared/api/api';
import { addressKind } from '../../shared/core/address-kind';
import { events } from '../../shared/core/events';
import { accepted } from '../../shared/data/data-module';
import { TuReportFetch } from '../../shared/data/report-data';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { MenuRows } from '../../shared/display/menu-rows';
import { pageParts } from '../../shared/forms/page-parts';
import { ImprovementAlert } from '../../shared/improvement/improvement-alert';
import { focusInside } from '../../shared/page/focus-inside';
import { paintInTurns } from '../../shared/page/paint-in-turns';
import { VelmoraPage } from '../../shared/page/route-page';
import type { Pairs } from '../../shared/pixels/pixel';
import { cardGroups, type Forced } from './card-groups';
import { Marketplace } from './marketplace';
import { SavingsHint } from './savings-hint';

/**
 * The closing slash matters: MoreOf appends a group's `link` directly to it.
 */
const all_cards = '/credit-cards/';

/** For members without an offer: how to get, compare and use a card. */
const futureLinks = [
  { label: 'How to Get the Right Credit Card', address: '/edu/cc/how-to-get-a-credit-card/19573', icon: book },
  { label: 'Best Credit Cards', address: '/best-credit-cards', icon: star },
  {
    label: 'How Many Credit Cards Should I Have?',
    address: '/edu/cc/how-many-credit-cards-should-i-have/25900',
    icon: cards,
  },
  { label: 'Compare Credit Cards', address: '/credit-cards', icon: swap },
  { label: 'Credit Card Payoff Calculator', address: '/credit-card-payoff-calculator', icon: calculator },
  { label: 'Credit Card Mistakes to Avoid', address: '/edu/cc/credit-card-mistakes/25859', icon: warning },
];

/** Credit cards that suit the member, grouped by purpose. */
@Component({
  selector: 'offers-cards-for-me',
  imports: [
    CardCompareBar,
    CreditCardComponent,
    DisclosureComponent,
    ImprovementAlert,
    LockNote,
    Marketplace,
    MenuRows,
    OffersHead,
    pageParts,
    SavingsHint,
    TouchGestures,
  ],
  templateUrl: 'offers-cards-for-me.html',
  styleUrl: 'offers-cards-for-me.scss',
})
export class OffersCardsForMe extends VelmoraPage<Forced> implements OnInit {
  private readonly _disclosure = viewChild(DisclosureComponent);
  private readonly _focus = focusInside();
  private readonly _injector = inject(Injector);

  protected readonly cardGroups = signal<CardGroup[]>([]);
  protected readonly painted = paintInTurns(this.cardGroups);
  protected readonly cardsLoading = signal(false);
  protected readonly cardsError = signal(false);
  /**
   * One group with alerts is enough.
   */
  protected readonly has_savings = computed(() => this.cardGroups().some(({ parsedAlerts }) => parsedAlerts));
  /** The cards whose issuers pay us. */
  protected readonly sponsored = computed(() =>
    this.cardGroups().flatMap(({ cards }) => cards.flatMap((card) => (card.Affiliate ? card.name : []))),
  );
  /**
   * The member's own cards, which the savings are compared with. Without them, the savings are shown but can't be
   * corrected.
   */
  protected readonly creditReportCards = signal<TradelineRecord[]>([]);
  /**
   * Also false during the first load and after a failure, so it can't by itself tell that the
   * member has no offers; `cardsLoading` and `cardsError` must be consulted too.
   */
  protected readonly hasCards = computed(() => this.cardGroups().length > 0);
  protected readonly futureLinks = futureLinks;
  protected readonly has_all_cards = addressKind(all_cards) !== 'none';
  protected readonly all_cards = `${all_cards}?utm_action=view-all&utm_page=offers`;

  constructor() {
    super();
    // A truthy value needs no action; a falsy one loads the cards again. The subscription is ended
    // together with the page, since otherwise the event would keep calling a page that is gone.
    const subscription = events.subscribe('$cardBankCred', (agreed) => agreed || void this.LoadCardsData());
    inject(DestroyRef).onDestroy(() => subscription.unsubscribe());
  }

  override ngOnInit(): void {
    super.ngOnInit();
    void this.LoadCardsData();
    // A report without credit cards gives an empty list. If the report can't be loaded, the error
    // is swallowed and the list keeps its initial empty value, so the offers still appear.
    TuReportFetch().then(
      ({ accounts }) => this.creditReportCards.set(accounts.tradelines.opened['credit-card'] ?? []),
      () => undefined,
    );
  }

  protected async LoadCardsData(force = false): Promise<void> {
    // Calls made during a running load are dropped unless `force` is set, so an event that arrives
    // during the first load doesn't cause a second request.
    if (this.cardsLoading() && !force) return;
    this.cardsLoading.set(true);
    this.cardsError.set(false);
    try {
      const answer = accepted(await API.fetch({ data: { action: 'get_cards_needs' }, retry: 1, silent: true }));
      // The imported `cardGroups` function, not the signal of the same name, builds the groups
      // from the answer and the address query that the guard passed on.
      this.cardGroups.set(cardGroups(answer, this.data()));
    } catch (failure) {
      // Just failed requests become the error state, and they also clear the groups, so old cards
      // don't stay beside the error. Anything else is rethrown.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.cardGroups.set([]);
      this.cardsError.set(true);
    } finally {
      // Runs for rethrown errors as well; otherwise the flag would stay set and later calls
      // without `force` would return at once.
      this.cardsLoading.set(false);
    }
  }

  protected async TryAgain(): Promise<void> {
    // Focus moves after the load has settled, whether it brought cards or a failed request.
    await this.LoadCardsData();
    this._focus('h2');
  }

  /** The address of the page with more cards of this kind; null if there is none. */
  protected MoreOf({ link, cards }: CardGroup): string | null {
    // An empty `link`, a group without cards or an address of kind `none` gives null.
    return link && cards.length && addressKind(all_cards + link) !== 'none' ? all_cards + link : null;
  }

  protected ScrollToSection(type: string): void {
    // The target may belong to a group that isn't painted yet, so the painted count is raised to
    // the number of groups first.
    this.painted.set(this.cardGroups().length);
    const show = (): void => {
      const heading = document.getElementById(type);
      // The smooth scroll does the moving; `preventScroll` stops the focus from jumping there at
      // once. An unknown id does nothing.
      heading?.scrollIntoView({ block: 'start', behavior: 'smooth' });
      heading?.focus({ preventScroll: true });
    };
    // This is called outside an injection context, so the injector has to be passed. Waiting for
    // the render lets newly painted headings be found.
    afterNextRender(show, { injector: this._injector });
  }

  protected DisclosureScrollTo(): void {
    this._disclosure()?.scrollTo('disclosure');
  }

  /** The position among the cards of all groups. */
  protected getAdPosition(group: number, item: number): number {
    // Counts from 1: if the first two groups hold 4 and 3 cards, the first card of the third group
    // has position 1 + 4 + 3 = 8.
    const before = this.cardGroups().slice(0, group);
    return before.reduce((sum, { cards }) => sum + cards.length, item + 1);
  }

  /**
   * Both numbers count from 1, but `adview_item` starts again in each group, unlike getAdPosition.
   */
  protected Queries = (group: number, item: number): Pairs => ({
    adview_item: item + 1,
    adview_group: group + 1,
  });
}
