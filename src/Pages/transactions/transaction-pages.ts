import { computed, inject, Injectable, signal } from '@angular/core';
import type { TransactionRecord, TransactionSearch, TransactionSummary } from '../../../contract/transactions.ts';
import { API } from '../../shared/api/api';
import { TransactionsService } from '../../shared/money/transactions-service';
import { onForget } from '../../shared/core/forget';
import { accepted } from '../../shared/data/data-module';

/** Rows of a page, through which one scrolls. */
export const itemPerPage = 10_000;
/** Rows of the first request. Whoever scrolls on gets as many as there are, up to the most. */
const first_rows = 100;
const most_rows = 1000;

interface Found {
  transactions: TransactionRecord[];
  total: number;
}
type Range = TransactionSearch & { limit: number; offset: number };

const offsetOf = (page: number): number => (page - 1) * itemPerPage;

async function ask(data: Range): Promise<Found> {
  return accepted(await API.fetchV3({ method: 'POST', action: 'budgetingsearch/filter', data, events: false }));
}

/** With names and icons of what the rows carry as ids. */
async function askWhole(data: Range, service: TransactionsService): Promise<Found> {
  const [found, ...names] = await Promise.all([ask(data), service.LoadAccounts(), service.LoadCategories()]);
  if (names.includes(null)) throw new Error('no accounts or categories');
  return found;
}

/** Asked for before the page was there, which takes it over. */
let first: { data: string; rows: Promise<Found>; there?: Found } | null = null;
onForget(() => (first = null));

/** Milliseconds for which a page waits, so that it comes with its rows. A slower service finds it there already. */
const patience = 150;

export async function askFirst(search: TransactionSearch, page: number, service: TransactionsService): Promise<void> {
  const data = { ...search, limit: first_rows, offset: offsetOf(page) };
  const asked: typeof first = { data: JSON.stringify(data), rows: askWhole(data, service) };
  first = asked;
  const there = asked.rows.then(
    (rows) => void (asked.there = rows),
    () => undefined, // the page says so
  );
  await Promise.race([there, new Promise((resolve) => setTimeout(resolve, patience))]);
}

/** What a filter finds: the rows of one page, which come as one scrolls, and what all pages come to. */
@Injectable()
export class TransactionPages {
  readonly transactionData = signal<readonly TransactionRecord[]>([]);
  readonly summary = signal<TransactionSummary | null>(null);
  readonly isTransactionLoading = signal(true);
  readonly isTransactionFetching = signal(false);
  readonly isTransactionSummaryFetching = signal(false);
  /** The rows that still show are about to be replaced. */
  readonly isTransactionReplacing = signal(false);
  readonly failed = signal(false);
  /** Banks are about to bring some. */
  readonly syncing = signal(false);
  /** What follows on the page couldn't be had. */
  readonly more_failed = signal(false);

  /** Rows of this page that are still to come. */
  readonly left = computed(() => Math.min(itemPerPage, this._found() - this._offset) - this.transactionData().length);

  private readonly _service = inject(TransactionsService);
  private _search: TransactionSearch = {};
  private _offset = 0;
  private readonly _found = signal(0);
  /** Counts the questions: the answer to an older one comes too late. */
  private _turn = 0;

  /** In the background the old rows stay until the new ones are there. */
  async Load(search: TransactionSearch, page: number, background = false): Promise<void> {
    const turn = (this._turn += 1);
    this._search = search;
    this._offset = offsetOf(page);
    this.isTransactionFetching.set(true);
    this.failed.set(false);
    this.more_failed.set(false);
    this.isTransactionReplacing.set(background);
    const data = { ...search, limit: first_rows, offset: this._offset };
    // Only for a page that opens: who asks again may know of a change.
    const begun = turn === 1 && first?.data === JSON.stringify(data) ? first : null;
    first = null;
    void this.FetchTransactionSummary(background);
    if (begun?.there) return this._Show(begun.there);
    if (!background) {
      this.isTransactionLoading.set(true);
      this.transactionData.set([]);
    }
    const found = await (begun?.rows ?? askWhole(data, this._service)).catch(() => null);
    if (turn === this._turn) this._Show(found);
  }

  private _Show(found: Found | null): void {
    if (found) {
      this._found.set(found.total);
      this.transactionData.set(found.transactions);
    } else this.failed.set(true);
    this.isTransactionLoading.set(false);
    this.isTransactionReplacing.set(false);
    this.isTransactionFetching.set(false);
  }

  /** The same question again; the rows stay until the answer is there. */
  Reload(): Promise<void> {
    return this.Load(this._search, this._offset / itemPerPage + 1, true);
  }

  /** All that are still to come on this page. */
  Rest(): Promise<void> {
    return this.More(itemPerPage);
  }

  /** The next rows of this page. */
  async More(most = Math.min(this.transactionData().length, most_rows)): Promise<void> {
    const rows = this.transactionData();
    const left = this.left();
    if (left <= 0 || this.isTransactionFetching()) return;
    const turn = this._turn;
    this.isTransactionFetching.set(true);
    this.more_failed.set(false);
    try {
      const found = await ask({ ...this._search, limit: Math.min(most, left), offset: this._offset + rows.length });
      if (turn !== this._turn) return;
      // One that arrived meanwhile has moved the others.
      const known = new Set(this.transactionData().map(({ id }) => id));
      const fresh = found.transactions.filter(({ id }) => !known.has(id));
      this._found.set(fresh.length ? found.total : 0);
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

  /** A row was changed, and shows so at once. */
  Replace(item: TransactionRecord): void {
    this.transactionData.update((rows) => rows.map((row) => (row.id === item.id ? item : row)));
  }

  Remove({ id }: TransactionRecord): void {
    this.transactionData.update((rows) => rows.filter((row) => row.id !== id));
    this._found.update((count) => count - 1);
  }

  /** The parts of a split stand where the whole was, or the whole where its parts were. */
  Regroup(item: TransactionRecord, children: TransactionRecord[]): void {
    const rows = this.transactionData();
    const belongs = ({ id, parentId }: TransactionRecord): boolean => id === item.id || parentId === item.id;
    const others = rows.filter((row) => !belongs(row));
    const shown = children.length ? children : [item];
    this.transactionData.set(others.toSpliced(rows.findIndex(belongs), 0, ...shown));
    this._found.update((count) => count + others.length + shown.length - rows.length);
  }
}
