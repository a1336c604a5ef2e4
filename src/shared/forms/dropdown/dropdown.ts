import { booleanAttribute, Component, computed, input, linkedSignal, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { DropDownComponent } from './dropdown-component';
import { DropDownHead } from './dropdown-head';
import { OptionList } from './option-list';

/** Chooses one of several entries. It also takes `[formField]`. */
@Component({
  selector: 'ng-dropdown',
  imports: [CleanHTML, DropDownHead, OptionList],
  templateUrl: 'dropdown.html',
})
export class DropDown extends DropDownComponent {
  /** The texts of the choices. They may contain markup. */
  readonly items = input<readonly string[]>([]);
  /** With `usemap`, the keys of the items. `value` and the outputs then use the keys instead of the texts. */
  readonly itemsMap = input<readonly string[]>([]);
  readonly usemap = input(false, { transform: booleanAttribute });
  readonly value = input<string | null>();
  /** Empty if the choice was cleared. */
  readonly valueChange = output<string>();
  readonly selected = output<{ value: string; index: number }>();

  /** The member's choice, until the page binds another value or other items. */
  private readonly _value = linkedSignal<
    { value?: string | null; items: readonly string[] },
    string | null | undefined
  >({
    source: () => ({ value: this.value(), items: this.items() }),
    computation: ({ value }) => value,
  });
  private readonly _keys = computed(() => (this.usemap() ? this.itemsMap() : this.items()));
  private readonly _chosen = computed(() => this._keys().indexOf(this._value() ?? ''));

  /** The highlighted entry. It starts at the chosen one. */
  readonly activeidx = linkedSignal<{ chosen: number; opened: boolean }, number>({
    source: () => ({ chosen: this._chosen(), opened: this.opened() }),
    computation: ({ chosen }) => chosen,
  });
  readonly activeId = computed(() => (this.activeidx() < 0 ? null : `${this.optionid}-${this.activeidx()}`));

  protected override _DisplayValue(): string {
    return this.items()[this._chosen()] ?? '';
  }

  selectItem(_event: Event, index: number): void {
    const value = this._keys()[index];
    if (value === undefined) return;
    this.close();
    this._Set(value);
    this.selected.emit({ value, index });
  }

  override Clear(event?: Event): void {
    super.Clear(event);
    this._Set('');
  }

  private _Set(value: string): void {
    this._value.set(value);
    this.valueChange.emit(value);
  }
}
