/** Reads texts such as "$1,234.50", "7 years" and "12%" as numbers. Texts without a number sort last. */
export function numberIn(text: string): number {
  const [digits] = /-?\d[\d,]*(\.\d+)?/.exec(text.replace('−', '-')) ?? [];
  return digits === undefined ? Infinity : Number(digits.replaceAll(',', ''));
}

export type Order = 'asc' | 'desc';

/** Sorts by number if the whole column holds numbers, otherwise by text. Equal rows keep their order. */
export function sortRows<T>(rows: readonly T[], cell: (row: T) => string, order: Order): T[] {
  const texts = new Map(rows.map((row) => [row, cell(row).trim()]));
  const numeric = [...texts.values()].every((text) => !text || /^\W*\d/.test(text));
  const text = (row: T): string => texts.get(row) ?? '';
  const compare = (a: T, b: T): number => {
    if (!numeric) return text(a).localeCompare(text(b));
    const [left, right] = [numberIn(text(a)), numberIn(text(b))];
    return left === right ? 0 : left - right;
  };
  return rows.toSorted((a, b) => (order === 'asc' ? compare(a, b) : compare(b, a)));
}

/** Lets readers sort a table by tapping the headers of its number columns: largest first, then smallest first. */
export function sortable(table: HTMLTableElement): void {
  const body = table.tBodies[0];
  const heads = [...table.querySelectorAll<HTMLTableCellElement>('thead th')];
  for (const head of heads) {
    const numeric = head.classList.contains('rank-numeric');
    head.dataset['sortMethod'] = numeric ? 'number' : 'none';
    if (!numeric || !body) continue;
    const text = head.querySelector('p') ?? head;
    const button = Object.assign(document.createElement('button'), { type: 'button' });
    const arrow = Object.assign(document.createElement('i'), { className: 'rank-arrow' });
    button.append(...text.childNodes, ' ', arrow);
    text.append(button);
    button.addEventListener('click', () => {
      const order = head.ariaSort === 'descending' ? 'asc' : 'desc';
      for (const other of heads) other.ariaSort = null;
      head.ariaSort = order === 'asc' ? 'ascending' : 'descending';
      body.append(...sortRows([...body.rows], (row) => row.cells[head.cellIndex]?.textContent ?? '', order));
    });
  }
}
