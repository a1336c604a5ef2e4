import { Component, computed, effect, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import type { AccountAnswers } from '../../../../contract/account-pages.ts';
import type { AssetRecord } from '../../../../contract/assets.ts';
import type { TradelineRecord, TradelineUserData } from '../../../../contract/report.ts';
import { HttpFailure } from '../../../shared/api/api';
import { addAsset } from '../../../shared/assets/add-asset';
import { GetAssets } from '../../../shared/assets/asset-data';
import { events } from '../../../shared/core/events';
import { SaveTradelineInput } from '../../../shared/data/report-data';
import { ToolTipComponent } from '../../../shared/display/tool-tip';
import { DropDown } from '../../../shared/forms/dropdown/dropdown';
import { NumberField } from '../../../shared/forms/number/number-field';
import { QpField } from '../../../shared/forms/qp/qp-field';
import { rateFacts, rateInput, rateProblems } from '../../../shared/credit/rate-rules';
import { DebtRateFields } from '../../../shared/credit/rate-fields';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { getChanges } from '../../../shared/util/diff';
import { idOf } from './account-facts';
import { assetOf, linkAsset } from './loan-asset';
import { rewardsUnit, savingPercent, savingsQuestions } from './savings-questions';

/** Asks for what the report doesn't say, so that the service can find what would cost less. */
@Component({
  selector: 'savings-details',
  imports: [DebtRateFields, DropDown, ngModalDialog, NumberField, QpField, ToolTipComponent],
  templateUrl: 'trd-savings-details.html',
  styles: `
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 16px;
    }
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

  /** As last loaded or saved. */
  private readonly _initial_fields = linkedSignal(() => this.tradeline().tradeLineUserData);
  protected readonly fields = linkedSignal(() => this.tradeline().tradeLineUserData);
  protected readonly rate = linkedSignal(() => rateInput(this.tradeline().tradeLineUserData));
  protected readonly questions = computed(() =>
    savingsQuestions(this.tradeline().Key, this.fields(), this.has_upcoming_payment()),
  );
  protected readonly saving_perc = computed(() =>
    savingPercent(this.questions(), { ...this.fields(), ...rateFacts(this.rate()) }),
  );

  protected readonly opened = signal(false);
  protected readonly vehicles = signal<AssetRecord[]>([]);
  protected readonly vehiclesForDropdown = computed(() => this.vehicles().map(({ name }) => name));
  protected readonly vehicle_ids = computed(() => this.vehicles().map(({ id }) => id));

  private readonly _checked = signal(false);
  /** An intro rate needs to be told whole. */
  protected readonly problems = computed(() =>
    this._checked() && this.rate().promotionalRate ? rateProblems(this.rate()) : {},
  );
  protected readonly saving_fields = signal(false);

  private readonly _overlay = viewChild.required<ngModalDialog>('overlay');
  private readonly _toast = inject(Toast);

  protected readonly text = (field: keyof AccountAnswers): string => String(this.fields()[field] ?? '');
  protected readonly number = (field: keyof AccountAnswers): number | null =>
    (this.fields()[field] as number | undefined) ?? null;
  protected readonly unit = (field: keyof AccountAnswers): string =>
    rewardsUnit(this.fields().rewardsType, this.number(field));

  protected InputSet(value: string | number | boolean | null, field: keyof AccountAnswers): void {
    this.fields.update((fields) => ({ ...fields, [field]: value }));
  }

  constructor() {
    effect(() => {
      if (this.tradeline().Key === 'auto') void this._LoadCars();
    });
  }

  protected async SaveInfo(): Promise<void> {
    this._checked.set(true);
    if (this.saving_fields() || Object.keys(this.problems()).length) return;
    this.saving_fields.set(true);
    const { tradeLineLogicalId } = this.tradeline();
    const fields = { ...this.fields(), ...rateFacts(this.rate()) };
    const { assetLogicalId, ...changed }: Partial<TradelineUserData> = getChanges(this._initial_fields(), fields);
    try {
      if (Object.keys(changed).length) await SaveTradelineInput([{ ...changed, tradeLineLogicalId }]);
      if (assetLogicalId) await this._LinkCar(assetLogicalId);
      this._initial_fields.set(fields);
      this.opened.set(false);
      await this._toast.Show('Your answers are saved.');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      events.emit('$app:error', { title: '', content: 'Error saving your changes... Please try again.' });
    } finally {
      this.saving_fields.set(false);
    }
  }

  /** A new car is linked with this loan from its start. */
  protected async OpenVehicleDetailsOverlay(): Promise<void> {
    const loanLinkId = idOf(this.tradeline());
    if (await addAsset(this._overlay(), 'vehicle', { loanLinkId, came_from: 'accounts' })) await this._LoadCars();
  }

  /** Without them a new one can be added all the same. */
  private async _LoadCars(): Promise<void> {
    const cars = (await GetAssets().catch((): AssetRecord[] => [])).filter(({ kind }) => kind === 'vehicle');
    const assetLogicalId = assetOf(this.tradeline(), cars)?.id;
    this.vehicles.set(cars);
    for (const fields of [this.fields, this._initial_fields]) fields.update((all) => ({ ...all, assetLogicalId }));
  }

  private async _LinkCar(id: string): Promise<void> {
    await linkAsset(this.tradeline(), id, assetOf(this.tradeline(), this.vehicles()));
    await this._LoadCars();
  }
}
