import { chmodSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';
import { beganAt, beginAt, clockShift, shiftClock } from '../core/clock.ts';
import { type Member, type State, state, stateOfText, textOfState } from '../state.ts';

/** What is saved besides the members and the files that they uploaded. */
const restOf = () => ({
  ...state,
  members: [],
  avatars: new Map(),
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
const layoutOf = ({ members, ...rest }: State): string =>
  fieldsIn({ ...rest, member: members[0] })
    .sort()
    .join();

/**
 * Keeps the state in a file, so that it survives any end of the service. Each member is a row, their receipts are
 * another, and only rows that have changed are written.
 */
export class SavedState {
  private readonly _file: DatabaseSync;
  private readonly _layout = layoutOf(state);
  /** What each row contains, by its name. */
  private readonly _rows = new Map<string, string>();
  /** The private ids of the members who are saved soon. */
  private readonly _waiting = new Set<string>();
  private _timer?: ReturnType<typeof setTimeout>;

  constructor(path: string) {
    this._file = new DatabaseSync(path);
    chmodSync(path, 0o600);
    this._file.exec('CREATE TABLE IF NOT EXISTS rows (name TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT');
    this._Read();
    this.Save(state.members);
  }

  /** Writes what has changed of these members, and of everything that belongs to no member. */
  Save(members: Iterable<Member>): void {
    const rows: [name: string, text: string][] = [
      ['form', this._layout],
      ['rest', textOfState(restOf())],
      ['avatars', textOfState({ avatars: state.avatars })],
    ];
    for (const member of members) {
      const { receipts = {}, ...money } = member.money;
      rows.push([`member ${member.privateId}`, textOfState({ ...member, money } as object)]);
      rows.push([`receipts ${member.privateId}`, JSON.stringify(receipts)]);
    }
    const changed = rows.filter(([name, text]) => this._rows.get(name) !== text);
    if (!changed.length) return;
    const write = this._file.prepare('INSERT OR REPLACE INTO rows VALUES (?, ?)');
    this._file.exec('BEGIN');
    for (const [name, text] of changed) {
      write.run(name, text);
      this._rows.set(name, text);
    }
    this._file.exec('COMMIT');
  }

  /**
   * Saves a moment later, together with what else happens until then, because the text of a member with many
   * transactions takes long to make. This is for calls that only read: what they change follows from the date.
   */
  SaveSoon(members: Iterable<Member>): void {
    for (const { privateId } of members) this._waiting.add(privateId);
    this._timer ??= setTimeout(() => {
      this._timer = undefined;
      this.Save(state.members.filter(({ privateId }) => this._waiting.has(privateId)));
      this._waiting.clear();
    }, 500);
  }

  /** Forgets everything that was saved. What the service holds now is written with the next change. */
  Clear(): void {
    this._file.exec('DELETE FROM rows');
    this._rows.clear();
  }

  private _Read(): void {
    for (const { name, text } of this._file.prepare('SELECT name, text FROM rows').all())
      this._rows.set(String(name), String(text));
    if (!this._rows.size) return;
    if (this._rows.get('form') !== this._layout) {
      console.log('The saved data is from another version of the sample service, so it starts with fresh data.');
      return this.Clear();
    }
    const read = (name: string): object => stateOfText(this._rows.get(name) ?? '{}');
    const { order, shift, began, ...rest } = read('rest') as Rest;
    const members = order.map((id) => {
      const member = read(`member ${id}`) as Member;
      member.money.receipts = read(`receipts ${id}`) as Member['money']['receipts'];
      return member;
    });
    Object.assign(state, rest, read('avatars'), { members });
    shiftClock(shift);
    beginAt(began);
  }
}
