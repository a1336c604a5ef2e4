import { Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { accepted } from '../../../shared/data/data-module';
import { ngFocus } from '../../../shared/directives/focus';
import { Icon } from '../../../shared/display/icon';
import { CurrentPage } from '../../../shared/page/current-page';

/** The heading of a line. Names that the member chose can be changed. */
@Component({
  selector: 'budget-name',
  imports: [Icon, ngFocus],
  template: `
    <h1 [class.cdk-visually-hidden]="isEditName()">
      {{ name() }}
      @if (editable() && !isEditName()) {
        <button
          #button
          class="qf-icon-btn"
          type="button"
          aria-label="Change the name"
          [class.loadactive]="isLoadingName()"
          [attr.aria-busy]="isLoadingName()"
          (click)="Edit()"
        >
          <qf-icon [src]="pencil" />
        </button>
      }
    </h1>
    @if (isEditName()) {
      <div class="qf-field">
        <input
          #field
          focus-when
          aria-label="Name"
          maxlength="50"
          autocomplete="off"
          [value]="name()"
          (keydown.enter)="SetCategoryName(field.value, true)"
          (keydown.escape)="isEditName.set(false); $event.stopPropagation()"
          (blur)="SetCategoryName(field.value)"
        />
      </div>
    }
    @if (error()) {
      <p class="qf-message bad" role="alert">{{ error() }}</p>
    }
  `,
  styles: `
    :host {
      flex: 1;
      min-width: 0;
    }
    h1 {
      display: flex;
      align-items: center;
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
  protected readonly isLoadingName = signal(false);
  protected readonly error = signal('');
  protected readonly pencil = pencil;

  private readonly _service = inject(TransactionsService);
  private readonly _current = inject(CurrentPage);
  private readonly _button = viewChild<ElementRef<HTMLElement>>('button');

  protected Edit(): void {
    this.error.set('');
    this.isEditName.set(true);
  }

  protected async SetCategoryName(typed: string, by_key = false): Promise<void> {
    if (!this.isEditName()) return;
    this.isEditName.set(false);
    if (by_key) setTimeout(() => this._button()?.nativeElement.focus());
    const name = typed.trim();
    if (!name || name === this.name()) return;

    this.isLoadingName.set(true);
    try {
      const data = { ...this.target(), name };
      accepted(await API.fetchV3({ method: 'POST', action: 'budget/set-name', data, events: false }));
      await Promise.all([this._service.LoadCategories(false, true), this._current.DataRetry()]);
    } catch (failure) {
      this.error.set(failure instanceof HttpFailure ? failure.message : "This name couldn't be saved.");
    } finally {
      this.isLoadingName.set(false);
    }
  }
}
