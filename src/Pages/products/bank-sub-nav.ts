import { Component } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';

/** Links to the lists of other kinds of accounts. */
@Component({
  selector: 'bank-sub-nav',
  imports: [RouterLink, RouterLinkActive],
  template: `
    <nav class="qf-tabs" aria-label="Banking">
      @for (page of pages; track page[0]) {
        <a
          class="vlm-tab"
          replaceUrl
          routerLinkActive="active"
          ariaCurrentWhenActive="page"
          [routerLink]="'/' + page[0]"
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
  protected readonly pages = [
    ['savings-accounts', 'Savings'],
    ['money-market-accounts', 'Money market'],
    ['cd-rates', 'CDs'],
    ['checking-accounts', 'Checking'],
    ['prepaid-debit-cards', 'Prepaid cards'],
  ] as const;
}
