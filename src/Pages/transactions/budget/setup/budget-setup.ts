/*
 * Leads a member through the first setup of a budget, one question at a time. The month's data
 * determines the list of questions, and the current screen name picks the question and its
 * suggested amount from it. Going on saves the answer first and steps only if that succeeded,
 * while going back only asks whether an unsaved amount may be dropped. Each step also writes the
 * screen name into the address. While a save runs, both directions are blocked.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import type { BudgetingMode, BudgetMonthData } from '../../../../../contract/budget.ts';
import { API } from '../../../../shared/api/api';
import { draft } from '../../../../shared/change/draft';
import { navigateTo } from '../../../../shared/core/navigate';
import { pageParts } from '../../../../shared/forms/page-parts';
import { Radio } from '../../../../shared/forms/toggles/radio';
import type { Answers } from '../../../../shared/forms/toggles/radio-group';
import { stepBackFirst } from '../../../../shared/overlay/ask-before-leaving';
import { dialogHost } from '../../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../../shared/page/current-page';
import { BudgetChanges } from '../budget-changes';
import { guide, modeOptions } from '../budget-rules';
import { firstScreen, questionsOf, stepFrom } from './questions';

/** Questions for members who start a budget. Suggested amounts already exist. */
@Component({
  selector: 'budget-setup',
  imports: [pageParts, Radio],
  templateUrl: 'budget-setup.html',
  styleUrl: 'budget-setup.scss',
  host: { class: 'qf-card', role: 'region', 'aria-label': 'Your new budget' },
})
export class BudgetSetup {
  readonly month = input.required<BudgetMonthData>();
  /** The question to begin with, if the member returns from another page. */
  readonly start = input('categories');
  /** The member wants to see the budget. */
  readonly finished = output();

  private readonly _changes = inject(BudgetChanges);
  private readonly _current = inject(CurrentPage);
  private readonly _location = inject(Location);
  private readonly _dialog = dialogHost();
  protected readonly modeOptions = modeOptions;
  protected readonly guide = guide;

  protected readonly quest_list = computed(() => questionsOf(this.month()));
  protected readonly quest_screen = linkedSignal({
    source: this.start,
    // The list is read untracked, so that only a new start value resets the screen. Tracked, each
    // refresh of the month after a save would throw the member back to the first question.
    computation: (start) => firstScreen(untracked(this.quest_list), start),
  });
  protected readonly quest_progress = computed(() => {
    const { length } = this.quest_list();
    // The position in percent. With five questions, the second one gives 1 / 4 * 100 = 25. The
    // list has at least three entries, so the divisor isn't zero.
    return (this.quest_list().findIndex(({ screen }) => screen === this.quest_screen()) / (length - 1)) * 100;
  });
  /** The amount that the current question asks for. */
  protected readonly asked = computed(
    () => this.quest_list().find(({ screen }) => screen === this.quest_screen())?.asked ?? null,
  );
  /** Whether the member has set an amount. From then on, no suggestion replaces it. */
  private _has_amounts = false;
  protected readonly quest_loading = signal(false);

  protected readonly category_answers: Answers<boolean> = [
    [false, 'Quillfin Default'],
    [true, 'Customize my categories'],
  ];
  protected readonly customize = signal(false);
  protected readonly showing_customize_text = signal(false);
  // The member's choice stays when the page gets new data.
  protected readonly mode = linkedSignal<BudgetingMode, BudgetingMode>({
    source: computed(() => this.month().currentBudgetingMode),
    // The source is a computed value that changes only when the saved mode itself differs. Reading
    // the month directly would reset the choice with each new month object.
    computation: (mode) => mode,
  });
  protected readonly answer = draft({
    start: (): { amount: number | null } => ({ amount: this.asked()?.amount ?? null }),
    about: this.quest_screen,
    send: ({ amount }, once): Promise<object> => {
      const yearMonth = this.month().current_year_month;
      // The month and the amount come after the target, so they win over fields of the same name.
      // An empty amount would be sent as 0, but _Save returns before it sends one.
      const data = { ...this.asked()?.target, yearMonth, amount: amount ?? 0 };
      return API.fetchV3({ method: 'POST', action: 'budget/set-amount', data, ...once });
    },
    says: () => [`the amount for ${this.asked()?.label}`, 'was saved'],
  });

  constructor() {
    // Progress is 0 on the first question, so a step back leaves the page there. On later
    // questions it opens the previous one instead.
    stepBackFirst(
      () => this.quest_progress() > 0,
      () => void this.PrevQuestion(),
    );
    // After a step back, the router restores the address of the question that the member has left.
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationEnd && this._location.path().startsWith('/budget?setup=')) this._Note();
      });
  }

  protected async PrevQuestion(): Promise<void> {
    if (!this.quest_loading() && (await this.answer.mayDiscard())) this._Open(-1);
  }

  protected async GoToNextQuestion(skip = false): Promise<void> {
    if (this.quest_loading()) return;
    // The import happens on another page, so nothing is saved here. Only skipping gets the member
    // past this question within the setup.
    if (this.quest_screen() === 'import' && !skip) return navigateTo('/transactions/import?from=budget');
    this.quest_loading.set(true);
    // Skipping counts as saved without calling _Save. If saving fails or the member cancels, the
    // screen stays as it is.
    const saved = skip || (await this._Save());
    this.quest_loading.set(false);
    if (saved) this._Open(1);
  }

  protected FinishQuestion(): void {
    this.finished.emit();
  }

  protected ToggleCustomizeCatSubText(): void {
    this.showing_customize_text.update((shown) => !shown);
  }

  private _Open(step: 1 | -1): void {
    this.quest_screen.set(stepFrom(this.quest_list(), this.quest_screen(), step));
    this._Note();
    window.scrollTo({ top: 0 });
  }

  /** Members who read a guide or import a file return to the same question. */
  private _Note(): void {
    const query = new URLSearchParams({ setup: this.quest_screen() });
    // Replaces the history entry instead of adding one, so that questions don't pile up behind the
    // back button. The existing history state is passed on, because it would otherwise be
    // overwritten.
    this._location.replaceState('/budget', query.toString(), history.state);
  }

  private async _Save(): Promise<boolean> {
    const asked = this.asked();
    if (asked) {
      const { amount } = this.answer();
      // An empty field or an accepted suggestion needs no request. It also leaves _has_amounts
      // false, so a later change of categories may still regenerate the suggestions.
      if (amount === null || amount === asked.amount) return true;
      this._has_amounts = true;
      if (!(await this.answer.send())) return false;
    } else if (this.quest_screen() === 'type') {
      const budgetingMode = this.mode();
      if (budgetingMode === this.month().currentBudgetingMode) return true;
      if (!(await this._changes.SavePreference({ budgetingMode }))) return false;
    } else {
      // Reached on the categories question. Without customizing there is nothing to save, and the
      // dialog's code is loaded only when it is needed.
      if (!this.customize()) return true;
      const { CustomCategoriesSetupOv } = await import('./custom-categories-setup-ov');
      if (!(await this._dialog.Ask(CustomCategoriesSetupOv, {}))) return false;
      // What was suggested for the hidden categories goes to the others.
      if (!this._has_amounts) return this._changes.Regenerate();
    }
    // Awaited before returning, because GoToNextQuestion works out the next screen from the
    // month's questions, and a new mode can change which ones there are.
    await this._current.DataRetry();
    return true;
  }
}
