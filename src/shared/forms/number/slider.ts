import { Component, input, linkedSignal, output } from '@angular/core';

export type Pair = readonly [from: number, to: number];

/**
 * A slider with two handles, which can meet but not pass each other. Where they meet, the one that can still move is on
 * top.
 */
@Component({
  selector: 'ui-slider',
  template: `
    <div class="track"><i [style.left.%]="share(0)" [style.right.%]="100 - share(1)"></i></div>
    @for (end of ends; track end) {
      <input
        type="range"
        [min]="range()[0]"
        [max]="range()[1]"
        [step]="step()"
        [value]="pair()[$index]"
        [attr.aria-label]="end"
        [style.z-index]="$first && share(0) > 50 ? 1 : null"
        (input)="_Move($event, $index)"
        (change)="_Settle($event)"
      />
    }
  `,
  styleUrl: 'slider.scss',
  host: { role: 'group' },
})
export class Slider {
  readonly value = input.required<Pair>();
  readonly range = input<Pair>([0, 100]);
  readonly step = input(1);
  // Templates use the name `input`. The browser's event with the same name never leaves this component.
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly input = output<Pair>();
  readonly valueChange = output<Pair>();

  protected readonly ends = ['From', 'To'];
  protected readonly pair = linkedSignal(() => this.value());
  protected readonly share = (end: 0 | 1): number => {
    const [low, high] = this.range();
    return ((this.pair()[end] - low) / (high - low || 1)) * 100;
  };

  protected _Move(event: Event, end: number): void {
    event.stopPropagation();
    const handle = event.target as HTMLInputElement;
    const [from, to] = this.pair();
    const value = end === 0 ? Math.min(+handle.value, to) : Math.max(+handle.value, from);
    handle.value = String(value);
    this.pair.set(end === 0 ? [value, to] : [from, value]);
    this.input.emit(this.pair());
  }

  protected _Settle(event: Event): void {
    event.stopPropagation();
    this.valueChange.emit(this.pair());
  }
}
