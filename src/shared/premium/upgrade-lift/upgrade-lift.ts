/*
 * Requests the type of banner and the upgrade prices in parallel and renders the banner once both
 * have arrived. The type signal is the gate: while it is null, the template stays empty.
 */
import { Component, signal } from '@angular/core';
import type { UpgradeLift as Lift } from '../../../../contract/plans.ts';
import { API } from '../../api/api';
import { GetUpgradePrices } from '../../data/account-data';
import { accepted } from '../../data/data-module';
import type { ShownPlans } from '../../plans/plan-prices';
import { UpgradeLiftCompareComp } from './upgrade-lift-compare';

/** Loads the data for the banner and shows it. If anything fails, there is no banner. */
@Component({
  selector: 'upgrade-lift',
  imports: [UpgradeLiftCompareComp],
  template: `
    @if (type(); as type) {
      <upgrade-lift-compare [type]="type" [upgrade_plan_info]="plans()" />
    }
  `,
})
export class UpgradeLift {
  protected readonly type = signal<Lift | null>(null);
  protected readonly plans = signal<ShownPlans | undefined>(undefined);

  constructor() {
    // A constructor can't await, so the loading runs on its own. The catch prevents an unhandled
    // rejection.
    this._Load().catch(() => undefined);
  }

  private async _Load(): Promise<void> {
    const [{ type }, { upgradePlans }] = await Promise.all([
      API.fetchV2({ action: 'payments/GetUpgradeLift', silent: true, events: false }).then(accepted),
      GetUpgradePrices(),
    ]);
    // No await separates the two updates, so the banner first renders with its plans.
    this.plans.set(upgradePlans);
    this.type.set(type);
  }
}
