/*
 * Shows dropdowns, filters and autocomplete inputs, each with the options that change how it looks
 * or behaves. Handlers in the templates write what was picked, cleared or searched into signals,
 * and most of these are printed again on the page. The data is made here: fixed lists, a generated
 * long list, a small signal form and two suggestion sources. One source answers at once and the
 * other with a promise.
 */
import { Component, signal } from '@angular/core';
import { form, required } from '@angular/forms/signals';
import { AutoCompleteModule, type Suggestion } from '../../../../shared/forms/autocomplete';
import { DropDownModule } from '../../../../shared/forms/dropdown';
import { pageParts } from '../../../../shared/forms/page-parts';
import type { GalleryEntry } from '../../gallery-entry';

@Component({
  imports: [DropDownModule, pageParts],
  template: `
    <ng-dropdown
      label="Kind of account"
      placeholder="Choose one"
      usemap
      clearable
      hasExternalLinkOption
      externalLinkOptionText="Another kind"
      [items]="kinds"
      [itemsMap]="keys"
      [(value)]="kind"
      (onExternalLinkTap)="kind.set('elsewhere')"
    />
    <p role="status">{{ kind() }}</p>
    <ng-dropdown label="One of 300" [items]="many" [value]="many[120]" />
    <ng-dropdown placeholder="Wrong" invalid [items]="kinds" />
    <ng-dropdown placeholder="Part of a form" [items]="kinds" [formField]="filled.kind" />
    <ng-checkbox label="Part of a form" [formField]="filled.agreed" />
    <ng-dropdown placeholder="Not now" disabled [items]="kinds" />
    <ng-dropdown placeholder="In a row" third [items]="kinds" />
    <ng-dropdownmulti placeholder="Loans" [placeholder-multiple]="'Several loans selected'" [items]="kinds" />
    <ng-dropdown-boolean label="Do you own your home?" placeholder="Choose one" text="A mortgage counts as owning." />
    <div>
      <ng-dropdown-filter placeholder="Loan amount" [value]="amount()" (filterCleared)="amount.set('')">
        <button class="qf-link" type="button" (click)="amount.set('Up to <b>$5,000</b>')">Up to $5,000</button>
      </ng-dropdown-filter>
      <ng-dropdown-filter-search placeholder="Labels" (filterSearch)="searched.set($event)">
        <p>Labels with “{{ searched() }}”</p>
      </ng-dropdown-filter-search>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
    div:last-child {
      padding: 12px;
      border-radius: 16px;
      background: var(--qf-page);
    }
  `,
})
class Pickers {
  /**
   * Shared by most of the dropdowns below, so a change here shows in all of them. The second item
   * contains markup.
   */
  protected readonly kinds = [
    'By Type of Account',
    'On <b>Individual</b> Accounts',
    'For everyone who lives in the house',
  ];
  /**
   * Goes with `kinds` by position, so both need the same length and order: 'account-level' is
   * second, as is the item for individual accounts. The external link sets 'elsewhere', which is
   * in neither list.
   */
  protected readonly keys = ['type-of-account', 'account-level', 'household'];
  /**
   * The index begins at 0 and the label at 1, so the list runs from Category 1 to Category 300,
   * and `many[120]` selects Category 121.
   */
  protected readonly many = Array.from({ length: 300 }, (_, i) => `Category ${i + 1}`);
  /**
   * The form writes to the signal passed to it. Only `kind` has a rule, and its empty start breaks
   * it, so the form begins invalid. `form` needs an injection context, which a field initializer
   * has.
   */
  protected readonly filled = form(signal({ kind: '', agreed: true }), ({ kind }) =>
    required(kind, { message: 'Choose one, please' }),
  );
  protected readonly kind = signal('');
  /**
   * Drives the filter from outside: the button sets a text with markup, and `filterCleared` has to
   * empty it again, because the binding goes one way.
   */
  protected readonly amount = signal('');
  protected readonly searched = signal('');
}

/**
 * Names with quotes, an accent and a shared word, to be matched by the search below.
 */
const shops = ['Greenleaf Market', 'Green "Corner" Café', 'Blue Harbor Books', 'Harbor Gas'];

@Component({
  imports: [AutoCompleteModule, pageParts],
  template: `
    <field-frame for="shop" label="Merchant">
      <input id="shop" [ngAcSrc]="search" ngAcSelectOrEnter (ngAcSelect)="chosen.set($event)" />
    </field-frame>
    <ng-autocomplete-input placeholder="Stock symbol" [source]="stocks" />
    <p role="status">{{ chosen() }}</p>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
  `,
})
class Suggestions {
  /**
   * Only the merchant input writes here. A pick in the stock symbol input doesn't change the
   * status line.
   */
  protected readonly chosen = signal<Suggestion>('');
  /**
   * A shop matches if its name contains any of the typed words, in any case. "harbor gas" finds
   * Blue Harbor Books as well as Harbor Gas. An empty term splits into one empty word, which every
   * name contains, so all four shops are returned.
   */
  protected readonly search = (term: string) =>
    shops.filter((shop) => term.split(' ').some((word) => shop.toLowerCase().includes(word.toLowerCase())));
  /**
   * Builds its answers from the term, so there is always a result: "abc" gives "ABC" and "abc
   * Fund". The second has an explicit null icon, the first has no icon key.
   */
  protected readonly stocks = (term: string) =>
    Promise.resolve([
      { text: term.toUpperCase(), type: 'symbol' },
      { text: `${term} Fund`, type: 'Fund', icon: null },
    ]);
}

export const pickers: GalleryEntry[] = [
  { name: 'Pickers', component: Pickers },
  { name: 'Suggestions', component: Suggestions },
];
