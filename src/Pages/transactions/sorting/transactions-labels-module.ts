/*
 * Lists the member's labels, where one row at a time can turn into a form, and the id -1 stands
 * for a label that is being added. The labels come from `TransactionsService`, and `editList` says
 * which form is open. After a form has saved or deleted something, `OnLabelFormEvent` loads the
 * data again and closes it. If the data can't be loaded, the page opens all the same, with an
 * error and a button that calls `Retry`.
 */
import { Component, computed, inject, signal } from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { Profile } from '../../../../contract/profile.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { mayReplaceForms } from '../../../shared/overlay/ask-before-leaving';
import { Toast } from '../../../shared/overlay/toast';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { TransactionLabelEditComponent } from './label-edit';
import type { LabelFormEvent } from './label-form';

interface Labels {
  /** null if the data couldn't be loaded. The page then opens without labels and shows an error. */
  userInfo: Profile | null;
}

/**
 * Returns a result even when loading gave nothing, in place of throwing, so that the page itself
 * can show the error and offer to retry.
 */
export class LabelPageResolver extends RouteGuard<Labels> {
  override readonly editors_only = true;
  private readonly _service = inject(TransactionsService);

  async onEnter(): Promise<Labels> {
    // The `catch` turns a failed profile into null, so it doesn't end the wait for the labels.
    const [labels, userInfo] = await Promise.all([this._service.LoadLabels(), ProfileFetch().catch(() => null)]);
    if (labels && userInfo) return { userInfo };
    // The template shows labels before it looks at `userInfo`. If labels from an earlier visit
    // stayed in the service, they would hide the error.
    this._service.SetLabels([]);
    return { userInfo: null };
  }
}

/** The member's labels, each with a form. */
@Component({
  selector: 'transactions-labels-page',
  imports: [pageParts, TransactionLabelEditComponent],
  template: `
    <page-head title="Labels" with_back>
      <button class="qf-icon-btn" type="button" aria-label="Add a label" (click)="onEdit(-1)">
        <qf-icon [src]="plus" />
      </button>
    </page-head>
    <div class="qf-main">
      @if (editList()[-1]) {
        <div class="qf-card qf-rows">
          <label-edit [id]="-1" (OnLabelFormEvent)="OnLabelFormEvent($event)" />
        </div>
      }
      @if (labels().length) {
        <div class="qf-card qf-rows">
          @for (label of labels(); track label.id) {
            <label-edit
              [id]="label.id"
              [label]="label.labelText"
              [is_edit]="editList()[label.id] ?? false"
              (onEdit)="onEdit($event)"
              (OnLabelFormEvent)="OnLabelFormEvent($event)"
            />
          }
        </div>
      } @else if (!data().userInfo) {
        <div class="qf-card qf-state" role="alert">
          <qf-plume kind="broken" />
          <h2>Your labels couldn't be loaded</h2>
          <button class="qf-button" type="button" [busy]="retrying()" (click)="Retry()">Retry</button>
        </div>
      } @else if (!editList()[-1]) {
        <div class="qf-card qf-state">
          <qf-plume kind="begin" />
          <h2>No labels yet</h2>
          <p>Labels help you find transactions that belong together, whatever their category.</p>
          <button class="qf-button" type="button" (click)="onEdit(-1)">Add a Label</button>
        </div>
      }
    </div>
  `,
})
export class TransactionLabels extends VelmoraPage<Labels> {
  protected readonly plus = plus;

  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);

  protected readonly labels = computed(() => this._service.GetLabels());
  /** The label whose form is open, by its id. There is only one at a time. */
  protected readonly editList = signal<Readonly<Record<number, boolean>>>({});
  protected readonly retrying = signal(false);

  protected async onEdit(id: number): Promise<void> {
    // If the member wants to keep what is typed in an open form, nothing changes. Otherwise the
    // whole record is replaced: with label 7 opened, `{ [-1]: true }` becomes `{ [7]: true }`,
    // which closes the form for a new label.
    if (await mayReplaceForms()) this.editList.set({ [id]: true });
  }

  protected async OnLabelFormEvent(event: LabelFormEvent): Promise<void> {
    // `onEdit` sets a new object each time, so comparing with this one later tells whether a form
    // was opened during the loading, even one for the same label.
    const form = this.editList();
    // A cancelled form has changed nothing, so it closes without loading or a message.
    if (event !== 'cancelled') {
      // Rules contain the texts of labels, so they are loaded again too.
      await Promise.all([this._service.LoadLabels(), this._service.LoadRules()]);
      // Shown after the loading, when the list already has the new state. The closing below
      // doesn't wait for the message.
      void this._toast.Show(event === 'saved' ? 'Label saved' : 'Label deleted');
    }
    // Another label may have been opened meanwhile.
    if (this.editList() === form) this.editList.set({});
  }

  protected async Retry(): Promise<void> {
    // A second click during a retry would start the same loading again.
    if (this.retrying()) return;
    this.retrying.set(true);
    await this.DataRetry();
    this.retrying.set(false);
  }
}

export const RoutePageModule = pageRoutes(TransactionLabels, LabelPageResolver);
