import { Component, effect, ElementRef, input, output, signal, untracked, viewChild } from '@angular/core';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { defaultFilter } from '../../../shared/budget/_utils';

/** Milliseconds after the last key until the list follows. */
const pause = 350;

/** What the list is narrowed to. It tells its whole filter with each change. */
@Component({
  selector: 'transaction-filter',
  template: `
    @if (with_search()) {
      <div class="qf-field">
        <input
          #field
          type="search"
          enterkeyhint="search"
          aria-label="Search transactions"
          placeholder="Merchant, category, note or amount"
          [value]="filterSearchText()"
          (input)="SetTextInput(field.value)"
        />
      </div>
    }
  `,
  styleUrl: 'transaction-filter.scss',
})
export class TransactionFilterComp {
  /** As JSON. What it leaves out is as usual. */
  readonly initial_filter_value = input('');
  readonly with_search = input(false);
  readonly filterChange = output<TransactionFilter>();

  protected readonly filter = signal<TransactionFilter>(defaultFilter);
  protected readonly filterSearchText = signal('');
  private readonly _field = viewChild<ElementRef<HTMLInputElement>>('field');
  private _typing?: ReturnType<typeof setTimeout>;

  constructor() {
    effect(() => {
      const text = this.initial_filter_value();
      untracked(() => this._Begin(text));
    });
    let was_open = true; // as the page was opened, nobody asked to type
    effect(() => {
      const field = this._field()?.nativeElement;
      if (field && !was_open) field.focus();
      was_open = Boolean(field);
    });
  }

  private _Begin(text: string): void {
    let given: unknown = null;
    try {
      given = JSON.parse(text);
    } catch {
      return;
    }
    if (typeof given !== 'object' || !given) return;
    this.filter.set({ ...defaultFilter, ...given });
    this.filterSearchText.set(this.filter().searchText);
    this._triggerFilterChange();
  }

  ResetFilters(): void {
    this._Begin('{}');
  }

  protected SetTextInput(text: string): void {
    this.filterSearchText.set(text);
    clearTimeout(this._typing);
    this._typing = setTimeout(() => this._triggerFilterChange(), pause);
  }

  private _triggerFilterChange(): void {
    this.filter.update((filter) => ({ ...filter, searchText: this.filterSearchText().trim() }));
    this.filterChange.emit(this.filter());
  }
}
