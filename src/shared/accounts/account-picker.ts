import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { BudgetAccount } from '../money/budget-store';
import { TransactionsService } from '../money/transactions-service';
import { dialogHost } from '../overlay/modal-dialog';
import { afterPaint } from '../util/when-quiet';
import { openLinking } from './open-linking';

/** Chooses one of several accounts. A missing account can be added. */
@Component({
  selector: 'account-picker',
  imports: [pageParts],
  template: `
    <ng-dropdown
      usemap
      hasExternalLinkOption
      externalLinkOptionText="Add an account"
      placeholder="Select..."
      [label]="label()"
      [items]="names()"
      [itemsMap]="ids()"
      [value]="value()"
      [clearable]="clearable()"
      [disabled]="disabled()"
      [problem]="problem()"
      (valueChange)="valueChange.emit($event)"
      (onExternalLinkTap)="OnCreateLender()"
    />
  `,
})
export class AccountPicker {
  readonly label = input.required<string>();
  readonly accounts = input.required<readonly Pick<BudgetAccount, 'id' | 'name'>[]>();
  readonly value = input<string>();
  readonly clearable = input(false, { transform: booleanAttribute });
  readonly disabled = input(false);
  readonly problem = input<string | undefined>('');
  /** The kind of account to add. */
  readonly type = input<string>();
  /** The page to return to after an upgrade. */
  readonly return_to = input.required<string>({ alias: 'return-to' });
  /** The id of the chosen account; empty when the choice was cleared. */
  readonly valueChange = output<string>();

  protected readonly ids = computed(() => this.accounts().map(({ id }) => id));
  protected readonly names = computed(() => this.accounts().map(({ name }) => name));
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /** Chooses the account that the member has just added. */
  protected async OnCreateLender(): Promise<void> {
    const before = new Set(this.ids());
    const options = { direct: false, returnTo: this.return_to() };
    if (!(await openLinking(this._dialog, { qfLoanType: this.type() }, options))) return;
    await this._service.LoadAccounts();
    // By then, the page has passed on the new account.
    await afterPaint();
    const [added, ...more] = this.ids().filter((id) => !before.has(id));
    if (added && !more.length) this.valueChange.emit(added);
  }
}
