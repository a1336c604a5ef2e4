/*
 * Offers two checkboxes in a dropdown, for ignoring a merchant's transactions and for marking them
 * as recurring. The inputs fill the list of choices, a tick goes through `SelectItem`, and the
 * outputs then report the state of both boxes. The code relies on the order of the choices:
 * ignoring is at index 0 and recurring at index 1.
 */
import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';
import { DropDownHead } from '../../forms/dropdown/dropdown-head';
import { type Choice, DropDownMultiple } from '../../forms/dropdown/dropdown-multiple';
import { pageParts } from '../../forms/page-parts';

/** The actions of a rule, apart from renaming and categorizing. */
@Component({
  selector: 'ng-dropdown-actions',
  imports: [DropDownHead, pageParts],
  template: `
    <dropdown-head [dropdown]="this" />
    <ng-template #list>
      <ul class="qf-options" [id]="optionid">
        @for (choice of choices(); track trackByFn($index, choice)) {
          <li>
            <ng-checkbox
              [label]="choice.text"
              [checked]="choice.checked"
              (checkedChange)="SelectItem($event, $index)"
            />
          </li>
        }
      </ul>
    </ng-template>
  `,
})
export class DropDownActions extends DropDownMultiple {
  readonly ignored = input(false, { transform: booleanAttribute });
  readonly recurring = input(false, { transform: booleanAttribute });
  readonly onIgnoreChange = output<boolean>();
  readonly onRecurringChange = output<boolean>();

  /**
   * Ticks can change this list locally, but a new value of either input builds both entries again.
   */
  override readonly choices = linkedSignal<Choice[]>(() => [
    { checked: this.ignored(), text: 'Ignore Transaction' },
    { checked: this.recurring(), text: 'Mark as Recurring' },
  ]);

  /**
   * Both outputs emit after a tick, also the one whose box stayed the same.
   */
  override SelectItem(checked: boolean, index: number): void {
    super.SelectItem(checked, index);
    const [ignored, recurring] = this.choices();
    this.onIgnoreChange.emit(ignored?.checked === true);
    this.onRecurringChange.emit(recurring?.checked === true);
  }

  /**
   * Uses shorter words than the list, matched by index. With both ticked, the text is "Ignore,
   * Recurring".
   */
  protected override _DisplayValue(): string {
    return ['Ignore', 'Recurring'].filter((_, i) => this.choices()[i]?.checked).join(', ');
  }
}
