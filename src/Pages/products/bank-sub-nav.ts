import { Component, input } from '@angular/core';
import { RouterLinkActive } from '@angular/router';
import { pageParts } from '../../shared/forms/page-parts';

/** Links to the lists of other kinds of accounts. */
@Component({
  selector: 'bank-sub-nav',
  imports: [pageParts, RouterLinkActive],
  template: `
    <nav class="qf-tabs" aria-label="Banking">
      @for (page of pages; track page[0]) {
        <a
          class="vlm-tab"
          replaceUrl
          routerLinkActive="active"
          ariaCurrentWhenActive="page"
          [routerLink]="'/' + page[0]"
          [queryParams]="{ da: page[2] && deposit() }"
          >{{ page[1] }}</a
        >
      }
    </nav>
  `,
  styles: `
    a {
      text-decoration: none;
    }
  `,
})
export class BankSubNav {
  /** The deposit that the member has entered. The other lists of savings go by it, too. */
  readonly deposit = input<string>();

  protected readonly pages: [path: string, name: string, is_for_savings?: true][] = [
    ['savings-accounts', 'Savings', true],
    ['money-market-accounts', 'Money market', true],
    ['cd-rates', 'CDs', true],
    ['checking-accounts', 'Checking'],
    ['prepaid-debit-cards', 'Prepaid cards'],
  ];
}
