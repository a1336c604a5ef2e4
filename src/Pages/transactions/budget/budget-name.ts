/*
 * Shows a name as a heading and, where `editable` allows it, swaps in a text field when the pencil
 * button is pressed. `isEditName` decides which of the two is visible. Enter and blur both lead to
 * SetCategoryName, which sends the name through `saving`, reloads the categories and the page's
 * data, and then closes the field. Escape goes straight to Close and sends nothing.
 */
import { Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { ngFocus } from '../../../shared/directives/focus';
import { CurrentPage } from '../../../shared/page/current-page';
import { returnFocus } from '../../../shared/page/return-focus';

/** The heading of a line. Names that the member chose can be changed. */
@Component({
  selector: 'budget-name',
  imports: [ngFocus, pageParts],
  template: `
    <h1 [class.cdk-visually-hidden]="isEditName()">{{ name() }}</h1>
    @if (editable() && !isEditName()) {
      <button #button class="qf-icon-btn" type="button" aria-label="Change the name" (click)="Edit()">
        <qf-icon [src]="pencil" />
      </button>
    }
    @if (isEditName()) {
      <div class="qf-field" [class.loadactive]="saving.busy()" [attr.aria-busy]="saving.busy()">
        <input
          #field
          focus-when
          aria-label="Name"
          maxlength="50"
          autocomplete="off"
          [value]="name()"
          (input)="saving.clear()"
          (keydown.enter)="SetCategoryName(field.value, true)"
          (keydown.escape)="Close(true); $event.stopPropagation()"
          (blur)="SetCategoryName(field.value)"
        />
      </div>
    }
    @if (saving.problem(); as text) {
      <p class="qf-message bad" role="alert">{{ text }}</p>
    }
  `,
  styles: `
    :host {
      flex: 1;
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      min-width: 0;
    }
    h1 {
      flex: 0 1 auto;
      min-width: 0;
    }
    .qf-field,
    p {
      flex: 1 100%;
    }
    qf-icon {
      width: 20px;
      height: 20px;
      color: var(--qf-muted);
    }
    p {
      margin: 0;
    }
  `,
})
export class BudgetName {
  readonly name = input.required<string>();
  readonly editable = input(false);
  readonly target = input.required<BudgetTarget>();

  protected readonly isEditName = signal(false);
  /**
   * The target is read when the request is sent, and `name` is spread in after it, so the typed
   * name wins over a key of the same name.
   */
  protected readonly saving = change({
    send: (name: string, once) =>
      API.fetchV3({ method: 'POST', action: 'budget/set-name', data: { ...this.target(), name }, ...once }),
    says: (name) => [`the name “${name}”`, 'was saved'],
  });
  protected readonly pencil = pencil;

  private readonly _service = inject(TransactionsService);
  private readonly _current = inject(CurrentPage);
  private readonly _button = viewChild<ElementRef<HTMLElement>>('button');

  protected Edit(): void {
    this.saving.clear();
    this.isEditName.set(true);
  }

  protected Close(by_key: boolean): void {
    this.saving.clear();
    this.isEditName.set(false);
    // The pencil button isn't rendered while the field is open, so the timeout lets it appear
    // before the view child is read. After a blur the focus has already gone elsewhere and must
    // not be pulled back.
    if (by_key) setTimeout(() => returnFocus(this._button()?.nativeElement));
  }

  /** The field stays open until the name is saved, so that nothing typed is lost. */
  protected async SetCategoryName(typed: string, by_key = false): Promise<void> {
    // Removing the focused field can cause one more blur after Enter or Escape has closed it.
    // Without this check, Escape could still save the typed text.
    if (!this.isEditName()) return;
    const name = typed.trim();
    // An empty or unchanged name closes the field without a request: " Home " is trimmed to "Home"
    // and counts as unchanged.
    if (!name || name === this.name()) return this.Close(by_key);
    if (!(await this.saving.run(name))) return;
    // Closing before these reloads are done would uncover the heading while name() can still hold
    // the old text.
    await Promise.all([this._service.LoadCategories(), this._current.DataRetry()]);
    this.Close(by_key);
  }
}
