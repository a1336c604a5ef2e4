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
import { API } from '../api/api';
import { change } from '../change/change';
import { Busy } from '../directives/busy';
import { FieldMessage } from '../forms/field-message';
import { focusWrong } from '../forms/focus-wrong';
import { askBeforeLeaving } from '../overlay/ask-before-leaving';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import { ngModalDialog } from '../overlay/modal-dialog';
import { mayEdit } from '../session/user-session';
import { type ActivityErrors, editableFields, errorsOf, fieldsOf, kindOf, titleOf } from './activity';
import { ActivityFieldsForm } from './activity-fields';

/** The form of an open activity. It changes a copy; the list is updated once the service has accepted the change. */
@Component({
  selector: 'investment-edit',
  imports: [ActivityFieldsForm, Busy, FieldMessage, ngModalDialog],
  template: `
    <h3>{{ title() }}</h3>
    <activity-fields
      [value]="edit_item()"
      [kind]="kind()"
      [editable]="editable()"
      [errors]="errors()"
      (changed)="SetInput($event)"
    />
    @if (saving.problem() || deletion.problem(); as text) {
      <field-message role="alert" [text]="text" />
    }
    @if (editable().length) {
      <div class="actions">
        <button class="cancel" type="button" (click)="Cancel()">Cancel</button>
        <button class="qf-button" type="button" [busy]="saving.busy()" (click)="Save()">Save</button>
      </div>
    }
    <div class="more">
      @if (!editable().length) {
        <button class="qf-link" type="button" (click)="Cancel()">Show less</button>
      }
      @if (may_edit && item().userCreated) {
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

  protected readonly may_edit = mayEdit();
  private readonly _changes = signal<Partial<ActivityFields>>({});
  private readonly _tried = signal(false);
  protected readonly saving = change({
    send: (data: Partial<ActivityFields>, once) =>
      API.fetchV3({ method: 'POST', action: 'investments/activities/:id', params: this._place(), data, ...once }),
    says: () => ['the activity', 'was saved'],
  });
  protected readonly deletion = change({
    send: (params: { id: string }, once) =>
      API.fetchV3({ method: 'DELETE', action: 'investments/activities/:id', params, ...once }),
    says: () => ['the activity', 'was deleted'],
  });

  protected readonly title = computed(() => titleOf(this.item()));
  protected readonly kind = computed(() => kindOf(this.item()));
  protected readonly edit_item = computed(() => ({ ...this.item(), ...this._changes() }));
  protected readonly editable = computed(() => (this.may_edit ? editableFields(this.item()) : []));
  /** At first, only fields that the bank left empty are marked. After the member tries to save, all errors are. */
  protected readonly errors = computed((): ActivityErrors => {
    if (!this.may_edit) return {};
    if (this._tried()) return errorsOf(this.edit_item(), this.kind(), this.editable());
    const item = this.edit_item();
    const missing = fieldsOf(this.kind(), item).filter((key) => item[key] === null && key !== 'unitPrice');
    return Object.fromEntries(missing.map((key) => [key, 'Please input missing details.']));
  });

  private readonly _modal = viewChild.required(ngModalDialog);
  private readonly _FocusWrong = focusWrong();

  constructor() {
    const now = (): string => JSON.stringify(this._changes());
    askBeforeLeaving({ now, saved: () => '{}', is_saving: this.saving.busy });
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
    if (!this.saving.busy()) this.cancelled.emit();
  }

  protected async Save(): Promise<void> {
    this._tried.set(true);
    if (Object.keys(this.errors()).length) return this._FocusWrong();
    const data = this._changes();
    if (!Object.keys(data).length) return this.cancelled.emit();
    const item = await this.saving.run(data);
    if (item) this.saved.emit(item);
  }

  protected async DeleteTransaction(): Promise<void> {
    this.saving.clear();
    const question = { title: 'Delete this activity?', deleteBtnText: 'Delete', keepBtnText: 'Keep it' };
    if (!(await this._modal().Ask(DeleteConfirmOv, question))) return;
    if (await this.deletion.run(this._place())) this.deleted.emit();
  }

  private readonly _place = (): { id: string } => ({ id: this.item().id });
}
