/*
 * Fields for typed numbers: a single one, a pair side by side, and one with a slider. `CalcAmount`
 * does the display and the check of limits for all three, and these classes connect it to the
 * right name in `fields`. Changes are emitted as not final, so the page waits for a pause before
 * it calculates.
 */
import { Component, computed } from '@angular/core';
import { CalcAmount } from './calc-amount';
import { ngCalcField } from './calc-field';

@Component({
  selector: 'calc-nr',
  imports: [CalcAmount],
  template: `
    <calc-amount
      [amount]="definition()"
      [value]="fields()[definition().name]"
      (valueChange)="InputSet(definition().name, $event)"
    />
  `,
})
export class ngCalcNr extends ngCalcField<'number'> {}

/**
 * The pair is only a matter of layout: each number has its own name, limits and change.
 */
@Component({
  selector: 'calc-double',
  imports: [CalcAmount],
  template: `
    @for (field of definition().pair; track field.name) {
      <calc-amount [amount]="field" [value]="fields()[field.name]" (valueChange)="InputSet(field.name, $event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 8.5rem), 1fr));
      align-items: end;
      gap: var(--qf-3);
    }
  `,
})
export class ngCalcDouble extends ngCalcField<'double'> {}

/** A number with a slider. A typed value may lie between two steps of the slider. */
@Component({
  selector: 'calc-slider',
  imports: [CalcAmount],
  template: `
    <calc-amount
      [amount]="definition()"
      [value]="fields()[definition().name]"
      (valueChange)="InputSet(definition().name, $event)"
    />
    <div class="range">
      <div class="track"><i [style.right.%]="100 - share()"></i></div>
      <input
        type="range"
        [min]="definition().min"
        [max]="definition().max"
        [step]="definition().step"
        [value]="fields()[definition().name] ?? definition().min"
        [attr.aria-label]="definition().label"
        (input)="_Move($event)"
      />
    </div>
  `,
  styleUrl: 'calc-slider.scss',
})
export class ngCalcSlider extends ngCalcField<'slider'> {
  /**
   * The filled part of the track in percent: with limits 10 and 50, a value of 30 gives 20 / 40,
   * so 50. A missing value counts as the minimum. Typed numbers may lie outside the limits, and
   * clamping keeps the bar inside its track.
   */
  protected readonly share = computed(() => {
    const { name, min, max } = this.definition();
    return Math.max(0, Math.min(100, ((Number(this.fields()[name] ?? min) - min) / (max - min)) * 100));
  });

  /**
   * `valueAsNumber` matters here: the input's `value` is a text, which `problemOf` would reject as
   * not a number.
   */
  protected _Move({ target }: Event): void {
    this.InputSet(this.definition().name, (target as HTMLInputElement).valueAsNumber);
  }
}
