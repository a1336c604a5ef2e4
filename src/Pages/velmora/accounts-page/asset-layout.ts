/*
 * Shows what the pages of all assets share, such as the address, the value, saving and deleting.
 * The page passes in its data and its form, and this component calls the form to fetch estimates
 * and to save. After saving, it loads the current page's data again; after deleting, it leaves for
 * the net worth page.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import type { AssetKind } from '../../../../contract/assets.ts';
import { DeleteAsset } from '../../../shared/assets/asset-data';
import type { AssetForm } from '../../../shared/assets/asset-form';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { mayReplaceForms } from '../../../shared/overlay/ask-before-leaving';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { mayEdit } from '../../../shared/session/user-session';
import { cents } from '../../../shared/util/money';
import type { AssetPageData } from './asset-page';
import { valueNow } from './loan-asset';
import { SavingBlock } from './saving-block';
import { TrdBalanceChart } from './trd-balance-chart';

const kinds: Record<AssetKind, string> = { property: 'property', vehicle: 'vehicle', other: 'asset' };

/** The street with the apartment, then the city, state and ZIP code. */
export function addressLines({ addressLine1, addressLine2, city, state, zipcode }: AssetPageData['asset']): string[] {
  // Empty parts are dropped before joining, so no stray comma or space remains. Austin, TX and
  // 78701 give “Austin, TX 78701”; without the city, it is “TX 78701”. An address with no parts at
  // all gives an empty list.
  const place = [[city, state].filter(Boolean).join(', '), zipcode].filter(Boolean).join(' ');
  return [[addressLine1, addressLine2].filter(Boolean).join(' '), place].filter(Boolean);
}

/** The parts that the pages of all assets have in common. The form for the kind of asset goes inside. */
@Component({
  selector: 'asset-layout',
  imports: [pageParts, SavingBlock, TrdBalanceChart],
  templateUrl: 'asset-layout.html',
  styleUrl: 'asset-layout.scss',
})
export class AssetLayout {
  readonly data = input.required<AssetPageData>();
  readonly form = input.required<AssetForm>();

  protected readonly may_edit = mayEdit();
  protected readonly cents = cents;
  protected readonly kind = computed(() => kinds[this.data().asset.kind]);
  /**
   * Null while the form itself shows the address, so that it doesn't appear twice.
   */
  protected readonly address = computed(() => (this.form().show_address() ? null : addressLines(this.data().asset)));
  protected readonly value = computed(() => valueNow(this.data().asset, this.form().zillow()));
  /**
   * The name isn't sent; it is part of the input so that the message can mention it.
   */
  protected readonly deletion = change({
    send: ({ id }: { id: string; name: string }, once) => DeleteAsset(id, once),
    says: ({ name }) => [`“${name}”`, 'was deleted'],
  });

  private readonly _dialog = dialogHost();
  private readonly _current = inject(CurrentPage);
  private readonly _toast = inject(Toast);

  constructor() {
    // Reading `data()` makes the effect run again whenever the page's data changes, including
    // after a save. The call is untracked, because signals that `FetchZillow` reads would
    // otherwise become dependencies too and could start it again. An effect is needed since
    // required inputs can't be read yet in the constructor.
    effect(() => {
      this.data();
      untracked(() => void this.form().FetchZillow());
    });
  }

  protected async SaveChanges(): Promise<void> {
    // When the form doesn't save, the page keeps its data and no toast appears. On success, the
    // toast waits until the new data is there.
    if (!(await this.form().SaveChanges())) return;
    await this._current.DataRetry();
    await this._toast.Show('Your changes are saved.');
  }

  protected async Delete(): Promise<void> {
    // Unsaved changes are asked about first, then the deletion itself. A no to either question, or
    // a deletion that fails, ends here with the member still on the page.
    if (!(await mayReplaceForms())) return;
    // Read once before the dialog opens, so that the asset that is deleted is the one named in the
    // question.
    const { id, name, kind } = this.data().asset;
    const rest =
      kind === 'property' ? 'Its loans stay, and rent from it no longer counts as income.' : 'Its loans stay.';
    const content = `From today on, it no longer counts toward your net worth. ${rest}`;
    const title = `Delete “${name}”?`;
    if (!(await this._dialog.Ask(DeleteConfirmOv, { title, content, keepBtnText: 'Keep it' }))) return;
    if (!(await this.deletion.run({ id, name }))) return;
    this._current.BackTo('/net-worth');
    await this._toast.Show(`The ${this.kind()} is deleted.`);
  }
}
