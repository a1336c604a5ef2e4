import { booleanAttribute, Component, computed, input, linkedSignal, output } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { DropDownComponent } from './dropdown-component';
import { DropDownHead } from './dropdown-head';
import { OptionList } from './option-list';

/** One choice of several. Takes `[formField]` too. */
@Component({
  selector: 'ng-dropdown',
  imports: [CleanHTML, DropDownHead, OptionList],
  templateUrl: 'dropdown.html',
})
export class DropDown extends DropDownComponent {
  /** The choices as they are shown; may have markup. */
  readonly items = input<readonly string[]>([]);
  /** With `usemap`: the key that stands for each item, in `value` and in what is told. */
  readonly itemsMap = input<readonly string[]>([]);
  readonly usemap = input(false, { transform: booleanAttribute });
  readonly value = input<string | null>();
  /** Empty once the choice was taken back. */
  readonly valueChange = output<string>();
  readonly selected = output<{ value: string; index: number }>();

  /** Holds until the page binds another value, or other choices. */
  private readonly _value = linkedSignal<
    { value?: string | null; items: readonly string[] },
    string | null | undefined
  >({
    source: () => ({ value: this.value(), items: this.items() }),
    computation: ({ value }) => value,
  });
  private readonly _keys = computed(() => (this.usemap() ? this.itemsMap() : this.items()));
  private readonly _chosen = computed(() => this._keys().indexOf(this._value() ?? ''));

  /** The highlighted choice. It starts at the one that holds. */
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
