import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { TimelineEventRecord } from '../../../contract/report.ts';
import { isDisputed } from '../../shared/timeline/event-texts';
import { TimelineEvent } from '../../shared/timeline/timeline-event';
import { HttpFailure } from '../../shared/api/api';
import { navigateTo } from '../../shared/core/navigate';
import { ManageCreditLock } from '../../shared/credit-lock/manage-credit-lock';
import { CleanHTML } from '../../shared/directives/clean-html';
import { ngFocus } from '../../shared/directives/focus';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { Plume } from '../../shared/display/plume';
import { QuillBar } from '../../shared/display/quill-bar';
import { AppData } from '../../shared/http/app-data';
import { TurnSnapshotOff } from '../../shared/improvement/alert-calls';
import type { AlertMark } from '../../shared/improvement/brain-alert';
import { ImprovementAlert } from '../../shared/improvement/improvement-alert';
import { SiteDisclosureBox } from '../../shared/listing/site-disclosure-box';
import { Toast } from '../../shared/overlay/toast';
import { PageHead } from '../../shared/page/page-head';
import { pageRoutes } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { sendPixel } from '../../shared/pixels/pixel';
import { objectSerialize } from '../../shared/util/query-text';
import { keepSkipped, type Tasks, TasksGuard } from './tasks-guard';

/** Everything that a member can do for their score, one task at a time. */
@Component({
  selector: 'tasks-page',
  imports: [
    CleanHTML,
    ImprovementAlert,
    ManageCreditLock,
    ngFocus,
    PageHead,
    Plume,
    QuillBar,
    RouterLink,
    SiteDisclosureBox,
    TimelineEvent,
  ],
  templateUrl: 'tasks-page.html',
  styleUrl: 'tasks-page.scss',
  // The texts of tasks may contain links that open the credit lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class TasksComp extends VelmoraPage<Tasks> {
  /** Visitors from a mail have no session. For everyone else, the guard has already checked it. */
  protected override readonly _needs_session = false;

  private readonly _scroller = inject(ScrollerService);
  private readonly _toast = inject(Toast);
  protected readonly _lock = viewChild.required(ManageCreditLock);
  private readonly _disclosure = viewChild(SiteDisclosureBox);

  protected readonly total_events = computed(() => this.data().tasks.length);
  /** True once the member has started going through the tasks. */
  // Reading the data here resets the value whenever new data arrives.
  protected readonly proceed = linkedSignal(() => (this.data(), false));
  protected readonly aidx = linkedSignal(() => (this.data(), 0));
  protected readonly task = computed(() => this.data().tasks[this.aidx()]);
  protected readonly has_offer = computed(() => {
    const task = this.task();
    if (!task || !('alert' in task)) return false;
    const { cardData, extraInformation } = task.alert.alertContent;
    return Boolean(cardData?.length || extraInformation.applylink);
  });
  protected readonly finished = computed(() => this.proceed() && !this.task());
  // Reading the data here resets the value whenever new data arrives.
  private readonly _skipped_events = linkedSignal<string[]>(() => (this.data(), []));
  protected readonly skipped = computed(() => this._skipped_events().length);

  /** The result of the last task, for screen readers. */
  protected readonly live_status = signal('');
  /** The member has answered the task and can go on after reading the explanation. */
  protected readonly can_continue = signal(false);

  protected readonly opting_out = signal(false);
  protected readonly opted_out = signal(false);
  protected readonly optoutpop = signal(false);

  protected Start(): void {
    const { link, loginRequired } = this.data();
    void sendPixel({ page: 'tasks', action_type: 'lets-get-started', comm_id: link.comm_id });
    if (loginRequired) this._ToLogin('tasks');
    else this.proceed.set(true);
  }

  protected OnAlertMark({ text, unconfirmed }: AlertMark): void {
    if (unconfirmed) this.can_continue.set(true);
    else this._Next(text);
  }

  protected OnEventUpdate(event: TimelineEventRecord): void {
    this.can_continue.set(isDisputed(event));
  }

  protected Continue(): void {
    this._Next('');
  }

  protected SkipEvent(): void {
    const task = this.task();
    if (task) this._skipped_events.update((ids) => [...ids, task.id]);
    this._Next('');
  }

  protected _Next(text: string): void {
    this.can_continue.set(false);
    this.live_status.set(text);
    this.aidx.update((place) => place + 1);
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }

  /** Visitors from a mail see the remaining tasks after they sign in. */
  protected LoginContinue(): void {
    keepSkipped(this._skipped_events());
    this._ToLogin('remaining-tasks');
  }

  private _ToLogin(back_to: 'tasks' | 'remaining-tasks'): void {
    const { threshold, email_type } = this.data().link;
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
    if (this.opting_out()) return;
    this.opting_out.set(true);
    try {
      await TurnSnapshotOff();
      this.opted_out.set(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      this.opting_out.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(TasksComp, TasksGuard);
