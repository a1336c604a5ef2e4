/*
 * Runs the linking overlay as a small state machine: the `shown` signal holds a loading, bank,
 * matching or failure view, and the template follows it. `_Start` reads the current task from
 * `opening` and either launches the bank widget or goes straight to the matching. When the widget
 * reports that it is done, the result is fetched and handed to the matching component through
 * `institutions` and `accounts`. The matching ends in `OnCompleted`, which closes the overlay or
 * sets a new task and starts again. `_Start` must therefore work repeatedly on the same instance.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  type OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { AccountForLinking } from '../../../../contract/accounts.ts';
import type { LinkedInstitution, LinkRequest } from '../../../../contract/linking.ts';
import { API, HttpFailure } from '../../api/api';
import { ownId } from '../../api/own-id';
import { appState } from '../../core/app-state';
import { captureMessage } from '../../core/report';
import { accepted } from '../../data/data-module';
import { type LinkingEnd, launchLinking } from '../../outside/linking';
import { OverlayContent } from '../../overlay/overlay-content';
import type { LinkingData, LinkingResult, MatchingEnd } from './linking-data';
import { TradelineLinking } from './tradeline-linking';

const nothing_linked = 'Your bank hasn’t confirmed anything, so no account was linked.';
const no_widget = 'We couldn’t connect to your bank. Please try again in a few minutes.';

/**
 * `next` picks the heading while loading, so a wait for the matching reads differently from a wait
 * for the bank.
 */
type Shown =
  | { is: 'bank' | 'matching' }
  | { is: 'loading'; next: 'bank' | 'matching' }
  /** `Retry` repeats the step that failed. */
  | { is: 'failure'; text: string; Retry: () => void };

/**
 * Links the member's banks through the partner's widget, then matches their accounts to the loans of the credit report.
 */
@Component({
  selector: 'tradeline-linking-overlay',
  imports: [TradelineLinking],
  template: `
    @let view = shown();
    @if (view.is === 'failure') {
      <h2>Link your accounts</h2>
      <p class="qf-message bad" role="alert">{{ view.text }}</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="view.Retry()">Retry</button>
      </div>
    } @else if (view.is === 'loading') {
      <h2>{{ view.next === 'matching' ? 'Looking at your accounts…' : 'Link your accounts' }}</h2>
      <p class="qf-skeleton" role="status" aria-busy="true" aria-label="Loading"></p>
    }
    <div #place class="place" [hidden]="!show_finicity()"></div>
    @if (show_linking()) {
      <tradeline-linking
        [data]="opening()"
        [lnkAccs]="accounts()"
        [institutions]="institutions()"
        [fix_linking]="!!opening().fixlinking"
        (onChanged)="OnChanged.emit()"
        (onNext)="_seen.add($event)"
        (onCompleted)="OnCompleted($event)"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .place {
      height: min(70dvh, 620px);
      margin: 28px -20px -20px;
    }
    .place[hidden] {
      display: none;
    }
    .qf-skeleton {
      height: 160px;
    }
  `,
  host: { class: 'qf-dialog' },
})
export class TradelineLinkingOverlay extends OverlayContent<LinkingData, LinkingResult> implements OnInit {
  /**
   * `link` in open-linking.ts subscribes to this to learn whether anything was saved, even if the
   * overlay is later closed without a result.
   */
  readonly OnChanged = output();
  readonly OnDoneSync = output();

  protected readonly shown = signal<Shown>({ is: 'loading', next: 'bank' });
  /**
   * The widget's element is hidden by this flag rather than removed, because `_Launch` hands the
   * element over while the view is still loading.
   */
  readonly show_finicity = computed(() => this.shown().is === 'bank');
  readonly show_linking = computed(() => this.shown().is === 'matching');
  /** The current task. It can differ from `data`, for example when a link has to be repaired afterwards. */
  protected readonly opening = signal<LinkingData>({});
  protected readonly accounts = signal<AccountForLinking[]>([]);
  protected readonly institutions = signal<LinkedInstitution[]>([]);

  /** Accounts that the member has already matched. */
  protected readonly _seen = new Set<string>();
  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');
  /**
   * Ends the widget launched last. It does nothing until the first launch, and it can run more
   * than once: before each new start and again when the overlay is destroyed.
   */
  private _leave = (): void => undefined;

  constructor() {
    super();
    appState.linking.set(true);
    // Calls `_leave` through `this` at destruction time, so the widget that was launched last is
    // the one that ends.
    inject(DestroyRef).onDestroy(() => {
      appState.linking.set(false);
      this._leave();
    });
    // The widget's frame needs its element in the page.
    afterNextRender(() => this._Start());
  }

  ngOnInit(): void {
    // `_Start` reads only `opening`, so the copy has to be made before the first render is
    // finished.
    this.opening.set(this.data());
  }

  /**
   * A cancelled widget closes the overlay without a result. Other reasons offer a retry of the
   * whole task, and are reported only when a link was being repaired. `_Launch` passes `isfixing`
   * as it was at the launch, so a later change of `opening` doesn't alter the report.
   */
  FinicityOnError({ reason, code }: LinkingEnd, isfixing = !!this.opening().fixlinking): void {
    if (reason === 'cancel') return this.closeDialog?.();
    if (isfixing) captureMessage(`Connect Fix Error(${code || '--'})`, { extra: { reason, code } });
    this.shown.set({ is: 'failure', text: no_widget, Retry: () => this._Start() });
  }

  FinicityOnUser({ errorCode, action, title, message, sessionId, data }: Record<string, unknown>): void {
    // Only alerts that carry both an error code and a title are reported; other widget events are
    // ignored.
    if (!errorCode || action !== 'DisplayAlert' || !title) return;
    const extra = { code: errorCode, message: message ?? '', sessionId: sessionId ?? '', extra_data: data ?? '' };
    captureMessage(`Finicty User Event Error (${String(title)})`, { extra });
  }

  OnCompleted({ status, active_id, link_fixed }: MatchingEnd): void {
    if (status === 'connect-error' && active_id) {
      const { reportAccounts, finicity } = this.data();
      // Builds the task from scratch instead of spreading `data`: a leftover `deletelinking`, for
      // example, would make `_Start` branch off before it reaches the launch.
      this.opening.set({ reportAccounts, finicity, fixlinking: true, institutionId: active_id });
      return this._Start();
    }
    if (status === 'redo') {
      // `fixlinking` is switched off explicitly, because `data` may have asked for a repair and
      // `_Launch` would then send the old `institutionId` again.
      this.opening.set({ ...this.data(), getlinking: true, fixlinking: false });
      return this._Start();
    }
    // Without an `active_id`, the last account offered for matching counts as the new one. If
    // there is none either, `new_id` is left out of the result.
    const new_id = active_id ?? this.accounts().at(-1)?.id;
    this.closeDialog?.({ status, link_fixed, ...(new_id && { new_id }) });
  }

  private _Start(): void {
    const { testerror, testscreen, deletelinking, getlinking, fixlinking, showlinking, changelinking, ...more } =
      this.opening();
    // The previous widget and its results go first, so that a new run doesn't begin with the banks
    // or accounts of the last one.
    this._leave();
    this.institutions.set([]);
    this.accounts.set([]);
    if (testerror) return this.FinicityOnError({ reason: 'test', code: testerror }, true);
    // The order of these checks decides when several flags are set: stopping, deleting or resuming
    // wins over linking, and linking wins over changing a match.
    if (testscreen || deletelinking || more.unsync_transactions || more.resume_transactions) return this._Match(false);
    if (getlinking || fixlinking) return void this._Launch(more);
    // Without a `budgetingId` this passes `false`, which shows the matching with no accounts. An
    // empty string would load all of them.
    if (changelinking) return this._Match(more.budgetingId ?? false);
    if (showlinking) this._Match('');
  }

  private async _Launch({ issuer, tradelineLogicalId, institutionId }: LinkRequest): Promise<void> {
    const fixing = !!this.opening().fixlinking;
    // Taken from `data`, because the task that `OnCompleted` builds for a repair doesn't carry it.
    const { priceNickname } = this.data();
    await this._Show('bank', async () => {
      const { url } = await API.fetchV3({
        method: 'POST',
        action: 'budgeting/accounts/link',
        data: { issuer, tradelineLogicalId, priceNickname, ...(fixing && { institutionId }) },
        events: false,
        ...ownId(), // the bank's page opens, and nothing is linked yet
      });
      this._leave = launchLinking(url, this._place().nativeElement, {
        done: () => void this._Done(),
        error: (event) => this.FinicityOnError(event, fixing),
        user: (event) => this.FinicityOnUser(event),
      });
      return { is: 'bank' };
    });
  }

  /** The member has finished the widget. The service knows the result. */
  private async _Done(): Promise<void> {
    // Both events go out before the result is loaded, so listeners hear of the change even if that
    // request fails.
    this.OnDoneSync.emit();
    this.OnChanged.emit();
    await this._Show('matching', async () => {
      const result = accepted(await API.fetchV3({ method: 'GET', action: 'budgeting/accounts/link-result' }));
      if (!result.institutions.length) return { is: 'failure', text: nothing_linked, Retry: () => this._Start() };
      // The inputs are filled before the view becomes `matching`, since the matching component
      // reads them once, in its `ngOnInit`.
      this.institutions.set(result.institutions);
      const { fixlinking, institutionId } = this.opening();
      // The link for which the member came is repaired, which brings no new accounts to match.
      const is_repaired = fixlinking && institutionId === this.data().institutionId;
      // An id enters `_seen` as soon as its question is shown. If accounts 1 and 2 were shown
      // before a second bank had to be repaired, only account 3 onwards is offered now. When the
      // repair is the one the member came for, the list stays empty.
      if (!is_repaired) this.accounts.set(result.accounts.filter(({ id }) => !this._seen.has(id)));
      return { is: 'matching' };
    });
  }

  /** Shows the matching with all accounts that still have to be matched, or with one of them; with none if `false`. */
  private _Match(budgetingId: string | false): void {
    if (budgetingId === false) return this.shown.set({ is: 'matching' });
    void this._Show('matching', async () => {
      const action = 'budgeting/accounts/tradelines-for-linking';
      const data = budgetingId ? { budgetingId } : {};
      this.accounts.set(accepted(await API.fetchV3({ method: 'GET', action, data })));
      return { is: 'matching' };
    });
  }

  /** Shows what the step returns. `next` is what the member waits for. */
  private async _Show(next: 'bank' | 'matching', step: () => Promise<Shown>): Promise<void> {
    // The loading view also removes the matching component, so the next `matching` view creates it
    // anew and runs its `ngOnInit` again.
    this.shown.set({ is: 'loading', next });
    try {
      this.shown.set(await step());
    } catch (failure) {
      // Only failed requests become a message with a retry of the same step. Other errors are
      // thrown on, and the view then stays at loading.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.shown.set({ is: 'failure', text: failure.message, Retry: () => void this._Show(next, step) });
    }
  }
}

export const TradelineLinkingModule = [TradelineLinking, TradelineLinkingOverlay] as const;
