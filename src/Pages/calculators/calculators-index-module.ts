/*
 * Lists the calculators as menus, one titled menu for each group that has links. The guard
 * supplies the groups as the page's data, and `calcList` derives titles, rows and icons from them,
 * so the menus follow when the data changes.
 */
import { Component, computed } from '@angular/core';
import type { CalculatorGroup } from '../../../contract/calculators.ts';
import { MenuRows } from '../../shared/display/menu-rows';
import { pageParts } from '../../shared/forms/page-parts';
import { PageDataGuard } from '../../shared/page/page-data-guard';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { iconOf } from './icons';

/**
 * Adds no behavior to its base. It only fixes the data type, which has to match the one that
 * `CalculatorsIndexPage` reads through `data()`.
 */
class CalcIndexGuard extends PageDataGuard<CalculatorGroup[]> {}

@Component({
  selector: 'calculators-index-page',
  imports: [MenuRows, pageParts],
  template: `
    <page-head title="Calculators" with_back />
    <div class="qf-main">
      @for (group of calcList(); track group.title) {
        <menu-rows [title]="group.title" [options]="group.options" />
      }
    </div>
  `,
})
export class CalculatorsIndexPage extends RoutePage<CalculatorGroup[]> {
  /** Groups without calculators are left out. */
  protected readonly calcList = computed(() =>
    this.data()
      .filter(({ links }) => links.length)
      .map(({ name, img, links }) => ({
        title: `${name} Calculators`,
        options: links.map(({ href, label }) => ({ label, address: href, icon: iconOf(img) })),
      })),
  );
}

export const RoutePageModule = pageRoutes(CalculatorsIndexPage, CalcIndexGuard, {
  _datagroup: 'tools-calculators-index',
});
