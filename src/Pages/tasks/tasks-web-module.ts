/*
 * Leads a member through a list of tasks, one at a time. The guard delivers the list, the skipped
 * ids and the starting place; linked signals take these as first values and keep the member's
 * progress when new data arrives. Answers, Continue and skips all go through _Next, which moves on
 * and then stores the place in the address and the skipped ids in local storage. The guard reads
 * both when the member comes back.
 */
import { Location } from '@angular/common';
import { Component, computed, DestroyRef, effect, inject, linkedSignal, signal, viewChild } from '@angular/core';
import type { TimelineEventRecord } from '../../../contract/report.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { isDisputed } from '../../shared/timeline/event-texts';
import { TimelineEvent } from '../../shared/timeline/timeline-event';
import { change } from '../../shared/change/change';
import { navigateTo } from '../../shared/core/navigate';
import { ReportWait } from '../../shared/credit/report-wait';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { ManageCreditLock } from '../../shared/credit-lock/manage-credit-lock';
import { ngFocus } from '../../shared/directives/focus';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { AppData } from '../../shared/http/app-data';
import { TurnSnapshotOff } from '../../shared/improvement/alert-calls';
import type { AlertMark } from '../../shared/improvement/brain-alert';
import { ImprovementAlert } from '../../shared/improvement/improvement-alert';
import { SiteDisclosureBox } from '../../shared/listing/site-disclosure-box';
import { pageRoutes } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { sendPixel } from '../../shared/pixels/pixel';
import { hasCreditReport, isLoggedIn, isOnOwnAccount } from '../../shared/session/user-session';
import { objectSerialize } from '../../shared/util/query-text';
import { counted } from '../../shared/util/numbers';
import { keepSkipped, type Task, type Tasks, TasksGuard } from './tasks-guard';

/**
 * Scores are what remains after the other two kinds: of 17 tasks with 4 events and 4 savings, 9
 * are left. Kinds without tasks are left out, so an empty list gives an empty text.
 */
function kindsOf(tasks: Task[]): string {
  const alerts = tasks.filter((task) => 'event' in task).length;
  const savings = tasks.filter((task) => 'alert' in task && task.saves).length;
  const scores = tasks.length - alerts - savings;
  const kinds = [
    ...(scores ? [`${scores} for a better credit score`] : []),
    ...(savings ? [`${savings} to save money`] : []),
    ...(alerts ? [`${counted(alerts, 'alert')} to confirm`] : []),
  ];
  return new Intl.ListFormat('en-US').format(kinds);
}

/** Everything that a member can do for their score, one task at a time. */
@Component({
  selector: 'tasks-page',
  imports: [
    ImprovementAlert,
    LockNote,
    ManageCreditLock,
    ngFocus,
    pageParts,
    ReportWait,
    SiteDisclosureBox,
    TimelineEvent,
  ],
  templateUrl: 'tasks-page.html',
  styleUrl: 'tasks-page.scss',
  // The texts of tasks may contain links that open the credit lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class TasksComp extends VelmoraPage<Tasks> {
  /** Visitors from an email have no session. For everyone else, the guard has already checked it. */
  protected override readonly _needs_session = false;

  protected readonly needs_report = isLoggedIn() && isOnOwnAccount() && !hasCreditReport();
  private readonly _location = inject(Location);
  private readonly _scroller = inject(ScrollerService);
  /**
   * The host listener reads this on every click on the page. The template must therefore always
   * contain the component, because a required query without a result throws.
   */
  protected readonly _lock = viewChild.required(ManageCreditLock);
  private readonly _disclosure = viewChild(SiteDisclosureBox);

  protected readonly total_events = computed(() => this.data().tasks.length);
  /** Such as "9 for a better credit score, 4 to save money and 4 alerts to confirm". */
  protected readonly kinds = computed(() => kindsOf(this.data().tasks));
  /** True once the member has started going through the tasks. */
  protected readonly proceed = linkedSignal<Tasks, boolean>({
    source: this.data,
    // Someone who returns to a stored place skips the introduction. Later data never sends the
    // member back to it.
    computation: ({ place }, before) => before?.value ?? place !== null,
  });
  /** The place in the list. It stays at the same task when new data arrives. */
  protected readonly aidx = linkedSignal<Tasks, number>({
    source: this.data,
    // Looks up the current task of the old list in the new one: if it moved from 3 to 1, the place
    // becomes 1. If it is gone, the number stays, limited to the length of the list. That length
    // is a valid value and means that no task is left.
    computation: ({ tasks, place }, before) => {
      if (!before) return place ?? 0;
      const id = before.source.tasks[before.value]?.id;
      const position = tasks.findIndex((task) => task.id === id);
      return position < 0 ? Math.min(before.value, tasks.length) : position;
    },
  });
  protected readonly task = computed(() => this.data().tasks[this.aidx()]);
  protected readonly has_offer = computed(() => {
    const task = this.task();
    if (!task || !('alert' in task)) return false;
    const { cardData, extraInformation } = task.alert.alertContent;
    return Boolean(cardData?.length || extraInformation.applylink);
  });
  protected readonly finished = computed(() => this.proceed() && !this.task());
  private readonly _skipped_events = linkedSignal<Tasks, string[]>({
    source: this.data,
    // The guard's list is only the first value. Ids added on this page survive a reload of the
    // data.
    computation: ({ skipped }, before) => before?.value ?? skipped,
  });
  protected readonly skipped = computed(() => this._skipped_events().length);

  /** The result of the last task, for screen readers. */
  protected readonly live_status = signal('');
  protected readonly is_good = signal(true);
  /** The member has answered the task and can go on after reading the explanation. */
  protected readonly can_continue = signal(false);

  private readonly _snapshot = change({
    send: (_: null, once) => TurnSnapshotOff(once),
    says: () => ['your Quillstride Snapshot', 'was turned off'],
  });
  protected readonly opting_out = this._snapshot.busy;
  protected readonly opted_out = signal(false);
  protected readonly optoutpop = signal(false);

  constructor() {
    super();
    // On this page, answers count for the member who got the email.
    effect(() => AppData.setKey('apiAccessToken', this.data().link.token ?? ''));
    // The token lives in shared app data, so it has to be removed when the page closes, or it
    // would still be there for other pages.
    inject(DestroyRef).onDestroy(() => AppData.clearKey('apiAccessToken'));
  }

  protected Start(): void {
    const { link, loginRequired } = this.data();
    void sendPixel({ page: 'tasks', action_type: 'lets-get-started', comm_id: link.comm_id });
    if (loginRequired) this._ToLogin('tasks');
    else {
      // proceed stays false for those who must sign in first. For the others, the place is stored
      // at once, so that a reload continues with the first task.
      this.proceed.set(true);
      this._KeepPlace();
    }
  }

  protected OnAlertMark({ text, unconfirmed, sorry }: AlertMark): void {
    // The member stays at this task until they choose to continue.
    if (unconfirmed) return this.can_continue.set(true);
    this._Next(text);
    // _Next sets is_good to true, so this has to come after it.
    this.is_good.set(!sorry);
  }

  protected OnEventUpdate(event: TimelineEventRecord): void {
    // A disputed event stays in view until the member continues. Any other update withdraws that
    // choice again.
    this.can_continue.set(isDisputed(event));
  }

  protected Continue(): void {
    this._Next('');
  }

  protected SkipEvent(): void {
    const task = this.task();
    // The id has to be added before _Next, which stores the list. Past the last task there is
    // nothing to add.
    if (task) this._skipped_events.update((ids) => [...ids, task.id]);
    this._Next('');
  }

  protected _Next(text: string): void {
    this.can_continue.set(false);
    this.live_status.set(text);
    this.is_good.set(true);
    // The place has to change before _KeepPlace, which stores the task that is then current. After
    // the last task, the place equals the length of the list and finished becomes true.
    this.aidx.update((place) => place + 1);
    this._KeepPlace();
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }

  /** Members who follow a link and come back find the same task. */
  private _KeepPlace(): void {
    keepSkipped(this._skipped_events());
    const query = new URLSearchParams(location.search);
    // The guard ignores task while remaining is present, so remaining has to go. For example,
    // "threshold=5&remaining=1" at task "a7" becomes "threshold=5&task=a7". After the last task no
    // id is set, and the next visit begins anew.
    query.delete('remaining');
    query.delete('task');
    const task = this.task();
    if (task) query.set('task', task.id);
    // Replaces the current history entry, so that "back" leaves the page instead of stepping
    // through the tasks.
    this._location.replaceState('/tasks', query.toString(), history.state);
  }

  /** Visitors from an email see the remaining tasks after they sign in. */
  protected LoginContinue(): void {
    // Must be stored before leaving, because the address for the sign-in doesn't contain the
    // skipped ids.
    keepSkipped(this._skipped_events());
    this._ToLogin('remaining-tasks');
  }

  private _ToLogin(back_to: 'tasks' | 'remaining-tasks'): void {
    const { threshold, email_type } = this.data().link;
    // The guard put this here from the link's query; it isn't part of link. Like threshold and
    // email_type, it is left out of the address if it is empty.
    const key = AppData.getKey('apiConfirmKey');
    const query = {
      session_expire: 1,
      back_to,
      ...(threshold && { threshold }),
      ...(email_type && { email_type }),
      ...(key && { key }),
    };
    navigateTo(`/join/login?${objectSerialize(query)}`);
  }

  protected ToDisclosure(): void {
    void this._disclosure()?.scrollTo();
  }

  protected async OptOut(): Promise<void> {
    // If the call doesn't succeed, opted_out stays false and the member can try again.
    if (await this._snapshot.run(null)) this.opted_out.set(true);
  }
}

export const RoutePageModule = pageRoutes(TasksComp, TasksGuard);
