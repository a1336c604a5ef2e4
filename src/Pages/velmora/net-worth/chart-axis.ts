/** The ends of the value axis: it begins at 0 unless values lie below, and leaves some air above the highest. */
export function chartEnds(values: readonly number[]): { min: number; max?: number } {
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const min = Math.min(0, lowest);
  return lowest === highest ? { min } : { min, max: highest + Math.abs(highest) / 10 };
}

/** Which of so many points have their day written below: the ends, and some at even distances between them. */
export function getDynamicChartLabelsAndIndexes(count: number, middle: number): number[] {
  if (count <= middle + 2) return Array.from({ length: count }, (_, i) => i);
  const step = Math.floor((count - 2) / (middle + 1));
  return [0, ...Array.from({ length: middle }, (_, i) => (i + 1) * step), count - 1];
}
