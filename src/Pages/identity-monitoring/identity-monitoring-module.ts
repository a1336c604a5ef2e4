/*
 * Loads the data of the identity page before it opens, and keeps its alerts and addresses current
 * while the member works with it. The guard gathers everything into one `Overview`, which the page
 * reads through `data()`. `eventsStack` and `usps` are derived from it but can be changed locally,
 * until new data replaces them. Changes within a stack go through `_Change`, and a stack that runs
 * short of alerts is filled by `EventShowMore`, also after an alert was settled.
 */
import { afterNextRender, Component, computed, linkedSignal, signal, viewChild } from '@angular/core';
import type { IdentityProtection, IdentityStack } from '../../../contract/identity.ts';
import type { MonitorData } from '../../../contract/monitoring.ts';
import type { TimelineEventRecord } from '../../../contract/report.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { isRead } from '../../shared/timeline/event-texts';
import { TimelineEvent } from '../../shared/timeline/timeline-event';
import { API } from '../../shared/api/api';
import { settings } from '../../shared/core/settings';
import { ReportWait } from '../../shared/credit/report-wait';
import { lockedAgain, lockLabel, setCreditLock } from '../../shared/credit-lock/credit-lock';
import { ManageCreditLock } from '../../shared/credit-lock/manage-credit-lock';
import { GetMonitorData, GetUpgradePrices } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { AddressHtmlFormat } from '../../shared/data/formatters';
import { onFreePlan, planKey } from '../../shared/plans/plan-names';
import type { UpgradePrices } from '../../shared/plans/plan-prices';
import { GetIdentityEvents, RefreshIdentityProtectionEvents } from '../../shared/data/report-data';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { getSignOn, hasCreditReport, isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import type { ListedAlert } from './alerts/alert-lists';
import {
  type AlertStack,
  joined,
  lacksEvents,
  offsetOf,
  raised,
  stackOf,
  withoutEvent,
} from './alerts/identity-stacks';
import { sayServerIssue } from './alerts/server-issue';
import { DarkWebMonitoring } from './dark-web/dark-web-monitoring';
import { ClosingOffer } from './overview/closing-offer';
import { ProtectionLevel } from './overview/protection-level';
import { IdentityQuestions } from './overview/questions';
import { TransactionMonitoring } from './overview/transaction-monitoring';

interface Overview {
  protection: IdentityProtection;
  stacks: IdentityStack[];
  monitored: MonitorData;
  /** Only for members on the free plan. */
  prices: UpgradePrices | null;
  /** The id of the section to scroll to, if a link led to one. */
  jump_to?: string;
}

class IdentityGuard extends RouteGuard<Overview> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<Overview> {
    const is_basic = onFreePlan();
    // The requests run side by side, so the slowest one sets the waiting time. Only the prices may
    // fail: an error in one of the other three rejects `onEnter`. Outside the free plan no prices
    // are requested, and `null` passes through.
    const [protection, { stacks }, monitored, prices] = await Promise.all([
      API.fetch({ data: { action: 'get-identity-protection' }, silent: true }).then(accepted),
      GetIdentityEvents(),
      GetMonitorData(),
      // If the offers can't be loaded, the page opens without them.
      is_basic ? GetUpgradePrices().catch(() => null) : null,
    ]);
    // Done before returning, so that the credit lock has this answer by the time the page gets its
    // data.
    setCreditLock(protection);
    return { protection, stacks, monitored, prices, jump_to: query['jump_to'] };
  }
}

/** Everything that protects the member's identity, and the alerts that need an answer. */
@Component({
  selector: 'identity-page',
  imports: [
    ClosingOffer,
    DarkWebMonitoring,
    IdentityQuestions,
    ManageCreditLock,
    pageParts,
    ProtectionLevel,
    ReportWait,
    TimelineEvent,
    TransactionMonitoring,
  ],
  templateUrl: 'identity-page.html',
  styleUrl: 'identity-page.scss',
  // The texts of alerts may contain links that open the credit lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class IdentityPage extends VelmoraPage<Overview> {
  protected readonly is_own = isOnOwnAccount();
  protected readonly has_report = hasCreditReport;
  protected readonly may_edit = mayEdit();
  protected readonly support = settings.support;
  protected readonly lockLabel = lockLabel;
  protected readonly lockedAgain = lockedAgain;

  protected readonly plan = computed(() => planKey(getSignOn()));
  protected readonly basic_plan = computed(() => this.plan() === 'basic');
  /**
   * Undefined when there are no prices, which is so outside the free plan and after a failed load.
   */
  protected readonly nickname = computed(() => this.data().prices?.upgradePlans.QUILLFIN_PREMIUM.nickname);

  /**
   * New page data starts this list afresh, and alerts that `EventShowMore` had added are dropped
   * with the old one.
   */
  protected readonly eventsStack = linkedSignal(() => this.data().stacks.map(stackOf));
  /** The stacks that are loading more alerts, by their id. */
  protected readonly loading = signal<Record<string, boolean>>({});
  /**
   * Starts from the total, so alerts that aren't loaded yet count as unread. A stack with 12 in
   * total and 3 loaded, 1 of them read, adds 11.
   */
  protected readonly unread_count = computed(() =>
    this.eventsStack().reduce((sum, { total_events, events }) => sum + total_events - events.filter(isRead).length, 0),
  );

  protected readonly usps = linkedSignal(() => this.data().protection.usps);
  /**
   * If `activeIndex` points to no address, the result is undefined and nothing is formatted.
   */
  protected readonly usps_active_address = computed(() => {
    const { addresses, activeIndex } = this.usps();
    const address = addresses[activeIndex];
    return address && AddressHtmlFormat(address);
  });
  protected readonly showDedicatedResolution = signal(false);
  /**
   * A required view child throws if it is read before the view exists. The click listener on the
   * host reads it only when a click happens.
   */
  protected readonly _lock = viewChild.required(ManageCreditLock);
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // The constructor runs before the page is rendered, so the section can't be found until now.
    // An id that matches no element is ignored.
    afterNextRender(() => {
      const { jump_to } = this.data();
      if (jump_to) document.getElementById(jump_to)?.scrollIntoView({ block: 'start' });
    });
  }

  /**
   * Applies `raised` to the stack, then asks the service only if `lacksEvents` says that alerts
   * are wanting. `ClearEventStack` sets `skip_max`, because it just fills the gap that a settled
   * alert leaves.
   */
  protected async EventShowMore({ id }: AlertStack, skip_max = false): Promise<void> {
    // One request per stack at a time: a second one could start from the same offset and bring the
    // same alerts again.
    if (this.loading()[id]) return;
    if (!skip_max) this._Change(id, raised);
    // Read again from the signal, since `raised` may just have replaced the stack and the argument
    // is the older copy.
    const stack = this.eventsStack().find((entry) => entry.id === id);
    if (!stack || !lacksEvents(stack)) return;
    this.loading.update((all) => ({ ...all, [id]: true }));
    try {
      const data = { action: 'get-identity-protection-events', limit: 10, pageCategory: id } as const;
      const { stacks } = accepted(
        await API.fetch({ data: { ...data, offset: offsetOf(stack) }, silent: true, events: false }),
      );
      // `joined` gets the stack as it is now rather than the copy from before the request, so
      // changes made while waiting aren't overwritten.
      for (const more of stacks) this._Change(id, (before) => joined(before, more));
    } catch (failure) {
      sayServerIssue(failure);
    } finally {
      // Needed after a failure too. Otherwise the stack would count as loading for good, and the
      // check at the top would turn away each new attempt.
      this.loading.update((all) => ({ ...all, [id]: false }));
    }
  }

  /** The service has saved the member's answer, or undone it. */
  protected EventUpdate({ id }: AlertStack, event: TimelineEventRecord): void {
    // Replaces the alert in its place by `eventId`, so order and total stay the same, while the
    // unread count is computed again.
    this._Change(id, (stack) => ({
      ...stack,
      events: stack.events.map((alert) => (alert.eventId === event.eventId ? event : alert)),
    }));
  }

  /** The alert is settled and makes room for the next one. */
  protected async ClearEventStack({ id }: AlertStack, event: ListedAlert): Promise<void> {
    this._Change(id, (stack) => withoutEvent(stack, event));
    // Runs after the alert was taken out, and drops stacks with nothing loaded and nothing left to
    // load. A stack with no loaded alerts but a total of 4 stays, so that it can be filled below.
    this.eventsStack.update((all) => all.filter(({ events, total_events }) => events.length || total_events > 0));
    RefreshIdentityProtectionEvents();
    // Looked up again, because the stack may just have been dropped and the argument still
    // contains the settled alert.
    const stack = this.eventsStack().find((entry) => entry.id === id);
    if (stack) await this.EventShowMore(stack, true);
  }

  /**
   * Makes a new array with a new object for the matching stack, which is how the signal notices
   * the change. An unknown id leaves each stack as it was.
   */
  private _Change(id: string, change: (stack: AlertStack) => AlertStack): void {
    this.eventsStack.update((all) => all.map((stack) => (stack.id === id ? change(stack) : stack)));
  }

  protected async FetchFreshTimelineEvents(): Promise<void> {
    RefreshIdentityProtectionEvents();
    await this.DataRetry();
  }

  protected async OpenUspsOverlay(type: 'fix' | 'edit'): Promise<void> {
    const { UspsOv } = await import('./overview/usps-ov');
    const saved = await this._dialog.Ask(UspsOv, { type, usps: this.usps() });
    // Without a saved result the addresses stay as they were. A saved one is shown at once,
    // without loading the page data again.
    if (saved) this.usps.set(saved);
  }

  protected openDedicatedResolution(): void {
    this.showDedicatedResolution.set(true);
  }

  /**
   * An arrow function in a field, so it keeps its `this` when it is handed on as a callback.
   */
  protected readonly Reload = (): Promise<void> => this.DataRetry();
}

export const RoutePageModule = pageRoutes(IdentityPage, IdentityGuard);
