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

/** The name of what has changed, for listeners that hold a part of it. */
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

/**
 * Loads and holds the member's accounts, categories, labels and rules. They are signals, so views follow every change.
 */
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
      store: (accounts) =>
        this._SetAccounts(accounts.map((account) => ({ ...account, icon: iconOf(account.qfLoanType) }))),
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
      store: (suggestions) => this.SetMerchantAutoSuggestions(suggestions),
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

  /** Everything that pickers and searches can offer at the moment. */
  async LoadAutoSuggestions(with_loading = false): Promise<void> {
    await Promise.all([
      this.LoadAccounts(with_loading, true),
      this.LoadCategories(with_loading, true),
      this.LoadLabels(with_loading, true),
      this.LoadMerchantAutoSuggestions(with_loading, true),
    ]);
  }

  /** Rejects if they can't be loaded, because an empty list would mean that there are none. */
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

  /** Pages set an empty list if they couldn't load it, so an empty list is requested again. */
  SetLabels(labels: LabelRecord[]): void {
    this._availableLabels.set(labels);
    if (labels.length) this.updateCacheTimestamp('labels');
    else this._cache_timestamps.labels.at = 0;
    this.updates.next('labels');
  }

  SetMerchantAutoSuggestions(suggestions: Suggestions): void {
    this._all_merchants_data.set(suggestions);
    this._Stored('merchants', 'merchants_auto_suggestions');
  }

  /** Holdings are loaded by `holdings-data.ts`, and passed in here so that they can be looked up. */
  SetHoldings(holdings: { holdings?: HoldingRecord[] }): void {
    this._holdings.set(holdings);
    this._Stored('holdings', 'holdings');
  }

  ClearHoldings(): void {
    this._holdings.set({});
    this._cache_timestamps.holdings.at = 0;
    this.updates.next('holdings');
  }

  /**
   * Members of the phone app can be signed in without a web session. Then these calls send the access token. Otherwise
   * they need the session.
   */
  GetApiExtra(): { sess: boolean; header?: Record<string, string> } {
    // An effect that loads something must not do so again when the session ends.
    if (isNativeApp() && untracked(() => isLoggedIn() && isFullUser() && !hasSession())) {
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
    // After a sign-out, these answers never arrive.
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

  /**
   * Pages are drawn again when loading ends, so the new data has to be stored by then. If two requests overlap, loading
   * ends with the last one.
   */
  private async _Busy<T>(key: LoadingKey, work: () => Promise<T>): Promise<T> {
    this._Count(key, 1);
    try {
      return await work();
    } finally {
      this._Count(key, -1);
    }
  }

  private _Count(key: LoadingKey, change: number): void {
    // The collection was cleared meanwhile, so it is loaded again.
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

  /**
   * Returns the held collection, or loads it if it is out of date or `fetch_fresh` is set. If it can't be loaded, this
   * returns null and changes nothing.
   */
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

/** Logs only the names of headers, because their values are secret. */
function reportFailure(path: string, { needs_session, headers }: CallOptions, failure: unknown): void {
  captureMessage(`API ${path} has invalid response`, {
    extra: {
      device: isNativeAndroid() ? 'android' : isNativeIOS() ? 'ios' : 'web',
      extra_headers: { sess: needs_session, names: Object.keys(headers ?? {}) },
      error_details: failure instanceof HttpFailure ? { status: failure.status, type: failure.type } : String(failure),
    },
  });
}
