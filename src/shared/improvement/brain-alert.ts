import {
  computed,
  DestroyRef,
  Directive,
  inject,
  input,
  linkedSignal,
  output,
  type Signal,
  signal,
} from '@angular/core';
import type { AlertFeedback, ImprovementAlertRecord, NamedAccount } from '../../../contract/programme.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { HttpFailure } from '../api/api';
import { ownId } from '../api/own-id';
import { change, type Once } from '../change/change';
import { captureException } from '../core/report';
import { scoreBand } from '../../../contract/score.ts';
import { Toast } from '../overlay/toast';
import { mayEdit } from '../session/user-session';
import { counted } from '../util/numbers';
import { areOwn, SendFeedback, SetStatus, visitorToken } from './alert-calls';
import { type Dismissal, DismissReasons, dismissalsOf } from './dismiss-reasons';
import { EventsClear, EventsFetch } from './fitness-data';

/**
 * The places where alerts are shown: the name that partners and pixels get, and whether the details are open at first.
 */
export const alertViews = {
  score: { source: 'quillmark-credit-improvement', opens: false },
  dashboard: { source: 'widget-credit-alerts-improvement', opens: false },
  goals: { source: 'goal-credit-alerts-improvement', opens: true },
  tasks: { source: 'tasks-credit-improvement', opens: true },
  savings: { source: 'widget-savings-alerts', opens: false },
  offers: { source: 'cards-for-me', opens: false },
  account: { source: 'account-credit-card-savings', opens: false },
} as const;
export type AlertView = keyof typeof alertViews;

/** The result of an alert that the member has answered. */
export interface AlertMark {
  /** May contain links. */
  text: string;
  /** If set, the member can undo the answer once this promise has resolved. */
  undo?: Promise<unknown>;
  /** The member needs help, so the alert stays. */
  unconfirmed?: true;
  /** It is no good news. */
  sorry?: boolean;
  /** The alert as it was answered. It may have changed since it was passed to the card. */
  alert: ImprovementAlertRecord;
}

/** If a member finds the improvement too small, new alerts must promise this many more points. */
const worthwhile = 10;

/** The reply to some of the reasons for dismissing an alert. */
const thanks: Partial<Record<Dismissal['act'], string>> = {
  [DismissReasons.LATER]: 'We’ll remind you in a month.',
  [DismissReasons.PAYING]: 'Thanks for letting us know!',
  [DismissReasons.AGREEMENT]:
    'We\'re sorry to hear that. Here are some <a href="/edu/debt-collections-guide/25818#dealing-with-debt-collectors">helpful tips</a> that could be used when negotiating with collections agencies.',
  [DismissReasons.LOW_RISE]:
    "Thanks! We'll only send you alerts when there's a bigger credit-score increase waiting for you.",
  [DismissReasons.LOW_SAVINGS]: "Thanks! We'll only send you alerts when there's more to save.",
};

/** The name of an account in an alert. */
export const accountName = ({ accountName: own, issuerName }: NamedAccount): string => own || issuerName;
/** The name of a card, such as "Harbor Rewards Card" or "Northlight Skies card". */
export function cardName(card: NamedAccount): string {
  const name = accountName(card);
  return /card$/i.test(name) ? name : `${name} card`;
}

/** If there is only one account, alerts name it in their text instead of a table. */
export const onlyOne = <T>(accounts: readonly T[]): T | undefined => (accounts.length === 1 ? accounts[0] : undefined);

/**
 * The base of all alert cards. There is one for each type of alert. It has the texts about the score, and handles the
 * answers.
 */
@Directive()
export abstract class BrainAlert {
  readonly data = input.required<ImprovementAlertRecord>();
  readonly view = input.required<AlertView>();
  /** The credit cards of the member's report. */
  readonly report_cc_data = input<TradelineRecord[]>([], { alias: 'report-cc-data' });
  readonly title_focus = input(false, { alias: 'title-focus' });
  readonly onMark = output<AlertMark>();

  private readonly _toast = inject(Toast);
  protected readonly _destroyed = inject(DestroyRef);

  /** The current alert. It is replaced when the member corrects the data behind it. */
  readonly braindata = linkedSignal(() => this.data());
  readonly content = computed(() => this.braindata().alertContent);
  readonly extra = computed(() => this.content().extraInformation);
  readonly thinfile = computed(() => this.content().creditStanding === 'Thinfile');
  readonly points = computed(() => counted(this.content().riseInScore, 'point'));
  readonly texttimeframe = computed(() => counted(this.content().timeframe, 'month'));

  /** Such as "next month". */
  readonly when = computed(() => (this.content().timeframe === 1 ? 'next month' : `in ${this.texttimeframe()}`));
  readonly within = computed(() => `within ${this.content().timeframe === 1 ? 'a month' : this.texttimeframe()}`);
  /** The name of the score's band today, and after the improvement. */
  readonly standings = computed(() => {
    const { creditScoreFrom: now, creditScoreTo } = this.content();
    return { now: now && scoreBand(now), then: scoreBand(creditScoreTo) };
  });
  /** The score by then without the suggested step. null if it isn't higher than now. */
  readonly without_step = computed(() => {
    const { creditScoreFrom: now, creditScoreTo, riseInScore: rise } = this.content();
    return now && rise > 0 && creditScoreTo - rise > now ? creditScoreTo - rise : null;
  });
  /** What the projected score assumes. */
  readonly projection: Signal<string> = signal(
    '* Credit score projections assume that your TransUnion credit report does not change in a material way and are based on the VantageScore 3.0 model.',
  );

  /**
   * Guests who may only look at an account can't answer for its owner. Members who come from an email can, without
   * signing in.
   */
  readonly may_answer = (): boolean => mayEdit() || !areOwn();
  /** Corrections of the report need a session of its owner. */
  readonly can_correct = (): boolean => mayEdit() && areOwn();

  readonly expanded = linkedSignal(() => alertViews[this.view()].opens);
  /** The step that the dismiss dialog shows; empty while it is closed. */
  readonly dismissing = signal<'' | 'reasons' | 'pay-in-full'>('');
  readonly dismissals = computed(() =>
    dismissalsOf(this.content()).filter(({ act }) => act !== DismissReasons.PIF || areOwn()),
  );
  readonly cards = linkedSignal(() => this.report_cc_data().filter(({ Key }) => Key === 'credit-card'));
  /** The alert is being loaded again. */
  readonly event_refresh = signal(false);
  private readonly _confirmation = change({
    send: (run: (once: Once) => Promise<void>, once) => run(once),
    says: () => ['your answer', 'was saved'],
  });
  readonly confirming = this._confirmation.busy;

  /** The message if the alert no longer applies after a correction. */
  protected _gone = 'Thanks! We have updated your suggestions.';

  Expand(): void {
    this.expanded.update((open) => !open);
    this.dismissing.set('');
  }

  Dismiss(step: 'reasons' | 'pay-in-full' = 'reasons'): void {
    this.dismissing.set(step);
  }

  OnFeedback({ act, reason, minSavings }: Dismissal): void {
    const { riseInScore } = this.content();
    const sent = this._Send({
      userAction: 'Feedback',
      reason,
      alertExpired: act !== DismissReasons.LATER,
      minSavings,
      ...(act === DismissReasons.LOW_RISE && { minRiseInScore: riseInScore + worthwhile }),
    });
    this.dismissing.set('');
    const sorry = act === DismissReasons.AGREEMENT;
    this._Mark({ text: thanks[act] ?? 'Thanks for your feedback!', undo: sent, sorry });
  }

  GotIt(): Promise<void> {
    return this._Confirm({ userAction: 'GotIt' }, 'Alert confirmed.');
  }

  /** Sends a confirmation. Unlike a dismissal, it must arrive before the card shows the result. */
  protected async _Confirm(feedback: Pick<AlertFeedback, 'userAction' | 'reason'>, text: string): Promise<void> {
    await this._Confirming(async (once) => {
      await SendFeedback({ ...this._Flags(), ...feedback, alertExpired: true }, once);
      this._Mark({ text, undo: Promise.resolve() });
    });
  }

  /** The member has corrected their cards. This can change the alert or end it. */
  OnRefresh(cards: TradelineRecord[]): Promise<boolean> {
    this.cards.set(cards);
    return this._Reload();
  }

  /** Returns whether the alert is up to date. */
  protected async _Reload(): Promise<boolean> {
    this.dismissing.set('');
    this.event_refresh.set(true);
    try {
      EventsClear();
      const { creditImprovementAlerts, ccSavingsAlerts } = await this.EventsFetch();
      const all = [...creditImprovementAlerts, ...ccSavingsAlerts];
      const { uuid, alertType } = this.braindata();
      // The correction may have replaced the alert with one about another account. Except for savings with cards, there
      // is only one alert of each type.
      const alert =
        all.find((candidate) => candidate.uuid === uuid) ??
        all.find((candidate) => candidate.alertType === alertType && !candidate.creditCardSavingsAlert);
      if (alert) this.braindata.set(alert);
      else this._Mark({ text: this._gone });
      return Boolean(alert);
    } catch (failure) {
      this._Fail(failure);
      return false;
    } finally {
      this.event_refresh.set(false);
    }
  }

  protected EventsFetch(): ReturnType<typeof EventsFetch> {
    return EventsFetch(this.view() === 'tasks', { token: visitorToken() });
  }

  /** Returns true if the new status has ended the alert. */
  protected async StatusSet(status: 'ACTIVE' | 'EXPIRED' | 'UNCONFIRMED', once: Once): Promise<boolean> {
    const expired = await SetStatus(this.braindata(), status, once);
    this.braindata.update((alert) => ({ ...alert, alertStatus: status }));
    return expired;
  }

  protected async _Confirming(run: (once: Once) => Promise<void>): Promise<void> {
    await this._confirmation.run(run);
  }

  /** Sends a dismissal in the background. If that fails, the alert simply appears again the next time. */
  protected _Send(feedback: Omit<AlertFeedback, 'uuid' | 'alertType' | 'alertSource'>): Promise<void> {
    return SendFeedback({ ...this._Flags(), ...feedback }, ownId()).catch((failure: unknown) => {
      if (!(failure instanceof HttpFailure)) captureException(failure);
    });
  }

  /** The member may have left the page before the service answered. */
  protected _Mark(mark: Omit<AlertMark, 'alert'>): void {
    if (!this._destroyed.destroyed) this.onMark.emit({ ...mark, alert: this.braindata() });
  }

  private _Flags(): Pick<AlertFeedback, 'uuid' | 'alertType' | 'alertSource'> {
    const { uuid, alertType, alertSource } = this.braindata();
    return { uuid, alertType, alertSource };
  }

  private _Fail(failure: unknown): void {
    if (!(failure instanceof HttpFailure)) throw failure;
    void this._toast.Show(failure.message);
  }
}
