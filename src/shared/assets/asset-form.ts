import { computed, signal } from '@angular/core';
import type { AssetInput, AssetKind, AssetRecord, HomeValue } from '../../../contract/assets.ts';
import { globalName, globalNameMessage } from '../../../contract/names.ts';
import { HttpFailure } from '../api/api';
import { change } from '../change/change';
import { changedLists } from '../util/diff';
import { AddAsset, type AssetLoan, GetHomeValue, SaveAsset } from './asset-data';

export type AssetErrors = Partial<Record<keyof AssetInput, string>>;

const zip = /^\d{5}$/;
export const isComplete = ({ addressLine1, zipcode }: Partial<AssetInput>): boolean =>
  !!addressLine1?.trim() && zip.test(zipcode ?? '');

/** `estimate` is what the home is worth according to the valuation, if there is one. */
export function assetErrors(kind: AssetKind, input: AssetInput, estimate: number | null): AssetErrors {
  const { name, value, addressLine1, zipcode } = input;
  const errors: AssetErrors = {};
  const has_address = !!addressLine1?.trim();
  if (kind !== 'property' && !name.trim()) errors.name = 'Please enter a name.';
  else if (!globalName.test(name)) errors.name = globalNameMessage;
  // A home can have a name instead of an address.
  if (kind === 'property' && !has_address && (zipcode || !name.trim()))
    errors.addressLine1 = 'Please enter the street address.';
  if (has_address && !zip.test(zipcode ?? '')) errors.zipcode = 'Please enter your 5 digit zip code';
  if (value === null && estimate === null) errors.value = 'Please enter what it is worth.';
  return errors;
}

interface AssetToSave {
  /** Missing for a new asset. */
  id?: string;
  kind: AssetKind;
  data: AssetInput;
  /** What the form began with. */
  before: AssetInput;
}

/** Saves an asset and returns its id. A component creates this once, for all forms that it shows. */
export const assetChange = () =>
  change({
    send: async ({ id, kind, data, before }: AssetToSave, once) => {
      if (!id) return AddAsset({ ...data, kind }, once);
      await SaveAsset(id, changedLists(before, data, 'loans'), once);
      return id;
    },
    says: ({ data }) => [`“${data.name}”`, 'was saved'],
    reason: ({ message }, { kind }) => (kind === 'property' ? `Property could not be saved. ${message}` : message),
  });

/** The input for one asset, on its page or in an overlay. */
export class AssetForm {
  readonly input;
  /** The loans that the member can choose. */
  readonly loanList;
  /** The valuation for the address as it is typed now. */
  readonly zillow = signal<HomeValue | null>(null);
  readonly fetching_zillow = signal(false);
  /** False if the address is already known: its fields are then hidden. */
  readonly show_address;

  /** False until the member first saves, so that no errors appear while they are still typing. */
  private readonly _checked = signal(false);
  readonly error = computed((): AssetErrors =>
    this._checked() ? assetErrors(this.kind, this.input(), this.zillow()?.value ?? this._estimate()) : {},
  );
  private readonly _checking = signal(false);
  /** The input as it was last saved. */
  private _before: AssetInput;
  readonly saving_fields = computed(() => this._checking() || this._change.busy());
  readonly failure = (): string => this._change.problem();
  /** Whether the member has changed something that isn't saved yet. */
  changed = false;

  private _valuation: Promise<void> | null = null;

  constructor(
    private readonly _change: ReturnType<typeof assetChange>,
    readonly kind: AssetKind,
    loanList: readonly AssetLoan[],
    readonly asset?: AssetRecord,
    loans: string[] = [],
  ) {
    this.loanList = signal(loanList);
    this._before = {
      name: asset?.name ?? '',
      value: asset && !asset.estimated ? asset.value : null,
      loans: asset?.loans ?? loans,
      addressLine1: asset?.addressLine1,
      addressLine2: asset?.addressLine2,
      zipcode: asset?.zipcode,
      city: asset?.city,
      state: asset?.state,
      primaryHome: asset?.primaryHome ?? (kind === 'property' ? true : undefined),
      monthlyRentalComp: asset?.monthlyRentalComp,
      propertyTaxRate: asset?.propertyTaxRate,
      annualGrowthRate: asset?.annualGrowthRate,
    };
    this.input = signal(this._before);
    this.show_address = !asset || !isComplete(asset);
  }

  SetInput<K extends keyof AssetInput>(value: AssetInput[K], name: K): void {
    if (name === 'addressLine1' || name === 'zipcode') this.zillow.set(null);
    this.changed = true;
    this.input.update((input) => ({ ...input, [name]: value }));
  }

  SetLoan(id: string, on: boolean): void {
    const others = this.input().loans.filter((loan) => loan !== id);
    this.SetInput(on ? [...others, id] : others, 'loans');
  }

  /**
   * Resolves when the valuation of a complete address is there. If it can't be loaded, the member enters the value.
   * Only one request runs at a time, and everybody waits for it.
   */
  FetchZillow(): Promise<void> {
    const { addressLine1, zipcode } = this.input();
    if (this.kind !== 'property' || !isComplete({ addressLine1, zipcode }) || this.zillow()) return Promise.resolve();
    this._valuation ??= this._Value().finally(() => (this._valuation = null));
    return this._valuation;
  }

  private async _Value(): Promise<void> {
    this.fetching_zillow.set(true);
    try {
      while (!this.zillow() && isComplete(this.input())) {
        const { addressLine1 = '', addressLine2, zipcode = '', city, state } = this.input();
        const address = { addressLine1, addressLine2, zipcode, ...(city && { city }), ...(state && { state }) };
        const valuation = await GetHomeValue(address, this.asset?.id);
        // The member may have changed the address meanwhile. Then the new one is valued.
        const now = this.input();
        if (now.addressLine1 === addressLine1 && now.zipcode === zipcode) this.zillow.set(valuation);
      }
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
    } finally {
      this.fetching_zillow.set(false);
    }
  }

  /** Returns the asset's id once it is saved; null if something is wrong. */
  async SaveChanges(): Promise<string | null> {
    if (this.saving_fields()) return null;
    this._checking.set(true);
    await this.FetchZillow().finally(() => this._checking.set(false));
    this._checked.set(true);
    if (Object.keys(this.error()).length) return null;
    const input = this.input();
    const data = { ...input, name: input.name.trim() || (input.addressLine1 ?? '').trim() };
    const id = await this._change.run({ id: this.asset?.id, kind: this.kind, data, before: this._before });
    if (id) this._before = input;
    if (id && this.input() === input) this.changed = false;
    return id;
  }

  /** The saved value, if it came from the valuation. */
  private _estimate(): number | null {
    return this.asset?.estimated ? this.asset.value : null;
  }
}
