import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { type ActivityFields, activityKind } from '../../../contract/holdings.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { Busy } from '../directives/busy';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { OverlayContent } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { today } from '../util/dates';
import { errorsOf, fieldsOf } from './activity';
import { ActivityFieldsForm } from './activity-fields';

export interface CreateInvestmentData {
  /** The account and the symbol, if the member started from a holding. */
  accountId?: string;
  symbol?: string;
}

const typeOptions = ['Buy', 'Sell', 'Dividend', 'Deposit', 'Withdrawal', 'Fee', 'Split'];
/** The kinds of activity that a holding can have. */
const ofSecurity = ['Buy', 'Sell', 'Dividend', 'Split'];

/** The fields to send. If the member changes the kind, fields that it doesn't have keep their text, but aren't sent. */
function payloadOf(input: ActivityFields): ActivityFields {
  const kind = activityKind(input.investmentTransactionType);
  const keys: string[] = [...fieldsOf(kind), 'investmentTransactionType'];
  const nothing = { amount: 0, unitQuantity: null, unitPrice: null, sharesBefore: null, sharesAfter: null };
  const relevant = Object.entries(input).filter(([key]) => keys.includes(key));
  return { ...input, ...nothing, ticker: '', description: '', ...Object.fromEntries(relevant) };
}

/** The form to add an investment activity manually. Returns true once it is saved. */
@Component({
  selector: 'create-investment-ov',
  imports: [ActivityFieldsForm, Busy, DropDown, FieldMessage],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>Add Activity</h2>
      <div>
        <div class="qf-label" id="activity-type">Activity Type</div>
        <ng-dropdown
          labelledby="activity-type"
          [items]="types()"
          [value]="input().investmentTransactionType"
          [disabled]="adding.busy()"
          (valueChange)="SetInput({ investmentTransactionType: $event })"
        />
      </div>
      <activity-fields
        [value]="input()"
        [kind]="kind()"
        [editable]="editable()"
        [errors]="errors()"
        (changed)="SetInput($event)"
      />
      <div class="qf-dialog-actions">
        @if (adding.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Back</button>
        <button class="qf-button" type="submit" [busy]="adding.busy()">Save</button>
      </div>
    </form>
  `,
  styleUrl: 'form.scss',
})
export class CreateInvestmentOv extends OverlayContent<CreateInvestmentData, boolean> {
  private readonly _toast = inject(Toast);

  protected readonly input = linkedSignal((): ActivityFields => {
    const { accountId = '', symbol = '' } = this.data();
    return {
      accountId,
      ticker: symbol,
      investmentTransactionType: 'Buy',
      transactionDatetime: `${today()}T23:59:59`,
      amount: 0,
      unitQuantity: null,
      unitPrice: null,
      sharesBefore: null,
      sharesAfter: null,
      description: '',
    };
  });
  protected readonly types = computed(() => (this.data().symbol ? ofSecurity : typeOptions));
  protected readonly kind = computed(() => activityKind(this.input().investmentTransactionType));
  /** Account and symbol can't be changed if the member started from a holding. */
  protected readonly editable = computed(() => {
    const { accountId, symbol } = this.data();
    return fieldsOf(this.kind()).filter((key) => !(key === 'accountId' && accountId) && !(key === 'ticker' && symbol));
  });

  protected readonly adding = change({
    send: (data: ActivityFields, once) =>
      API.fetchV3({ method: 'POST', action: 'investments/activities', data, ...once }),
    says: () => ['the activity', 'was added'],
  });
  private readonly _tried = signal(false);
  protected readonly errors = computed(() => (this._tried() ? errorsOf(this.input(), this.kind()) : {}));

  protected SetInput(changes: Partial<ActivityFields>): void {
    this.adding.clear();
    this.input.update((before) => ({ ...before, ...changes }));
  }

  protected async Save(): Promise<void> {
    this._tried.set(true);
    if (Object.keys(this.errors()).length || !(await this.adding.run(payloadOf(this.input())))) return;
    void this._toast.Show('Activity Added');
    this.closeDialog?.(true);
  }
}
