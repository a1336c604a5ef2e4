/*
 * Collects answers about a loan or card, derives the open questions and a percentage from them,
 * and saves them together with the car that an auto loan paid for. The answers live in the terms
 * object and the car in its own form value; both are merged into one set of fields that the rest
 * is computed from. Saving runs in a strict order: the answers, then the car, then a reload of the
 * page. The list of cars is loaded separately, and only for auto loans.
 */
import { Component, computed, effect, input, inject, output, signal } from '@angular/core';
import type { AssetRecord } from '../../../../contract/assets.ts';
import type { TradelineRecord, TradelineUserData } from '../../../../contract/report.ts';
import { addAsset } from '../../../shared/assets/add-asset';
import { GetAssets } from '../../../shared/assets/asset-data';
import { RewardsCategories } from '../../../shared/card-savings/rewards-categories';
import { rateOf, TradelineCCSavingsDetails } from '../../../shared/card-savings/savings-inputs';
import { type Field, savingPercent, savingsQuestions } from '../../../shared/card-savings/savings-questions';
import { rewardsUnit } from '../../../shared/card-savings/terms';
import { change } from '../../../shared/change/change';
import { DebtRateFields } from '../../../shared/credit/rate-fields';
import { LinkAssetWithLoan } from '../../../shared/data/account-data';
import { formValue } from '../../../shared/forms/form-value';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { followFragment } from '../../../shared/page/follow-fragment';
import { idOf } from './account-facts';
import { assetOf } from './loan-asset';

/** Asks for facts that the credit report doesn't contain, so that the service can find cheaper offers. */
@Component({
  selector: 'savings-details',
  imports: [DebtRateFields, pageParts, RewardsCategories],
  templateUrl: 'trd-savings-details.html',
  styles: `
    p {
      margin: 12px 0;
    }
    tool-tip {
      margin-left: 6px;
    }
  `,
  host: { class: 'qf-card', role: 'region', 'aria-labelledby': 'savings-details' },
})
export class TrdSavingsDetails {
  readonly tradeline = input.required<TradelineRecord>();
  readonly can_sync = input(false);
  readonly has_upcoming_payment = input(false, { alias: 'has-upcoming-payment' });
  readonly onSync = output();

  protected readonly terms = new TradelineCCSavingsDetails(() => this.tradeline().tradeLineUserData);
  /**
   * The car is merged in last, so the current choice wins over an assetLogicalId among the
   * answers. The questions and the percentage therefore react to it before it is saved.
   */
  protected readonly fields = computed((): TradelineUserData => ({
    ...this.terms.fields(),
    assetLogicalId: this.car(),
  }));
  protected readonly rate = computed(() => rateOf(this.fields()));
  protected readonly questions = computed(() =>
    savingsQuestions(this.tradeline().Key, this.fields(), this.has_upcoming_payment()),
  );
  protected readonly saving_perc = computed(() => savingPercent(this.questions(), this.fields()));

  protected readonly opened = signal(false);
  protected readonly vehicles = signal<AssetRecord[]>([]);
  protected readonly vehiclesForDropdown = computed(() => this.vehicles().map(({ name }) => name));
  /**
   * Names and ids come from the same list in the same order, so the name at index 2 belongs to the
   * id at index 2. Sorting or filtering just one of them would link the wrong car.
   */
  protected readonly vehicle_ids = computed(() => this.vehicles().map(({ id }) => id));
  /** The id of the car that the loan paid for. */
  protected readonly car = formValue(() => assetOf(this.tradeline(), this.vehicles())?.id ?? '');

  /**
   * True while either of the two requests runs. The _link field is set further down, which works
   * because a computed runs its function only when it is read.
   */
  protected readonly saving_fields = computed(() => this.terms.saving_fields() || this._link.busy());
  private readonly _link = change({
    send: (id: string, once) => LinkAssetWithLoan(id, [idOf(this.tradeline())], [], once),
    says: () => ['the car of this loan', 'was changed'],
  });

  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);
  private readonly _current = inject(CurrentPage);

  protected readonly text = (field: Field): string => String(this.fields()[field] ?? '');
  /**
   * Only null and undefined become null here, so an answer of 0 stays 0 and isn't taken for a
   * missing one.
   */
  protected readonly number = (field: Field): number | null => (this.fields()[field] as number | undefined) ?? null;
  protected readonly unit = (field: Field): string => rewardsUnit(this.fields().rewardsType, this.number(field));

  /**
   * The cast switches off the check that the value suits the field, so the caller has to pass the
   * right type for each field.
   */
  protected InputSet(value: string | number | boolean | null, field: Field): void {
    this.terms.InputSet(value as TradelineUserData[Field], field);
  }

  constructor() {
    followFragment(); // Offers link to the details that are still missing.
    // The effect reads the tradeline, so it runs again whenever that input changes, and the cars
    // are then loaded anew.
    effect(() => {
      if (this.tradeline().Key === 'auto') void this._LoadCars();
    });
  }

  protected async SaveInfo(): Promise<void> {
    // Ignores a second submit while the first one is still being saved.
    if (this.saving_fields()) return;
    // The car is only linked once the answers are saved. If either step fails, the form stays
    // open, and there is no reload or message of success.
    if (!(await this.terms.SaveInfo()) || !(await this._LinkCar())) return;
    this.opened.set(false);
    // The offers on this page depend on the answers.
    await this._current.DataRetry();
    await this._toast.Show('Your answers are saved.');
  }

  /** Adds a car and links it with this loan. */
  protected async OpenVehicleDetailsOverlay(): Promise<void> {
    const loanLinkId = idOf(this.tradeline());
    // The loan's id goes along so that the new car is linked to it. A falsy result means that no
    // car was added, and the current choice is left alone.
    if (!(await addAsset(this._dialog, 'vehicle', { loanLinkId, came_from: 'accounts' }))) return;
    this.car.reset();
    await this._LoadCars();
  }

  /** Loads the member's cars. If that fails, a new one can still be added. */
  private async _LoadCars(): Promise<void> {
    // A failed request counts as an empty list. Other kinds of assets are removed, as only
    // vehicles can be chosen here.
    const cars = (await GetAssets().catch((): AssetRecord[] => [])).filter(({ kind }) => kind === 'vehicle');
    this.vehicles.set(cars);
  }

  /** Saves the chosen car. Returns false if that fails; the choice stays. */
  private async _LinkCar(): Promise<boolean> {
    // No choice, or the car that is already linked, needs no request and counts as success, so
    // SaveInfo can go on.
    if (!this.car() || this.car() === assetOf(this.tradeline(), this.vehicles())?.id) return true;
    if (!(await this._link.run(this.car()))) return false;
    this.car.saved();
    await this._LoadCars();
    return true;
  }
}
