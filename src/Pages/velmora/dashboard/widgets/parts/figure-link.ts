import { Component, input } from '@angular/core';
import type { Params } from '@angular/router';
import { periodOf } from '../../../../../../contract/periods.ts';
import type { TransactionFilter } from '../../../../../../contract/transactions.ts';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { packed } from '../../../../../shared/util/query-text';
import type { WidgetService } from '../widget-service';

export type Selection = Partial<Pick<TransactionFilter, 'importance' | 'labels'>>;

/** The query for the transactions of a card, from any time. `own` is what this kind of card selects by itself. */
export function selectedBy(service: WidgetService, own: Selection = {}): Params {
  const { accounts, labels } = service.limits();
  const { parentCategoryIds: parentCategories = [] } = service.widgetSettings();
  const lists = { ...own, accounts, parentCategories, ...(labels.length && { labels }) };
  return Object.fromEntries(Object.entries(lists).flatMap(([key, list]) => (list.length ? [[key, packed(list)]] : [])));
}

/** The query for the transactions that a card counts in its period. */
export function transactionsOf(service: WidgetService, own?: Selection): Params {
  const [period] = service.GetTimePeriod();
  if (period === 'ALL_TIME') return { dateText: 'all-time', ...selectedBy(service, own) };
  const { from, to } = periodOf(period, service.today());
  return { dateText: 'custom', dateFrom: from, dateTo: to, ...selectedBy(service, own) };
}

/** Makes a figure lead to the page behind it. */
@Component({
  selector: 'figure-link',
  imports: [pageParts],
  template: `<a [routerLink]="to()" [queryParams]="query()"><ng-content /></a>`,
  styles: `
    a {
      color: inherit;
      text-decoration: none;
    }
  `,
})
export class FigureLink {
  readonly to = input.required<string>();
  readonly query = input<Params>({});
}
