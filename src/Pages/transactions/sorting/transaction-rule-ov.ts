/*
 * Edits the rule of one merchant in an overlay: it builds a new rule, or changes or deletes the
 * one handed over in `data()`. The form's state is the `input` signal, which the suggestions and
 * fields change through `Set`, and from which `existing` and the checks in `Save` are worked out.
 * Both `Save` and `Delete` send through `_Try`, which turns a failure into the text in `error`, so
 * the overlay stays open with the member's input. After a success it closes with a word for what
 * was done. `saving` and `deleting` keep the two requests apart.
 */
import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import type { RuleChange, RuleRecord } from '../../../../contract/rules.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { TransactionsService } from '../../../shared/budget/transactions-service';
import { DropDownCategory } from '../../../shared/categories/picker/dropdown-category';
import { accepted } from '../../../shared/data/data-module';
import { AutoComplete } from '../../../shared/forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../../shared/forms/autocomplete/suggestion';
import { FieldMessage } from '../../../shared/forms/field-message';
import { Toggle } from '../../../shared/forms/toggles/toggle';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { LabelField } from '../../../shared/transactions/editing/label-field';

const most_suggestions = 5;

/** What happens to the transactions of a merchant. It ends with what was done, or with the merchant whose rule is wanted. */
@Component({
  selector: 'transaction-rule-ov',
  imports: [AutoComplete, DropDownCategory, FieldMessage, LabelField, ngModalDialog, Toggle],
  templateUrl: 'transaction-rule-ov.html',
  styles: `
    .qf-label {
      display: block;
      margin: 18px 0 6px;
    }
    ng-toggle {
      display: block;
      margin-top: 18px;
    }
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class TransactionRuleOv extends OverlayContent<
  { rule?: RuleRecord },
  'saved' | 'deleted' | { existing: string }
> {
  private readonly _service = inject(TransactionsService);
  private readonly _modal = viewChild.required(ngModalDialog);

  /**
   * Starts from the rule, or from blanks for a new one, and starts over if `data()` changes, which
   * drops what was typed. A subcategory of -1 stands for none; `Save` treats any negative id that
   * way.
   */
  protected readonly input = linkedSignal((): RuleChange => {
    const { rule } = this.data();
    return {
      qfDisplayMerchantName: rule?.qfDisplayMerchantName ?? '',
      userDisplayMerchantName: rule?.userDisplayMerchantName ?? '',
      userSubcategoryId: rule?.userSubcategoryId ?? -1,
      labels: rule?.labels ?? [],
      ignored: rule?.ignored ?? false,
    };
  });
  protected readonly error = signal('');
  protected readonly saving = signal(false);
  protected readonly deleting = signal(false);
  /** A merchant has one rule. */
  protected readonly existing = computed(() => {
    // Stays empty while an existing rule is edited, as it would find itself. For a new rule, "
    // Corner Shop " is trimmed to "Corner Shop"; if that merchant has a rule, the name is the
    // value here and `Save` refuses to go on.
    const name = this.input().qfDisplayMerchantName.trim();
    return !this.data().rule && name && this._service.GetRulesByMerchantName(name).length ? name : '';
  });
  protected readonly categoryItems = computed(() => {
    // Those need an account on the other side too.
    const special = [this._service.GetTransferCategory(), this._service.GetDebtPaymentCategory()];
    // A category that wasn't found gives an empty list, which `flatMap` drops, so the ids contain
    // no undefined.
    return this._service.GetCategories(
      false,
      special.flatMap((one) => one?.userCategoryId ?? []),
    );
  });
  /**
   * The last input that was sent for saving, as JSON, with the id it was given. `Save` compares
   * against it.
   */
  private _request = { key: '', id: '' };

  /**
   * Ignores case on both sides and keeps the order of `GetMerchantNames`. An empty term is part of
   * any name, so it gives the first five. As an arrow function it keeps `this` when it is passed
   * on as a value.
   */
  protected readonly suggest = (term: string): string[] =>
    this._service
      .GetMerchantNames()
      .filter((name) => name.toLowerCase().includes(term.toLowerCase()))
      .slice(0, most_suggestions);

  protected Set(change: Partial<RuleChange>): void {
    this.input.update((input) => ({ ...input, ...change }));
    // The message may be about the value that was just changed, so it goes with any edit.
    this.error.set('');
  }

  protected SelectSourceMerchantName(suggestion: Suggestion): void {
    this.Set({ qfDisplayMerchantName: valueOf(suggestion) });
  }

  protected async Save(): Promise<void> {
    // There is no `await` between this check and `saving.set(true)`, so a second click can't slip
    // in and send the rule twice.
    if (this.saving() || this.deleting() || this.existing()) return;
    const input = this.input();
    const merchant = input.qfDisplayMerchantName.trim();
    if (!merchant) return this.error.set('Enter a merchant.');
    const renamed = input.userDisplayMerchantName.trim() || merchant;
    // With the merchant "Corner Shop", a blank new name becomes "Corner Shop" too. Without a
    // subcategory, labels or `ignored`, the rule would then change nothing. The new name "Shop"
    // alone is enough to make this false.
    const does_nothing = renamed === merchant && input.userSubcategoryId < 0 && !input.labels.length && !input.ignored;
    // A rule with a `subscription` may be saved even if the fields do nothing, since it has
    // content beyond this form.
    if (does_nothing && !this.data().rule?.subscription) return this.error.set('Choose what the rule does.');

    const key = JSON.stringify(input);
    // Pressing Save again after a failure, with the same input, sends the same id again. Any
    // change to the input makes a new one, because it is a different request then.
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    const { rule } = this.data();
    const options = { method: 'POST', retry: 1, events: false } as const;
    this.saving.set(true);
    const saved = await this._Try(async () =>
      accepted(
        rule
          ? await API.fetchV3({
              ...options,
              action: 'budgeting/rules/:id',
              params: { id: String(rule.id) },
              data: input,
            })
          : await API.fetchV3({
              ...options,
              action: 'budgeting/rules',
              data: { ...input, requestId: this._request.id },
            }),
      ),
    );
    // `_Try` resolves after a failure as well, so the form becomes usable again in both cases.
    this.saving.set(false);
    if (saved) this.closeDialog?.('saved');
  }

  protected async Delete(): Promise<void> {
    const { rule } = this.data();
    if (!rule || this.saving() || this.deleting()) return;
    const question = {
      title: 'Are you sure you want to delete this rule?',
      deleteBtnText: 'Delete Rule &amp; Revert',
      keepBtnText: 'Keep Rule',
    };
    // `deleting` is set after the answer, so keeping the rule leaves nothing to undo.
    if (!(await this._modal().Ask(DeleteConfirmOv, question, { withclose: false }))) return;
    this.deleting.set(true);
    const params = { id: String(rule.id) };
    const deleted = await this._Try(async () =>
      accepted(await API.fetchV3({ method: 'DELETE', action: 'budgeting/rules/:id', params, events: false })),
    );
    this.deleting.set(false);
    if (!deleted) return;
    // The rule leaves the shared list only once the request was accepted. After a failure it is
    // still there, as is the overlay.
    this._service.RemoveRule(rule.id);
    this.closeDialog?.('deleted');
  }

  /**
   * Gives true if `send` finished, and false with a message in `error` if it threw. Callers put
   * `accepted` inside `send`, so what that throws ends up here too. Only an `HttpFailure` shows
   * its own message; other errors get a general text.
   */
  private async _Try(send: () => Promise<object>): Promise<boolean> {
    this.error.set('');
    try {
      await send();
      return true;
    } catch (failure) {
      this.error.set(failure instanceof HttpFailure ? failure.message : 'Something went wrong. Please try again.');
      return false;
    }
  }
}
