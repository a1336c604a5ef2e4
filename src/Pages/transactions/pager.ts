export interface PagerButton {
  title: string;
  /** True for the current page. */
  disabled: boolean;
  key: number | 'prev' | 'next';
}

const width = 5;

/** Buttons for five pages, starting with the current one. Near the end, they are the last five. */
export function GeneratePaginations(page: number, pages: number): PagerButton[] {
  let [start, end] = [page, Math.min(pages, page + width - 1)];
  if (end - start + 1 < width && pages >= width) [start, end] = [pages - width + 1, pages];
  const numbers = Array.from({ length: Math.max(0, end - start + 1) }, (_, i) => start + i);
  return [
    ...(page > 1 ? [{ title: 'Prev', disabled: false, key: 'prev' } as const] : []),
    ...numbers.map((number) => ({ title: String(number), disabled: number === page, key: number })),
    ...(page < pages ? [{ title: 'Next', disabled: false, key: 'next' } as const] : []),
  ];
}
