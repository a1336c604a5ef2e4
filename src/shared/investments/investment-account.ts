import { Component, computed, effect, inject, input, output, untracked, viewChild } from '@angular/core';
import { openLinking } from '../accounts/open-linking';
import { TransactionsService } from '../budget/transactions-service';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { ngModalDialog } from '../overlay/modal-dialog';
import { uniqid } from '../util/uniqid';

/** One of the investment accounts that no bank keeps up to date: only there the member says what happens. */
@Component({
  selector: 'investment-account',
  imports: [DropDown, FieldMessage, ngModalDialog],
  template: `
    <div class="qf-label" [id]="id">Account</div>
    <ng-dropdown
      usemap
      hasExternalLinkOption
      externalLinkOptionText="Add an account"
      placeholder="Select..."
      [labelledby]="id"
      [items]="names()"
      [itemsMap]="ids()"
      [value]="value()"
      [disabled]="disabled()"
      [invalid]="!!problem()"
      (valueChange)="valueChange.emit($event)"
      (onExternalLinkTap)="OnCreateLender()"
    />
    @if (problem(); as text) {
      <field-message [text]="text" />
    }
    <modal-dialog />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class InvestmentAccount {
  readonly value = input.required<string>();
  readonly disabled = input(false);
  readonly problem = input<string | undefined>('');
  readonly valueChange = output<string>();

  protected readonly id = uniqid('investment-account-');
  private readonly _service = inject(TransactionsService);
  private readonly _modal = viewChild.required(ngModalDialog);

  private readonly _accounts = computed(() =>
    this._service.GetAccountsByLoanType('Investments').filter(({ isSynced }) => !isSynced),
  );
  protected readonly ids = computed(() => this._accounts().map(({ id }) => id));
  protected readonly names = computed(() => this._accounts().map(({ name }) => name));

  constructor() {
    void this._service.LoadAccounts();
    // Where there is one, that is meant.
    effect(() => {
      const [only, ...more] = this.ids();
      if (only && !more.length && !this.value()) untracked(() => this.valueChange.emit(only));
    });
  }

  /** The one that was added is the one that was meant. */
  protected async OnCreateLender(): Promise<void> {
    const before = new Set(this.ids());
    const options = { direct: false, returnTo: '/portfolio' };
    if (!(await openLinking(this._modal(), { qfLoanType: 'Investments' }, options))) return;
    await this._service.LoadAccounts(false, true);
    const [added, ...more] = this.ids().filter((id) => !before.has(id));
    if (added && !more.length) this.valueChange.emit(added);
  }
}
