import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  inputBinding,
  output,
  outputBinding,
  signal,
  type Type,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { take } from 'rxjs';
import type { ImprovementAlertRecord, ImprovementType } from '../../../contract/programme.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { change } from '../change/change';
import { IntersectObserver } from '../directives/intersect-observer';
import { ScrollerService } from '../directives/scroller-service';
import { sendPixel } from '../pixels/pixel';
import { getSignOn } from '../session/user-session';
import { uniqid } from '../util/uniqid';
import { SetStatus } from './alert-calls';
import type { AlertMark, AlertView, BrainAlert } from './brain-alert';
import { FitnessEventMarkAnimation } from './qfstride-mark';

const builder = async () => (await import('./alerts/credit-builder-alert')).CreditBuilderAlert;
const refinance = async () => (await import('./alerts/refinance-alert')).RefinanceAlert;

/** The component for each type of alert. A page loads only those that it shows. */
const registry: Record<ImprovementType, () => Promise<Type<BrainAlert>>> = {
  timeSimulation: async () => (await import('./alerts/time-sim')).TimeSim,
  balanceTransfer: async () => (await import('./alerts/bt-alert')).BTAlert,
  personalLoan: async () => (await import('./alerts/personal-loan-alert')).PersonalLoanAlert,
  paidInFull: async () => (await import('./alerts/pif-alert')).PifAlert,
  creditLimitIncrease: async () => (await import('./alerts/cl-alert')).ClAlert,
  addCreditCard: async () => (await import('./alerts/add-cc-alert')).AddCCAlert,
  removeAuthorized: async () => (await import('./alerts/ra-alert')).RAAlert,
  recoverFromDelinquency: async () => (await import('./alerts/rda-alert')).RDAAlert,
  payoffCollectionsAccounts: async () => (await import('./alerts/pocl-alert')).POCLAlert,
  reportRent6Months: builder,
  reportUtility6Months: builder,
  CreditCardSavings: async () => (await import('./alerts/card-savings-alert')).CardSavingsAlert,
  CreditCardDeals: async () => (await import('./alerts/deal-alert')).DealAlert,
  carLoanRefinance: refinance,
  loanRefinance: refinance,
  quorlanLoanRefinance: refinance,
  creditCardRefinance: refinance,
  quorlanCreditCardRefinance: refinance,
};

const loaded: Partial<Record<ImprovementType, Type<BrainAlert>>> = {};

/** Pages can load a suggestion's component before they show it, so that nothing below it moves. */
export const loadAlert = async (type: ImprovementType): Promise<Type<BrainAlert>> =>
  (loaded[type] ??= await registry[type]());

/**
 * A suggestion for a better score, of any type, and its result after the member has answered. The page adds the frame
 * around it.
 *
 *     <improvement-alert view="score" [data]="alert" [report-cc-data]="cards" (onDone)="Next()" />
 */
@Component({
  selector: 'improvement-alert',
  imports: [FitnessEventMarkAnimation],
  template: `
    @if (mark(); as mark) {
      <qfstride-mark
        [undo-text]="mark.text"
        [allow-undo]="!!mark.undo"
        [busy]="undoing()"
        (onUndo)="Undo(mark)"
        (onFinish)="onDone.emit()"
      />
    }
    <ng-container #place />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ImprovementAlert {
  readonly data = input.required<ImprovementAlertRecord>();
  readonly view = input.required<AlertView>();
  readonly report_cc_data = input<TradelineRecord[]>([], { alias: 'report-cc-data' });
  readonly title_focus = input(false, { alias: 'title-focus' });
  /** Opens the details at first, on every page. */
  readonly expand = input(false);
  /** The name of the page, if it reports which alerts were seen. */
  readonly page_source = input('', { alias: 'page-source' });

  /** On the tasks page: emits as soon as the member has answered. */
  readonly onMark = output<AlertMark>();
  /** On all other pages: emits when the time to undo the answer is over. */
  readonly onDone = output();

  protected readonly mark = signal<AlertMark | null>(null);
  private readonly _undoing = change({
    send: async (alert: ImprovementAlertRecord, once) => void (await SetStatus(alert, 'ACTIVE', once)),
    says: () => ['your answer', 'was taken back'],
  });
  protected readonly undoing = this._undoing.busy;
  private readonly _place = viewChild.required('place', { read: ViewContainerRef });
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const scroller = inject(ScrollerService);
    const reported_id = computed(() => this.page_source() && this.data().uuid);
    effect((ended) => {
      if (!reported_id()) return;
      const seen = new IntersectObserver(scroller, 0.3).Observe(host).pipe(take(1));
      const subscription = seen.subscribe(() => this._Seen());
      ended(() => subscription.unsubscribe());
    });
    // Creates the component only for a different alert. A newer version of the same alert is passed on to it.
    const id = computed(() => this.data().uuid);
    effect(() => {
      id();
      untracked(() => void this._Draw());
    });
  }

  private _Seen(): void {
    const { uuid, alertSource, alertType } = this.data();
    void sendPixel({
      alertview_id: uniqid(),
      alertview_uuid: uuid,
      alertview_vantage_score: getSignOn()?.score,
      alertview_alert_source: alertSource,
      alertview_alert_type: alertType,
      alertview_page_source: this.page_source(),
      alertview_group_id: getSignOn()?.groupId,
    });
  }

  private async _Draw(): Promise<void> {
    this.mark.set(null);
    const { alertType } = this.data();
    const card = await loadAlert(alertType);
    if (this._destroyed.destroyed || alertType !== this.data().alertType) return;
    this._place().clear();
    const { instance, changeDetectorRef } = this._place().createComponent(card, {
      bindings: [
        inputBinding('data', this.data),
        inputBinding('view', this.view),
        inputBinding('report-cc-data', this.report_cc_data),
        inputBinding('title-focus', this.title_focus),
        outputBinding<AlertMark>('onMark', (mark) => this._OnMark(mark)),
      ],
    });
    // The buttons are already on the page, but get their names only now.
    changeDetectorRef.detectChanges();
    if (this.expand()) instance.expanded.set(true);
  }

  private _OnMark(mark: AlertMark): void {
    if (this.view() === 'tasks') return this.onMark.emit(mark);
    if (mark.unconfirmed) return;
    this._place().clear();
    this.mark.set(mark);
  }

  protected async Undo({ undo, alert }: AlertMark): Promise<void> {
    await undo;
    if (await this._undoing.run(alert)) await this._Draw();
    else this.onDone.emit(); // the answer stays
  }
}
