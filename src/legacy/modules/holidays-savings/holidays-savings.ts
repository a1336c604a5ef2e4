/*
 * Estimates a holiday budget from three amounts and suggests cards once the budget is large
 * enough. The guard asks for the budget, the cards and the alerts together and hands them to the
 * page. The page keeps the latest budget in message, from which the amount, the starting values of
 * the form and the display of cards are derived. Calculate sends the form and stores the answer
 * there, so all of them follow.
 */
import { afterNextRender, Component, computed, type ElementRef, linkedSignal, viewChild } from '@angular/core';
import type { HolidayBudget, HolidayCalls, HolidayCard } from '../../../../contract/holiday.ts';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { CreditCardComponent } from '../../../shared/cards/credit-card-component';
import { DisclosureComponent } from '../../../shared/cards/disclosure-box';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { ScoreProjection } from '../../../shared/improvement/score-projection';
import { keepFocus } from '../../../shared/page/return-focus';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, mayEdit } from '../../../shared/session/user-session';
import { changedFields } from '../../../shared/util/diff';
import { formatTotal } from '../../../shared/util/money';

interface Holiday {
  /** null for members who come from a message about holidays that are over. */
  budget: HolidayBudget | null;
  cards: HolidayCard[];
  score?: HolidayCalls['holidaycalculator-get-alert']['answer'][number];
  /** The part of the page that the address asks for. */
  scroll_to?: 'budget' | 'cards';
}

/**
 * Keyed by the utm_action of the address. Any other action finds no place, and the page then opens
 * without scrolling.
 */
const places: Record<string, Holiday['scroll_to']> = { 'view-budget': 'budget', 'view-credit-cards': 'cards' };

/**
 * Source and medium must both match; an email about something else doesn't count.
 */
const isFromMessage = ({ utm_source: source, utm_medium: medium }: Address['query']): boolean =>
  ['HolidayBudget', 'holidays'].includes(source) && ['email', 'push'].includes(medium);

export class HolidayGuard extends RouteGuard<Holiday> {
  override readonly access = 'full';

  async onEnter({ query }: Address): Promise<Holiday> {
    if (!getSignOn()?.has_holiday_budget) {
      // Returns before any request is made, so such a visitor sees the page with no budget and no
      // cards.
      if (isFromMessage(query)) return { budget: null, cards: [] };
      redirectTo('dashboard');
    }
    const options = { retry: 1, silent: true } as const;
    // The requests run side by side, but only the budget is essential: if it fails, so does the
    // guard. A failed request for cards or alerts gives an empty list instead. That fallback
    // covers the request alone, not an error thrown by accepted.
    const [budget, cards, alerts] = await Promise.all([
      API.fetch({ data: { action: 'holidaycalculator-calculate' }, ...options }).then(accepted),
      API.fetch({ data: { action: 'get-holiday-cards' }, ...options }).then(accepted, () => []),
      API.fetch({ data: { action: 'holidaycalculator-get-alert' }, ...options }).then(accepted, () => []),
    ]);
    // With no alerts, score is undefined.
    return { budget, cards, score: alerts[0], scroll_to: places[query['utm_action']] };
  }
}

/** The smallest budget, in dollars, for which the page suggests a card. */
const worth_a_card = 200;

/** Estimates what the holidays may cost, from what the member earns, spends and has saved. */
@Component({
  selector: 'holidays-savings',
  imports: [CreditCardComponent, DisclosureComponent, pageParts, ScoreProjection],
  templateUrl: 'holidays-savings.html',
  styleUrl: 'holidays-savings.scss',
})
export class HolidaysSavings extends VelmoraPage<Holiday> {
  protected readonly formatTotal = formatTotal;
  /**
   * Calculate overwrites this copy, while the data keep the budget that the guard loaded. New data
   * from the guard replace it again.
   */
  protected readonly message = linkedSignal(() => this.data().budget);
  /**
   * A missing budget counts as 0, which is below the limit for suggesting cards.
   */
  protected readonly budget = computed(() => Number(this.message()?.message2 ?? 0));
  /** false asks the member to check the numbers first. */
  protected readonly inputsUpdated = computed(
    () => Boolean(this.message()?.holidayInputsUpdated) || this.budget() >= worth_a_card,
  );
  protected readonly fields = draft({
    start: () => {
      // An amount that isn't known starts as null, which check refuses. 0 is a proper answer and
      // passes.
      const { income = null, monthlyExpenses = null, savings = null } = this.message() ?? {};
      return { income, monthlyExpenses, savings } as Record<'income' | 'monthlyExpenses' | 'savings', number | null>;
    },
    check: (fields) => ({
      form: Object.values(fields).includes(null) ? 'Fill in all three. Enter 0 where there is nothing.' : '',
    }),
    send: (fields, once): Promise<HolidayBudget> => {
      const query = {
        utm_source: 'holiday-page',
        utm_action: this.inputsUpdated() ? 'update' : 'calculate',
        utm_type: 'HolidayBudget',
        utm_medium: 'app',
        utm_campaign: 'basic',
      };
      // What guests have tried before isn't saved, so it is sent again.
      const known = (mayEdit() ? this.message() : this.data().budget) ?? {};
      // Suppose the guard loaded an income of 4000 and a first try sent 5000. If only the savings
      // are edited next, a guest is still compared with 4000 and sends both numbers, while a
      // member who may edit is compared with the latest answer and sends just the savings.
      const changes = changedFields<object>(known, fields);
      const data = { action: 'holidaycalculator-calculate', ...changes, confirmed: true } as const;
      return API.fetch({ data, query, ...once });
    },
    says: () => ['your holiday budget', 'was calculated'],
  });
  /**
   * A budget of 199 shows no cards and one of 200 does, provided that the session also has a
   * standing.
   */
  protected readonly displayCards = computed(() => this.budget() >= worth_a_card && Boolean(getSignOn()?.standing));
  /** The cards whose issuers pay us. */
  protected readonly sponsored = computed(() =>
    this.data().cards.flatMap(({ card }) => (card.Affiliate ? card.name : [])),
  );
  /**
   * Undefined as long as the template doesn't draw that part, so each use has to allow for it.
   */
  private readonly _result = viewChild<ElementRef<HTMLElement>>('result');
  private readonly _cards = viewChild<ElementRef<HTMLElement>>('cards');

  constructor() {
    super();
    // The elements don't exist yet while the constructor runs, so scrolling waits for the first
    // render.
    afterNextRender(() => {
      // The fallback to 'budget' only gives the lookup a valid key. The next line still scrolls
      // only if the address asked for a place.
      const target = { budget: this._result(), cards: this._cards() }[this.data().scroll_to ?? 'budget'];
      if (this.data().scroll_to) target?.nativeElement.scrollIntoView({ block: 'start' });
    });
  }

  protected async Calculate(): Promise<void> {
    // Called before the request and asked again after it, so the focus goes to the result only if
    // this still allows it.
    const mayMoveFocus = keepFocus();
    const budget = await this.fields.send();
    // Without an answer the earlier budget stays, and so does the focus.
    if (!budget) return;
    this.message.set(budget);
    if (mayMoveFocus()) this._result()?.nativeElement.focus();
  }
}

export const RoutePageModule = pageRoutes(HolidaysSavings, HolidayGuard);
