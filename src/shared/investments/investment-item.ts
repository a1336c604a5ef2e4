/*
 * Shows an investment activity as a line that opens into an edit form. The parent owns the open
 * state: a click or a finished edit merely emits an event, and the row changes when the parent
 * binds a new `is_edit`. The texts, icon and amount are computed from a local record, which can be
 * newer than the bound item after a save. Opening, saving, cancelling and deleting all end in
 * `_Tell`, which builds the event and looks after the focus.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { mayReplaceForms } from '../overlay/ask-before-leaving';
import { returnFocus } from '../page/return-focus';
import { comesIn, isUpcoming } from '../transactions/row/row-texts';
import { showStart } from '../transactions/row/show-start';
import { formatDay, today } from '../util/dates';
import { amountOf, securityLine, titleOf } from './activity';
import { activityIcon, activitySymbol } from './activity-icon';
import { InvestmentEdit } from './investment-edit';

export interface InvestmentRowEvent {
  id: string;
  item: InvestmentTransaction;
  /** Whether the row is open now. */
  is_edit: boolean;
  /** The service has accepted a change. */
  is_update: boolean;
  /**
   * The service has accepted the deletion. `item` still contains the record as the row last knew
   * it.
   */
  is_delete: boolean;
}

/** One investment activity in a list. */
@Component({
  selector: 'investment-item',
  imports: [InvestmentEdit, pageParts],
  template: `
    @if (is_edit()) {
      <div class="panel">
        <investment-edit
          [item]="record()"
          (saved)="_Saved($event)"
          (cancelled)="_Tell(false)"
          (deleted)="_Tell(false, { is_delete: true })"
        />
      </div>
    } @else {
      <div class="line">
        <button #line class="qf-row" type="button" aria-expanded="false" (click)="Open()">
          <span class="qf-tile" [class.in]="income()" aria-hidden="true">
            @if (icon(); as src) {
              <qf-icon [src]="src" />
            } @else {
              {{ symbol() }}
            }
          </span>
          <span class="qf-row-main">
            <span class="qf-name">{{ title() }}</span>
            <span class="detail qf-support qf-muted">
              @if (isUpcoming(record())) {
                <span class="qf-tag">Upcoming</span>
              }
              <span class="text">{{ detail() }}</span>
            </span>
          </span>
          <span class="qf-row-end qf-money" [class.qf-good]="income()">{{ amount() }}</span>
        </button>
      </div>
    }
  `,
  styleUrl: '../transactions/row/transaction-item.scss',
  styles: `
    .qf-tile {
      font-size: 0.8125rem;
    }
  `,
})
export class InvestmentItemComp {
  readonly item = input.required<InvestmentTransaction>();
  /** Whether the row is open. The list opens only one at a time. */
  readonly is_edit = input(false, { transform: booleanAttribute });
  /** Shows the day instead of the name, for lists with a single security. */
  readonly show_day = input(false, { transform: booleanAttribute });
  readonly onEdit = output<InvestmentRowEvent>();

  private readonly _service = inject(TransactionsService);
  private readonly _injector = inject(Injector);
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _line = viewChild<ElementRef<HTMLElement>>('line');

  /**
   * Follows the bound item, but a save can overwrite it, so the row shows the new values before
   * the parent passes them down. The next change of `item` replaces it again.
   */
  protected readonly record = linkedSignal(() => this.item());
  /**
   * Templates can reach members of the class but not imports, hence this field.
   */
  protected readonly isUpcoming = isUpcoming;
  protected readonly icon = computed(() => activityIcon(this.record()));
  protected readonly symbol = computed(() => activitySymbol(this.record()));
  protected readonly title = computed(() => titleOf(this.record()));
  protected readonly detail = computed(() => {
    const item = this.record();
    if (this.show_day()) return formatDay(item.transactionDatetime, today());
    // Empty texts are skipped as well as missing ones. An activity with no security line and an
    // empty description shows the account's name, or "--" if there is none.
    return securityLine(item) || item.description || this._service.GetAccountName(item.accountId) || '--';
  });
  protected readonly income = computed(() => comesIn(this.record()));
  protected readonly amount = computed(() => amountOf(this.record()));

  /** This closes the row that was open. */
  protected async Open(): Promise<void> {
    if (await mayReplaceForms('investment-edit')) this._Tell(true);
  }

  protected _Saved(item: InvestmentTransaction): void {
    // The record has to be set first, because `_Tell` reads it for the event.
    this.record.set(item);
    this._Tell(false, { is_update: true });
  }

  protected _Tell(is_edit: boolean, more: Partial<InvestmentRowEvent> = {}): void {
    const item = this.record();
    // This comes before the event, since the parent may remove the row in response.
    if (more.is_delete) showStart(this._host);
    // `more` is spread last, so it overrides the defaults: `_Tell(false, { is_delete: true })`
    // emits `is_edit` and `is_update` as false and `is_delete` as true.
    this.onEdit.emit({ id: item.id, item, is_edit, is_update: false, is_delete: false, ...more });
    // The button exists only while the row is closed, so the focus has to wait until the parent's
    // change is rendered. After a deletion there may be no button, which `?.` allows for. The
    // injector is passed because this runs outside an injection context.
    if (!is_edit) afterNextRender(() => returnFocus(this._line()?.nativeElement), { injector: this._injector });
  }
}
