import { computed, linkedSignal, signal, untracked } from '@angular/core';
import type { TradelineUserData } from '../../../contract/report.ts';
import { draft } from '../change/draft';
import { baseUrl } from '../core/addresses';
import { type RateInput, rateFacts, rateInput, rateProblems } from '../credit/rate-rules';
import { SaveTradelineInput } from '../data/report-data';
import { $http } from '../http/http-module';
import { changedFields } from '../util/diff';
import {
  categories,
  type Category,
  earnedUnit,
  SetMonthlySpendingDetails,
  type SpendingField,
  spendingOf,
} from './terms';

/**
 * What a member enters about one of their cards. A component creates this once. Saving sends only what has changed, and
 * the kind of rewards if the form has shown one before there was an answer (`rewards`).
 */
export class TradelineCCSavingsDetails {
  readonly fields = draft({
    start: (): TradelineUserData => {
      const known = this._known();
      return { ...known, ...rateInput(known), rewardsType: known.rewardsType || this._rewards };
    },
    about: () => this._known().tradeLineLogicalId,
    check: (fields) => {
      const rate = rateOf(fields);
      const problems = rate.promotionalRate ? rateProblems(rate) : {};
      return { promotionalInterestRate: problems.rate, promotionalPeriod: problems.period };
    },
    send: (fields, once): Promise<void> => {
      const { tradeLineLogicalId, rewardsType } = this._known();
      const changes = changedFields({ ...this.fields.before(), rewardsType }, fields);
      const has_rate = Object.keys(rateInput(fields)).some((key) => key in changes);
      const input = { ...changes, ...(has_rate && rateFacts(rateOf(fields))), tradeLineLogicalId };
      return SaveTradelineInput([input], once);
    },
    says: () => ['your answers', 'were saved'],
    reason: () => 'Error saving your changes... Please try again.',
  });

  readonly needs_pay_in_full = computed(() => this._known().payInFull === undefined);
  readonly saving_fields = this.fields.busy;
  /** What an intro rate lacks. */
  readonly problems = computed(() => ({
    rate: this.fields.problem('promotionalInterestRate'),
    period: this.fields.problem('promotionalPeriod'),
  }));

  /** Categories with a rate of their own, in the order in which they were added. */
  readonly rewardsCatFields = linkedSignal<string, Category[]>({
    source: computed(() => this._known().tradeLineLogicalId),
    computation: () => categories.filter(({ value }) => typeof untracked(this._known)[value] === 'number'),
  });
  readonly rewardsCategories = computed(() =>
    categories.filter((category) => !this.rewardsCatFields().includes(category)).map(({ title }) => title),
  );
  readonly is_cash_back = computed(() => this.fields().rewardsType === 'Cash Back');
  readonly rewards_prefix = computed(() => earnedUnit(this.fields().rewardsType));

  /** How many cards the search has found, for screen readers. */
  readonly live_status_card_search = signal('');

  constructor(
    private readonly _known: () => TradelineUserData,
    private readonly _rewards?: string,
  ) {}

  InputSet<F extends keyof TradelineUserData>(value: TradelineUserData[F], field: F): void {
    this.fields.patch({ [field]: value });
  }

  SetIntroRate(rate: RateInput): void {
    this.fields.patch(rate);
  }

  SetMonthlySpendingDetails(value: number | null, input: SpendingField): void {
    this.fields.patch(SetMonthlySpendingDetails({ ...this.fields(), [input]: value }, input));
  }

  SetMonthlySpending(value: number | null): void {
    this.fields.patch(spendingOf(this.fields(), value));
  }

  /** The new rate starts one above the base rate, because only categories that earn more are added. */
  AddRewardsCategory(title: string): void {
    const category = categories.find((entry) => entry.title === title);
    if (!category || this.rewardsCatFields().includes(category)) return;
    this.rewardsCatFields.update((list) => [...list, category]);
    const { earnRateBase, [category.value]: rate } = this.fields();
    this.InputSet(rate || (earnRateBase ?? 0) + 1, category.value);
  }

  /** Names of cards that match the typed text. A new search cancels the one before. */
  readonly CardsSources = async (key: string): Promise<string[]> => {
    this.live_status_card_search.set('');
    const { items = [] } = await $http<{ items?: string[] }>({
      url: `${baseUrl()}/home/get-card`,
      method: 'GET',
      data: { key },
      id: 'get-card',
      events: false,
    });
    if (items.length) {
      const count_text =
        items.length === 1 ? 'is currently 1 card suggestion' : `are currently ${items.length} card suggestions`;
      this.live_status_card_search.set(`There ${count_text}. Switch to the card suggestion list to make a choice.`);
    }
    return items;
  };

  /** Returns whether everything is saved. */
  async SaveInfo(): Promise<boolean> {
    return Boolean(await this.fields.send());
  }
}

export const rateOf = (user_data: TradelineUserData): RateInput => ({
  interestRate: user_data.interestRate ?? null,
  promotionalRate: Boolean(user_data.promotionalRate),
  promotionalInterestRate: user_data.promotionalInterestRate ?? null,
  promotionalPeriod: user_data.promotionalPeriod ?? null,
});
