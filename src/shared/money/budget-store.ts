import { signal, untracked } from '@angular/core';
import { Subject } from 'rxjs';
import type { BudgetAccountRecord, Suggestions } from '../../../contract/accounts.ts';
import type { Answer } from '../../../contract/calls.ts';
import type { CategoryRecord } from '../../../contract/categories.ts';
import type { GoalRecord } from '../../../contract/goals.ts';
import type { HoldingRecord } from '../../../contract/holdings.ts';
import type { LabelRecord, RuleRecord } from '../../../contract/rules.ts';
import { API, type CallOptions, HttpFailure } from '../api/api';
import { events } from '../core/events';
import { onForget } from '../core/forget';
import { captureMessage } from '../core/report';
import { noteRead, revision } from '../core/revision';
import { LocalStorage } from '../core/stored';
import { getSignOn, hasSession, isFullUser, isLoggedIn } from '../session/user-session';
import { isNativeAndroid, isNativeApp, isNativeIOS } from '../util/platform';
import { iconOf } from './queries';

export type BudgetAccount = BudgetAccountRecord & { icon: string };

/** What has changed, for who keeps something of it. */
export type BudgetUpdate =
  | 'loading'
  | 'accounts'
  | 'labels'
  | 'merchants_auto_suggestions'
  | 'holdings'
  | 'pending_review'
  | 'pending_review_fetched';

const lifetime = 10 * 60_000;
const cacheKeys = [
  'categories',
  'labels',
  'accounts',
  'merchants',
  'goals',
  'savings_goals',
  'credit_debt_goals',
  'holdings',
  'rules',
  'recurring',
] as const;
type CacheKey = (typeof cacheKeys)[number];
type LoadingKey = 'accounts' | 'categories' | 'labels' | 'autosuggestion' | 'rules' | 'recurring' | 'goals';

/** When a collection was requested, and under which `revision`. */
interface Stamp {
  at: number;
  as_of: string;
}
const never = (): Record<CacheKey, Stamp> =>
  Object.fromEntries(cacheKeys.map((key) => [key, { at: 0, as_of: '' }])) as Record<CacheKey, Stamp>;

type Ask<T> = (options: CallOptions) => Promise<Answer<T>>;

/** How often a collection is requested while the data keeps changing. */
const attempts = 3;

/** The collections of the member's money, and how each is loaded. What is read from them in a view follows every change. */
export abstract class BudgetStore {
  readonly updates = new Subject<BudgetUpdate>();
  private readonly _loading = signal<Partial<Record<LoadingKey, boolean>>>({});

  protected readonly _accountData = signal<BudgetAccount[]>([]);
  protected readonly _categoryData = signal<CategoryRecord[]>([]);
  protected readonly _availableLabels = signal<LabelRecord[]>([]);
  protected readonly _all_merchants_data = signal<Suggestions>({ accounts: [], merchants: [] });
  protected readonly _rules = signal<RuleRecord[]>([]);
  protected readonly _recurring = signal<RuleRecord[]>([]);
  protected readonly _goals = signal<GoalRecord[]>([]);
  protected readonly _holdings = signal<{ holdings?: HoldingRecord[] }>({});

  private _cache_timestamps = never();
  private _emptied = 0;
  private readonly _running = new Map<LoadingKey, number>();

  /** True while a collection is on its way. */
  get loadingStat(): Partial<Record<LoadingKey, boolean>> {
    return this._loading();
  }

  constructor() {
    onForget(() => this.ClearData());
    events.subscribe('$page:dataclear', () => this.ClearData());
  }

  LoadAccounts(with_loading = false, fetch_fresh = false): Promise<BudgetAccount[] | null> {
    return this._Load('accounts', 'accounts', this._accountData, with_loading, fetch_fresh, {
      path: 'budgeting/accounts/ac',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/accounts/ac', ...options }),
      store: (accounts) => this._SetAccounts(accounts.map((one) => ({ ...one, icon: iconOf(one.qfLoanType) }))),
    });
  }

  LoadCategories(with_loading = false, fetch_fresh = false): Promise<CategoryRecord[] | null> {
    return this._Load('categories', 'categories', this._categoryData, with_loading, fetch_fresh, {
      path: 'budgeting/categories/auto-complete-list',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/categories/auto-complete-list', ...options }),
      store: (categories) => this._categoryData.set(categories),
    });
  }

  LoadLabels(with_loading = false, fetch_fresh = false): Promise<LabelRecord[] | null> {
    return this._Load('labels', 'labels', this._availableLabels, with_loading, fetch_fresh, {
      path: 'budgeting/labels',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/labels', ...options }),
      store: (labels) => this.SetLabels(labels),
    });
  }

  LoadMerchantAutoSuggestions(with_loading = false, fetch_fresh = false): Promise<Suggestions | null> {
    return this._Load('merchants', 'autosuggestion', this._all_merchants_data, with_loading, fetch_fresh, {
      path: 'budgeting/accounts/auto-complete',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/accounts/auto-complete', ...options }),
      store: (found) => this.SetMerchantAutoSuggestions(found),
    });
  }

  LoadRules(with_loading = false, fetch_fresh = false): Promise<RuleRecord[] | null> {
    return this._Load('rules', 'rules', this._rules, with_loading, fetch_fresh, {
      path: 'budgeting/rules',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/rules', ...options }),
      store: (rules) => this._rules.set(rules),
    });
  }

  LoadRecurring(with_loading = false, fetch_fresh = false): Promise<RuleRecord[] | null> {
    return this._Load('recurring', 'recurring', this._recurring, with_loading, fetch_fresh, {
      path: 'budgeting/rules/subscription-rules',
      ask: (options) => API.fetchV3({ method: 'GET', action: 'budgeting/rules/subscription-rules', ...options }),
      store: (rules) => this._recurring.set(rules),
      silent: true,
    });
  }

  /** Everything that pickers and searches offer, as it is now. */
  async LoadAutoSuggestions(with_loading = false): Promise<void> {
    await Promise.all([
      this.LoadAccounts(with_loading, true),
      this.LoadCategories(with_loading, true),
      this.LoadLabels(with_loading, true),
      this.LoadMerchantAutoSuggestions(with_loading, true),
    ]);
  }

  /** Rejects when they can't be had: an empty list says that there are none. */
  async LoadGoals(with_loading = false, fetch_fresh = false): Promise<GoalRecord[]> {
    noteRead('budget-store/goals', () => this.LoadGoals());
    if (!fetch_fresh && !this.isCacheExpired('goals')) return this._goals();
    const options = this._Options(with_loading);
    const { answer, as_of } = await this._Busy('goals', () =>
      this._Newest(() => API.fetchV3({ method: 'GET', action: 'budgeting/goals', ...options })),
    );
    if (answer.error) throw new HttpFailure(200, { data: answer, message: answer.message });
    this._goals.set(answer);
    for (const key of ['goals', 'savings_goals', 'credit_debt_goals'] as const) this.updateCacheTimestamp(key, as_of);
    return answer;
  }

  /** An empty list is what a page sets when it couldn't load them, so the next who needs them asks again. */
  SetLabels(labels: LabelRecord[]): void {
    this._availableLabels.set(labels);
    if (labels.length) this.updateCacheTimestamp('labels');
    else this._cache_timestamps.labels.at = 0;
    this.updates.next('labels');
  }

  SetMerchantAutoSuggestions(found: Suggestions): void {
    this._all_merchants_data.set(found);
    this._Stored('merchants', 'merchants_auto_suggestions');
  }

  /** Holdings are loaded elsewhere, and given here for the look-ups. */
  SetHoldings(found: { holdings?: HoldingRecord[] }): void {
    this._holdings.set(found);
    this._Stored('holdings', 'holdings');
  }

  ClearHoldings(): void {
    this._holdings.set({});
    this._cache_timestamps.holdings.at = 0;
    this.updates.next('holdings');
  }

  /**
   * A member of the phone app can be signed in without a web session: then these calls bring the access token. Otherwise
   * they need, and use, the session.
   */
  GetApiExtra(): { sess: boolean; header?: Record<string, string> } {
    if (isLoggedIn() && isFullUser() && !hasSession() && isNativeApp()) {
      const token = LocalStorage.get('userAccessToken');
      const private_id = getSignOn()?.lo_pvt_id;
      if (token && private_id) return { sess: false, header: { AccessToken: token, PrivateID: String(private_id) } };
    }
    return { sess: true };
  }

  ClearData(): void {
    for (const list of [
      this._accountData,
      this._categoryData,
      this._availableLabels,
      this._rules,
      this._recurring,
      this._goals,
    ])
      list.set([]);
    this._all_merchants_data.set({ accounts: [], merchants: [] });
    this._holdings.set({});
    this._cache_timestamps = never();
    this._emptied += 1;
    // The answers to who has signed out never come.
    this._running.clear();
    this._loading.set({});
  }

  protected isCacheExpired(key: CacheKey): boolean {
    const { at, as_of } = this._cache_timestamps[key];
    return Date.now() - at >= lifetime || as_of !== this._AsOf();
  }

  protected updateCacheTimestamp(key: CacheKey, as_of = this._AsOf()): void {
    this._cache_timestamps[key] = { at: Date.now(), as_of };
  }

  protected _SetAccounts(accounts: BudgetAccount[]): void {
    this._accountData.set(accounts);
    this._Stored('accounts', 'accounts');
  }

  private _Options(with_loading: boolean): CallOptions {
    const { sess, header } = this.GetApiExtra();
    const mark = (begun: boolean) => () => {
      if (with_loading) events.emit('$page:vlm:transition', begun);
    };
    return { events: false, headers: header, needs_session: sess, before: mark(true), after: mark(false) };
  }

  private _Stored(key: CacheKey, update: BudgetUpdate): void {
    this.updateCacheTimestamp(key);
    this.updates.next(update);
  }

  /** Pages draw again when it ends, so by then the new data is stored. Two can run at once: the last one ends it. */
  private async _Busy<T>(key: LoadingKey, work: () => Promise<T>): Promise<T> {
    this._Count(key, 1);
    try {
      return await work();
    } finally {
      this._Count(key, -1);
    }
  }

  private _Count(key: LoadingKey, change: number): void {
    // Emptied meanwhile, it starts anew.
    const count = Math.max(0, (this._running.get(key) ?? 0) + change);
    this._running.set(key, count);
    const running = count > 0;
    if (untracked(this._loading)[key] === running) return;
    this._loading.update((loading) => ({ ...loading, [key]: running }));
    this.updates.next('loading');
  }

  private _AsOf(): string {
    return `${revision()} ${this._emptied}`;
  }

  /** If the data changes before the answer arrives, `ask` is called again. */
  private async _Newest<T>(ask: () => Promise<T>): Promise<{ answer: T; as_of: string }> {
    for (let attempt = 1; ; attempt += 1) {
      const as_of = this._AsOf();
      const answer = await ask();
      if (as_of === this._AsOf() || attempt === attempts) return { answer, as_of };
    }
  }

  /** What is held, unless it is old or unwanted; null when it can't be had, and then nothing changes. */
  private async _Load<T, Held extends T>(
    key: CacheKey,
    loading: LoadingKey,
    held: () => Held,
    with_loading: boolean,
    fetch_fresh: boolean,
    source: { path: string; ask: Ask<T>; store: (answer: T) => void; silent?: boolean },
  ): Promise<Held | null> {
    noteRead(`budget-store/${key}`, () => this._Load(key, loading, held, false, false, source));
    if (!fetch_fresh && !this.isCacheExpired(key)) return held();
    const options = this._Options(with_loading);
    return this._Busy(loading, async () => {
      try {
        const { answer, as_of } = await this._Newest(() => source.ask(options));
        if (!answer || answer.error) return null;
        source.store(answer);
        this.updateCacheTimestamp(key, as_of);
        return held();
      } catch (failure) {
        if (!source.silent) reportFailure(source.path, options, failure);
        return null;
      }
    });
  }
}

/** Names of headers only: their values are secret. */
function reportFailure(path: string, { needs_session, headers }: CallOptions, failure: unknown): void {
  captureMessage(`API ${path} has invalid response`, {
    extra: {
      device: isNativeAndroid() ? 'android' : isNativeIOS() ? 'ios' : 'web',
      extra_headers: { sess: needs_session, names: Object.keys(headers ?? {}) },
      error_details: failure instanceof HttpFailure ? { status: failure.status, type: failure.type } : String(failure),
    },
  });
}
