import {
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  type OnInit,
  signal,
  viewChild,
  afterNextRender,
} from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import { scoreBand } from '../../../../contract/score.ts';
import { pageParts } from '../../forms/page-parts';
import { OverlayContent } from '../../overlay/overlay-content';
import { toggleItem } from '../../util/objects';
import { type Entry, firstStep, scenarios, type ScenarioType, type SimulatorData, type Step } from './scenarios';
import { type Outcome, simulate } from './simulation';

export interface SimulatorOpening {
  data: SimulatorData;
  /** The scenario to start with. Without it, the member chooses one. */
  type?: ScenarioType;
  /** A later step of this scenario, for which it is known already what it is about. */
  step?: Step;
}

/** Answers "What would my score do if…?" with a few questions and an estimate from the service. */
@Component({
  selector: 'credit-simulator-overlay',
  imports: [pageParts],
  templateUrl: 'credit-simulator-overlay.html',
  styleUrl: 'credit-simulator-overlay.scss',
})
export class CreditSimulatorOverlay extends OverlayContent<SimulatorOpening, void> implements OnInit {
  protected readonly caret = caret;
  protected readonly scoreBand = scoreBand;

  /** The steps so far. "Back" removes the last one. */
  private readonly _steps = linkedSignal<Step[]>(() => {
    const { type, data, step } = this.data();
    const first = type ? firstStep(type, data) : this._Picker();
    return step && step.kind !== 'run' ? [first, step] : [first];
  });
  protected readonly step = computed(() => this._steps().at(-1) ?? this._Picker());
  protected readonly can_go_back = computed(() => this._steps().length > 1);
  protected readonly get_results = signal(false);
  protected readonly outcome = signal<Outcome | null>(null);
  protected readonly result = computed(() => {
    const outcome = this.outcome();
    return typeof outcome === 'object' ? outcome : null;
  });
  protected readonly checked = signal<readonly string[]>([]);
  protected readonly amount = signal<number | null>(null);
  protected readonly problem = signal('');

  protected readonly steptitle = computed(() => {
    const [step, outcome] = [this.step(), this.outcome()];
    if (this.get_results()) return 'Estimating your score...';
    if (outcome === 'limit' || outcome === 'error' || step.kind === 'none') return 'Oops...';
    if (outcome) return 'Your Estimate';
    return 'title' in step ? step.title : '';
  });

  private readonly _heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly _injector = inject(Injector);

  ngOnInit(): void {
    const { step } = this.data();
    if (step?.kind === 'run') void this._Go(step);
  }

  private _Picker(): Step {
    const entries = scenarios.map(({ type, title }) => ({
      id: type,
      name: title,
      then: () => firstStep(type, this.data().data),
    }));
    return { kind: 'pick', title: 'What would happen if...', entries };
  }

  protected Choose({ then }: Entry): void {
    if (then) void this._Go(then());
  }

  protected Check(id: string): void {
    this.checked.update((ids) => toggleItem(ids, id));
    this.problem.set('');
  }

  /** Continues with what was typed or ticked. */
  protected Finish(event: Event): void {
    event.preventDefault();
    const step = this.step();
    if (step.kind === 'check') {
      if (!this.checked().length) return this.problem.set('Please select at least one');
      void this._Go(step.then([...this.checked()]));
    } else if (step.kind === 'amount') {
      const amount = this.amount();
      this.problem.set(step.problem(amount));
      if (!this.problem() && amount !== null) void this._Go(step.then(amount));
    }
  }

  protected Back(): void {
    this._steps.update((steps) => steps.slice(0, -1));
    this._Shown();
  }

  override StepBack(): boolean {
    if (!this.can_go_back() || this.get_results() || this.outcome()) return false;
    this.Back();
    return true;
  }

  /** Returns to the first question of the scenario. If the scenario doesn't apply, the member chooses another. */
  protected Restart(): void {
    const is_picker = !this.data().type;
    const keeps_scenario = this.step().kind !== 'none' && is_picker;
    this._steps.update((steps) => steps.slice(0, keeps_scenario ? 2 : 1));
    this.outcome.set(null);
    this._Shown();
  }

  private async _Go(step: Step): Promise<void> {
    if (this.get_results()) return;
    if (step.kind !== 'run') {
      this._steps.update((steps) => [...steps, step]);
      return this._Shown();
    }
    this.get_results.set(true);
    this.outcome.set(await simulate(step.info, this.data().data.score).finally(() => this.get_results.set(false)));
    this._Shown();
  }

  /** Prepares the next screen: clears the last one's answers, and moves the focus to the heading for screen readers. */
  private _Shown(): void {
    this.checked.set([]);
    this.amount.set(null);
    this.problem.set('');
    afterNextRender(() => this._heading().nativeElement.focus(), { injector: this._injector });
  }
}
