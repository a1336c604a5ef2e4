import { DestroyRef, Directive, computed, effect, ElementRef, inject, input, output } from '@angular/core';
import { Maskito } from '@maskito/core';
import { maskitoNumber, maskitoParseNumber, maskitoStringifyNumber } from '@maskito/kit';

export interface NumberOptions {
  /** 2 when absent. */
  decimalPlaces?: number;
  /** Shows all of them, "12.50". */
  padDecimals?: boolean;
  /** Milliseconds after the last key until the page hears of it. */
  delay?: number;
  selectOnFocus?: boolean;
  /** An empty field is null, unless this is false: then 0. */
  emptyNull?: boolean;
  /** Brings the number up to the lowest one when the member leaves, unless this is false. */
  correctOnBlur?: boolean;
}

/** "dollarPos" is an amount that can't be negative. */
export type NumberStyle = 'plain' | 'dollarPos' | 'percent';

/** A number that is formatted while it is typed. The highest one can't be passed. */
@Directive({
  selector: 'input[nr-value]',
  host: {
    autocomplete: 'off',
    '[attr.inputmode]': '_options().decimalPlaces ? "decimal" : "numeric"',
    '(input)': '_Typed()',
    '(focus)': '_Focus()',
    '(blur)': '_Blur()',
  },
})
export class NumberInput {
  readonly value = input.required<number | string | null | undefined>({ alias: 'nr-value' });
  readonly min = input<number | null>(null, { alias: 'nr-min' });
  readonly max = input<number | null>(null, { alias: 'nr-max' });
  readonly options = input<NumberOptions | null>(null, { alias: 'nr-options' });
  readonly look = input<NumberStyle>('plain', { alias: 'nr-style' });
  readonly nrInput = output<number | null>();

  protected readonly _options = computed(() => ({
    decimalPlaces: 2,
    delay: 0,
    emptyNull: true,
    correctOnBlur: true,
    ...this.options(),
  }));
  private readonly _format = computed(() => {
    const { decimalPlaces, padDecimals, correctOnBlur } = this._options();
    const lowest = this.min() ?? (this.look() === 'dollarPos' ? 0 : undefined);
    return {
      min: lowest === undefined || correctOnBlur ? lowest : Math.min(0, lowest),
      max: this.max() ?? undefined,
      maximumFractionDigits: decimalPlaces,
      minimumFractionDigits: padDecimals ? decimalPlaces : 0,
      thousandSeparator: ',',
      prefix: this.look() === 'dollarPos' ? '$' : '',
      postfix: this.look() === 'percent' ? '%' : '',
    };
  });

  private readonly _input = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** What the page knows. */
  private _known: number | null = null;
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    effect((onCleanup) => {
      const mask = new Maskito(this._input, maskitoNumber(this._format()));
      onCleanup(() => mask.destroy());
    });
    effect(() => {
      const value = this.value();
      this._known = value === null || value === undefined || value === '' || isNaN(+value) ? null : +value;
      // "12." is 12 already: what is being typed stays as it is.
      if (this._known !== this._Read()) this._Write(this._known);
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  protected _Typed(): void {
    clearTimeout(this._timer);
    const { delay } = this._options();
    if (delay) this._timer = setTimeout(() => this._Tell(), delay);
    else this._Tell();
  }

  protected _Focus(): void {
    if (this._options().selectOnFocus) this._input.select();
  }

  protected _Blur(): void {
    clearTimeout(this._timer);
    this._Tell();
    if (this._input.value) this._Write(this._Read());
  }

  private _Tell(): void {
    const value = this._Read();
    if (value === this._known) return;
    this._known = value;
    this.nrInput.emit(value);
  }

  private _Read(): number | null {
    const value = maskitoParseNumber(this._input.value, this._format());
    if (!isNaN(value)) return value;
    return this._options().emptyNull ? null : 0;
  }

  private _Write(value: number | null): void {
    const format = this._format();
    // An amount has cents or none, never "$12.5".
    const has_cents = this.look() === 'dollarPos' && value !== null && !Number.isInteger(value);
    const minimumFractionDigits = has_cents ? format.maximumFractionDigits : format.minimumFractionDigits;
    this._input.value = value === null ? '' : maskitoStringifyNumber(value, { ...format, minimumFractionDigits });
  }
}
