/*
 * Leads a member through questions about debts and sends all answers together at the end. The
 * answers live in one draft, and the list of questions is computed from the debts and that draft,
 * so it can change with an answer. ques_pos is only a position in that list; the debt, the texts
 * and the suggested values follow from it. Next checks and moves on, and after the last question
 * it saves, reloads and closes.
 */
import { afterNextRender, Component, computed, ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { draft } from '../../../shared/change/draft';
import { SaveTradelineInput } from '../../../shared/data/report-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { nameOf } from '../../../shared/money/account';
import type { Debt } from '../../../shared/goals/debt/debt-cache-service';
import { rateInput, rateProblems } from '../../../shared/credit/rate-rules';
import { loanTypes } from '../../../shared/goals/debt/debt-rules';
import { DebtRateFields } from '../../../shared/credit/rate-fields';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { CurrentPage } from '../../../shared/page/current-page';
import { numberToCurrency } from '../../../shared/util/numbers';
import { type Answers, factsOf, noAnswers, problemsOf, type Question, questionsFor } from './questions';

/**
 * Asks for the data that the payoff plan is missing, one question at a time. Returns true once the plan has been
 * updated.
 */
@Component({
  selector: 'debt-questions',
  imports: [DebtRateFields, pageParts],
  templateUrl: 'debt-questions.html',
  styleUrl: 'debt-questions.scss',
})
export class DebtQuestions extends OverlayContent<{ debts: Debt[] }, boolean> {
  private readonly _page = inject(CurrentPage);
  private readonly _injector = inject(Injector);
  private readonly _title = viewChild<ElementRef<HTMLElement>>('title');
  protected readonly loanTypes = loanTypes;
  protected readonly rateProblems = rateProblems;
  protected readonly name = ({ record }: Debt): string => nameOf(record);
  /** Banks often give all of their cards the same name. */
  protected readonly card = (debt: Debt): string =>
    `${this.name(debt)} (${numberToCurrency(debt.standing.balance)} balance)`;

  protected readonly answers = draft({
    start: () => noAnswers,
    check: (answers): Partial<Record<keyof Answers, string>> => {
      // Only the question on display is checked, so that gaps in later ones don't stop the member
      // from going on.
      const question = this.question();
      return question ? problemsOf(question, answers) : {};
    },
    send: (answers, once): Promise<unknown> => SaveTradelineInput(factsOf(this.questions(), answers), once),
    says: () => ['your answers about your debts', 'were saved'],
  });
  protected readonly questions = computed((): Question[] => questionsFor(this.data().debts, this.answers()));
  protected readonly ques_pos = signal(0);
  protected readonly question = computed(() => this.questions()[this.ques_pos()]);
  /**
   * An empty list counts as finished too, since 0 >= -1.
   */
  protected readonly is_last = computed(() => this.ques_pos() >= this.questions().length - 1);

  /** The debt in the current question. */
  private readonly _debt = computed(() => this.question()?.debts[0] ?? this.data().debts[0]);
  /**
   * The placeholder keeps the signals below working when there is no debt at all.
   */
  protected readonly standing = computed(() => this._debt()?.standing ?? { logicalId: '', esmonthly: 0, esrate: 0 });
  protected readonly id = computed(() => this.standing().logicalId);
  /** Details that help the member recognize the account. */
  protected readonly tip = computed(() => {
    const debt = this._debt();
    return debt && `Opened on ${debt.record.dateOpened} • ${numberToCurrency(debt.standing.balance)} balance`;
  });
  protected readonly esmonthly = computed(() => numberToCurrency(this.standing().esmonthly));
  /**
   * Until the member has answered, the fields start from the rate input for this account. That
   * default becomes an answer only through Set.
   */
  protected readonly rate = computed(
    () => this.answers().apr[this.id()] ?? rateInput({ tradeLineLogicalId: this.id() }),
  );
  /**
   * Without a current question, the text for the interest rate is used.
   */
  protected readonly heading = computed(() => {
    const debt = this._debt();
    const name = debt ? this.name(debt) : '';
    return {
      payInFull: 'Which of these cards do you pay in full every month?',
      type: `What kind of loan is ${name}?`,
      monthly: `What do you pay on ${name} each month?`,
      apr: `What is the interest rate of ${name}?`,
    }[this.question()?.fact ?? 'apr'];
  });

  /**
   * The answer is stored under the debt of the current question. The existing entries are copied,
   * so answers about other debts are kept.
   */
  protected Set<K extends 'type' | 'monthly' | 'apr'>(fact: K, value: Answers[K][string]): void {
    this.answers.patch({ [fact]: { ...this.answers()[fact], [this.id()]: value } });
  }

  /**
   * The id is removed first in either case, so ticking a card twice doesn't list it twice. Turning
   * on 'a' in ['a', 'b'] gives ['b', 'a'].
   */
  protected SetPif(id: string, on: boolean): void {
    const others = this.answers().payInFull.filter((card_id) => card_id !== id);
    this.answers.patch({ payInFull: on ? [...others, id] : others });
  }

  protected UseEstimate(): void {
    const { esmonthly, esrate } = this.standing();
    // For an interest rate only that one field is replaced, and the other rate fields keep their
    // values.
    if (this.question()?.fact === 'monthly') this.Set('monthly', esmonthly);
    else this.Set('apr', { ...this.rate(), interestRate: esrate });
  }

  protected PreviousQues(): void {
    // StepBack also returns false during saving. Without the check for busy, the dialog would then
    // close in the middle of the request.
    if (!this.answers.busy() && !this.StepBack()) this.closeDialog?.(false);
  }

  override StepBack(): boolean {
    // False tells the caller that there was no step back, either because of a running save or
    // because this is the first question.
    if (this.answers.busy() || !this.ques_pos()) return false;
    this._Show(this.ques_pos() - 1);
    return true;
  }

  protected async Next(): Promise<void> {
    if (this.answers.busy()) return;
    if (!this.answers.check()) return;
    // is_last is read after the check and reflects the latest answers, which may have added or
    // removed questions.
    if (!this.is_last()) return this._Show(this.ques_pos() + 1);
    if (!(await this.answers.send())) return;
    // Awaited before closing, so that the result true is given only after the reload.
    await this._page.DataRetry();
    this.closeDialog?.(true);
  }

  private _Show(position: number): void {
    this.ques_pos.set(position);
    // The focus moves to the title after rendering, when it shows the new question. The injector
    // is passed because this runs outside an injection context.
    afterNextRender(() => this._title()?.nativeElement.focus(), { injector: this._injector });
  }
}
