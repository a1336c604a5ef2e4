import { computed, inject, Injectable, signal } from '@angular/core';
import type { TransactionRecord, TransactionSearch, TransactionSummary } from '../../../contract/transactions.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { TransactionsService } from '../../shared/money/transactions-service';
import { events } from '../../shared/core/events';
import { onForget } from '../../shared/core/forget';
import { revision } from '../../shared/core/revision';
import { accepted } from '../../shared/data/data-module';
import { mayEdit } from '../../shared/session/user-session';
import { isRowOpen } from '../../shared/transactions/list/near-view';
import { wait } from '../../shared/util/turns';
import { afterPaint } from '../../shared/util/when-quiet';

/** The number of rows on a page. Scrolling loads them in steps. */
export const itemPerPage = 10_000;
/** The number of rows in the first request. Each further request doubles the rows, up to the maximum. */
const first_rows = 100;
const most_rows = 1000;

interface Rows {
  transactions: TransactionRecord[];
  total: number;
}
type Range = TransactionSearch & { limit: number; offset: number };

const offsetOf = (page: number): number => (page - 1) * itemPerPage;

async function ask(data: Range): Promise<Rows> {
  return accepted(await API.fetchV3({ method: 'POST', action: 'budgetingsearch/filter', data, events: false }));
}

/** Also loads accounts and categories, because the rows only contain their ids. */
async function askWhole(data: Range, service: TransactionsService): Promise<Rows> {
  const [rows, ...names] = await Promise.all([ask(data), service.LoadAccounts(), service.LoadCategories()]);
  if (names.includes(null)) throw new Error('no accounts or categories');
  return rows;
}

/** The first rows, requested before the page exists. The page takes them over. */
interface Early {
  /** The request as JSON. */
  data: string;
  /** The `revision` under which it was made, and when. */
  as_of: string;
  at: number;
  rows: Promise<Rows>;
  there?: Rows;
}
let early: Early | null = null;
const drop = (): void => void (early = null);
onForget(drop);
events.subscribe('$page:dataclear', drop);

/** Milliseconds that early rows wait for the page. Banks can send new transactions at any time. */
const lifetime = 60_000;
/** Milliseconds that navigation waits for the first rows. If the service is slower, the page opens without them. */
const patience = 150;

/**
 * The first rows wait as long for the line above them, about transactions to review. If it came later, they would move
 * away from a finger.
 */
async function askWithLine(data: Range, service: TransactionsService): Promise<Rows> {
  const line = mayEdit() ? service.GetTransactionToReview() : null;
  const rows = await askWhole(data, service);
  await Promise.race([line, wait(patience)]);
  return rows;
}

const earlyFor = (data: string): Early | null =>
  early?.data === data && early.as_of === revision() && Date.now() - early.at < lifetime ? early : null;

function begin(search: TransactionSearch, page: number, service: TransactionsService): Early {
  const range = { ...search, limit: first_rows, offset: offsetOf(page) };
  const data = JSON.stringify(range);
  return (early = earlyFor(data) ?? { data, as_of: revision(), at: Date.now(), rows: askWithLine(range, service) });
}

/** For the guard: requests the first rows, unless that has already happened. */
export async function askFirst(search: TransactionSearch, page: number, service: TransactionsService): Promise<void> {
  const request = begin(search, page, service);
  const there = request.rows.then(
    (rows) => void (request.there = rows),
    () => undefined, // the page shows the error
  );
  await Promise.race([there, wait(patience)]);
}

/** For another page, from which the member may go on to the transactions. A failure isn't kept. */
export async function askAhead(search: TransactionSearch, service: TransactionsService): Promise<void> {
  const request = begin(search, 1, service);
  await request.rows.catch(() => {
    if (early === request) drop();
  });
}

/** The results of a filter: the rows of one page, loaded while scrolling, and the totals of all pages. */
@Injectable()
export class TransactionPages {
  readonly transactionData = signal<readonly TransactionRecord[]>([]);
  readonly summary = signal<TransactionSummary | null>(null);
  readonly isTransactionLoading = signal(true);
  readonly isTransactionFetching = signal(false);
  readonly isTransactionSummaryFetching = signal(false);
  /** The visible rows are old and will be replaced. */
  readonly isTransactionReplacing = signal(false);
  /** Why the rows couldn't be loaded. */
  readonly failed = signal<HttpFailure | null>(null);
  /** Banks are still sending transactions. */
  readonly syncing = signal(false);
  /** The visible rows may be old, because new ones couldn't be loaded while a row was open. */
  is_outdated = false;
  /** The next rows couldn't be loaded. */
  readonly more_failed = signal(false);

  /** The number of rows on this page that haven't been loaded yet. */
  readonly left = computed(() => Math.min(itemPerPage, this._total() - this._offset) - this.transactionData().length);

  readonly last_page = computed(() => (this._total() ? Math.ceil(this._total() / itemPerPage) : Infinity));

  private readonly _service = inject(TransactionsService);
  private _search: TransactionSearch = {};
  private _offset = 0;
  private readonly _total = signal(0);
  /** Counts the requests, so that an answer to an older one is ignored. */
  private _turn = 0;

  /** The accounts to which the list is limited. */
  get accounts(): string[] {
    return this._search.accounts ?? [];
  }

  /** With `background`, the old rows stay visible until the new ones arrive. */
  async Load(search: TransactionSearch, page: number, background = false): Promise<void> {
    const turn = (this._turn += 1);
    const offset = offsetOf(page);
    // All rows that the member has scrolled through stay, because one of them may be open.
    const is_same = background && search === this._search && offset === this._offset;
    const limit = is_same ? Math.max(first_rows, this.transactionData().length) : first_rows;
    this._search = search;
    this._offset = offset;
    this.isTransactionFetching.set(true);
    this.failed.set(null);
    this.more_failed.set(false);
    this.isTransactionReplacing.set(background);
    const data = { ...search, limit, offset };
    // The early request is only used when the page opens. Later requests may follow a change, so they need new data.
    const begun = turn === 1 ? earlyFor(JSON.stringify(data)) : null;
    drop();
    void this._Totals(turn, background);
    if (begun?.there) return this._Show(begun.there);
    if (!background) {
      this.isTransactionLoading.set(true);
      this.transactionData.set([]);
    }
    const rows = await (begun?.rows ?? askWhole(data, this._service)).catch((failure: unknown) =>
      failure instanceof HttpFailure ? failure : new HttpFailure(0),
    );
    if (turn !== this._turn) return;
    // The error would take the place of the list, and of what the member has typed into an open row.
    this.is_outdated = background && rows instanceof HttpFailure && isRowOpen();
    this._Show(this.is_outdated ? null : rows);
  }

  /** When the page opens, the totals follow its first paint. */
  private async _Totals(turn: number, background: boolean): Promise<void> {
    if (turn === 1) await afterPaint();
    if (turn === this._turn) await this.FetchTransactionSummary(background);
  }

  /** Without new rows, the old ones stay. */
  private _Show(rows: Rows | HttpFailure | null): void {
    if (rows instanceof HttpFailure) this.failed.set(rows);
    else if (rows) {
      this._total.set(rows.total);
      // Beyond the last page, the list goes on waiting for that page.
      if (rows.total > 0 && !rows.transactions.length) return;
      this.transactionData.set(rows.transactions);
    }
    this.isTransactionLoading.set(false);
    this.isTransactionReplacing.set(false);
    this.isTransactionFetching.set(false);
  }

  /** Loads the rows again. The old ones stay visible in the meantime. */
  Reload(): Promise<void> {
    return this.Load(this._search, this._offset / itemPerPage + 1, true);
  }

  /** Loads all remaining rows of this page. */
  Rest(): Promise<void> {
    return this.More(itemPerPage);
  }

  /** Loads the next rows of this page. */
  async More(most = Math.min(this.transactionData().length, most_rows)): Promise<void> {
    const rows = this.transactionData();
    const left = this.left();
    if (left <= 0 || this.isTransactionFetching()) return;
    const turn = this._turn;
    this.isTransactionFetching.set(true);
    this.more_failed.set(false);
    try {
      const more = await ask({ ...this._search, limit: Math.min(most, left), offset: this._offset + rows.length });
      if (turn !== this._turn) return;
      // A transaction that arrived in the meantime shifts the others, so some rows may already be in the list.
      const known = new Set(this.transactionData().map(({ id }) => id));
      const fresh = more.transactions.filter(({ id }) => !known.has(id));
      this._total.set(fresh.length ? more.total : 0);
      this.transactionData.update((shown) => [...shown, ...fresh]);
    } catch {
      if (turn !== this._turn) return;
      this.more_failed.set(true);
    }
    this.isTransactionFetching.set(false);
  }

  async FetchTransactionSummary(background = false): Promise<void> {
    const search = this._search;
    if (!background) this.summary.set(null);
    this.isTransactionSummaryFetching.set(true);
    const answer = await API.fetchV3({
      method: 'POST',
      action: 'budgetingsearch/summary',
      data: search,
      events: false,
    }).catch(() => null);
    if (search !== this._search) return;
    this.isTransactionSummaryFetching.set(false);
    if (answer && !answer.error) this.summary.set(answer);
  }

  /** Shows a changed transaction right away. */
  Replace(item: TransactionRecord): void {
    this.transactionData.update((rows) => rows.map((row) => (row.id === item.id ? item : row)));
  }

  Remove({ id }: TransactionRecord): void {
    this.transactionData.update((rows) => rows.filter((row) => row.id !== id));
    this._total.update((count) => count - 1);
  }

  /** Replaces a transaction with the parts that it was split into, or the parts with the original transaction. */
  Regroup(item: TransactionRecord, children: TransactionRecord[]): void {
    const rows = this.transactionData();
    const belongs = ({ id, parentId }: TransactionRecord): boolean => id === item.id || parentId === item.id;
    const others = rows.filter((row) => !belongs(row));
    const shown = children.length ? children : [item];
    this.transactionData.set(others.toSpliced(rows.findIndex(belongs), 0, ...shown));
    this._total.update((count) => count + others.length + shown.length - rows.length);
  }
}
