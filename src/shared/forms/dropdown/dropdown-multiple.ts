import { Component, input, linkedSignal, output, signal } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { Checkbox } from '../toggles/checkbox';
import { DropDownComponent } from './dropdown-component';
import { DropDownHead } from './dropdown-head';

export interface Choice {
  /** May contain markup. */
  text: string;
  checked?: boolean;
  /** The key of this choice in `value`. Without an id, the key is its text. */
  id?: string;
}

/** Chooses any number of entries. The list stays open until the member taps outside. */
@Component({
  selector: 'ng-dropdownmulti',
  imports: [Checkbox, CleanHTML, DropDownHead],
  template: `
    <dropdown-head [dropdown]="this" />
    <ng-template #list>
      <ul class="qf-options" [id]="optionid">
        @for (choice of choices(); track trackByFn($index, choice)) {
          <li [class.checked]="choice.checked" [hidden]="!_Found(choice)">
            <ng-checkbox
              [label]="choice.text"
              [checked]="choice.checked"
              (checkedChange)="SelectItem($event, $index)"
            />
          </li>
        }
        @if (hasExternalLinkOption()) {
          <li>
            <button
              class="qf-link"
              type="button"
              [cleanHTML]="externalLinkOptionText()"
              (click)="clickExternalLink()"
            ></button>
          </li>
        }
      </ul>
    </ng-template>
  `,
})
export class DropDownMultiple extends DropDownComponent {
  readonly items = input<readonly (string | Choice)[]>([]);
  /** The ids or texts of the chosen entries. Without `value`, the `checked` fields decide. */
  readonly value = input<readonly string[] | null>();
  /** Shown instead of the names if more than one entry is chosen. */
  readonly placeholder_multiple = input('', { alias: 'placeholder-multiple' });
  readonly valueChange = output<string[]>();

  readonly choices = linkedSignal<Choice[]>(() => {
    const chosen = this.value();
    return this.items().map((item) => {
      const choice = typeof item === 'string' ? { text: item } : item;
      return chosen ? { ...choice, checked: chosen.includes(choice.id ?? choice.text) } : { ...choice };
    });
  });
  /** A search text, for pickers that extend this one. Entries that don't match are hidden. */
  readonly search = signal('');
  readonly trackByFn: (index: number, choice: Choice) => unknown = (index) => index;

  SelectItem(checked: boolean, index: number): void {
    this.choices.update((all) => all.map((choice, i) => (i === index ? { ...choice, checked } : choice)));
    this.valueChange.emit(this._Checked().map(({ id, text }) => id ?? text));
  }

  override Clear(event?: Event): void {
    super.Clear(event);
    this.choices.update((all) => all.map((choice) => ({ ...choice, checked: false })));
    this.valueChange.emit([]);
  }

  protected _Found({ text }: Choice): boolean {
    return text.toLowerCase().includes(this.search().trim().toLowerCase());
  }

  protected _Checked(): Choice[] {
    return this.choices().filter(({ checked }) => checked);
  }

  protected override _DisplayValue(): string {
    const texts = this._Checked().map(({ text }) => text);
    return (texts.length > 1 && this.placeholder_multiple()) || texts.join(', ');
  }
}
