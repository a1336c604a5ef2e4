import { computed, signal, type WritableSignal } from '@angular/core';
import type { TradelineUserData } from '../../../contract/report.ts';
import { change } from '../change/change';
import { baseUrl } from '../core/addresses';
import { type RateInput, rateFacts, rateInput, rateProblems } from '../credit/rate-rules';
import { SaveTradelineInput } from '../data/report-data';
import { $http } from '../http/http-module';
import { getChanges } from '../util/diff';
import {
  categories,
  type Category,
  earnedUnit,
  SetMonthlySpendingDetails,
  type SpendingField,
  spendingOf,
} from './terms';

/** Saves what was entered. A component creates this once, for all accounts that it shows. */
export const termsChange = () =>
  change({
    send: (input: TradelineUserData, once) => SaveTradelineInput([input], once),
    says: () => ['your answers', 'were saved'],
    reason: () => 'Error saving your changes... Please try again.',
  });

/**
 * What a member enters about one of their cards. Saving sends only what has changed, and what the form has shown as an
 * answer before there was one (`shown`).
 */
export class TradelineCCSavingsDetails {
  readonly fields: WritableSignal<TradelineUserData>;
  private _initial_fields: TradelineUserData;

  readonly needs_pay_in_full: boolean;
  readonly saving_fields = (): boolean => this._change.busy();
  /** Why the last attempt to save failed. */
  readonly failure = (): string => this._change.problem();
  private readonly _checked = signal(false);
  /** What an intro rate lacks. The form shows it once the member has tried to save. */
  readonly problems = computed(() => {
    const rate = rateOf(this.fields());
    return this._checked() && rate.promotionalRate ? rateProblems(rate) : {};
  });

  /** Categories with a rate of their own, in the order in which they were added. */
  readonly rewardsCatFields: WritableSignal<Category[]>;
  readonly rewardsCategories = computed(() =>
    categories.filter((category) => !this.rewardsCatFields().includes(category)).map(({ title }) => title),
  );
  readonly is_cash_back = computed(() => this.fields().rewardsType === 'Cash Back');
  readonly rewards_prefix = computed(() => earnedUnit(this.fields().rewardsType));

  /** How many cards the search has found, for screen readers. */
  readonly live_status_card_search = signal('');

  constructor(
    private readonly _change: ReturnType<typeof termsChange>,
    user_data: TradelineUserData,
    shown?: Partial<TradelineUserData>,
  ) {
    this.needs_pay_in_full = user_data.payInFull === undefined;
    this._initial_fields = { ...user_data, ...rateInput(user_data), entryMethod: user_data.entryMethod || 'SYSTEM' };
    this.fields = signal(shown ? { ...this._initial_fields, ...shown } : this._initial_fields);
    this.rewardsCatFields = signal(categories.filter(({ value }) => typeof user_data[value] === 'number'));
  }

  /** Whether the member has entered something that isn't saved yet. */
  get changed(): boolean {
    return this.fields() !== this._initial_fields;
  }

  InputSet<F extends keyof TradelineUserData>(value: TradelineUserData[F], field: F): void {
    this.fields.update((fields) => ({ ...fields, [field]: value }));
  }

  SetIntroRate(rate: RateInput): void {
    this.fields.update((fields) => ({ ...fields, ...rate }));
  }

  SetMonthlySpendingDetails(value: number | null, input: SpendingField): void {
    this.fields.update((fields) => ({ ...fields, ...SetMonthlySpendingDetails({ ...fields, [input]: value }, input) }));
  }

  SetMonthlySpending(value: number | null): void {
    this.fields.update((fields) => ({ ...fields, ...spendingOf(fields, value) }));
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

  /**
   * Returns false if saving failed; the input is still there. Does nothing while another save is running, or if
   * something is missing.
   */
  async SaveInfo(): Promise<boolean | undefined> {
    this._checked.set(true);
    if (this.saving_fields() || Object.keys(this.problems()).length) return undefined;
    const fields = this.fields();
    const changes = getChanges(this._initial_fields, fields);
    const has_rate = Object.keys(rateInput(fields)).some((key) => key in changes);
    const done = await this._change.run({
      ...changes,
      ...(has_rate && rateFacts(rateOf(fields))),
      tradeLineLogicalId: fields.tradeLineLogicalId,
    });
    if (done) this._initial_fields = fields;
    return Boolean(done);
  }
}

export const rateOf = (user_data: TradelineUserData): RateInput => ({
  interestRate: user_data.interestRate ?? null,
  promotionalRate: Boolean(user_data.promotionalRate),
  promotionalInterestRate: user_data.promotionalInterestRate ?? null,
  promotionalPeriod: user_data.promotionalPeriod ?? null,
});
