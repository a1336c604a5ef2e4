/*
 * Shows answered questions in two ways: as a list in which one question at a time is open, and as
 * a single block with the first entry. Both take an array that may be missing and derive their
 * display from it with signals. In the list, the open question is held as an index, which the
 * template and the click handler share.
 */
import { booleanAttribute, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import type { ExpertAnswer } from '../../../contract/experts.ts';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';

/** Questions that experts have answered. The chosen question shows its answer. */
@Component({
  selector: 'expert-answers, [expert-answers]',
  imports: [pageParts, TouchGestures],
  template: `
    <ul>
      @for (answer of answers(); track $index) {
        <li [class.selected]="$index === selectedq()" [hidden]="$index >= first && !allqs()">
          <button
            type="button"
            [attr.aria-expanded]="$index === selectedq()"
            [cleanHTML]="answer.QUESTION"
            (click)="questionSelect($index)"
          ></button>
          @if ($index === selectedq()) {
            <div zing-url-container [cleanHTML]="answer.ANSWER"></div>
          }
        </li>
      }
    </ul>
    @if (answers().length > first && !allqs()) {
      <button class="qf-link" type="button" (click)="allqs.set(true)">See All Questions</button>
    }
  `,
  styleUrl: 'expert-answers.scss',
  host: { class: 'qf-card' },
})
export class ExpertAnswersComponent {
  readonly data = input<readonly ExpertAnswer[] | null>();
  /** Emits the index of the opened question. */
  readonly changedQuestion = output<number>();

  protected readonly first = 5;
  /**
   * Unlike the chosen question, this isn't tied to the data: once opened, the full list stays open
   * when new data arrives.
   */
  protected readonly allqs = signal(false);
  protected readonly answers = computed(() => this.data() ?? []);
  /**
   * -1 means that no question is open. New data resets it, because an index kept from the old list
   * would open a different question.
   */
  protected readonly selectedq = linkedSignal({ source: this.data, computation: () => -1 });

  /** A second tap closes the question. */
  protected questionSelect(index: number): void {
    this.selectedq.update((open) => (open === index ? -1 : index));
    // Reads the signal after the update, so closing emits nothing: a tap on 2 stores 2 and emits
    // it, a second tap stores -1, which no longer matches.
    if (this.selectedq() === index) this.changedQuestion.emit(index);
  }
}

/** The most popular question, with its answer. */
@Component({
  selector: 'popular-question, [popular-question]',
  imports: [pageParts, TouchGestures],
  template: `
    <section class="qf-card" [class.empty]="emptydata()" [hidden]="emptydata()" [attr.id]="popular() ? jumpid() : null">
      @if (popular(); as popular) {
        <h2 [cleanHTML]="popular.QUESTION"></h2>
        <div zing-url-container [cleanHTML]="popular.ANSWER"></div>
      } @else if (!emptydata()) {
        <div aria-busy="true"><span class="qf-skeleton"></span></div>
      }
    </section>
  `,
  styleUrl: 'expert-answers.scss',
})
export class PopularQuestion {
  readonly data = input<readonly ExpertAnswer[] | null>();
  /** The data loads later. Until then, a placeholder shows. */
  readonly asyncdata = input(false, { transform: booleanAttribute });
  /** The id to which links on the page jump. */
  readonly jumpid = input<string>();

  protected readonly popular = computed(() => this.data()?.[0]);
  /**
   * With `asyncdata`, missing data isn't empty yet, so the placeholder shows; an array without
   * entries is truthy and hides the section. Without `asyncdata`, missing data hides it at once.
   */
  protected readonly emptydata = computed(() => !this.popular() && (!this.asyncdata() || Boolean(this.data())));
}
