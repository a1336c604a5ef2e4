import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { ActivityFields } from '../../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { API, HttpFailure } from '../api/api';
import { accepted } from '../data/data-module';
import { ClearHoldingsData } from '../data/holdings-data';
import { FieldMessage } from '../forms/field-message';
import { focusWrong } from '../forms/focus-wrong';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import { ngModalDialog } from '../overlay/modal-dialog';
import { type ActivityErrors, editableFields, errorsOf, fieldsOf, kindOf, titleOf } from './activity';
import { ActivityFieldsForm } from './activity-fields';

/** The form of an open activity. It changes a copy; the list is updated once the service has accepted the change. */
@Component({
  selector: 'investment-edit',
  imports: [ActivityFieldsForm, FieldMessage, ngModalDialog],
  template: `
    <h3>{{ title() }}</h3>
    <activity-fields
      [value]="edit_item()"
      [kind]="kind()"
      [editable]="editable()"
      [errors]="errors()"
      (changed)="SetInput($event)"
    />
    @if (api_error_msg(); as text) {
      <field-message role="alert" [text]="text" />
    }
    @if (editable().length) {
      <div class="actions">
        <button class="cancel" type="button" (click)="Cancel()">Cancel</button>
        <button
          class="qf-button"
          type="button"
          [class.loadactive]="saving_changes()"
          [attr.aria-busy]="saving_changes()"
          (click)="Save()"
        >
          Save
        </button>
      </div>
    }
    <div class="more">
      @if (!editable().length) {
        <button class="qf-link" type="button" (click)="Cancel()">Show less</button>
      }
      @if (item().userCreated) {
        <button class="qf-link delete" type="button" (click)="DeleteTransaction()">Delete</button>
      }
    </div>
    <modal-dialog />
  `,
  styleUrl: '../transactions/editing/transaction-edit.scss',
  styles: `
    h3 {
      margin: 0;
      font-size: 1.0625rem;
    }
    .more {
      justify-content: center;
    }
  `,
  host: { role: 'group', tabindex: '-1', 'near-keep': '', '[attr.aria-label]': 'title()' },
})
export class InvestmentEdit {
  readonly item = input.required<InvestmentTransaction>();
  readonly saved = output<InvestmentTransaction>();
  readonly cancelled = output();
  readonly deleted = output();

  private readonly _changes = signal<Partial<ActivityFields>>({});
  private readonly _tried = signal(false);
  protected readonly saving_changes = signal(false);
  protected readonly api_error_msg = signal('');

  protected readonly title = computed(() => titleOf(this.item()));
  protected readonly kind = computed(() => kindOf(this.item()));
  protected readonly edit_item = computed(() => ({ ...this.item(), ...this._changes() }));
  protected readonly editable = computed(() => editableFields(this.item()));
  /** At first, only fields that the bank left empty are marked. After the member tries to save, all errors are. */
  protected readonly errors = computed((): ActivityErrors => {
    if (this._tried()) return errorsOf(this.edit_item(), this.kind(), this.editable());
    const item = this.edit_item();
    const missing = fieldsOf(this.kind(), item).filter((key) => item[key] === null && key !== 'unitPrice');
    return Object.fromEntries(missing.map((key) => [key, 'Please input missing details.']));
  });

  private readonly _modal = viewChild.required(ngModalDialog);
  private readonly _FocusWrong = focusWrong();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      host.focus({ preventScroll: true });
      host.scrollIntoView({ block: 'nearest' });
    });
  }

  protected SetInput(changes: Partial<ActivityFields>): void {
    this._changes.update((before) => ({ ...before, ...changes }));
  }

  protected Cancel(): void {
    if (!this.saving_changes()) this.cancelled.emit();
  }

  protected async Save(): Promise<void> {
    if (this.saving_changes()) return;
    this._tried.set(true);
    if (Object.keys(this.errors()).length) return this._FocusWrong();
    const data = this._changes();
    if (!Object.keys(data).length) return this.cancelled.emit();
    await this._Saving(async (params) => {
      const action = 'investments/activities/:id';
      const item = accepted(await API.fetchV3({ method: 'POST', action, params, data, events: false }));
      ClearHoldingsData();
      this.saved.emit(item);
    });
  }

  protected async DeleteTransaction(): Promise<void> {
    if (this.saving_changes()) return;
    const question = { title: 'Delete this activity?', deleteBtnText: 'Delete', keepBtnText: 'Keep it' };
    if (!(await this._modal().Ask(DeleteConfirmOv, question))) return;
    await this._Saving(async (params) => {
      const action = 'investments/activities/:id';
      accepted(await API.fetchV3({ method: 'DELETE', action, params, events: false }));
      ClearHoldingsData();
      this.deleted.emit();
    });
  }

  private async _Saving(work: (params: { id: string }) => Promise<void>): Promise<void> {
    this.saving_changes.set(true);
    this.api_error_msg.set('');
    try {
      await work({ id: this.item().id });
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.api_error_msg.set(failure.message);
    } finally {
      this.saving_changes.set(false);
    }
  }
}
