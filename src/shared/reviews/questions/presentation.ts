/** How many questions are open at first. Pages choose this with a phrase. */
export function openAtFirst(presentation: string, full_qna: number): number {
  const name = presentation.toLowerCase() || 'first full version, rest short version';
  if (name === 'first full version, rest short version') return 1;
  return ['all short version', 'all collapsed', 'only question'].includes(name) ? 0 : full_qna;
}
