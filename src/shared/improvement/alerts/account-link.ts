import { booleanAttribute, Component, computed, input } from '@angular/core';
import type { NamedAccount } from '../../../../contract/programme.ts';
import { pageParts } from '../../forms/page-parts';
import { areOwn } from '../alert-calls';
import { accountName, cardName } from '../brain-alert';

/** The name of an account in an alert, with a link to its page. Visitors who come from an email get no link. */
@Component({
  selector: 'account-link',
  imports: [pageParts],
  template: `@if (has_page()) {
      <a class="qf-link" [routerLink]="['/accounts', account().tradelineLogicalId]">{{ name() }}</a>
    } @else {
      <span>{{ name() }}</span>
    }`,
  styles: `
    .qf-link {
      display: inline;
    }
  `,
})
export class AccountLink {
  readonly account = input.required<NamedAccount>();
  /** Adds "card" to the name, if it isn't there already. */
  readonly card = input(false, { transform: booleanAttribute });
  protected readonly name = computed(() => (this.card() ? cardName : accountName)(this.account()));
  protected readonly has_page = areOwn;
}
