/*
 * Lets the member check accounts, grouped by type, and either saves the choice to a dashboard card
 * or just returns it. Whether `widgetService` is given decides between the two, and also which
 * accounts are listed. The overlay works with the chosen ids, while a card stores the opposite,
 * the hidden ones, so the list is inverted on opening and again on saving. The accounts are loaded
 * first, then the initial choice is set; the checkboxes change that choice until Save closes the
 * overlay with it.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { change, type Once } from '../change/change';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { OverlayContent } from '../overlay/overlay-content';

/** The dashboard card whose settings contain the accounts that it leaves out. */
export interface AccountTypeSettings {
  widgetSettings(): { hiddenAccountIds?: string[] };
  SaveWidgetChanges(sett: { hiddenAccountIds: string[] }, same_values: boolean, once: Once): Promise<void>;
}

export interface AccountTypeData {
  /** Without a card, the overlay only chooses accounts, and returns their ids. */
  widgetService?: AccountTypeSettings;
  /** The accounts that are chosen at first, if there is no card. An empty list means all. */
  accountIds?: readonly string[];
}

/** Chooses the accounts for a dashboard card, one by one or a whole type at once. */
@Component({
  selector: 'widget-option-account-type',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>Accounts</h2>
      @for (type of types(); track type.key) {
        <fieldset>
          @if (data().widgetService) {
            <label class="qf-check type">
              <input
                type="checkbox"
                [checked]="isWhole(type.key)"
                (change)="SetCheckbox($any($event.target).checked, type.key)"
              />
              {{ type.key }}
            </label>
          }
          @for (account of type.accounts; track account.id) {
            <label class="qf-check">
              <input
                type="checkbox"
                [checked]="chosen().includes(account.id)"
                (change)="SetCheckbox($any($event.target).checked, type.key, account.id)"
              />
              {{ account.name }}
            </label>
          }
        </fieldset>
      } @empty {
        <p class="qf-muted">No accounts found.</p>
      }
      <div class="qf-dialog-actions">
        @if (problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" [busy]="saving()">
          {{ data().widgetService ? 'Save' : 'Show' }}
        </button>
      </div>
    </form>
  `,
  styles: `
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }
    .type {
      font-weight: 640;
    }
    .type ~ .qf-check {
      padding-left: 32px;
    }
  `,
})
export class WidgetOptionAccountType extends OverlayContent<AccountTypeData, string[]> implements OnInit {
  private readonly _money = inject(TransactionsService);

  /**
   * Empty until `_Begin` has loaded the accounts, so no box is checked before then.
   */
  protected readonly chosen = signal<string[]>([]);
  private readonly _change = change({
    send: async (hiddenAccountIds: string[], once) =>
      this.data().widgetService?.SaveWidgetChanges({ hiddenAccountIds }, false, once),
    says: () => ['the accounts of the card', 'were changed'],
  });
  protected readonly saving = this._change.busy;
  protected readonly problem = this._change.problem;

  /**
   * A card can contain accounts of all types except those marked `closed`; without a card,
   * investment accounts are listed.
   */
  protected readonly types = computed(() => {
    const accounts = this.data().widgetService
      ? this._money.GetEveryAccount().filter(({ only }) => only !== 'closed')
      : this._money.GetAccountsByLoanType('Investments');
    // The set keeps the order of first appearance. Accounts of the types A, B, A give two groups:
    // A with two accounts, then B with one.
    const keys = [...new Set(accounts.map(({ qfLoanType }) => qfLoanType))];
    return keys.map((key) => ({ key, accounts: accounts.filter(({ qfLoanType }) => qfLoanType === key) }));
  });

  ngOnInit(): void {
    const { widgetService, accountIds = [] } = this.data();
    void this._Begin(accountIds, widgetService?.widgetSettings().hiddenAccountIds ?? []);
  }

  /**
   * `every` is true for an empty list, so the length is checked too. With two of three accounts
   * chosen, the type isn't whole.
   */
  protected readonly isWhole = (key: string): boolean =>
    this._Ids(key).every((id) => this.chosen().includes(id)) && this._Ids(key).length > 0;

  /** Checks or unchecks an account, or the whole type if there is no `id`. */
  protected SetCheckbox(on: boolean, key: string, id?: string): void {
    const ids = id ? [id] : this._Ids(key);
    // The ids are removed before they are added, so none appears twice. With a and b chosen,
    // turning on b and c gives a, b, c; turning them off leaves a.
    this.chosen.update((chosen) => [...chosen.filter((id) => !ids.includes(id)), ...(on ? ids : [])]);
  }

  protected async Save(): Promise<void> {
    // With a, b and c listed and a and c chosen, b is hidden.
    const hidden = this._All().filter((id) => !this.chosen().includes(id));
    // Without a card this closes at once. With one, it closes only if the change succeeds;
    // otherwise the overlay stays open and the template can show the problem.
    if (!this.data().widgetService || (await this._change.run(hidden))) this.closeDialog?.(this.chosen());
  }

  /**
   * An unknown type gives an empty list.
   */
  private _Ids(key: string): string[] {
    return (
      this.types()
        .find((type) => type.key === key)
        ?.accounts.map(({ id }) => id) ?? []
    );
  }

  private _All(): string[] {
    return this.types().flatMap(({ accounts }) => accounts.map(({ id }) => id));
  }

  private async _Begin(ids: readonly string[], hidden: readonly string[]): Promise<void> {
    // `_All` reads the accounts from the service, so they have to be loaded before the choice is
    // made.
    await this._money.LoadAccounts();
    // Given ids win over hidden ones. If both lists are empty, all listed accounts are chosen.
    this.chosen.set(ids.length ? [...ids] : this._All().filter((id) => !hidden.includes(id)));
  }
}
