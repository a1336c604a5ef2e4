/**
 * To be called before a row that is open for editing disappears. What takes its place is lower than the form, and could be
 * above the window. Members who have scrolled on meanwhile stay where they are.
 */
export function showStart(row: HTMLElement): void {
  const { top, bottom } = row.getBoundingClientRect();
  if (top < 0 && bottom > 0) row.scrollIntoView();
}
