/*
 * Shows one investment activity as a form and sends its changes or its deletion to the service.
 * The title, kind, fields and editable fields are computed from the bound item, and the draft
 * starts from that item too. Saving and deleting are separate requests with their own state, but
 * the template shows their problems in the same place. The component doesn't alter the item
 * itself: it reports the outcome through its outputs, and the parent decides what happens to the
 * form.
 */
import { afterNextRender, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import { dialogHost } from '../overlay/modal-dialog';
import { mayEdit } from '../session/user-session';
import { changedFields } from '../util/diff';
import { type ActivityInput, dataOf, editableFields, errorsOf, fieldsOf, inputOf, kindOf, titleOf } from './activity';
import { ActivityFieldsForm } from './activity-fields';

/** The form of an open activity. It changes a copy; the list is updated once the service has accepted the change. */
@Component({
  selector: 'investment-edit',
  imports: [ActivityFieldsForm, pageParts],
  template: `
    <h3>{{ title() }}</h3>
    <form [formRoot]="activity.fields" (submit)="Save()">
      <activity-fields
        mark-missing
        [form]="activity.fields"
        [kind]="kind()"
        [fields]="fields()"
        [editable]="editable()"
      />
      @if (activity.problem() || deletion.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      @if (editable().length) {
        <div class="actions">
          <button class="cancel" type="button" (click)="Cancel()">Cancel</button>
          <button class="qf-button" [busy]="activity.busy()">Save</button>
        </div>
      }
    </form>
    <div class="more">
      @if (!editable().length) {
        <button class="qf-link" type="button" (click)="Cancel()">Show less</button>
      }
      @if (may_edit && item().userCreated) {
        <button class="qf-link delete" type="button" (click)="DeleteTransaction()">Delete</button>
      }
    </div>
  `,
  styleUrl: '../transactions/editing/transaction-edit.scss',
  styles: `
    h3 {
      margin: 0;
      font-size: 1.0625rem;
    }
    form {
      display: contents;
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
  /**
   * These callbacks read `item`, a required input that Angular refuses to read before it is bound.
   * They must therefore stay functions and not become values computed while the class is being set
   * up.
   */
  protected readonly activity = draft({
    start: () => inputOf(this.item()),
    check: (input) => errorsOf(input, this.kind(), this.editable()),
    send: (input, once): Promise<InvestmentTransaction> => {
      // The request is built from the difference between the input at the start and the input now,
      // not from the whole form.
      const data = dataOf(changedFields(this.activity.before(), input));
      return API.fetchV3({
        method: 'POST',
        action: 'investments/activities/:id',
        params: this._place(),
        data,
        ...once,
      });
    },
    says: () => ['the activity', 'was saved'],
  });
  protected readonly deletion = change({
    send: (params: { id: string }, once) =>
      API.fetchV3({ method: 'DELETE', action: 'investments/activities/:id', params, ...once }),
    says: () => ['the activity', 'was deleted'],
  });

  protected readonly title = computed(() => titleOf(this.item()));
  protected readonly kind = computed(() => kindOf(this.item()));
  protected readonly fields = computed(() => fieldsOf(this.kind(), this.item()));
  /**
   * An empty list also changes the template: Save and Cancel disappear, and "Show less" takes
   * their place.
   */
  protected readonly editable = computed(() => (this.may_edit ? editableFields(this.item()) : []));

  private readonly _dialog = dialogHost();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The element can be focused because the host has a tabindex. The browser's own scrolling is
    // turned off, so that `nearest` moves the page no further than needed.
    afterNextRender(() => {
      host.focus({ preventScroll: true });
      host.scrollIntoView({ block: 'nearest' });
    });
  }

  protected Cancel(): void {
    // Closing is refused while a save is running, so the form is still there when the reply
    // arrives.
    if (!this.activity.busy()) this.cancelled.emit();
  }

  protected SetInput<K extends keyof ActivityInput>(value: ActivityInput[K], key: K): void {
    this.activity.patch({ [key]: value });
  }

  protected async Save(): Promise<void> {
    // An unchanged form that passes the check closes like a cancelled one, without a request.
    // Otherwise `send` takes over.
    if (!this.activity.changed() && this.activity.check()) return this.cancelled.emit();
    // Without an item nothing is emitted, so the form stays open and can show the problem.
    const item = await this.activity.send();
    if (item) this.saved.emit(item);
  }

  protected async DeleteTransaction(): Promise<void> {
    const question = { title: 'Delete this activity?', deleteBtnText: 'Delete', keepBtnText: 'Keep it' };
    // Unless the member confirms, nothing is sent.
    if (!(await this._dialog.Ask(DeleteConfirmOv, question))) return;
    if (await this.deletion.run(this._place())) this.deleted.emit();
  }

  private readonly _place = (): { id: string } => ({ id: this.item().id });
}
