/*
 * Edits an asset or creates one, and closes with the id or, after a deletion, with true. The
 * fields start from the data and are drafts until they are saved. `Save` and `Delete` both go
 * through `_Run`, which lets one request run at a time and closes the dialog only on success.
 * After a failed request the form stays open with its input and a message.
 */
import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { AssetInput, AssetKind, NetWorthAccountEntry } from '../../../../contract/net-worth.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { NumberField } from '../../../shared/forms/number/number-field';
import { QpField } from '../../../shared/forms/qp/qp-field';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/**
 * Partial, because a new asset has no entry yet. The presence of `id` decides between updating and
 * creating.
 */
interface AssetData extends Partial<NetWorthAccountEntry> {
  kind: AssetKind;
  /** Those that it may secure. */
  loanList: NetWorthAccountEntry[];
}

const texts: Record<AssetKind, { title: string; name: string; example: string }> = {
  property: { title: 'Real Estate Property', name: 'Name or address', example: '12 Elm St' },
  vehicle: { title: 'Vehicle', name: 'Name', example: 'Family car' },
  other: { title: 'Other Asset', name: 'Name', example: 'Jewelry, antiques, etc.' },
};

/** What the member owns beside accounts: what it is, and what it is worth. Its id once it is saved, true once it is deleted. */
@Component({
  selector: 'asset-detail-ov',
  imports: [NumberField, QpField],
  templateUrl: 'asset-detail-ov.html',
  styleUrl: 'asset-detail-ov.scss',
})
export class AssetDetailOv extends OverlayContent<AssetData, string | true> {
  protected readonly text = computed(() => texts[this.data().kind]);
  protected readonly name = linkedSignal(() => this.data().name ?? '');
  protected readonly value = linkedSignal<number | null>(() => this.data().value ?? null);
  protected readonly loans = linkedSignal(() => this.data().loans ?? []);

  /** Nothing is said of what is still being typed for the first time. */
  private readonly _checked = signal(false);
  /**
   * A name of nothing but spaces is missing. The value is compared with null, so 0 is accepted as
   * a worth.
   */
  protected readonly errors = computed(() => ({
    name: this._checked() && !this.name().trim() ? 'Please enter a name.' : '',
    value: this._checked() && this.value() === null ? 'Please enter what it is worth.' : '',
  }));
  protected readonly failed = signal('');
  protected readonly busy = signal<'save' | 'delete' | null>(null);
  /** A tap on "Delete" asks first, in the same place. */
  protected readonly asking = signal(false);

  /** Of what was typed: the same form sent again is the same asset. */
  private _request = { key: '', id: '' };

  protected SetLoan(id: string, on: boolean): void {
    // The id is removed before it is added, so it can't be in the list twice. From `a, b`,
    // switching `a` on gives `b, a`, and switching it off gives `b`.
    this.loans.update((loans) => [...loans.filter((one) => one !== id), ...(on ? [id] : [])]);
  }

  protected Save(): Promise<void> {
    // Has to come before `errors` is read, since the errors stay empty until this is set.
    this._checked.set(true);
    const { name, value } = this.errors();
    if (name || value) return Promise.resolve();
    // Null was turned away above, so the 0 only satisfies the type.
    const input = { name: this.name().trim(), value: this.value() ?? 0, loans: this.loans() };
    return this._Run('save', () => this._Send(input));
  }

  protected Delete(): Promise<void> {
    const params = { id: this.data().id ?? '' };
    return this._Run('delete', async () => {
      accepted(await API.fetchV3({ method: 'DELETE', action: 'budgeting/assets/:id', params, events: false }));
      return true;
    });
  }

  private async _Send(input: AssetInput): Promise<string> {
    const { id, kind } = this.data();
    if (id) {
      const action = 'budgeting/assets/:id';
      accepted(await API.fetchV3({ method: 'POST', action, params: { id }, data: input, events: false }));
      return id;
    }
    // The text of the whole input shows whether it has changed since the last attempt. Sending the
    // same input after a failure repeats the `requestId`, while a new name, value or order of
    // loans gets a fresh one. The automatic retry sends the same data, and so the same id.
    const key = JSON.stringify(input);
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    const data = { ...input, kind, requestId: this._request.id };
    return accepted(await API.fetchV3({ method: 'POST', action: 'budgeting/assets', data, retry: 1, events: false }))
      .id;
  }

  private async _Run(what: 'save' | 'delete', run: () => Promise<string | true>): Promise<void> {
    // A second tap during a request is ignored, also a tap on the other button.
    if (this.busy()) return;
    this.busy.set(what);
    this.failed.set('');
    try {
      // If `run` throws, the dialog isn't closed. The message of a failed request is shown, and
      // any other error is thrown on.
      this.closeDialog?.(await run());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      // Runs after unexpected errors too, so the form doesn't stay blocked.
      this.busy.set(null);
    }
  }
}
