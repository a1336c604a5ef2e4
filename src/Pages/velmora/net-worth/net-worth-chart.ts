/*
 * Turns a history of amounts by date into the inputs of a general chart. The history first becomes
 * a list of points, and the ends of the axis and the labelled indexes are both computed from that
 * list, so they follow when `chart_data` changes.
 */
import { Component, computed, input } from '@angular/core';
import type { NetWorthHistory } from '../../../../contract/net-worth.ts';
import { Chart } from '../../../shared/display/chart/chart';
import { cents, formatTotal } from '../../../shared/util/money';
import { chartEnds, getDynamicChartLabelsAndIndexes } from './chart-axis';

/** A chart of how an amount has changed. It is on a dark background below the amount. */
@Component({
  selector: 'net-worth-chart',
  imports: [Chart],
  template: `
    <qf-chart
      [height]="140"
      [name]="title()"
      [points]="points()"
      [format]="amount"
      [min]="ends().min"
      [max]="ends().max"
      axis
      [step]="ends().step"
      [labelled]="labelled()"
      [colors]="{ current: 'var(--qf-wax)' }"
    />
  `,
})
export class NetWorthChartOverlay {
  readonly title = input.required<string>();
  readonly chart_data = input.required<NetWorthHistory>();

  /**
   * The points keep the dollars of the history. They are converted to cents here, when a text is
   * needed.
   */
  protected readonly amount = (dollars: number): string => formatTotal(cents(dollars));
  protected readonly points = computed(() =>
    Object.entries(this.chart_data()).map(([date, value]) => ({ date, value })),
  );
  /**
   * If all values are equal, `max` and `step` are undefined, and just `min` is set.
   */
  protected readonly ends = computed(() => chartEnds(this.points().map(({ value }) => value)));
  /**
   * With 10 points, the step is floor(8 / 3) = 2, so the indexes 0, 2, 4 and 9 get a date.
   */
  protected readonly labelled = computed(() => getDynamicChartLabelsAndIndexes(this.points().length, 2));
}
