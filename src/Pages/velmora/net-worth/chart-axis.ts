/**
 * The ends of the value axis. It starts at 0, or lower for negative values, and leaves some space above the highest
 * value.
 */
export function chartEnds(values: readonly number[]): { min: number; max?: number } {
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const min = Math.min(0, lowest);
  return lowest === highest ? { min } : { min, max: highest + Math.abs(highest) / 10 };
}

/** The indexes of the points with a date below them: the first, the last, and some at regular distances in between. */
export function getDynamicChartLabelsAndIndexes(count: number, middle: number): number[] {
  if (count <= middle + 2) return Array.from({ length: count }, (_, i) => i);
  const step = Math.floor((count - 2) / (middle + 1));
  return [0, ...Array.from({ length: middle }, (_, i) => (i + 1) * step), count - 1];
}
