/*
 * Keeps a yes/no answer as true, false or null and turns it into text for the head and the output.
 * A tap runs `Check`, which updates `booleanValue`, closes the list and then emits `value`. The
 * closed picker follows through `_DisplayValue`, which reads the same signal.
 */
import { Component, input, linkedSignal, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { DropDownComponent } from './dropdown-component';
import { DropDownHead } from './dropdown-head';

/** Yes, no, or no answer yet. Tapping the chosen answer again clears it. */
@Component({
  selector: 'ng-dropdown-boolean',
  imports: [CleanHTML, DropDownHead],
  template: `
    <dropdown-head [dropdown]="this" />
    <ng-template #list>
      <fieldset class="qf-options" [id]="optionid">
        <legend [cleanHTML]="text()"></legend>
        @for (answer of [true, false]; track answer) {
          <label class="qf-check">
            <input type="checkbox" [name]="name()" [checked]="booleanValue() === answer" (change)="Check(answer)" />{{
              answer ? 'Yes' : 'No'
            }}
          </label>
        }
      </fieldset>
    </ng-template>
  `,
})
export class DropDownBoolean extends DropDownComponent {
  readonly text = input('Some text to display');
  readonly name = input('');
  readonly answer = input<boolean | null>(null, { alias: 'booleanValue' });
  readonly valueChange = output<'Yes' | 'No' | null>();

  /**
   * Holds what `Check` sets until the page binds a different answer, which then replaces it.
   */
  readonly booleanValue = linkedSignal(() => this.answer());

  get value(): 'Yes' | 'No' | null {
    const answer = this.booleanValue();
    // Null is tested first, because false is an answer too and must become "No".
    return answer === null ? null : answer ? 'Yes' : 'No';
  }

  Check(answer?: boolean): void {
    if (answer === undefined) return;
    // Must come before the emit, which reads `value` from this signal. With true chosen,
    // `Check(true)` stores null and `Check(false)` stores false.
    this.booleanValue.set(answer === this.booleanValue() ? null : answer);
    this.close();
    this.valueChange.emit(this.value);
  }

  protected override _DisplayValue(): string {
    return this.value ?? '';
  }
}
