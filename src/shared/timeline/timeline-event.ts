/*
 * Shows one event as a card, takes the member's answer and lets it be undone for a short time. A
 * tap is matched to a method, which hands its request to _Answer; that lets one request run at a
 * time and passes the event in the reply to the card and the page. A final answer then starts a
 * countdown, and the page hears onAction only when it runs out, or at once if undoing is switched
 * off. The card works on writable copies of its inputs, so it can change before the page sends a
 * new event. The star is saved separately and shows its new state before the service replies.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import star_on from '@phosphor-icons/core/fill/star-fill.svg';
import bell from '@phosphor-icons/core/regular/bell.svg';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import score from '@phosphor-icons/core/regular/gauge.svg';
import record from '@phosphor-icons/core/regular/gavel.svg';
import person from '@phosphor-icons/core/regular/identification-card.svg';
import star from '@phosphor-icons/core/regular/star.svg';
import spending from '@phosphor-icons/core/regular/wallet.svg';
import account from '@phosphor-icons/core/regular/bank.svg';
import type { Inquiry, TimelineEventRecord, TimelineVerdict, TradelineRecord } from '../../../contract/report.ts';
import { API } from '../api/api';
import { change, type Once } from '../change/change';
import { events } from '../core/events';
import { settings } from '../core/settings';
import { findAccount, TuReportFetch } from '../data/report-data';
import { ImageError, ngImg } from '../directives/images';
import { IntersectObserver } from '../directives/intersect-observer';
import { ScrollerService } from '../directives/scroller-service';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { Toast } from '../overlay/toast';
import { returnFocus } from '../page/return-focus';
import { sendPixel } from '../pixels/pixel';
import { TrdLinkNotice } from '../reviews/link-notice';
import { getSignOn, mayEdit } from '../session/user-session';
import { DateToText } from '../util/dates';
import { uniqid } from '../util/uniqid';
import { celebrateOnce } from './celebrate';
import { _ResolveUnrActions, mainActionsOf, type TimelineEventAction, topActions } from './event-actions';
import { _parseEventContent, isDisputed, isRead } from './event-texts';

/**
 * Keyed by the category of an event. A category that isn't listed gets the bell.
 */
const icons: Record<string, string> = {
  credit_score: score,
  financial: account,
  public_records: record,
  personal_info: person,
  spending,
};

/** A request that saves an answer, or takes it back. */
type Request = (once: Once) => Promise<TimelineVerdict>;

/** How long an answer can be undone, in milliseconds. */
const undo_time = 5_000;

/**
 * What the page is told in the end. Both ways of confirming, as accurate at once or after a
 * dispute, count as "confirm".
 */
type Verdict = 'confirm' | 'fixed';

/** An event in the member's credit report, with buttons to answer it. */
@Component({
  selector: 'timeline-event',
  imports: [ImageError, ngImg, pageParts, TouchGestures, TrdLinkNotice],
  templateUrl: 'timeline-event.html',
  styleUrl: 'timeline-event.scss',
  host: { class: 'qf-card' },
})
export class TimelineEvent {
  readonly even_data = input.required<TimelineEventRecord>({ alias: 'even-data' });
  readonly expanded = input(false, { transform: booleanAttribute });
  /** Whether an open card can be closed again. */
  readonly collapsable = input(true, { transform: booleanAttribute });
  readonly show_undo = input(true, { alias: 'show-undo', transform: booleanAttribute });
  /** Moves the focus to the title. */
  readonly title_focus = input(false, { alias: 'title-focus', transform: booleanAttribute });
  /** The page that shows the event, for the pixels. */
  readonly page_source = input('', { alias: 'page-source' });

  /** The member has confirmed the event or reported it as fixed, and the time to undo that is over. */
  readonly onAction = output<Verdict>();
  readonly onExpand = output<boolean>();
  /** The service has saved an answer or a star. The page must replace its event with this one. */
  readonly onUpdate = output<TimelineEventRecord>();

  /**
   * A writable copy: _Update puts the saved event here at once, and a new event from the page
   * replaces it. The other values of the card derive from this copy, not from the input.
   */
  protected readonly data = linkedSignal(() => this.even_data());
  /**
   * Follows the input, but a tap can change it in between. The next change of the input wins
   * again.
   */
  protected readonly expand_details = linkedSignal(() => this.expanded());
  protected readonly is_read = computed(() => isRead(this.data()));
  protected readonly is_disputed = computed(() => isDisputed(this.data()));
  protected readonly event_logo = linkedSignal(() => this.data().logo);
  protected readonly event_description = computed(() =>
    _parseEventContent(this.data().description, this.data().tradelineId),
  );
  /** Guests who may only look at an account can't answer its events. */
  protected readonly may_edit = computed(() => mayEdit());
  /**
   * A disputed event offers the follow-up answers, any other the main ones. Those are empty once
   * the event is read, so an answered card has no buttons.
   */
  protected readonly actions = computed(() => {
    if (!this.may_edit()) return [];
    return this.is_disputed() ? _ResolveUnrActions(this.data()) : mainActionsOf(this.data());
  });
  protected readonly top_actions = computed(() => topActions(this.actions()));
  /**
   * Empty without a time stamp. Otherwise the verdict is looked up in lower case, so "AUTO"
   * becomes "Confirmed automatically on" and the day, and a value that isn't listed, such as
   * "true", reads "Confirmed on" and the day.
   */
  protected readonly accurateDate = computed(() => {
    const { accurate, accurateTs } = this.data();
    const verdicts: Record<string, string> = {
      auto: 'Confirmed automatically',
      fixed: 'Fixed',
      false: 'Reported as not accurate',
    };
    return accurateTs ? `${verdicts[accurate.toLowerCase()] ?? 'Confirmed'} on ${this.day(accurateTs)}` : '';
  });

  /** Whether the news comes from the credit report, so that the bureau can correct it. */
  protected readonly is_reported = computed(() => {
    const { category, eventType, scoreChange } = this.data();
    return !scoreChange && category !== 'spending' && eventType !== 'DARK_WEB';
  });

  /** The account or inquiry in the credit report that the event is about. */
  protected readonly entry = signal<TradelineRecord | Inquiry | null>(null);

  /** The name of the action whose request is running. */
  protected readonly inprogress = signal('');
  /**
   * Takes the request itself as its input, so confirming, reporting, resolving and undoing share
   * one path. Each reply also carries the unread alerts, which go out to the rest of the app.
   */
  private readonly _answering = change({
    send: async (ask: Request, once) => {
      const answer = await ask(once);
      events.emit('$app:alerts', answer.unread);
      return answer;
    },
    says: () => ['your answer', 'was saved'],
  });
  /**
   * Kept apart from the answers, so a star can be saved while an answer is still on its way.
   */
  private readonly _starring = change({
    send: (data: { uuid: string; starred: boolean }, once) =>
      API.fetchV3({ method: 'POST', action: 'timeline/SaveAlertStar', data, silent: true, ...once }),
    says: ({ starred }) => ['the star', starred ? 'was added' : 'was removed'],
  });
  /**
   * True from the moment undoing is offered. Only a successful undo sets it back; the end of the
   * countdown leaves it, as the page is told then.
   */
  protected readonly to_be_removed = signal(false);
  protected readonly undo_text = signal('');
  protected readonly isStarred = linkedSignal(() => this.data().isStarred);
  private _undo_timer?: ReturnType<typeof setTimeout>;
  /**
   * The answer that can be taken back, with the verdict to report once time is up and the request
   * that reverses it. While it is null, there is nothing to undo and nothing to report.
   */
  private _undoable: { verdict: Verdict; undo: Request } | null = null;

  protected readonly star = star;
  protected readonly star_on = star_on;
  protected readonly caret = caret;
  protected readonly disputes = settings.disputes;
  protected readonly icon = computed(() => icons[this.data().category] ?? bell);
  protected readonly day = (day: string | number): string => DateToText(day, { shortM: true });

  private readonly _title = viewChild<ElementRef<HTMLElement>>('title');
  private readonly _undo_button = viewChild<ElementRef<HTMLElement>>('undo');
  private readonly _injector = inject(Injector);
  private readonly _toast = inject(Toast);

  constructor() {
    const destroyed = inject(DestroyRef);
    // If the card goes away during the countdown, the answer stays saved but onAction is not
    // emitted.
    destroyed.onDestroy(() => clearTimeout(this._undo_timer));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const watcher = new IntersectObserver(inject(ScrollerService), 0.3);
    // Loads the entry only for an open card with an account id. While the card is closed, the
    // event isn't even read here, so a new one doesn't run this again. While it is open, each new
    // event looks up its entry anew.
    effect(() => {
      const id = this.expand_details() && this.data().tradelineId;
      if (id) void this._FindEntry(id);
    });
    // The title exists only after rendering, and the inputs have their values by then, so focus,
    // view counting and fireworks wait for it.
    afterNextRender(() => {
      if (this.title_focus()) this._title()?.nativeElement.focus();
      const seen = this._EventViewSet();
      watcher.Observe(host).pipe(takeUntilDestroyed(destroyed)).subscribe(seen);
      // Fireworks are for events that were already read when the card first appeared, not for one
      // answered just now.
      if (this.data().celebratory && this.is_read()) celebrateOnce(host, destroyed);
    });
  }

  /** Loads the account or inquiry. If that fails, the other details still show. */
  private async _FindEntry(id: string): Promise<void> {
    const report = await TuReportFetch().catch(() => null);
    // The id may belong to an account or an inquiry; accounts are tried first. Without a report or
    // a match, the entry becomes null.
    const entry = report && (findAccount(report, id) ?? report.inquiries.find((inquiry) => inquiry.id === id));
    this.entry.set(entry ?? null);
  }

  /** Counts views. All views of this card have the same id. */
  private _EventViewSet(): () => void {
    // Collected once, outside the returned function, so repeated views send the same id and also
    // the same time stamp. The page source must be set before this runs.
    const { eventId, eventType } = this.data();
    const pairs = {
      alertview_id: uniqid(),
      alertview_uuid: eventId,
      alertview_alert_type: eventType,
      alertview_page_source: this.page_source(),
      alertview_group_id: getSignOn()?.groupId,
      alertview_ts: Date.now(),
    };
    return () => void sendPixel(pairs);
  }

  /**
   * Runs the method for an action by its text in lower case, so "Got It" confirms the event.
   * Several texts lead to the same method, and a text that isn't listed does nothing. A new kind
   * of action needs an entry here.
   */
  protected CallAction(action: TimelineEventAction): void {
    const run: Record<string, () => unknown> = {
      expand: () => this.Expand(),
      confirm: () => this.Confirm(action),
      'got it': () => this.Confirm(action),
      accurate: () => this.Confirm(action),
      'the alert is accurate after all': () => this.SetEventStatus(action, 'CONFIRMED'),
      "it's been fixed": () => this.SetEventStatus(action, 'FIXED'),
      'not accurate': () => this.NotAccurate(action),
      error: () => this.NotAccurate(action),
      no: () => this.NotAccurate(action),
      'still pending': () => this.SetEventStatus(action, 'NOTACCURATE'),
      'still working on it': () => this.SetEventStatus(action, 'WORKING_ON'),
    };
    run[action.action.toLowerCase()]?.();
  }

  protected async Confirm(action: TimelineEventAction): Promise<void> {
    // False means that the request failed or another one was running. In both cases there is no
    // answer to undo.
    if (!(await this._Answer(action.name, (once) => this._SendAccuracy(true, once)))) return;
    // Sending null for the same event takes the answer back.
    this._OfferUndo('confirm', (once) => this._SendAccuracy(null, once));
  }

  /** Reports the event as wrong, and opens the details, which explain what to do. */
  protected async NotAccurate(action: TimelineEventAction): Promise<void> {
    // Expand toggles, so calling it on an open card would close the details.
    if ((await this._Answer(action.name, (once) => this._SendAccuracy(false, once))) && !this.expand_details())
      this.Expand();
  }

  /**
   * Answers the follow-up question of a disputed event. CONFIRMED and FIXED settle it, so they can
   * be undone and are reported to the page after the countdown. NOTACCURATE and WORKING_ON leave
   * it open, so the card stays and only a short message appears.
   */
  protected async SetEventStatus(
    action: TimelineEventAction,
    status: 'CONFIRMED' | 'FIXED' | 'NOTACCURATE' | 'WORKING_ON',
  ): Promise<void> {
    if (!(await this._Answer(action.name, (once) => this._SendResolution(status, once)))) return;
    if (status === 'CONFIRMED' || status === 'FIXED')
      this._OfferUndo(status === 'FIXED' ? 'fixed' : 'confirm', (once) => this._SendResolution(null, once));
    else void this._toast.Show('Saved. Tell us here once it’s settled.');
  }

  /**
   * True confirms the event, false disputes it, and null withdraws either.
   */
  private _SendAccuracy(value: boolean | null, once: Once): Promise<TimelineVerdict> {
    const params = { eventID: this.data().eventId, value };
    return API.fetch({ data: { action: 'timeline_confirm', params }, silent: true, ...once });
  }

  private _SendResolution(
    value: 'CONFIRMED' | 'FIXED' | 'NOTACCURATE' | 'WORKING_ON' | null,
    once: Once,
  ): Promise<TimelineVerdict> {
    const params = { eventID: this.data().eventId, value };
    return API.fetch({ data: { action: 'timeline_resolve', params }, silent: true, ...once });
  }

  /** Sends an answer. Returns true if the service has saved it. */
  private async _Answer(name: string, ask: Request): Promise<boolean> {
    // Taps during a request are dropped, not queued. The name is set before the first await, so
    // two quick taps can't both get through.
    if (this.inprogress()) return false;
    this.inprogress.set(name);
    const answer = await this._answering.run(ask);
    this.inprogress.set('');
    if (answer) this._Update(answer.event);
    return !!answer;
  }

  /**
   * Changes the card first, so that it is up to date even before the page replaces its event.
   */
  private _Update(event: TimelineEventRecord): void {
    this.data.set(event);
    this.onUpdate.emit(event);
  }

  private _OfferUndo(verdict: Verdict, undo: Request): void {
    // Without undoing, the verdict goes out right away and no countdown starts.
    if (!this.show_undo()) return this.onAction.emit(verdict);
    const { confirmedEventUndoText, itsBeenFixedEventUndoText } = this.data();
    const text =
      verdict === 'fixed'
        ? (itsBeenFixedEventUndoText ?? 'Event has been fixed.')
        : (confirmedEventUndoText ?? 'Event has been confirmed.');
    // Completes a text from the event that lacks its full stop: "All done" becomes "All done." and
    // the defaults stay as they are.
    this.undo_text.set(text.endsWith('.') ? text : `${text}.`);
    this._undoable = { verdict, undo };
    this.to_be_removed.set(true);
    this._CountDown();
    // The tapped button is gone, so "Undo" gets the focus.
    afterNextRender(() => returnFocus(this._undo_button()?.nativeElement, { preventScroll: true }), {
      injector: this._injector,
    });
  }

  /**
   * Reads the verdict when the time is over, not when the countdown starts. A failed undo starts
   * it again with the full five seconds.
   */
  private _CountDown(): void {
    this._undo_timer = setTimeout(() => this._undoable && this.onAction.emit(this._undoable.verdict), undo_time);
  }

  protected async UndoConfirm(): Promise<void> {
    if (!this._undoable || this.inprogress()) return;
    // Stops the countdown before the request, or the page could hear the verdict while the answer
    // is being taken back.
    clearTimeout(this._undo_timer);
    // If undoing fails, the answer stays, and the member has more time to try again.
    if (!(await this._Answer('undo', this._undoable.undo))) return this._CountDown();
    // Cleared only after success, because a repeated try needs the same request. The card then
    // closes with its buttons back, as the reply has replaced the event.
    this._undoable = null;
    this.to_be_removed.set(false);
    this.undo_text.set('');
    this.expand_details.set(false);
  }

  protected Expand(): void {
    this.expand_details.update((open) => !open);
    // Emitted after the change, so the page gets the new state.
    this.onExpand.emit(this.expand_details());
  }

  protected async ToggleStar(): Promise<void> {
    const { eventId } = this.data();
    if (!eventId || this._starring.busy()) return;
    const starred = !this.isStarred();
    // The star changes at once. If saving fails, it returns to the state in the stored event.
    this.isStarred.set(starred);
    // The event is read after the request has ended, so an answer saved in the meantime is kept
    // and only the star differs.
    if (await this._starring.run({ uuid: eventId, starred })) this._Update({ ...this.data(), isStarred: starred });
    else this.isStarred.set(this.data().isStarred);
  }
}
