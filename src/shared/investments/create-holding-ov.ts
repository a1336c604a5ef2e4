/*
 * Collects a holding in a draft, sends it and closes with true on success. The draft ties the
 * parts together: `followCost` keeps total and share cost in step while the member types,
 * `errorsOf` finds what is missing, and `send` picks the request that suits the type. The cost can
 * be typed in total or per share, and `costOf` gives the total in both cases.
 */
import { Component, computed, inject } from '@angular/core';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { OverlayContent } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { today } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { costOf, errorsOf, followCost, type HoldingInput, typeOptions, typeOptionsKey } from './create-holding';
import { InvestmentAccount, onlyAccount } from './investment-account';
import { SymbolField } from './symbol-field';

const current_price_tip =
  'Only needed if there is no market price. For stocks and funds that we can find, we use the latest price.';

/** The form to add a holding manually. Returns true once it is saved. */
@Component({
  selector: 'create-holding-ov',
  imports: [InvestmentAccount, pageParts, SymbolField],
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

  protected readonly holding = draft({
    start: (): HoldingInput => ({
      type: 'stock',
      symbol: '',
      securityName: '',
      numberOfShares: null,
      totalCost: null,
      shareCost: null,
      cost_by: 'totalCost',
      stockPrice: null,
      marketValue: null,
      accountId: this.data().accountId ?? onlyAccount(this._service),
      dateOfPurchase: '',
    }),
    follow: followCost,
    check: errorsOf,
    send: (input, once): Promise<object> => {
      const { accountId, symbol, securityName, type: securityType, dateOfPurchase, stockPrice: price } = input;
      // Cash has a request of its own, with the account in the path and the amount as the only
      // data. Symbol, shares and cost are ignored. An amount of 0 is valid; `errorsOf` objects to
      // a missing one.
      if (securityType === 'cash') {
        const action = 'investments/holdings/:accountId/cash';
        const data = { amount: input.marketValue ?? 0 };
        return API.fetchV3({ method: 'POST', action, params: { accountId }, data, ...once });
      }
      // The cost is sent as a total, however it was typed: $50 per share with 5 shares is sent as
      // 250. An empty date becomes null.
      const data = {
        accountId,
        symbol,
        securityName,
        securityType,
        units: input.numberOfShares ?? 0,
        costBasis: costOf(input),
        dateOfPurchase: dateOfPurchase || null,
        price,
      };
      return API.fetchV3({ method: 'POST', action: 'investments/holdings', data, ...once });
    },
    says: () => ['the holding', 'was added'],
    // Recognizes a duplicate by the wording of the message and shows it at the symbol. If that
    // wording changes, the symbol field no longer gets the message.
    refused: ({ message }) => ({ symbol: message.includes('in this account already') ? message : '' }),
  });
  /**
   * Shows the cost that the member did not type. A total of $100 with 3 shares gives $33.33 per
   * share, and $50 per share with 5 shares gives a total of $250.
   */
  protected readonly cost_hint = computed(() => {
    const { cost_by, numberOfShares } = this.holding();
    const cost = costOf(this.holding());
    // Also keeps the division below from running with zero shares.
    if (!cost || !numberOfShares) return '';
    const money = (dollars: number): string => formatMoney(cents(dollars));
    return cost_by === 'totalCost' ? `${money(cost / numberOfShares)} per share` : `${money(cost)} total cost`;
  });

  /**
   * Changes which cost is typed without changing the cost itself. `costOf` depends on `cost_by`,
   * so the total is taken while the old setting still applies. Both go into one patch, so the new
   * setting never meets an outdated total.
   */
  protected SwitchCost(): void {
    const cost_by = this.holding().cost_by === 'totalCost' ? 'shareCost' : 'totalCost';
    this.holding.patch({ totalCost: costOf(this.holding()), cost_by });
  }

  /**
   * The type parameter ties the value to its field, so callers can't pass a text for
   * `numberOfShares`.
   */
  protected SetInput<K extends keyof HoldingInput>(value: HoldingInput[K], key: K): void {
    this.holding.patch({ [key]: value });
  }

  protected async Save(): Promise<void> {
    // If the holding wasn't saved, the dialog stays open and the input is kept.
    if (!(await this.holding.send())) return;
    // Not awaited, so the dialog closes without waiting for the toast.
    void this._toast.Show('Holding Added');
    this.closeDialog?.(true);
  }
}
