/*
 * Runs one calculator from its record: it keeps the current answers, sends them to the service and
 * holds the results along with the state of the request. A field's change arrives in `OnChange`,
 * which updates `values`, saves them if they are complete and schedules `Calculate`. A new record
 * resets `values` and calculates without a pause. `_turn` ties these paths together: changes and
 * started calculations raise it, and an answer counts only if the number is still the same. While
 * a temporary failure stands, the same inputs are sent again and again.
 */
import {
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import share from '@phosphor-icons/core/regular/share-network.svg';
import { type CalculatorResults, type CalculatorValues, startValues } from '../../../contract/calculators.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { pathOf } from '../../shared/core/navigate';
import { accepted } from '../../shared/data/data-module';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { ExpertsGalleryComponent } from '../../shared/experts/experts-gallery';
import { pageParts } from '../../shared/forms/page-parts';
import { isTemporary } from '../../shared/http/failure';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { today } from '../../shared/util/dates';
import { type Calculator, CalcGuard, savedInputs, saveInputs } from './calculator-guard';
import { ngCalcAc } from './fields/calc-ac';
import { ngCalcCheck, ngCalcDate, ngCalcRadio } from './fields/calc-choices';
import type { CalculatorChange } from './fields/calc-field';
import { ngCalcDouble, ngCalcNr, ngCalcSlider } from './fields/calc-numbers';
import { canCalculate, inputRows } from './input-rows';
import { calculatorOutputs } from './outputs/calculator-outputs';
import { ShareDialog } from './share/share-dialog';
import { shareLinks } from './share/share-links';

/** Milliseconds to wait after a change, so that typing or dragging can finish. */
const pause = 300;
/** Milliseconds between two attempts while the service can't be reached. */
const retry_pause = 5_000;

/** Shows any calculator: the service defines its questions and its results. */
@Component({
  selector: 'calculators-page',
  imports: [
    calculatorOutputs,
    ExpertsGalleryComponent,
    ngCalcAc,
    ngCalcCheck,
    ngCalcDate,
    ngCalcDouble,
    ngCalcNr,
    ngCalcRadio,
    ngCalcSlider,
    pageParts,
  ],
  templateUrl: 'calculators-page.html',
  styleUrls: ['../../shared/display/fold.scss', 'calculators-page.scss'],
})
export class CalculatorsPage extends RoutePage<Calculator> {
  private readonly _scroller = inject(ScrollerService);
  /**
   * Read once, when the page is created, so the share links keep this path.
   */
  private readonly _path = pathOf(inject(Router).url);
  private readonly _result = viewChild.required<ElementRef<HTMLElement>>('result');
  private readonly _rates = viewChild<ElementRef<HTMLElement>>('rates');
  private readonly _qna = viewChild.required<ElementRef<HTMLElement>>('qna');
  private readonly _dialog = dialogHost();

  protected readonly share = share;
  /**
   * Writable, but computed anew when the record changes, which replaces the edits made so far.
   * Values saved on this device win over those from the service, and without either the
   * calculator's defaults apply.
   */
  protected readonly values = linkedSignal<CalculatorValues>(() =>
    startValues(this.data().INPUTS, savedInputs(this.data()) ?? this.data().dbinputs ?? {}, today()),
  );
  protected readonly show_advanced = signal(false);
  private readonly _pass = computed(() => inputRows(this.data().INPUTS, this.values()));
  protected readonly rows = computed(() => this._pass().rows);
  /** Wide windows only hide the advanced inputs. */
  protected readonly has_advanced = computed(() => this.rows().some(({ input }) => input.advanced));
  /**
   * Two reasons to offer more: phones left out inputs for lack of room, or there are advanced
   * ones. `inputstohide` alone isn't enough, as it doesn't count an advanced input that comes
   * while phones still have room.
   */
  protected readonly has_more = computed(
    () => !this.show_advanced() && (this._pass().inputstohide > 0 || this.has_advanced()),
  );

  protected readonly api_results = signal<CalculatorResults | null>(null);
  /** The inputs behind the latest results. */
  protected readonly api_inputs = signal<CalculatorValues>({});
  protected readonly calculated = computed(() => this.api_results() !== null);
  /** Why there are no results for the current inputs. */
  protected readonly problem = signal<HttpFailure | null>(null);
  protected readonly calculating = signal(false);
  /** The results are still those for earlier inputs, and the next ones aren't on their way. */
  protected readonly outdated = computed(
    () => this.calculated() && (this.problem() !== null || !canCalculate(this.data().INPUTS, this.values())),
  );
  /** The service couldn't be reached, so the same inputs can be sent again. */
  protected readonly can_retry = computed(() => {
    const problem = this.problem();
    return problem !== null && isTemporary(problem);
  });
  /**
   * `leading` and `others` split the outputs without loss or overlap, and both keep the order of
   * the record.
   */
  protected readonly leading = computed(() => this.data().OUTPUTS.filter(({ kind }) => kind === 'O21'));
  protected readonly others = computed(() => this.data().OUTPUTS.filter(({ kind }) => kind !== 'O21'));

  protected readonly has_offers = computed(() => this.data().MODULES.some(({ type }) => type === 'offer'));

  private _timer?: ReturnType<typeof setTimeout>;
  /** Counts the changes, so that an answer to older inputs is ignored. */
  private _turn = 0;

  constructor() {
    super();
    effect((ended) => {
      this.data();
      // `Calculate` reads `values` before its first await. Without `untracked`, this effect would
      // depend on them too, and would calculate on each keystroke without the pause.
      untracked(() => void this.Calculate());
      ended(() => {
        // Runs before the next record's calculation and when the page is destroyed. It cancels a
        // waiting calculation and makes an answer on its way stale, so results for the old record
        // can't show up under the new one.
        clearTimeout(this._timer);
        this._turn += 1;
      });
    });
    effect((ended) => {
      // `can_retry` stays true when an attempt fails in the same way, so the effect doesn't run
      // again and the interval keeps its rhythm. The `online` event only adds an earlier attempt.
      if (!this.can_retry()) return;
      const retry = (): void => void this.Calculate();
      const timer = setInterval(retry, retry_pause);
      addEventListener('online', retry);
      ended(() => {
        clearInterval(timer);
        removeEventListener('online', retry);
      });
    });
  }

  protected OnChange({ name, value, at_once }: CalculatorChange): void {
    this.values.update((values) => ({ ...values, [name]: value }));
    // At once, as the member may leave before there are results.
    if (canCalculate(this.data().INPUTS, this.values())) saveInputs(this.data(), this.values());
    clearTimeout(this._timer);
    // Raised here and not only in `Calculate`, so that an answer arriving during the pause is
    // already stale.
    this._turn += 1;
    // Even a final choice goes through the timer, so several changes in a row lead to one
    // calculation, with the last values.
    this._timer = setTimeout(() => void this.Calculate(), at_once ? 0 : pause);
  }

  protected async Calculate(): Promise<void> {
    const [record, inputs] = [this.data(), this.values()];
    if (!canCalculate(record.INPUTS, inputs)) return this.problem.set(null);
    // If the turn was 4, this calculation takes 5. A change during the request makes it 6, and the
    // answer is dropped because 5 is no longer current.
    const turn = (this._turn += 1);
    this.calculating.set(true);
    try {
      const data = { calculatorName: record.CALC_FILE, inputs };
      const options = { needs_session: false, events: false, retry: 1 };
      const results = accepted(await API.fetchV2({ action: 'calculators/Calculate', data, ...options }));
      if (turn !== this._turn) return;
      this.api_results.set(results);
      // Set together with the results, and from the copy that was sent: `values` holds what is in
      // the fields now.
      this.api_inputs.set(inputs);
      this.problem.set(null);
    } catch (failure) {
      // Only failed requests become a message on the page. Anything else is thrown on, and since
      // the callers don't await this method, it surfaces as an unhandled rejection.
      if (!(failure instanceof HttpFailure)) throw failure;
      if (turn === this._turn) this.problem.set(failure);
    } finally {
      if (turn === this._turn) this.calculating.set(false);
    }
  }

  protected OpenAdvancedInputs(): void {
    this.show_advanced.set(true);
  }

  protected scrollToSection(section: 'result' | 'rates' | 'qna'): void {
    // The object literal reads all three queries, whichever section is wanted. The two required
    // ones throw if the view doesn't exist yet, while `rates` may be absent and then nothing
    // happens.
    const target = { result: this._result(), rates: this._rates(), qna: this._qna() }[section]?.nativeElement;
    if (!target) return;
    void this._scroller.scrollTo({ target, offset: 16 });
    // Moves the keyboard position along with the view. Without `preventScroll` the browser would
    // scroll by itself and compete with the scroller.
    target.focus({ preventScroll: true });
  }

  protected OpenShareOverlay(): void {
    this._dialog.Open(ShareDialog, shareLinks(this.data().DESCRIPTION_HEADER, this._path));
  }
}

export const RoutePageModule = pageRoutes(CalculatorsPage, CalcGuard);
