import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Profile } from '../../../../contract/profile.ts';
import type { TimelineEvents } from '../../../../contract/report.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { isRead } from '../../../shared/timeline/event-texts';
import { TimelineEvent } from '../../../shared/timeline/timeline-event';
import { toUpgrade } from '../../../shared/accounts/open-linking';
import { API, HttpFailure, type Once } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { change } from '../../../shared/change/change';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { captureMessage } from '../../../shared/core/report';
import { ReportWait } from '../../../shared/credit/report-wait';
import { ManageCreditLock } from '../../../shared/credit-lock/manage-credit-lock';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { onFreePlan } from '../../../shared/plans/plan-names';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { hasCreditReport, isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { ReportNotice } from '../credit-report/report-notice';
import { AlertsFlight } from './alerts-flight';
import { GetAlerts, listed, type ListedEvent, offersAfter, upgradeText, waits } from './timeline-data';
import { categoriesOf, filters, getSelectFiltersFromQuery, queryOf, toggled } from './timeline-filters';

interface Timeline {
  selected: string[];
  first: TimelineEvents;
  /** Only for members on the free plan. */
  offer: UpgradePrices | null;
  profile: Profile | null;
  /** The id of the event that the address points to. */
  event_id: string;
}

const first_page = 100;
const next_page = 50;
/** Ignores failed requests, but not programming errors. */
function ignored(failure: unknown): void {
  if (!(failure instanceof HttpFailure)) throw failure;
}

/** Milliseconds to wait, so that several quick taps on the filters cause a single request. */
const pause = 300;

const holds = ({ events: all }: TimelineEvents, event_id: string): boolean =>
  all.some(({ eventId }) => eventId === event_id);

class TimelineGuard extends RouteGuard<Timeline> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<Timeline> {
    const event_id = (query['event'] as string | undefined) ?? '';
    // If the address points to an event, all events are listed, because it may already be confirmed.
    const selected = getSelectFiltersFromQuery({ alerts: query['alerts'] ?? (event_id && 'all') });
    const is_basic = onFreePlan();
    const [first, offer, profile] = await Promise.all([
      this._First(categoriesOf(selected), event_id),
      // The list also works without offers and notices.
      is_basic ? GetUpgradePrices().catch(() => null) : null,
      ProfileFetch().catch(() => null),
    ]);
    return { selected, first, offer, profile, event_id };
  }

  /** Loads the first events. If the requested event isn't among them, it loads more. */
  private async _First(categories: string[], event_id: string): Promise<TimelineEvents> {
    const first = await GetAlerts(categories, 0, first_page);
    const is_whole = first.events.length >= first.total;
    return !event_id || is_whole || holds(first, event_id) ? first : GetAlerts(categories, 0, first.total);
  }
}

@Component({
  selector: 'timeline-page',
  imports: [AdPixelViewDirective, AlertsFlight, ManageCreditLock, pageParts, ReportNotice, ReportWait, TimelineEvent],
  templateUrl: 'timeline-page.html',
  styleUrl: 'timeline-page.scss',
  // The texts of alerts may contain links that open the credit lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class TimelinePageComponent extends VelmoraPage<Timeline> {
  protected readonly filters = filters;
  protected readonly has_report = hasCreditReport;
  protected readonly is_own_account = isOnOwnAccount;
  protected readonly offersAfter = offersAfter;
  /** The selected filters. If the member has changed them while the page was loading, the newer selection stays. */
  protected readonly selectedFilters = linkedSignal<string[], string[]>({
    source: () => this.data().selected,
    computation: (selected, before) => (this._reload && before ? before.value : selected),
  });
  protected readonly timelineEvents = linkedSignal(() => {
    const { first, event_id } = this.data();
    return listed(first.events).map((event) => (event.eventId === event_id ? { ...event, isExpand: true } : event));
  });
  protected readonly totalAlertsCount = linkedSignal(() => this.data().first.total);
  protected readonly currentOffset = linkedSignal({ source: this.data, computation: () => 0 });
  /** True while a new list is loading. */
  protected readonly fetchingdata = linkedSignal({ source: this.data, computation: () => Boolean(this._reload) });
  private readonly _confirmation = change({
    send: async (_: null, once) => {
      const { events: all } = await GetAlerts(['unconfirmed'], 0, Number.MAX_SAFE_INTEGER);
      await this._Confirm(
        all.filter(waits).map(({ eventId }) => eventId),
        once,
      );
    },
    says: () => ['your alerts', 'were confirmed'],
  });
  protected readonly confirming_all_alerts = this._confirmation.busy;
  protected readonly is_flying = signal(false);

  protected readonly is_unconfirmed = computed(() => this.selectedFilters().includes('unconfirmed'));
  protected readonly shown = computed(() => listed(this.timelineEvents().filter(({ hide }) => !hide)));
  /** The headings of the months, by the first event that is still shown. */
  protected readonly months = computed(
    () => new Map(this.shown().map(({ eventId, event_date }) => [eventId, event_date])),
  );
  protected readonly can_confirm = computed(() => mayEdit() && this.shown().some(waits));
  protected readonly offer = computed(() => {
    const { offer } = this.data();
    return (
      offer && isOnOwnAccount() && { text: upgradeText(offer), nickname: offer.upgradePlans.QUILLFIN_PREMIUM.nickname }
    );
  });

  private readonly _list = viewChild<ElementRef<HTMLElement>>('list');
  protected readonly is_unusual = computed(
    () => this.data().profile?.timelineCreditScoreFlag.toLowerCase() === 'multiplecreditfiles',
  );

  protected readonly _lock = viewChild.required(ManageCreditLock);
  private readonly _dialog = dialogHost();
  private readonly _event_id = computed(() => this.data().event_id);
  private _loading = false;
  private _reload?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    const destroyed = inject(DestroyRef);
    destroyed.onDestroy(() => clearTimeout(this._reload));
    inject(ScrollerService)
      .onScroll.pipe(takeUntilDestroyed(destroyed))
      .subscribe(() => void this._LoadMore());
    const injector = inject(Injector);
    afterNextRender(() => void this._ConfirmFirst());
    // The page stays open when a notice links to another event, so the list has to follow the address.
    effect(() => {
      const event_id = this._event_id();
      afterNextRender(() => void this._Welcome(event_id), { injector });
    });
  }

  private async _Welcome(event_id: string): Promise<void> {
    if (isOnOwnAccount() && this.data().profile?.timelineOverlayFlag) await this.firstTimeVisit();
    if (!event_id) return;
    if (holds(this.data().first, event_id)) return document.getElementById(`event-${event_id}`)?.scrollIntoView();
    captureMessage(`Invalid event id (${event_id}) provided via location`);
    const { DeleteConfirmOv } = await import('../../../shared/overlay/delete-confirm-ov');
    const title = "We're sorry, but the event no longer exists on your timeline.";
    this._dialog.Open(DeleteConfirmOv, { title, keepBtnText: 'Got It', hideDeleteBtn: true });
  }

  private async firstTimeVisit(): Promise<void> {
    const { TimelineIntroduction } = await import('./timeline-introduction');
    await this._dialog.Ask(TimelineIntroduction, {}, { withclose: false });
    // If this fails, the introduction appears again on the next visit.
    const data = { action: 'update_timeline_flags' } as const;
    await API.fetch({ data, retry: 2, silent: true, events: false, ...ownId() }).catch(ignored);
  }

  /**
   * Events from before the member joined aren't news, so they are confirmed automatically. If that fails, members can
   * confirm them themselves.
   */
  private async _ConfirmFirst(): Promise<void> {
    if (!mayEdit()) return;
    const ids = this.timelineEvents().flatMap((event) => (event.first_time && waits(event) ? event.eventId : []));
    if (ids.length) await this._Confirm(ids, ownId()).catch(ignored);
  }

  private async _Confirm(ids: string[], once: Pick<Once, 'once'>): Promise<void> {
    const data = { action: 'timeline_confirm_all', ids } as const;
    const { unread } = await API.fetch({ data, silent: true, events: false, ...once });
    events.emit('$app:alerts', unread);
  }

  protected filterSelect(key: string): void {
    this.selectedFilters.update((selected) => toggled(selected, key));
    this.timelineEvents.set([]);
    this.fetchingdata.set(true);
    clearTimeout(this._reload);
    this._reload = setTimeout(() => {
      this._reload = undefined;
      const [before, now] = [this.data().selected, this.selectedFilters()].map(queryOf);
      if (before === now) void this.DataRetry();
      else navigateTo(`/timeline?alerts=${now}`, { method: 'replace' });
    }, pause);
  }

  private async _LoadMore(): Promise<void> {
    const list = this._list()?.nativeElement;
    const loaded = this.timelineEvents().length;
    if (!list || this._loading || this.fetchingdata() || loaded >= this.totalAlertsCount()) return;
    if (list.getBoundingClientRect().bottom - 350 > innerHeight) return;
    const offset = this.currentOffset() + (this.currentOffset() ? next_page : first_page);
    await this._GetAlerts(offset);
  }

  /** Loads more events. If that fails, the list stays the same, and scrolling near its end tries again. */
  private async _GetAlerts(offset: number): Promise<void> {
    const data = this.data();
    // Events that were just confirmed are no longer in the service's list, so the others have moved up.
    const gone = this.is_unconfirmed() ? this.timelineEvents().filter(isRead).length : 0;
    this._loading = true;
    try {
      const { events: more, total } = await GetAlerts(categoriesOf(this.selectedFilters()), offset - gone, next_page);
      if (data !== this.data() || this.fetchingdata()) return;
      this.timelineEvents.update((before) => listed([...before, ...more]));
      this.totalAlertsCount.set(total + gone);
      this.currentOffset.set(offset);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      console.warn(failure.message);
    } finally {
      this._loading = false;
    }
  }

  /** In the list of unconfirmed events, a confirmed event disappears. In other lists, it comes back as confirmed. */
  protected EventAction(event: ListedEvent): void {
    this.EventChange(event, { hide: true });
    if (!this.is_unconfirmed()) setTimeout(() => this.EventChange(event, { hide: false }), 50);
  }

  protected EventChange({ eventId }: ListedEvent, fields: Partial<ListedEvent>): void {
    this.timelineEvents.update((all) =>
      all.map((event) => (event.eventId === eventId ? { ...event, ...fields } : event)),
    );
  }

  /** Confirms all events, including those that the member hasn't scrolled to. */
  protected async ConfirmAllEvents(): Promise<void> {
    if (!(await this._confirmation.run(null))) return;
    this.is_flying.set(true);
    await this.DataRetry();
  }

  protected async goToUpgrade(ad: AdPixelViewDirective): Promise<void> {
    if (!ad.is_clicked) await ad.TriggerClickPixel({ should_return: true });
    toUpgrade('/timeline', ad.viewId);
  }
}

export const TimelinePage = pageRoutes(TimelinePageComponent, TimelineGuard);
