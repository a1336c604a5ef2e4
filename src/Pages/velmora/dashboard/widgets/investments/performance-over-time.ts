/*
 * Draws the gain of the linked investment accounts over the chosen period, with a market line for
 * comparison. The loaded values are turned into chart lines, and whether there are any lines
 * decides between the chart and a text about missing activity. The period and the account come
 * from the widget service, while the wording of the timeframe and the notes is left to the
 * functions in performance-texts.
 */
import { Component, computed } from '@angular/core';
import { Chart } from '../../../../../shared/display/chart/chart';
import { palette } from '../../../../../shared/display/chart/settings';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { cents, formatMoney } from '../../../../../shared/util/money';
import { periodName } from '../options/periods';
import { WidgetOptionShortTime } from '../options/short-time';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { notesOf, shortTimeframe } from './performance-texts';
import { SyncOffer } from '../parts/sync-offer';

/** The performance of the linked investment accounts. */
@Component({
  selector: 'performance-over-time-widget',
  imports: [Chart, pageParts, SyncOffer, WidgetCard, WidgetOptionShortTime],
  template: `
    <widget-card [widget]="this">
      <span subtitle class="qf-support qf-muted">{{ period() }}</span>
      @if (values(); as values) {
        @if (!values.hasSyncedInvestmentsAccount) {
          <sync-offer section="performance-over-time">
            Sync your accounts to see your investment performance.
          </sync-offer>
        } @else if (!lines().length) {
          <p class="qf-muted">No investment activity in this period.</p>
        } @else {
          @if (widgetService.GetWidgetSize() === 'LARGE') {
            <widget-option-short-time [widgetService]="widgetService" />
          }
          <div><qf-figure [cents]="total()" /></div>
          <qf-delta [change]="values.total" [text]="percent()" [since]="timeframe_short()" />
          <qf-chart name="Gain" [points]="lines()[0]!.points" [others]="lines().slice(1)" [format]="money" />
          @if (lines().length > 1) {
            <ul>
              @for (line of lines(); track line.name; let i = $index) {
                <li>
                  <span class="swatch" aria-hidden="true" [style.background]="color(i)"></span>
                  <span class="name">{{ line.name }}</span>
                  <span class="qf-money">{{ money(line.points.at(-1)?.value ?? 0) }}</span>
                </li>
              }
            </ul>
          } @else {
            <p class="qf-support qf-muted">{{ lines()[0]!.name }}</p>
          }
          @for (note of notes(); track note) {
            <p class="qf-caption qf-muted">{{ note }}</p>
          }
        }
      }
    </widget-card>
  `,
  styles: `
    qf-chart {
      margin-top: 12px;
    }
    p {
      margin: 8px 0 0;
    }
    ul {
      margin: 8px 0 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: 8px;
      padding: 6px 0;
    }
    .swatch {
      flex: none;
      width: 12px;
      height: 12px;
      border-radius: 4px;
    }
    .name {
      flex: 1;
      overflow-wrap: anywhere;
    }
  `,
})
export class PerformanceOverTime extends WidgetBase<'#INVESTMENT_PERFORMANCE'> {
  /**
   * Takes dollars, the unit of the chart's points, whereas the large figure is given cents.
   */
  protected readonly money = (dollars: number): string => formatMoney(cents(dollars));
  /** The color of a line, the same as in the chart. */
  protected readonly color = palette;

  /** The lines of the chart; empty if there was no activity. */
  protected readonly lines = computed(() => {
    // The defaults cover the time before the values arrive, which then looks like a period without
    // labels.
    const { labels = [], accounts = [], benchmark = null } = this.values() ?? {};
    // A line needs two dates. With one label or none, the template says that there was no
    // activity.
    if (labels.length < 2) return [];
    // The benchmark is only added beside at least one account. On its own it would become the
    // first line, which the template draws as the member's gain.
    const market = benchmark && accounts.length ? [{ name: 'S&P 500', values: benchmark }] : [];
    // The order matters: the template takes the first line as the main one, the rest as the
    // others, and picks the colors in the list by index. Values are matched to labels by position,
    // and a gap counts as 0, so three labels with the values 5 and 8 give the points 5, 8 and 0.
    return [...accounts, ...market].map(({ name, values }) => ({
      name,
      points: labels.map((date, i) => ({ date, value: values[i] ?? 0 })),
    }));
  });
  protected readonly total = computed(() => cents(this.values()?.total ?? 0));
  protected readonly period = computed(() => periodName(this.widgetService.GetTimePeriod()[0]));
  /**
   * Drops the sign, so -3.2 reads "3.2%". The change passed to qf-delta beside this text still has
   * it.
   */
  protected readonly percent = computed(() => `${Math.abs(this.values()?.percent ?? 0)}%`);
  /**
   * The date of earlier activity goes before the period: with 2021-03-14, even the last 7 days
   * read "since 03/2021".
   */
  protected readonly timeframe_short = computed(() =>
    shortTimeframe(this.widgetService.GetTimePeriod()[0], this.values()?.priorActivityDate ?? null),
  );
  protected readonly notes = computed(() => {
    const values = this.values();
    // notesOf takes its first argument apart at once and would fail on null, so there are no notes
    // until the values are there. The selected account only changes the wording.
    return values ? notesOf(values, this.widgetService.GetWidgetAccountRadio()) : [];
  });
}
