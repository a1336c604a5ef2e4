import { Component, computed, input } from '@angular/core';
import { formatTotal } from '../util/money';

export interface Share {
  name: string;
  value: number;
  /** The default is the next color of the palette. */
  color?: string;
}

/**
 * Returns at most six parts: if there are more, the smallest become "Other". Parts without a positive value are left
 * out.
 */
export function sharesOf(parts: readonly Share[], most = 6): (Share & { color: string; percent: number })[] {
  const real = parts.filter(({ value }) => value > 0);
  const total = real.reduce((sum, { value }) => sum + value, 0);
  const large = real.length > most ? real.toSorted((a, b) => b.value - a.value).slice(0, most - 1) : real;
  const rest = total - large.reduce((sum, { value }) => sum + value, 0);
  const shown: Share[] = real.filter((part) => large.includes(part));
  if (real.length > most) shown.push({ name: 'Other', value: rest, color: 'var(--qf-chart-rest)' });
  return shown.map((part, i) => ({
    color: `var(--qf-chart-${i + 1})`,
    ...part,
    percent: (part.value / total) * 100,
  }));
}

/**
 * The parts of a whole as a bar or a ring, with their names and amounts below. The content shows inside the ring.
 *
 *     <qf-shares [parts]="[{ name: 'Assets', value: 24890000 }, { name: 'Debts', value: 16248000 }]" />
 */
@Component({
  selector: 'qf-shares',
  template: `
    @if (shape() === 'ring') {
      <div class="ring">
        <svg viewBox="0 0 100 100" role="img" [attr.aria-label]="words()">
          <circle class="rest" cx="50" cy="50" r="42" />
          @for (arc of arcs(); track arc.name) {
            <circle
              cx="50"
              cy="50"
              r="42"
              pathLength="100"
              [style.stroke]="arc.color"
              [attr.stroke-dasharray]="arc.length + ' 100'"
              [attr.stroke-dashoffset]="-arc.start"
            />
          }
        </svg>
        <div class="middle"><ng-content /></div>
      </div>
    } @else {
      <div class="bar" role="img" [attr.aria-label]="words()">
        @for (part of shares(); track part.name) {
          <i [style.flex-grow]="part.value" [style.background]="part.color"></i>
        }
      </div>
    }
    @if (with_list()) {
      <ul>
        @for (part of shares(); track part.name) {
          <li>
            <i [style.background]="part.color"></i>
            <span class="name">{{ part.name }}</span>
            <span class="qf-money">{{ format()(part.value) }}</span>
          </li>
        }
      </ul>
    }
  `,
  styleUrl: 'shares.scss',
})
export class Shares {
  readonly parts = input.required<readonly Share[]>();
  readonly shape = input<'bar' | 'ring'>('bar');
  /** If false, the page must explain the colors itself. */
  readonly with_list = input(true);
  /** Formats a value. By default, values are cents. */
  readonly format = input<(value: number) => string>(formatTotal);

  protected readonly shares = computed(() => sharesOf(this.parts()));
  protected readonly words = computed(
    () =>
      this.shares()
        .map(({ name, value }) => `${name} ${this.format()(value)}`)
        .join(', ') || 'Nothing yet',
  );

  protected readonly arcs = computed(() => {
    const shares = this.shares();
    const gap = shares.length > 1 ? 1 : 0;
    let start = 0;
    return shares.map((part) => {
      const arc = { ...part, start, length: Math.max(0.5, part.percent - gap) };
      start += part.percent;
      return arc;
    });
  });
}
