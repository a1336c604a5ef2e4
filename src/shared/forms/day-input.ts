import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/**
 * The day in a date field, such as "2026-12-21"; empty if the field is, and null while it is incomplete. Browsers report
 * every key: a month that begins with 0 empties the value, and a year that is being typed is at first 0002.
 */
export const typedDay = ({ value, validity }: Pick<HTMLInputElement, 'value' | 'validity'>): string | null =>
  validity.badInput || (value && value < '1000') ? null : value;

/** The day of a date field. As long as the field is incomplete, it keeps what was typed. */
@Directive({ selector: 'input[day]', host: { '(input)': '_Changed()', '(blur)': '_Left()' } })
export class DayInput {
  readonly day = input.required<string | null | undefined>();
  /** Emits null while the field is incomplete. */
  readonly dayChange = output<string | null>();

  private readonly _field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      const day = this.day() ?? '';
      const typed = typedDay(this._field);
      const is_typing = typed === null && document.activeElement === this._field;
      if (!is_typing && day !== (typed ?? '')) this._field.value = day;
    });
  }

  protected _Changed(): void {
    this.dayChange.emit(typedDay(this._field));
  }

  /** Browsers don't report that the last part of a day was removed, because the field had no value any more. */
  protected _Left(): void {
    if (this.day() && typedDay(this._field) === '') this.dayChange.emit('');
  }
}

/**
 * Whether all days in a form are complete. If not, the browser says what is missing in the first of them. A row that is
 * open inside of the form has a form of its own.
 */
export const areDaysComplete = (form: Element): boolean =>
  [...form.querySelectorAll<HTMLInputElement>('input[type=date]:not(:scope [near-keep] *)')].every((field) => {
    const is_complete = typedDay(field) !== null;
    // To the browser, the year 28 is complete.
    field.setCustomValidity(is_complete || field.validity.badInput ? '' : 'Please enter all four digits of the year.');
    return is_complete || field.reportValidity();
  });
