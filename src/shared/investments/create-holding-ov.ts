import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { API } from '../api/api';
import { change } from '../change/change';
import { Busy } from '../directives/busy';
import { TransactionsService } from '../money/transactions-service';
import { ToolTipComponent } from '../display/tool-tip';
import { DayInput } from '../forms/day-input';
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
  imports: [Busy, DayInput, DropDown, FieldMessage, InvestmentAccount, NumberField, SymbolField, ToolTipComponent],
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

  protected readonly adding = change({
    send: ({ accountId, marketValue, ...input }: HoldingInput, once): Promise<object> => {
      if (input.type === 'cash') {
        const action = 'investments/holdings/:accountId/cash';
        const data = { amount: marketValue ?? 0 };
        return API.fetchV3({ method: 'POST', action, params: { accountId }, data, ...once });
      }
      const data = {
        accountId,
        symbol: input.symbol,
        securityName: input.securityName,
        securityType: input.type,
        units: input.numberOfShares ?? 0,
        costBasis: costOf({ accountId, marketValue, ...input }),
        dateOfPurchase: input.dateOfPurchase || null,
        price: input.stockPrice,
      };
      return API.fetchV3({ method: 'POST', action: 'investments/holdings', data, ...once });
    },
    says: () => ['the holding', 'was added'],
  });
  private readonly _tried = signal(false);
  protected readonly errors = computed(() => {
    if (!this._tried()) return {};
    const { symbol, accountId } = this.input();
    // After a lost answer, the holding in the account may be the one that is being added here.
    const may_be_this = this.adding.busy() || !!this.adding.problem();
    return errorsOf(this.input(), !may_be_this && this._service.IsHoldingSymbolExists(symbol, accountId));
  });

  protected SetInput(changes: Partial<HoldingInput>): void {
    this.adding.clear();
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
    if (Object.keys(this.errors()).length || !(await this.adding.run(this.input()))) return;
    void this._toast.Show('Holding Added');
    this.closeDialog?.(true);
  }
}
