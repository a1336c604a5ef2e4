import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { API, HttpFailure } from '../api/api';
import { TransactionsService } from '../money/transactions-service';
import { accepted } from '../data/data-module';
import { ClearHoldingsData } from '../data/holdings-data';
import { ToolTipComponent } from '../display/tool-tip';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { NumberField } from '../forms/number/number-field';
import { OverlayContent } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { today } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { costOf, errorsOf, type HoldingInput, setInput, typeOptions, typeOptionsKey } from './create-holding';
import { InvestmentAccount } from './investment-account';
import { type ChosenSecurity, SymbolField } from './symbol-field';

const current_price_tip =
  'Only needed if there is no market price. For stocks and funds that we can find, we use the latest price.';

/** The form to add a holding manually. Returns true once it is saved. */
@Component({
  selector: 'create-holding-ov',
  imports: [DropDown, FieldMessage, InvestmentAccount, NumberField, SymbolField, ToolTipComponent],
  templateUrl: 'create-holding-ov.html',
  styleUrl: 'form.scss',
})
export class CreateHoldingOv extends OverlayContent<{ accountId?: string }, boolean> {
  protected readonly typeOptions = typeOptions;
  protected readonly typeOptionsKey = typeOptionsKey;
  protected readonly current_price_tip = current_price_tip;
  protected readonly last_day = today();
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);

  protected readonly input = linkedSignal<HoldingInput>(() => ({
    type: 'stock',
    symbol: '',
    securityName: '',
    numberOfShares: null,
    totalCost: null,
    shareCost: null,
    cost_by: 'totalCost',
    stockPrice: null,
    marketValue: null,
    accountId: this.data().accountId ?? '',
    dateOfPurchase: '',
  }));
  protected readonly cost_hint = computed(() => {
    const { cost_by, numberOfShares } = this.input();
    const cost = costOf(this.input());
    if (!cost || !numberOfShares) return '';
    const money = (dollars: number): string => formatMoney(cents(dollars));
    return cost_by === 'totalCost' ? `${money(cost / numberOfShares)} per share` : `${money(cost)} total cost`;
  });

  protected readonly loading = signal(false);
  protected readonly failed = linkedSignal(() => (this.input(), ''));
  private readonly _tried = signal(false);
  protected readonly errors = computed(() => {
    if (!this._tried()) return {};
    const { symbol, accountId } = this.input();
    return errorsOf(this.input(), this._service.IsHoldingSymbolExists(symbol, accountId));
  });
  /** Sending the same input again reuses the id, so that a retry can't create a second holding. */
  private _request = { key: '', id: '' };

  protected SetInput(changes: Partial<HoldingInput>): void {
    this.input.update((before) => setInput(before, changes));
  }

  protected SetCost(cost: number | null): void {
    this.SetInput({ [this.input().cost_by]: cost });
  }

  protected SwitchCost(): void {
    const cost_by = this.input().cost_by === 'totalCost' ? 'shareCost' : 'totalCost';
    this.SetInput({ totalCost: costOf(this.input()), cost_by });
  }

  protected SetSymbol({ ticker, name }: ChosenSecurity): void {
    this.SetInput({ symbol: ticker, securityName: name });
  }

  protected async Save(): Promise<void> {
    this._tried.set(true);
    if (this.loading() || Object.keys(this.errors()).length) return;
    this.loading.set(true);
    this.failed.set('');
    try {
      accepted(await this._Send());
      ClearHoldingsData();
      void this._toast.Show('Holding Added');
      this.closeDialog?.(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.loading.set(false);
    }
  }

  private _Send() {
    const input = this.input();
    const { accountId, marketValue } = input;
    if (input.type === 'cash') {
      const action = 'investments/holdings/:accountId/cash';
      const data = { amount: marketValue ?? 0 };
      return API.fetchV3({ method: 'POST', action, params: { accountId }, data, events: false });
    }
    const key = JSON.stringify(input);
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    const data = {
      requestId: this._request.id,
      accountId,
      symbol: input.symbol,
      securityName: input.securityName,
      securityType: input.type,
      units: input.numberOfShares ?? 0,
      costBasis: costOf(input),
      dateOfPurchase: input.dateOfPurchase || null,
      price: input.stockPrice,
    };
    return API.fetchV3({ method: 'POST', action: 'investments/holdings', data, events: false, retry: 1 });
  }
}
