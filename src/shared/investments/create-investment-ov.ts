/*
 * Shows a dialog in which the member describes one investment activity, and posts it to the
 * server. The chosen activity type drives the rest: it is turned into a kind, the kind gives the
 * list of fields, and the form, the error check and the payload follow from these. An account or
 * symbol passed by the opener is filled in and locked. After a successful save the dialog closes
 * with true, which tells an opener such as HoldingOv to reload.
 */
import { Component, computed, inject } from '@angular/core';
import { type ActivityFields, activityKind, type ActivityKind } from '../../../contract/holdings.ts';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { OverlayContent } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { today } from '../util/dates';
import { type ActivityInput, dataOf, errorsOf, fieldsOf } from './activity';
import { ActivityFieldsForm } from './activity-fields';
import { onlyAccount } from './investment-account';

export interface CreateInvestmentData {
  /** The account and the symbol, if the member started from a holding. */
  accountId?: string;
  symbol?: string;
}

/**
 * These strings are dropdown labels and also the values that are sent and given to activityKind,
 * so rewording one changes more than the display.
 */
const typeOptions = ['Buy', 'Sell', 'Dividend', 'Deposit', 'Withdrawal', 'Fee', 'Split'];
/** The kinds of activity that a holding can have. */
const ofSecurity = ['Buy', 'Sell', 'Dividend', 'Split'];

/** The fields to send. If the member changes the kind, fields that it doesn't have keep their text, but aren't sent. */
function payloadOf(input: ActivityInput): ActivityFields {
  // The type is added explicitly so that it passes the filter below, whatever fieldsOf lists.
  const keys: string[] = [...fieldsOf(activityKind(input.investmentTransactionType)), 'investmentTransactionType'];
  // The order of the spreads below matters: typed input first, then these blanks, then the
  // relevant data. If 10 shares were typed and the new kind has no unitQuantity, the 10 is
  // overwritten with null and dataOf gets no unitQuantity to work from.
  const shares = { unitQuantity: null, unitPrice: null, sharesBefore: null, sharesAfter: null };
  const relevant = Object.fromEntries(Object.entries(input).filter(([key]) => keys.includes(key)));
  return { ...input, ...shares, amount: 0, ticker: '', description: '', ...dataOf(relevant) };
}

/** The form to add an investment activity manually. Returns true once it is saved. */
@Component({
  selector: 'create-investment-ov',
  imports: [ActivityFieldsForm, pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="activity.fields" (submit)="Save()">
      <h2>Add Activity</h2>
      <ng-dropdown
        label="Activity Type"
        [items]="types()"
        [value]="activity().investmentTransactionType"
        [disabled]="activity.busy()"
        (valueChange)="activity.patch({ investmentTransactionType: $event })"
      />
      <activity-fields [form]="activity.fields" [kind]="kind()" [fields]="fields()" [editable]="editable()" />
      <div class="qf-dialog-actions">
        @if (activity.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Back</button>
        <button class="qf-button" [busy]="activity.busy()">Save</button>
      </div>
    </form>
  `,
  styleUrl: 'form.scss',
})
export class CreateInvestmentOv extends OverlayContent<CreateInvestmentData, boolean> {
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);

  protected readonly activity = draft({
    start: (): ActivityInput => {
      // The defaults apply only to undefined. Without an account from the opener, the single
      // unsynced account is chosen; with none or several, the field starts empty.
      const { accountId = onlyAccount(this._service), symbol = '' } = this.data();
      return {
        accountId,
        ticker: symbol,
        investmentTransactionType: 'Buy',
        transactionDatetime: today(),
        amount: null,
        unitQuantity: null,
        unitPrice: null,
        sharesBefore: null,
        sharesAfter: null,
        description: '',
      };
    },
    // kind is a field initialised further down, so this function must not run while the draft is
    // being constructed.
    check: (input) => errorsOf(input, this.kind()),
    send: (input, once): Promise<object> =>
      API.fetchV3({ method: 'POST', action: 'investments/activities', data: payloadOf(input), ...once }),
    says: () => ['the activity', 'was added'],
  });
  protected readonly types = computed(() => (this.data().symbol ? ofSecurity : typeOptions));
  protected readonly kind = computed((): ActivityKind | null =>
    activityKind(this.activity().investmentTransactionType),
  );
  protected readonly fields = computed(() => fieldsOf(this.kind()));
  /** Account and symbol can't be changed if the member started from a holding. */
  protected readonly editable = computed(() => {
    const { accountId, symbol } = this.data();
    // This looks at the opener's data, not at the draft, so an account that onlyAccount chose can
    // still be changed.
    return this.fields().filter((key) => !(key === 'accountId' && accountId) && !(key === 'ticker' && symbol));
  });

  protected SetInput<K extends keyof ActivityInput>(value: ActivityInput[K], key: K): void {
    this.activity.patch({ [key]: value });
  }

  protected async Save(): Promise<void> {
    // If sending doesn't succeed, the dialog stays open and keeps the draft.
    if (!(await this.activity.send())) return;
    void this._toast.Show('Activity Added');
    this.closeDialog?.(true);
  }
}
