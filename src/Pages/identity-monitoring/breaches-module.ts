/*
 * Shows the archive of identity alerts and loads further pages on request. The resolver picks the
 * category from the address and fetches the first page, from which the component derives its lists
 * and counters. Later pages, answers and settled alerts update those signals locally through the
 * pure functions in `alert-lists`, so nothing is fetched again after an answer.
 */
import { Component, computed, linkedSignal, signal, viewChild } from '@angular/core';
import type { TimelineEventRecord, TimelineEvents } from '../../../contract/report.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { TimelineEvent } from '../../shared/timeline/timeline-event';
import { API } from '../../shared/api/api';
import { ManageCreditLock } from '../../shared/credit-lock/manage-credit-lock';
import { accepted } from '../../shared/data/data-module';
import { bureauCategories, GetTimelineEventsByCategory } from '../../shared/data/report-data';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { type ListedAlert, withAlerts, withoutSettled, withVerdict } from './alerts/alert-lists';
import { sayServerIssue } from './alerts/server-issue';

interface Archive {
  first: TimelineEvents;
  /** The title of a group of categories, and its key. */
  type: string;
  /**
   * The key goes into the first request and, through `bureauCategories`, into those for later
   * pages, so both must stay in step.
   */
  real_type: string;
}

export class BreachesPageResolver extends RouteGuard<Archive> {
  override readonly access = 'enhanced';

  /**
   * Any category other than 'dark_web', or none, leads to the list of all identity alerts.
   */
  async onEnter({ query }: Address): Promise<Archive> {
    const [type, real_type] =
      query['category'] === 'dark_web' ? ['Dark Web Alerts', 'dark_web'] : ['All Identity', 'identity'];
    return { first: await GetTimelineEventsByCategory(real_type), type, real_type };
  }
}

/** All alerts about the member's identity: those that need an answer, and those that have one. */
@Component({
  selector: 'breaches-page',
  imports: [ManageCreditLock, pageParts, TimelineEvent],
  templateUrl: 'breaches-page.html',
  styleUrl: 'breaches-page.scss',
  // The texts of alerts may contain links that open the credit lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class BreachesPage extends VelmoraPage<Archive> {
  protected readonly _lock = viewChild.required(ManageCreditLock);
  /**
   * Linked to the page's data: new data rebuilds the lists from its first page and drops local
   * changes, while updates in between are kept.
   */
  protected readonly lists = linkedSignal(() =>
    withAlerts({ unreadStack: [], readStack: [] }, this.data().first.events),
  );
  protected readonly groups = computed(() => {
    const { unreadStack, readStack } = this.lists();
    const both = [
      { title: 'Open alerts', events: unreadStack },
      { title: 'Archived Alerts', events: readStack },
    ];
    // A length of 0 is falsy, so an empty group gets no heading.
    return both.filter(({ events }) => events.length);
  });
  protected readonly total_all_events = linkedSignal(() => this.data().first.total);
  /**
   * Counts the alerts received, not those on the lists. It is also the offset of the next request,
   * so duplicates that `withAlerts` skips still have to count: after 50 alerts and a page of 50
   * with one duplicate, it is 100 while the lists hold 99.
   */
  protected readonly total_visible_events = linkedSignal(() => this.data().first.events.length);
  protected readonly has_more = computed(() => this.total_visible_events() < this.total_all_events());
  protected readonly loading_show_more = signal(false);

  protected async ShowMoreEvents(): Promise<void> {
    // A second click during a request would ask for the same offset again and count that page
    // twice.
    if (this.loading_show_more()) return;
    this.loading_show_more.set(true);
    const newcategories = bureauCategories(this.data().real_type);
    try {
      const offset = this.total_visible_events();
      const more = accepted(
        await API.fetch({
          data: { action: 'get-timeline-events', limit: 50, offset, newcategories },
          silent: true,
          events: false,
        }),
      );
      this.lists.update((lists) => withAlerts(lists, more.events));
      this.total_visible_events.update((count) => count + more.events.length);
      this.total_all_events.set(more.total);
    } catch (failure) {
      // Failures other than an `HttpFailure` are thrown on from here, and the `finally` block
      // still frees the button.
      sayServerIssue(failure);
    } finally {
      this.loading_show_more.set(false);
    }
  }

  /** The service has saved the member's answer, or undone it. */
  protected EventUpdate(event: TimelineEventRecord): void {
    this.lists.update((lists) => withVerdict(lists, event));
  }

  protected EventAction(event: ListedAlert): void {
    // Just the unread copy goes. The one that `withVerdict` put on the read list stays.
    this.lists.update((lists) => withoutSettled(lists, event));
  }
}

export const RoutePageModule = pageRoutes(BreachesPage, BreachesPageResolver);
