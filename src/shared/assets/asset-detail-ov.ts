import { Component, computed, signal } from '@angular/core';
import type { AssetKind, AssetRecord } from '../../../contract/assets.ts';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { cents } from '../util/money';
import { GetAssets } from './asset-data';
import { AssetForm, type AssetFormData } from './asset-form';
import { HomeValuation } from './home-valuation';
import { TrdOtherDetails } from './other-details';
import { TrdPropertyDetails } from './property-details';
import type { RetirementPlans } from './retirement-value';
import { TrdVehicleDetails } from './vehicle-details';

export interface AssetDetailData extends Omit<AssetFormData, 'asset'> {
  came_from: 'networth' | 'accounts';
  plans?: RetirementPlans | null;
  glossary?: Partial<Record<string, string>>;
}

const titles: Record<AssetKind, string> = {
  property: 'Real Estate Property',
  vehicle: 'Vehicle',
  other: 'Other Asset',
};

/** Adds a home, vehicle or other asset. The result is its id. */
@Component({
  selector: 'asset-detail-ov',
  imports: [HomeValuation, pageParts, TrdOtherDetails, TrdPropertyDetails, TrdVehicleDetails],
  templateUrl: 'asset-detail-ov.html',
  styles: `
    form {
      margin-top: 20px;
    }
    qf-figure {
      margin: 16px 0 4px;
    }
    p {
      margin: 0;
    }
  `,
})
export class AssetDetailOv extends OverlayContent<AssetDetailData, string> {
  protected readonly cents = cents;
  protected readonly title = computed(() => titles[this.data().kind]);
  protected readonly continue_text = computed(() =>
    this.data().came_from === 'networth' ? 'Go to Net Worth' : 'Go to My Accounts',
  );
  protected readonly form = new AssetForm(() => this.data());
  /** The new home, if a valuation exists. The overlay then shows what it is worth. */
  protected readonly added = signal<AssetRecord | null>(null);
  /** The id of the new asset, once it is saved. */
  added_id: string | null = null;

  /** The asset is saved, but the form is still open. */
  private readonly _closing = signal(false);
  protected readonly busy = computed(() => this.form.saving_fields() || this._closing());

  protected async SaveChanges(): Promise<void> {
    if (this.busy()) return;
    const id = await this.form.SaveChanges();
    if (!id) return;
    this.added_id = id;
    this._closing.set(true);
    const assets = await GetAssets().catch((): AssetRecord[] => []);
    const asset = assets.find((entry) => entry.id === id);
    if (asset?.estimated) this.added.set(asset);
    else this.closeDialog?.(id);
  }
}
