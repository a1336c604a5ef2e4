import {
  booleanAttribute,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { drawChart } from './drawing';
import type { ChartPoint } from './plot';
import { type ChartColors, type ChartLine, type ChartSettings, chartWords, dayFormat } from './settings';

const colors: ChartColors = {
  current: 'var(--qf-chart-1)',
  earlier: 'var(--qf-chart-rest)',
  reference: 'var(--qf-chart-rest)',
};

/**
 * The app's only chart. It shows values over time, as bars or as a quill stroke that ends at the newest value. Members
 * see a single value with a tap, with the mouse or with the arrow keys.
 *
 *     <qf-chart name="Spending" [points]="december" [format]="dollars" [earlier]="{ name: 'Last month', points: november }"
 *       [reference]="{ name: 'Goal', value: 2400 }" until="2026-12-31" />
 */
@Component({
  selector: 'qf-chart',
  templateUrl: 'chart.html',
  styleUrl: 'chart.scss',
  host: {
    '[style.height.px]': 'height()',
    '(pointermove)': '_Point($event)',
    '(pointerleave)': '_pointed.set(null)',
    '(pointercancel)': '_pointed.set(null)',
    '(click)': '_Choose($event)',
  },
})
export class Chart {
  readonly name = input.required<string>();
  /** Sorted by time. */
  readonly points = input.required<readonly ChartPoint[]>();
  /** How to write a value. Only the page knows whether its values are cents, dollars or something else. */
  readonly format = input.required<(value: number) => string>();
  readonly type = input<'line' | 'bar'>('line');
  /** An earlier period, drawn so that it starts on the first day of the current one. */
  readonly earlier = input<ChartLine | null>(null);
  /** More values for the same days, as additional lines or bars. */
  readonly others = input<readonly ChartLine[]>([]);
  readonly reference = input<{ name: string; value: number } | null>(null);
  /** The last day of the period, if it isn't over yet. */
  readonly until = input<string>();
  /** Fixed limits of the value axis. */
  readonly min = input<number>();
  readonly max = input<number>();
  /** Shows labels on the value axis, for charts without a figure above them. */
  readonly axis = input(false, { transform: booleanAttribute });
  /** The distance between these labels, if it isn't to be a round one. */
  readonly step = input<number>();
  /** Rounds the limits of the value axis. */
  readonly round = input(false, { transform: booleanAttribute });
  readonly show_points = input(false, { transform: booleanAttribute });
  /** Spaces the points evenly, whatever their dates. Prices, for example, have gaps at night. */
  readonly even = input(false, { transform: booleanAttribute });
  /** How to write a day, if the default isn't precise enough. */
  readonly day = input<(date: string) => string>();
  /** The indexes of the points whose days are written below. By default, these are the first and the newest point. */
  readonly labelled = input<readonly number[]>();
  readonly colors = input<Partial<ChartColors>>({});
  /** The color of the area below the line. */
  readonly fill = input<string>();
  readonly height = input(172);
  /** The text for a selected value, instead of its day and amount. */
  readonly tip = input<(point: ChartPoint) => string>();
  /** In pixels at the default text size. It grows with the member's text size. */
  readonly tip_size = input(13);
  /** Describes the chart for screen readers. By default, they hear the first and the newest value. */
  readonly message = input('');

  /** True while a value is selected. */
  readonly showing = output<boolean>();

  private readonly _keys = viewChild<ElementRef<HTMLInputElement>>('keys');
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly width = signal(0);
  private readonly _letter = signal(7);

  constructor() {
    effect((onCleanup) => {
      const size = new ResizeObserver(([entry]) => {
        this.width.set(Math.round(entry?.contentRect.width ?? 0));
        this._letter.set((7 * parseFloat(getComputedStyle(document.documentElement).fontSize)) / 16);
      });
      size.observe(this._host);
      onCleanup(() => size.disconnect());
    });
    let before = false;
    effect(() => {
      const now = this.guide() !== null;
      if (now !== before) this.showing.emit((before = now));
    });
  }

  protected readonly settings = computed((): ChartSettings => ({
    name: this.name(),
    points: this.points(),
    format: this.format(),
    type: this.type(),
    earlier: this.earlier(),
    others: this.others(),
    reference: this.reference(),
    until: this.until(),
    ends: { min: this.min(), max: this.max() },
    axis: this.axis(),
    step: this.step(),
    round: this.round(),
    show_points: this.show_points(),
    labelled: this.labelled(),
    even: this.even(),
    day: this.day(),
    colors: { ...colors, ...this.colors() },
  }));
  protected readonly drawing = computed(() =>
    this.width() ? drawChart(this.settings(), this.width(), this.height(), this._letter()) : null,
  );
  protected readonly area = computed(() => {
    const drawing = this.drawing();
    const [first, last] = [drawing?.places[0], drawing?.places.at(-1)];
    if (!this.fill() || this.type() === 'bar' || !drawing || !first || !last) return '';
    return `M${first[0]} ${drawing.bottom}L${drawing.places.map((place) => place.join(' ')).join('L')}L${last[0]} ${drawing.bottom}Z`;
  });
  protected readonly words = computed(() => this.message() || chartWords(this.settings()));

  protected readonly _pointed = signal<number | null>(null);
  /** The value that was chosen with a tap or the arrow keys shows as long as the chart has the focus. */
  protected readonly focused = signal(false);
  private readonly _chosen = signal(Infinity);
  protected readonly place = computed(() => Math.min(this._pointed() ?? this._chosen(), this.points().length - 1));

  protected readonly text = computed(() => {
    const point = this.points()[this.place()];
    if (!point) return '';
    return (
      this.tip()?.(point) ?? `${(this.day() ?? dayFormat(this.points()))(point.date)} · ${this.format()(point.value)}`
    );
  });

  protected readonly guide = computed(() => {
    const [drawing, point] = [this.drawing(), this.points()[this.place()]];
    const at = drawing?.places[this.place()];
    if (!drawing || !point || !at || (this._pointed() === null && !this.focused())) return null;
    const earlier = this.earlier();
    const lines = [...(earlier ? [{ ...earlier, points: drawing.earlier }] : []), ...this.others()];
    const others = lines.flatMap(({ name, points }) => {
      const same = points.find(({ date }) => date === point.date);
      return same ? [`${name} ${this.format()(same.value)}`] : [];
    });
    return { x: at[0], y: at[1], share: at[0] / this.width(), others };
  });

  protected _Point({ clientX }: MouseEvent): void {
    const x = clientX - this._host.getBoundingClientRect().left;
    const distances = this.drawing()?.places.map(([middle]) => Math.abs(middle - x)) ?? [];
    this._pointed.set(distances.length ? distances.indexOf(Math.min(...distances)) : null);
  }

  /** A tapped value stays selected until another one is chosen. */
  protected _Choose(event: MouseEvent): void {
    this._Point(event);
    this._chosen.set(this._pointed() ?? Infinity);
    this._keys()?.nativeElement.focus({ preventScroll: true });
  }

  protected _Step({ target }: Event): void {
    this._pointed.set(null);
    this._chosen.set((target as HTMLInputElement).valueAsNumber);
  }
}
