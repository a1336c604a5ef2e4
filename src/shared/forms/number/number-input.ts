import { DestroyRef, Directive, computed, effect, ElementRef, inject, input, output } from '@angular/core';
import { Maskito, type MaskitoPreprocessor } from '@maskito/core';
import { maskitoNumber, maskitoParseNumber, maskitoStringifyNumber } from '@maskito/kit';
import { withPoint } from '../../util/money';
import { isIPhone } from '../../util/platform';

export interface NumberOptions {
  /** The default is 2. */
  decimalPlaces?: number;
  /** Always shows all decimal places, as in "12.50". */
  padDecimals?: boolean;
  /** Milliseconds between the last key and the output. */
  delay?: number;
  selectOnFocus?: boolean;
  /** By default, an empty field is null. If false, it is 0. */
  emptyNull?: boolean;
  /** By default, a number that is too low becomes `min` when the member leaves the field. If false, it stays. */
  correctOnBlur?: boolean;
}

/** "dollarPos" is an amount in dollars that can't be negative. */
export type NumberStyle = 'plain' | 'dollarPos' | 'percent';

/** Formats a number while it is typed. Members can't type more than `max`. */
@Directive({
  selector: 'input[nr-value]',
  host: {
    autocomplete: 'off',
    '[attr.inputmode]': '_keys()',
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
  /** The number keys of an iPhone have no minus, so an amount that may be below 0 is typed with all keys. */
  protected readonly _keys = computed(() =>
    isIPhone() && Number(this.min()) < 0 ? 'text' : this._options().decimalPlaces ? 'decimal' : 'numeric',
  );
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
  /** The last value that the page bound or received. */
  private _last: number | null = null;
  private _timer?: ReturnType<typeof setTimeout>;
  /** The point was typed as a comma, and may still separate thousands. */
  private _has_comma = false;

  constructor() {
    effect((onCleanup) => {
      const format = this._format();
      // Whole numbers take cents, too, and are rounded. Without its point, "520.00" would become 52,000.
      const maximumFractionDigits = format.maximumFractionDigits || 2;
      const { preprocessors = [], ...rest } = maskitoNumber({ ...format, maximumFractionDigits });
      const mask = new Maskito(this._input, { ...rest, preprocessors: [this._ReadKeys, ...preprocessors] });
      onCleanup(() => mask.destroy());
    });
    effect(() => {
      const value = this.value();
      this._last = value === null || value === undefined || value === '' || isNaN(+value) ? null : +value;
      // "12." already means 12, so don't rewrite the text while the member is typing.
      if (this._last !== this._Read()) this._Write(this._last);
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  /**
   * Digits typed behind the "%" belong before it. A typed comma is shown as a point, until a third digit says that it
   * separates thousands.
   */
  private readonly _ReadKeys: MaskitoPreprocessor = ({ elementState, data }, action) => {
    if (action !== 'insert') return { elementState, data };
    const { value } = elementState;
    const end = value.length - (value.endsWith('%') ? 1 : 0);
    const [from, to] = elementState.selection.map((place) => Math.min(place, end)) as [number, number];
    const [before, after] = [value.slice(0, from), value.slice(to, end)];
    const selection = [from, to] as const;

    if (data === ',') {
      this._has_comma = !before.includes('.') && /^(\d{0,2}|\.\d*)$/.test(after);
      return { elementState: { value, selection }, data: this._has_comma ? '.' : '' };
    }
    if (this._has_comma && !after && /^\d$/.test(data) && /\.\d\d$/.test(before)) {
      this._has_comma = false;
      return { elementState: { value: value.replace('.', ''), selection: [from - 1, to - 1] }, data };
    }
    if (data === '.' || !before.includes('.')) this._has_comma = false;
    return { elementState: { value, selection }, data: withPoint(data) };
  };

  protected _Typed(): void {
    clearTimeout(this._timer);
    const { delay } = this._options();
    if (delay) this._timer = setTimeout(() => this._Emit(), delay);
    else this._Emit();
  }

  protected _Focus(): void {
    if (this._options().selectOnFocus) this._input.select();
  }

  protected _Blur(): void {
    clearTimeout(this._timer);
    this._has_comma = false;
    this._Emit();
    if (this._input.value) this._Write(this._Read());
  }

  private _Emit(): void {
    const value = this._Read();
    if (value === this._last) return;
    this._last = value;
    this.nrInput.emit(value);
  }

  private _Read(): number | null {
    const value = maskitoParseNumber(this._input.value, this._format());
    if (!isNaN(value)) return this._options().decimalPlaces ? value : Math.round(value);
    return this._options().emptyNull ? null : 0;
  }

  private _Write(value: number | null): void {
    const format = this._format();
    // An amount shows two decimal places or none, never "$12.5".
    const has_cents = this.look() === 'dollarPos' && value !== null && !Number.isInteger(value);
    const minimumFractionDigits = has_cents ? Math.min(2, format.maximumFractionDigits) : format.minimumFractionDigits;
    this._input.value = value === null ? '' : maskitoStringifyNumber(value, { ...format, minimumFractionDigits });
  }
}
