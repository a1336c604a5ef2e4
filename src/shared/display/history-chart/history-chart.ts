import { Component, computed, input, output } from '@angular/core';
import { formatMonth } from '../../util/dates';
import { numberToCurrency } from '../../util/numbers';
import { Chart } from '../chart/chart';
import type { ChartPoint } from '../chart/plot';

export interface HistoryTooltip {
  /** A pattern made of "MMMM", "MMM", "DD", "D" and "YYYY". */
  dateFormat: string;
  /** "with-dot": day and amount are in one line, with a dot between them. */
  textFormat: string;
  textPrefix: string;
  bodyFontSize: number;
  onlyShowAmount: boolean;
}

const tooltip: HistoryTooltip = {
  dateFormat: 'MMM DD, YYYY',
  textFormat: 'with-dot',
  textPrefix: '',
  bodyFontSize: 12,
  onlyShowAmount: false,
};

/**
 * The history of a balance, in dollars, as the service sends it: `[data]="[{ date: '2026-12-21', value: 1118.4 }]"`.
 */
@Component({
  selector: 'history-chart',
  imports: [Chart],
  template: `
    <qf-chart
      axis
      [name]="label() || 'History'"
      [points]="data()"
      [type]="type()"
      [colors]="{ current: config().borderColor }"
      [fill]="config().lineBackgroundColor"
      [min]="min()"
      [max]="max()"
      [round]="make_y_axis_round()"
      [show_points]="show_point() && data().length <= 31"
      [format]="amount()"
      [tip]="tip()"
      [tip_size]="tips().bodyFontSize"
      (showing)="onTooltipShowingStatusChange.emit($event)"
    />
  `,
})
export class HistoryChartComp {
  readonly data = input<readonly ChartPoint[]>([]);
  readonly label = input<string | null>('Historical Balance');
  readonly type = input<'line' | 'bar'>('line');
  /** Without `lineBackgroundColor`, the area below the line stays empty. */
  readonly config = input<{ borderColor: string; lineBackgroundColor?: string }>({ borderColor: 'var(--qf-chart-1)' });
  readonly max = input<number>();
  readonly min = input<number>();
  readonly tooltip = input<Partial<HistoryTooltip>>({});
  readonly currency_sign = input('$');
  readonly show_point = input(true);
  readonly make_y_axis_round = input(false);
  readonly onTooltipShowingStatusChange = output<boolean>();

  protected readonly tips = computed(() => ({ ...tooltip, ...this.tooltip() }));

  /** Shows cents only for amounts that have some. */
  protected readonly amount = computed(() => {
    const sign = this.currency_sign();
    return (value: number): string => {
      return numberToCurrency(value, 2, sign, ',', '.', !Number.isInteger(value));
    };
  });

  protected readonly tip = computed(() => {
    const { dateFormat, textFormat, textPrefix, onlyShowAmount } = this.tips();
    return ({ date, value }: ChartPoint): string => {
      const amount = textPrefix + this.amount()(value);
      if (onlyShowAmount) return amount;
      return `${formatPattern(date, dateFormat)}${textFormat === 'with-dot' ? ' • ' : ' '}${amount}`;
    };
  });
}

/** Formats a day: "Dec 21, 2026" for the pattern "MMM DD, YYYY". */
export function formatPattern(day: string, pattern: string): string {
  const parts: Record<string, () => string> = {
    MMMM: () => formatMonth(day),
    MMM: () => formatMonth(day).slice(0, 3),
    DD: () => day.slice(8, 10),
    D: () => String(Number(day.slice(8, 10))),
    YYYY: () => day.slice(0, 4),
  };
  return pattern.replace(/MMMM|MMM|DD|D|YYYY/g, (name) => parts[name]?.() ?? name);
}
