/*
 * Shows the monitored items with their search results, and lets the member add, replace or remove
 * one, or run the single free search. What is displayed comes from one writable signal, `_data`,
 * which starts from the parent's input and is replaced by the answers to requests. Adding and
 * editing share a dialog that gets its requests as callbacks, while removal and the free search
 * run through `change`. When data has changed, an event tells the parent that alerts may be out of
 * date. After the add or edit dialog closes, the list is read again for a while if an item still
 * waits for its first search.
 */
import { booleanAttribute, Component, computed, input, linkedSignal, output } from '@angular/core';
import found from '@phosphor-icons/core/fill/warning-fill.svg';
import safe from '@phosphor-icons/core/fill/check-circle-fill.svg';
import unknown from '@phosphor-icons/core/regular/question.svg';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import trash from '@phosphor-icons/core/regular/trash.svg';
import type { MonitorData, MonitoredRecord, MonitorType } from '../../../../contract/monitoring.ts';
import { change } from '../../../shared/change/change';
import { Encryption } from '../../../shared/api/encryption';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import type { PlanKey } from '../../../shared/plans/plan-names';
import type { Confirmation } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { DateToText } from '../../../shared/util/dates';
import { counted } from '../../../shared/util/numbers';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import type { AddToMonitoring } from './add-to-monitoring-ov';
import { breachesText } from './dark-web-check';
import { monitor_types, nameOf } from './monitor-types';
import { followSearch, type MonitorEdit, readLater, searchOnce, submitData, submitEditData } from './monitoring-calls';

/**
 * One row for the template. `raw_data` keeps the whole record, because the handlers need its id,
 * type and encrypted phone number, which the display fields leave out.
 */
interface MonitoredItem {
  title: string;
  is_exposed: boolean;
  exposed_count: number;
  exposed_at_formatted: string;
  can_edit: boolean;
  can_remove: boolean;
  raw_data: MonitoredRecord;
}

const day = (value: string | number | null): string => DateToText(value, { shortM: true });

const itemOf = (raw_data: MonitoredRecord): MonitoredItem => ({
  title: raw_data.shown,
  is_exposed: raw_data.exposedCount > 0,
  exposed_count: raw_data.exposedCount,
  exposed_at_formatted: day(raw_data.exposedAt),
  // Guests don't get the owner's phone numbers, so they can't replace one.
  can_edit: raw_data.canRemove && (raw_data.type === 'email' || raw_data.phone !== undefined),
  can_remove: raw_data.canRemove,
  raw_data,
});

/**
 * The items that we look for on the dark web, and what was found: either the whole list, or a summary of email
 * addresses and passwords.
 */
@Component({
  selector: 'dark-web-monitoring',
  imports: [AdPixelViewDirective, pageParts],
  templateUrl: 'dark-web-monitoring.html',
  styleUrl: 'dark-web-monitoring.scss',
  host: { class: 'qf-group tight' },
})
export class DarkWebMonitoring {
  readonly monitor_item_list = input.required<MonitorData>({ alias: 'monitor-item-list' });
  /**
   * Through `booleanAttribute` the bare attribute already means true, and the text "false" means
   * false.
   */
  readonly show_light_monitoring = input(false, { alias: 'show-light-monitoring', transform: booleanAttribute });
  readonly plan = input.required<PlanKey>({ alias: 'user-plan' });
  /** The nickname of the price on offer. A purchase needs it. */
  readonly nickname = input<string | undefined>('');
  /** An item was added, changed or searched for, so there may be new alerts. */
  readonly onFetchFreshTimelineEvents = output();

  /**
   * Has to stay above `upgrade`, whose initializer reads it: class fields are set in the order in
   * which they are written.
   */
  protected readonly is_own = isOnOwnAccount();
  /** Guests can't change the plan of the account. */
  protected readonly upgrade = this.is_own ? '. Upgrade to Premium.' : '';
  protected readonly may_edit = mayEdit();
  protected readonly pencil = pencil;
  protected readonly trash = trash;
  /**
   * A template reaches only members of its class, so imported functions and icons are repeated
   * here as fields.
   */
  protected readonly breachesText = breachesText;
  protected readonly counted = counted;
  protected readonly password_tooltip =
    'Many people have used this password, and it is on the lists that thieves try first. Choose a long one that you don’t use anywhere else.';

  /**
   * Follows the input but can also be set here, so an answer from the service shows at once. When
   * the parent passes a new list, that one replaces whatever was set locally.
   */
  private readonly _data = linkedSignal(() => this.monitor_item_list());
  /**
   * `of` filters the rows built in this same run, so they are built once for all types.
   * `passwords` may be shorter than `of('password')`, since it keeps just the records flagged
   * `onMainPage`.
   */
  protected readonly monitor_item_data = computed(() => {
    const items = this._data().items.map(itemOf);
    const of = (type: MonitorType): MonitoredItem[] => items.filter(({ raw_data }) => raw_data.type === type);
    return { of, emails: of('email'), passwords: of('password').filter(({ raw_data }) => raw_data.onMainPage) };
  });
  /**
   * An exposed password without the `onMainPage` flag doesn't count here.
   */
  protected readonly has_exposed_password = computed(() =>
    this.monitor_item_data().passwords.some(({ is_exposed }) => is_exposed),
  );
  /**
   * Each offered type gets a section, even one without items. A record of type `ssn` would get
   * none, because `monitor_types` doesn't list that type.
   */
  protected readonly sections = computed(() =>
    monitor_types.map(({ value: type }) => ({
      type,
      title: nameOf(type).title,
      items: this.monitor_item_data().of(type),
      is_open: this._data().openTypes.includes(type),
    })),
  );
  protected readonly is_basic = computed(() => this.plan() === 'basic');
  protected readonly is_eligibile_for_free_dark_web_search = computed(() => this._data().eligibleForFreeSearch);
  /** Before it was searched for, an item must not be marked as safe. */
  protected readonly mark = ({ is_exposed, raw_data }: MonitoredItem): { icon: string; look: string } => {
    // `is_exposed` is false both after a search without findings and before any search, so
    // `searched` has to be tested first.
    if (!raw_data.searched) return { icon: unknown, look: 'unknown' };
    return is_exposed ? { icon: found, look: 'exposed' } : { icon: safe, look: 'success' };
  };
  protected readonly processed_at = computed(() => day(this._data().alertsProcessedTimestamp));

  private readonly _dialog = dialogHost();
  private readonly _removal = change({
    // A save takes the full list of a type, so removing means sending the ids that stay. With a, b
    // and c on the list, removing b sends a and c, and `submitData` adds the ids shown so far so
    // that b is recognised as deleted.
    send: async ({ type, id }: { type: MonitorType; id: string }, once) => {
      const entries = this._Entries(type).filter((entry) => entry.id !== id);
      this._data.set(await submitData(type, this._data(), entries, {}, once));
    },
    says: ({ type }) => [`your ${nameOf(type).lower}`, 'was removed'],
  });
  /**
   * Unlike the removal, this hands the new data back, and `runDarkWebSearch` stores it.
   */
  private readonly _search = change({
    send: (_: null, once) => searchOnce(once),
    says: () => ['the search', 'was made'],
  });

  protected async addToMonitoring(type: MonitorType): Promise<void> {
    // An answer is a whole list, so the new item is found by comparison: with a and b before, and
    // a, b and c afterwards, `added` returns c.
    const before = new Set(this._data().items.map(({ id }) => id));
    const added = (): MonitoredRecord | undefined => this._data().items.find(({ id }) => !before.has(id));
    await this._Open({
      is_edit: false,
      type,
      plan: this.plan(),
      types: this.sections().flatMap((section) => (section.is_open ? [section.type] : [])),
      // Existing items go out as ids and the new one as a value, since it has no id yet. The type
      // is the one the dialog hands back, not the one it was opened with.
      submitData: async ({ monitor_item, monitor_type, proof }, once) => {
        const entries = [...this._Entries(monitor_type), { value: monitor_item }];
        this._data.set(await submitData(monitor_type, this._data(), entries, proof, once));
      },
      getMonitorData: readLater,
      // Lets the dialog put data it has read on the page. If `api_data` is missing, the current
      // list stays.
      updateData: ({ api_data }) => api_data && this._data.set(api_data),
      // Both functions look the item up on each call, so they notice data set in the meantime.
      // Until the item appears, they answer false and 0.
      isNewItemExposed: () => (added()?.exposedCount ?? 0) > 0,
      getNewItemExposedCount: () => added()?.exposedCount ?? 0,
    });
  }

  protected async edit({ title, raw_data }: MonitoredItem): Promise<void> {
    const { type, phone } = raw_data;
    // Without a `phone`, `number` stays undefined and the title is used instead, as for an email
    // address.
    const number = phone && Encryption.decrypt(phone);
    await this._Open({
      is_edit: true,
      edit_content: number ?? title,
      type,
      plan: this.plan(),
      submitData: async ({ monitor_item, proof }, once) => {
        // Names the old value along with the new one, so that a single request replaces the item.
        // `number` decides which pair of fields is filled.
        const edit: MonitorEdit = number
          ? { added_phone: monitor_item, removed_phone: [number] }
          : { added_email: monitor_item, removed_email: [title] };
        this._data.set(await submitEditData(edit, proof, once));
      },
    });
  }

  protected async remove({ title, raw_data }: MonitoredItem): Promise<void> {
    const { type, id } = raw_data;
    // Only an email address is named in the question. Other types are described by kind, as in
    // "Stop monitoring this credit card?". Nothing is sent unless the answer is yes.
    const sure = await this._Say({
      title: `Stop monitoring ${type === 'email' ? title : `this ${nameOf(type).lower}`}?`,
      content: 'We will delete it, and no longer look for it on the dark web.',
      deleteBtnText: 'Remove',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    if (sure && (await this._removal.run({ type, id }))) this.onFetchFreshTimelineEvents.emit();
  }

  protected async runDarkWebSearch(): Promise<void> {
    const { WaitNotice } = await import('./wait-notice');
    const title = 'Please wait. Checking the Dark Web...';
    // Not awaited, so that the search starts while the notice is showing.
    this._dialog.Open(WaitNotice, { title }, { withclose: false });
    const answer = await this._search.run(null);
    if (!answer) return this._dialog.Close();
    // Stored first, because the next step counts the breaches from `_data`.
    this._data.set(answer);
    await this._checkDarkWebSearch();
  }

  private async _checkDarkWebSearch(): Promise<void> {
    // Adds up the breaches of all monitored email addresses: 2 for one and 3 for another are
    // reported as "5 data breaches". Other types don't count.
    const count = this.monitor_item_data().emails.reduce((sum, { exposed_count }) => sum + exposed_count, 0);
    this.onFetchFreshTimelineEvents.emit();
    await this._Say({
      title: 'Dark Web Scan Complete',
      content: count
        ? `We found your email in ${breachesText(count)}.`
        : 'We didn’t find your email in any data breaches.',
      keepBtnText: 'Got It',
      hideDeleteBtn: true,
    });
  }

  protected goToAlerts(category: string): void {
    navigateTo(`/identity-protection/alerts?category=${category}`);
  }

  protected goToChangePassword(): void {
    navigateTo('/settings/login');
  }

  protected showPremiumOverlay(ad: AdPixelViewDirective): Promise<void> {
    return openUpsell(this._dialog, 'dark-web-monitoring', { ad });
  }

  /**
   * Reduces the items of a type to their ids, which is how a save names items that stay as they
   * are.
   */
  private _Entries(type: MonitorType): { id: string }[] {
    return this._data().items.flatMap((item) => (item.type === type ? [{ id: item.id }] : []));
  }

  private async _Open(data: AddToMonitoring): Promise<void> {
    const { AddToMonitoringOv } = await import('./add-to-monitoring-ov');
    // The signal returns the same object until it is replaced, so comparing identity after the
    // dialog shows whether there is new data.
    const before = this._data();
    const result = await this._dialog.Ask(AddToMonitoringOv, data, { withclose: false });
    if (this._data() !== before) this.onFetchFreshTimelineEvents.emit();
    if (result === 'view-details') return this.goToAlerts('dark_web');
    // Returns at once if every item has been searched for, and otherwise gives up after
    // `patience`, which is 15 seconds.
    await followSearch(this._data);
  }

  /**
   * Any result other than exactly `true` counts as no.
   */
  private async _Say(confirmation: Confirmation): Promise<boolean> {
    const { DeleteConfirmOv } = await import('../../../shared/overlay/delete-confirm-ov');
    return (await this._dialog.Ask(DeleteConfirmOv, confirmation)) === true;
  }
}
