import { afterNextRender, Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { FieldMessage } from '../../forms/field-message';
import { NumberInput } from '../../forms/number/number-input';
import { Toggle } from '../../forms/toggles/toggle';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { formatMoney } from '../../util/money';
import { comesIn, dayText } from '../row/row-texts';
import { name_length } from './edit-changes';
import { LabelField } from './label-field';
import { TransactionEditBase } from './transaction-edit-base';

/** An opened row: all that the member can say about a transaction. */
@Component({
  selector: 'transaction-edit',
  imports: [DropDownCategory, FieldMessage, LabelField, ngModalDialog, NumberInput, Toggle],
  templateUrl: 'transaction-edit.html',
  styleUrl: 'transaction-edit.scss',
  host: { role: 'group', tabindex: '-1', 'near-keep': '', '[attr.aria-label]': 'old_item().userDisplayMerchantName' },
})
export class TransactionEdit extends TransactionEditBase {
  protected readonly name_length = name_length;
  protected readonly priorities = [
    { key: 'MUST_HAVE', text: 'Must have' },
    { key: 'NICE_TO_HAVE', text: 'Nice to have' },
  ] as const;

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly income = computed(() => comesIn(this.edit_item()));
  protected readonly amount = computed(
    () => (this.income() ? '+' : '') + formatMoney(Math.round(this.edit_item().amount * 100)),
  );
  protected readonly description = computed(() => {
    const { transactionDatetime, accountId, userCreated, imported } = this.old_item();
    const origin = userCreated ? 'Manually Added' : imported ? 'Imported' : 'Synced';
    return [dayText(transactionDatetime), this._service.GetAccountName(accountId), origin].filter(Boolean).join(' · ');
  });

  private readonly _question = viewChild.required<ngModalDialog>('question');
  protected readonly ask = (): Promise<boolean | null> =>
    this._question().Ask(DeleteConfirmOv, {
      title: 'Delete this transaction?',
      content: 'It disappears from your lists and totals.',
      deleteBtnText: 'Delete',
      keepBtnText: 'Keep it',
    });

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    void this._service.LoadLabels();
    afterNextRender(() => {
      host.focus({ preventScroll: true });
      host.scrollIntoView({ block: 'nearest' });
    });
  }
}
