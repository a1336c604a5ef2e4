/*
 * Lists the open debts of a credit report in groups with checkboxes, so that a goal can include
 * some of them. `debtGroups` filters and sorts the accounts into groups, and the component draws
 * them and compares their ids with `selected`. A tick emits a whole new list of ids, which the
 * parent has to bind again.
 */
import { Component, computed, input, output } from '@angular/core';
import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { formatTotal } from '../util/money';
import { allDebts, balanceOf, debtId, nameOf } from '../money/account';

/**
 * The groups appear in this order. A key belongs in one group only, or its debts would be listed
 * twice.
 */
const groups = [
  { title: 'Credit cards', keys: ['credit-card', 'revolv'] },
  { title: 'Loans', keys: ['home', 'auto', 'student', 'install', 'loc'] },
];

/** The debts that a new goal can include, grouped by kind. */
export function debtGroups(report: BureauReport | null): { title: string; accounts: TradelineRecord[] }[] {
  // Closed accounts and those with a balance of 0 or less are left out.
  const accounts = allDebts(report).filter((account) => !account.dateClosed && balanceOf(account) > 0);
  const known = groups.flatMap(({ keys }) => keys);
  // An account with the key 'auto' lands in "Loans", and one whose key is in neither list in
  // "Other debts", so no debt gets lost. Groups without accounts are dropped, which avoids bare
  // headings.
  return [
    ...groups.map(({ title, keys }) => ({ title, accounts: accounts.filter(({ Key }) => keys.includes(Key)) })),
    { title: 'Other debts', accounts: accounts.filter(({ Key }) => !known.includes(Key)) },
  ].filter((group) => group.accounts.length);
}

/** Chooses the debts that a goal includes. */
@Component({
  selector: 'debt-account-drop-down',
  template: `
    @for (group of groups(); track group.title) {
      <div role="group" [attr.aria-label]="group.title">
        <div class="qf-support qf-muted" aria-hidden="true">{{ group.title }}</div>
        @for (account of group.accounts; track debtId(account)) {
          <label class="qf-check">
            <input
              #box
              type="checkbox"
              [checked]="selected().includes(debtId(account))"
              (change)="SelectAccount(box.checked, account)"
            />
            <span>{{ nameOf(account) }}</span>
            <span class="balance qf-support qf-muted">{{ balance(account) }}</span>
          </label>
        }
      </div>
    }
    <button class="qf-link" type="button" (click)="CreateAccount()">Create new account</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
    .balance {
      margin-left: auto;
      white-space: nowrap;
    }
    button {
      justify-self: start;
      padding: 0;
      border: 0;
      background: none;
      font-size: 1rem;
    }
  `,
})
export class DebtAccountDropDown {
  readonly report = input.required<BureauReport | null>();
  /**
   * Ids as `debtId` returns them. The list is read but never changed here.
   */
  readonly selected = input.required<readonly string[]>();
  readonly selectedChange = output<string[]>();
  readonly onCreateAccount = output();

  protected readonly groups = computed(() => debtGroups(this.report()));
  protected readonly debtId = debtId;
  protected readonly nameOf = nameOf;
  protected readonly balance = (account: TradelineRecord): string => `${formatTotal(balanceOf(account))} balance`;

  /**
   * Takes the id out first and then appends it if ticked, so it can't occur twice. With ['a', 'b']
   * selected, ticking 'c' emits ['a', 'b', 'c'] and unticking 'a' emits ['b']. Selected ids
   * without a checkbox, such as those of debts paid off since, stay in the list.
   */
  protected SelectAccount(select: boolean, account: TradelineRecord): void {
    const id = debtId(account);
    const others = this.selected().filter((other) => other !== id);
    this.selectedChange.emit(select ? [...others, id] : others);
  }

  /**
   * Only passes on the request. What happens next is up to the parent.
   */
  protected CreateAccount(): void {
    this.onCreateAccount.emit();
  }
}
