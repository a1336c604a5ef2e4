import { Component, input } from '@angular/core';
import { type Params, RouterLink } from '@angular/router';
import { periodOf } from '../../../../../../contract/periods.ts';
import { today } from '../../../../../shared/util/dates';
import type { WidgetService } from '../widget-service';

/** The query for the transactions that a card counts. */
export function transactionsOf(service: WidgetService): Params {
  const [period] = service.GetTimePeriod();
  const account = service.GetWidgetAccountRadio();
  const { parentCategoryIds: categories = [] } = service.widgetSettings();
  const { from, to } = period === 'ALL_TIME' ? { from: '', to: '' } : periodOf(period, today());
  return {
    ...(from ? { dateText: 'custom', dateFrom: from, dateTo: to } : { dateText: 'all-time' }),
    ...(account !== 'all' && { accounts: account }),
    ...(categories.length && { parentCategories: categories.join() }),
  };
}

/** Makes a figure lead to the page behind it. */
@Component({
  selector: 'figure-link',
  imports: [RouterLink],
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
