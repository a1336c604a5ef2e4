import {
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { TimelineEvents } from '../../../../contract/report.ts';
import { isRead } from '../../../shared/alerts/event-texts';
import { TimelineEvent } from '../../../shared/alerts/timeline-event';
import { API, HttpFailure } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { planKey } from '../../../shared/data/plan-names';
import type { UpgradePrices } from '../../../shared/data/plan-prices';
import { ClearTimelineEvents } from '../../../shared/data/report-data';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { Plume } from '../../../shared/display/plume';
import { ngErrorToast } from '../../../shared/overlay/error-toast';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { getSignOn } from '../../../shared/session/user-session';
import { GetAlerts, listed, type ListedEvent, offersAfter, upgradeText, waits } from './timeline-data';
import { categoriesOf, filters, getSelectFiltersFromQuery, queryOf, toggled } from './timeline-filters';

interface Timeline {
  selected: string[];
  first: TimelineEvents;
  /** For members of the free plan. */
  offer: UpgradePrices | null;
}

const first_page = 100;
const next_page = 50;
/** Quick taps on the filters make one request. */
const pause = 300;

class TimelineGuard extends RouteGuard<Timeline> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<Timeline> {
    const selected = getSelectFiltersFromQuery(query);
    const is_basic = planKey(getSignOn()) === 'basic';
    const [first, offer] = await Promise.all([
      GetAlerts(categoriesOf(selected), 0, first_page),
      // The list is there without its offers.
      is_basic ? GetUpgradePrices().catch(() => null) : null,
    ]);
    return { selected, first, offer };
  }
}

@Component({
  selector: 'timeline-page',
  imports: [AdPixelViewDirective, ngErrorToast, ngModalDialog, PageHead, Plume, TimelineEvent],
  templateUrl: 'timeline-page.html',
  styleUrl: 'timeline-page.scss',
})
export class TimelinePageComponent extends VelmoraPage<Timeline> {
  protected readonly filters = filters;
  protected readonly offersAfter = offersAfter;
  protected readonly selectedFilters = linkedSignal(() => this.data().selected);
  protected readonly timelineEvents = linkedSignal(() => listed(this.data().first.events));
  protected readonly totalAlertsCount = linkedSignal(() => this.data().first.total);
  protected readonly currentOffset = linkedSignal(() => (this.data(), 0));
  /** A new list is on its way. */
  protected readonly fetchingdata = linkedSignal(() => (this.data(), false));
  protected readonly confirming_all_alerts = signal(false);
  protected readonly apifail = signal(false);

  protected readonly is_unconfirmed = computed(() => this.selectedFilters().includes('unconfirmed'));
  protected readonly shown = computed(() => this.timelineEvents().filter(({ hide }) => !hide));
  protected readonly can_confirm = computed(() => this.shown().some(waits));
  protected readonly offer = computed(() => {
    const { offer } = this.data();
    return offer && { text: upgradeText(offer), nickname: offer.upgradePlans.QUILLFIN_PREMIUM.nickname };
  });

  private readonly _list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly _host = viewChild.required(ngModalDialog);
  private _loading = false;
  private _reload?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    const destroyed = inject(DestroyRef);
    destroyed.onDestroy(() => clearTimeout(this._reload));
    inject(ScrollerService)
      .onScroll.pipe(takeUntilDestroyed(destroyed))
      .subscribe(() => void this._LoadMore());
  }

  protected filterSelect(key: string): void {
    this.selectedFilters.update((selected) => toggled(selected, key));
    this.timelineEvents.set([]);
    this.fetchingdata.set(true);
    clearTimeout(this._reload);
    this._reload = setTimeout(() => {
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
    await this._GetAlerts(offset, next_page);
  }

  /** When it fails, the list stays as it is, and the next scroll near its end tries again. */
  private async _GetAlerts(offset: number, limit: number): Promise<void> {
    const asked = this.data();
    // What was confirmed here has left the service's list, and the others have moved up.
    const gone = this.is_unconfirmed() ? this.timelineEvents().filter(isRead).length : 0;
    this._loading = true;
    try {
      const { events: more, total } = await GetAlerts(categoriesOf(this.selectedFilters()), offset - gone, limit);
      if (asked !== this.data() || this.fetchingdata()) return;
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

  /** A confirmed event leaves the list of those that wait; elsewhere it stays as one that is seen to. */
  protected EventAction(event: ListedEvent): void {
    this.EventChange(event, { hide: true });
    if (!this.is_unconfirmed()) setTimeout(() => this.EventChange(event, { hide: false }), 50);
  }

  protected EventChange({ eventId }: ListedEvent, fields: Partial<ListedEvent>): void {
    this.timelineEvents.update((all) => all.map((one) => (one.eventId === eventId ? { ...one, ...fields } : one)));
  }

  /** Also those that haven't been scrolled to. */
  protected async ConfirmAllEvents(): Promise<void> {
    if (this.confirming_all_alerts()) return;
    this.confirming_all_alerts.set(true);
    this.apifail.set(false);
    try {
      const { events: all } = await GetAlerts(['unconfirmed'], 0, Number.MAX_SAFE_INTEGER);
      const ids = all.filter(waits).map(({ eventId }) => eventId);
      const { unread } = accepted(await API.fetch({ data: { action: 'timeline_confirm_all', ids }, silent: true }));
      ClearTimelineEvents();
      events.emit('$app:alerts', unread);
      await this.DataRetry();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.apifail.set(true);
    } finally {
      this.confirming_all_alerts.set(false);
    }
  }

  protected async showPremiumOverlay(ad: AdPixelViewDirective): Promise<void> {
    await openUpsell(this._host(), 'Dark Web Monitoring', { ad, selected_plan: 'premium' });
  }
}

export const TimelinePage = pageRoutes(TimelinePageComponent, TimelineGuard);
