import { computed, linkedSignal, signal } from '@angular/core';
import type { AssetInput, AssetKind, AssetRecord, HomeValue } from '../../../contract/assets.ts';
import { globalName, globalNameMessage } from '../../../contract/names.ts';
import { HttpFailure } from '../api/api';
import { draft } from '../change/draft';
import { changedFields, changedLists } from '../util/diff';
import { AddAsset, type AssetLoan, GetHomeValue, SaveAsset } from './asset-data';

type AssetErrors = Partial<Record<keyof AssetInput, string>>;
type Optional =
  'addressLine1' | 'addressLine2' | 'zipcode' | 'monthlyRentalComp' | 'propertyTaxRate' | 'annualGrowthRate';
/** What the form holds. Fields that aren't filled in are empty. */
type AssetFields = AssetInput & Required<Pick<AssetInput, Optional>>;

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

export interface AssetFormData {
  kind: AssetKind;
  /** The loans that the member can choose. */
  loanList: readonly AssetLoan[];
  /** Missing for a new asset. */
  asset?: AssetRecord;
  /** The loan from whose page the asset is added. */
  loanLinkId?: string;
}

/** A home without a name is called by its address. */
const nameOf = ({ name, addressLine1 }: AssetFields): string => name.trim() || addressLine1.trim();

/** The form for one asset, on its page or in an overlay. The component creates it together with its fields. */
export class AssetForm {
  readonly loanList = linkedSignal(() => this._data().loanList);
  readonly input = draft({
    start: (): AssetFields => {
      const { kind, asset, loanLinkId } = this._data();
      return {
        name: asset?.name ?? '',
        value: asset && !asset.estimated ? asset.value : null,
        loans: asset?.loans ?? (loanLinkId ? [loanLinkId] : []),
        addressLine1: asset?.addressLine1 ?? '',
        addressLine2: asset?.addressLine2 ?? '',
        zipcode: asset?.zipcode ?? '',
        city: asset?.city,
        state: asset?.state,
        primaryHome: asset?.primaryHome ?? (kind === 'property' ? true : undefined),
        monthlyRentalComp: asset?.monthlyRentalComp ?? null,
        propertyTaxRate: asset?.propertyTaxRate ?? null,
        annualGrowthRate: asset?.annualGrowthRate ?? null,
      };
    },
    about: () => this._data().asset?.id,
    follow: (now) => ({ ...now, zipcode: now.zipcode.trim() }),
    check: (input): AssetErrors => assetErrors(this.kind, input, this.estimate()),
    send: async (input, once): Promise<string> => {
      const { kind, asset } = this._data();
      const data = { ...input, name: nameOf(input) };
      const before = this.input.before();
      if (!asset) {
        const { name, value, loans, primaryHome } = data;
        return AddAsset({ ...changedFields(before, data), kind, name, value, loans, primaryHome }, once);
      }
      await SaveAsset(asset.id, changedLists(before, data, 'loans'), once);
      return asset.id;
    },
    says: (input) => [`“${nameOf(input)}”`, 'was saved'],
    reason: ({ message }) => (this.kind === 'property' ? `Property could not be saved. ${message}` : message),
  });

  /** The valuation for the address as it is typed now. */
  readonly zillow = linkedSignal({
    source: computed(() => `${this.input().addressLine1}, ${this.input().zipcode}`),
    computation: (): HomeValue | null => null,
  });
  readonly fetching_zillow = signal(false);
  /** What the home is worth according to the latest valuation, if there is one. */
  readonly estimate = computed((): number | null => {
    const { asset } = this._data();
    return this.zillow()?.value ?? (asset?.estimated ? asset.value : null);
  });
  /** False if the address is already known: its fields are then hidden. */
  readonly show_address = computed(() => !isComplete(this._data().asset ?? {}));

  private readonly _checking = signal(false);
  readonly saving_fields = computed(() => this._checking() || this.input.busy());
  private _valuation: Promise<void> | null = null;

  constructor(private readonly _data: () => AssetFormData) {}

  get kind(): AssetKind {
    return this._data().kind;
  }

  SetInput<K extends keyof AssetFields>(value: AssetFields[K], name: K): void {
    this.input.patch({ [name]: value });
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
    if (this.kind !== 'property' || !isComplete(this.input()) || this.zillow()) return Promise.resolve();
    this._valuation ??= this._Value().finally(() => (this._valuation = null));
    return this._valuation;
  }

  private async _Value(): Promise<void> {
    this.fetching_zillow.set(true);
    try {
      while (!this.zillow() && isComplete(this.input())) {
        const { addressLine1, addressLine2, zipcode, city, state } = this.input();
        const address = { addressLine1, addressLine2, zipcode, ...(city && { city }), ...(state && { state }) };
        const valuation = await GetHomeValue(address, this._data().asset?.id);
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
    return this.input.send();
  }
}
