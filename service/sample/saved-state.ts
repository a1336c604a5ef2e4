import { chmodSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';
import { normalized } from '../../contract/names.ts';
import { updated } from '../calls/up-to-date.ts';
import { beganAt, beginAt, clockShift, shiftClock } from '../core/clock.ts';
import { deleteUploads, keepUploadsIn } from '../core/uploads.ts';
import { accountId, openLoans } from '../figures/account.ts';
import { freeParts } from '../money/transaction-groups.ts';
import { seedCategories } from '../records/money-categories.ts';
import type { KnownBalances } from '../records/money-records.ts';
import { type Answered, type Member, type State, state, stateOfText, textOfState } from '../state.ts';

/** What is saved besides the members and the answers to repeated requests. */
const restOf = () => ({
  ...state,
  members: [],
  answered: new Map(),
  order: state.members.map(({ privateId }) => privateId),
  shift: clockShift(),
  began: beganAt(),
});
type Rest = ReturnType<typeof restOf>;

/** The names of all fields, also in records within records, but not in lists. */
const fieldsIn = (record: object, path = ''): string[] =>
  Object.entries(record).flatMap(([name, value]) => [
    `${path}${name}`,
    ...(value instanceof Object && !Array.isArray(value) ? fieldsIn(value, `${path}${name}.`) : []),
  ]);

/**
 * What fresh data looks like. Data that was saved before a field was added or removed doesn't fit the code any more.
 * The first member stands for all of them.
 */
function layoutOf({ members: [member], ...rest }: State): string {
  // What rules have changed is stored by transaction, and each sample has others.
  const money = { ...member?.money, ruled: {} };
  return fieldsIn({ ...rest, member: { ...member, money } })
    .sort()
    .join();
}

/**
 * Brings a member whom an earlier version has saved into today's form. Records in lists need this when their fields change,
 * because `layoutOf` doesn't look into lists.
 */
function renew(member: Member & { savings?: number }): void {
  const { money, quillmark, savings } = member;
  // Earlier versions could delete the whole of a split transaction without its parts.
  freeParts(money);
  // They only had the last known balance of an account.
  for (const [id, known] of Object.entries(money.known)) money.known[id] = [known].flat() as KnownBalances;
  // What was past due on a loan was stored with its known balances.
  for (const loan of openLoans(member)) {
    const first = money.known[accountId(loan)]?.findLast(({ pastDue }) => pastDue !== undefined);
    if (first) (money.firstLate ??= {})[loan.tradeLineLogicalId] ??= first;
  }
  // Each spelling of a merchant could have a rule of its own. The one that was used last stays.
  const byMerchant = Map.groupBy(money.rules, ({ qfDisplayMerchantName: name }) => normalized(name));
  money.rules = [...byMerchant.values()].flatMap((rules) => {
    const names = rules.map(({ qfDisplayMerchantName: name }) => name);
    const last = money.transactions.find(({ qfDisplayMerchantName: name }) => names.includes(name));
    return rules.filter(({ qfDisplayMerchantName: name }) => name === (last?.qfDisplayMerchantName ?? names[0]));
  });
  // What was saved at the sign-up had a place of its own.
  if (savings !== undefined) quillmark.savings ??= savings;
  delete member.savings;
  // They had fewer subcategories, such as none for rent.
  for (const { userCategoryId: id, group } of seedCategories()) {
    const own = money.categories.find(({ userCategoryId, isDeleted }) => userCategoryId === id && !isDeleted);
    const known = new Set(own?.group.map(({ userCategoryId }) => userCategoryId));
    own?.group.push(...group.filter(({ userCategoryId }) => !known.has(userCategoryId)));
  }
}

const answerRow = 'answer ';

/**
 * Keeps the state in a file, so that it survives any end of the service. Only rows that have changed are written. Each
 * member is a row. What can become long has rows of its own, so that its text is only made when it may have changed:
 * transactions, and the answers to requests that may be repeated.
 */
export class SavedState {
  private readonly _file: DatabaseSync;
  private readonly _layout = layoutOf(state);
  /** What each row contains, by its name: its text, or the answer that the text was made of. */
  private _rows: ReadonlyMap<string, string | Answered> = new Map();
  /** The private ids of the members who may have changed since the last save. */
  private readonly _changed = new Set<string>();
  private _timer?: ReturnType<typeof setTimeout>;

  constructor(path: string) {
    this._file = new DatabaseSync(path, { timeout: 3000 });
    chmodSync(path, 0o600);
    this._file.exec('CREATE TABLE IF NOT EXISTS rows (name TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT');
    keepUploadsIn(this._file);
    this._Read();
    this.SaveAll();
  }

  /**
   * Writes what has changed of everybody who was brought up to date, of these other members, and of everything that
   * belongs to no member. If that fails, it is tried again.
   */
  Save(others: Iterable<Member> = []): void {
    this.SaveSoon(others);
    this._Write();
  }

  /** After a change that can be about anything. */
  SaveAll(): void {
    for (const { privateId } of state.members) updated.add(privateId);
    this.Save();
  }

  /**
   * Saves a moment later, together with what else happens until then, because the text of a member with many
   * transactions takes long to make. This is for calls that only read: what they change follows from the date.
   */
  SaveSoon(others: Iterable<Member> = []): void {
    for (const { privateId } of others) this._changed.add(privateId);
    this._timer ??= setTimeout(() => {
      this._timer = undefined;
      try {
        this._Write();
      } catch (error) {
        console.error('The state could not be saved.', error);
        this.SaveSoon();
      }
    }, 500);
  }

  private _Write(): void {
    const rows = new Map<string, string | Answered>([
      ['form', this._layout],
      ['rest', textOfState(restOf())],
      ...[...state.answered].map(([key, answer]) => [answerRow + key, answer] as const),
    ]);
    const add = (name: string, may_differ: boolean, text: () => string): void =>
      void rows.set(name, (!may_differ && this._rows.get(name)) || text());
    for (const member of state.members) {
      const { privateId: id } = member;
      const { transactions, ruled, ...money } = member.money;
      add(`member ${id}`, updated.has(id) || this._changed.has(id), () => textOfState({ ...member, money } as object));
      add(`transactions ${id}`, updated.has(id), () => JSON.stringify({ transactions, ruled }));
    }
    this._Replace(rows);
    updated.clear();
    this._changed.clear();
    clearTimeout(this._timer);
    this._timer = undefined;
  }

  /** Writes these rows, unless they are the same as before, and deletes all others. */
  private _Replace(rows: Map<string, string | Answered>): void {
    const changed = [...rows].filter(([name, content]) => this._rows.get(name) !== content);
    const gone = [...this._rows.keys()].filter((name) => !rows.has(name));
    if (!changed.length && !gone.length) return;
    const write = this._file.prepare('INSERT OR REPLACE INTO rows VALUES (?, ?)');
    const remove = this._file.prepare('DELETE FROM rows WHERE name = ?');
    this._file.exec('BEGIN IMMEDIATE');
    try {
      for (const [name, content] of changed)
        write.run(name, typeof content === 'string' ? content : JSON.stringify(content));
      for (const name of gone) remove.run(name);
      this._file.exec('COMMIT');
    } catch (error) {
      if (this._file.isTransaction) this._file.exec('ROLLBACK');
      throw error;
    }
    this._rows = rows;
  }

  private _Read(): void {
    const rows = new Map(
      this._file
        .prepare('SELECT name, text FROM rows')
        .all()
        .map(({ name, text }) => [String(name), String(text)]),
    );
    if (!rows.size) return;
    if (rows.get('form') !== this._layout) {
      console.log('The saved data is from another version of the sample service, so it starts with fresh data.');
      this._file.exec('DELETE FROM rows');
      return deleteUploads();
    }
    this._rows = rows;
    const read = (name: string): object => stateOfText(rows.get(name) ?? '{}');
    const { order, shift, began, ...rest } = read('rest') as Rest;
    const members = order.map((id) => {
      const member = read(`member ${id}`) as Member;
      Object.assign(member.money, JSON.parse(rows.get(`transactions ${id}`) ?? '{}'));
      renew(member);
      return member;
    });
    const answers = [...rows].filter(([name]) => name.startsWith(answerRow));
    const answered = new Map(answers.map(([name, text]) => [name.slice(answerRow.length), JSON.parse(text)]));
    Object.assign(state, rest, { members, answered });
    shiftClock(shift);
    beginAt(began);
  }
}
