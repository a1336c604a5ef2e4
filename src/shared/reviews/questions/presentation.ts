/** How many questions stand open at first. Pages name it in words. */
export function openAtFirst(presentation: string, full_qna: number): number {
  const name = presentation.toLowerCase() || 'first full version, rest short version';
  if (name === 'first full version, rest short version') return 1;
  return ['all short version', 'all collapsed', 'only question'].includes(name) ? 0 : full_qna;
}
