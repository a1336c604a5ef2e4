/** The value axis: it begins at 0 unless there are values below, and leaves some room above the highest one. */
export function chartEnds(values: readonly number[]): { min: number; max?: number; step?: number } {
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const min = Math.min(0, lowest);
  if (lowest === highest) return { min };
  const max = highest + Math.abs(highest) / 10;
  return { min, max, step: (max - lowest) / 5 };
}

/** The indexes of the points with a date below them: the first, the last, and some at regular distances in between. */
export function getDynamicChartLabelsAndIndexes(count: number, middle: number): number[] {
  if (count <= middle + 2) return Array.from({ length: count }, (_, i) => i);
  const step = Math.floor((count - 2) / (middle + 1));
  return [0, ...Array.from({ length: middle }, (_, i) => (i + 1) * step), count - 1];
}
