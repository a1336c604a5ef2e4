import { Component, computed, linkedSignal, signal, type WritableSignal } from '@angular/core';
import type { Answer } from '../../../../contract/calls.ts';
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { NumberField } from '../../../shared/forms/number/number-field';
import { aggregateHoldings, type HoldingRow } from '../../../shared/investments/holdings';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { DateToText } from '../../../shared/util/dates';
import { formatMoney } from '../../../shared/util/money';
import { shares } from './shares';

interface HoldingData {
  /** What lies in one account. */
  holding: HoldingRecord;
  account: string;
  may_edit: boolean;
}

interface Amounts {
  costBasis: number | null;
  marketValue: number | null;
}

const cents = (dollars: number): number => Math.round(dollars * 100);
const action = 'investments/holdings/:accountId/:symbol';

/** One security in one account. "updated" when something was changed, "account" when the member wants to go there. */
@Component({
  selector: 'holding-ov',
  imports: [NumberField],
  templateUrl: 'holding-ov.html',
  styleUrl: 'holding-ov.scss',
})
export class HoldingOv extends OverlayContent<HoldingData, 'updated' | 'account'> {
  protected readonly money = formatMoney;
  protected readonly shares = shares;
  protected readonly cents = cents;
  protected readonly day = (time: string): string => DateToText(time, { shortM: true });

  protected readonly holding = computed(() => this.data().holding);
  /** Its figures, as the list has them. */
  protected readonly row = computed(
    () => aggregateHoldings([this.holding()], () => this.data().account)[0] as HoldingRow,
  );
  /** Nobody else keeps it up to date. */
  protected readonly is_manual = computed(() => this.holding().marketValueSource === 'Manual');
  protected readonly can_edit_value = computed(() => this.data().may_edit && this.is_manual());
  protected readonly can_edit_cost = computed(
    () => this.data().may_edit && (this.is_manual() || this.row().costBasis === null),
  );

  private readonly _before = computed<Amounts>(() => {
    const { costBasis, marketValue } = this.row();
    return {
      costBasis: costBasis === null ? null : costBasis / 100,
      marketValue: marketValue === null ? null : marketValue / 100,
    };
  });
  protected readonly input = linkedSignal<Amounts>(() => this._before());
  protected readonly api_fail_err = signal('');
  protected readonly saving = signal(false);
  protected readonly deleting = signal(false);
  /** A tap on "Delete Holding" asks first, in the same place. */
  protected readonly asking = signal(false);

  protected SetInput(value: number | null, key: keyof Amounts): void {
    this.input.update((before) => ({ ...before, [key]: value }));
  }

  protected async Save(): Promise<void> {
    const [now, before] = [this.input(), this._before()];
    const changed = (['costBasis', 'marketValue'] as const).filter((key) => now[key] !== before[key]);
    const is_missing = before.costBasis === null || before.marketValue === null;
    if (changed.some((key) => now[key] === null) || (!changed.length && is_missing))
      return this.api_fail_err.set('Please enter an amount.');
    if (!changed.length) return this.closeDialog?.();
    const data = Object.fromEntries(changed.map((key) => [key, now[key] ?? 0]));
    await this._Run(this.saving, 'Error saving holding. Please try again later.', () =>
      API.fetchV3({ method: 'POST', action, params: this._place(), data, events: false }),
    );
  }

  protected Delete(): Promise<void> {
    return this._Run(this.deleting, 'Error deleting the holding. Please try again later.', () =>
      API.fetchV3({ method: 'DELETE', action, params: this._place(), events: false }),
    );
  }

  private readonly _place = computed(() => {
    const { accountId, symbol } = this.holding();
    return { accountId, symbol };
  });

  private async _Run(busy: WritableSignal<boolean>, failed: string, ask: () => Promise<Answer<object>>): Promise<void> {
    if (this.saving() || this.deleting()) return;
    busy.set(true);
    this.api_fail_err.set('');
    try {
      accepted(await ask());
      this.closeDialog?.('updated');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.api_fail_err.set(failed);
    } finally {
      busy.set(false);
    }
  }
}
