/*
 * Draws a bar chart as a list of labels and values. `barsOf` does the arithmetic apart from the
 * component, which computes the bars again whenever an input that they depend on changes. The
 * visible figure is the `rawValue` of an item, while its `value` only determines the bar.
 */
import { Component, computed, input } from '@angular/core';
import type { EduChart } from '../../../contract/education.ts';
import { Tippy } from '../../shared/directives/tippy';

/** A bar for each value, by its absolute size. `max` is the value of a full bar; without it, the largest value is. */
export function barsOf(
  items: EduChart['chartData'],
  max?: number,
  tooltipLabel = '',
): (EduChart['chartData'][number] & { width: number; tooltip: string; largest: boolean })[] {
  // The 0 covers an empty list, for which `Math.max` would return -Infinity.
  const maxValue = Math.max(0, ...items.map(({ value }) => Math.abs(Number(value))));
  // The values 20 and -50 without `max` make 50 the whole, so the widths are 40 and 100; with a
  // `max` of 200 they are 10 and 25. If the whole is 0, the widths are 0 instead of a division by
  // zero. The mark for the largest value ignores `max`, and equal values can share it.
  const whole = max ?? maxValue;
  return items.map((item) => ({
    ...item,
    width: whole ? (Math.abs(Number(item.value)) / whole) * 100 : 0,
    tooltip: `<b>${item.label}</b><br>${tooltipLabel && `${tooltipLabel}:`}<b>${item.rawValue}</b>`,
    largest: Number(item.value) >= maxValue,
  }));
}

@Component({
  selector: 'edu-horizontal-chart',
  imports: [Tippy],
  template: `
    <figure>
      @if (title()) {
        <figcaption>{{ title() }}</figcaption>
      }
      <dl>
        @for (bar of bars(); track $index) {
          <div>
            <dt>{{ bar.label }}</dt>
            <dd>
              <span class="qf-money">{{ bar.rawValue }}</span>
              @if (showTooltip()) {
                <span class="track" [tippy-content]="bar.tooltip" [tippy-label]="bar.label">
                  <i [class.largest]="bar.largest" [style.width.%]="bar.width"></i>
                </span>
              } @else {
                <span class="track"><i [class.largest]="bar.largest" [style.width.%]="bar.width"></i></span>
              }
            </dd>
          </div>
        }
      </dl>
    </figure>
  `,
  styleUrl: 'edu-horizontal-chart.scss',
})
export class EduHorizontalChart {
  readonly items = input.required<EduChart['chartData']>();
  readonly showTooltip = input<boolean | undefined>(false);
  readonly max = input<number | undefined>();
  readonly tooltipLabel = input<string | undefined>('');
  readonly title = input('');

  protected readonly bars = computed(() => barsOf(this.items(), this.max(), this.tooltipLabel()));
}
