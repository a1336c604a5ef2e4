/*
 * Lists common questions whose answers unfold on a click. The texts are a constant list, and
 * `expanded` holds the positions of the open ones. From it, the template derives the row's class,
 * the aria-expanded state and whether the answer is rendered at all. On the basic plan, an answer
 * with a feature ends in an upgrade button, which opens the upsell for that feature.
 */
import { Component, input, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import type { Feature } from '../../../../contract/plan-features.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { toggleItem } from '../../../shared/util/objects';

/**
 * The template tracks the rows by `question`, so each text may appear only once in the list.
 */
interface Question {
  question: string;
  answer: string;
  /** The Premium feature that would help with this question. */
  feature?: Feature;
}

/**
 * Only the question about borrowing names a feature, so it is the only one whose answer can show
 * the upgrade button.
 */
const questions: Question[] = [
  {
    question: 'What is the dark web?',
    answer:
      'A part of the internet that search engines don’t show. Stolen addresses, passwords and card numbers are traded there.',
  },
  {
    question: 'What do I do if something of mine is found?',
    answer:
      'Change the password wherever you use it, and choose a different one for each place. For a card or an account, ask your bank for a new number.',
  },
  {
    question: 'How can I keep others from borrowing in my name?',
    answer: 'Lock your TransUnion report. For the other two bureaus, ask each one for a free credit freeze.',
    feature: 'credit-lock',
  },
  {
    question: 'Can anybody at Quillfin read what I have monitored?',
    answer: 'Not your passwords and numbers: they are sent encrypted.',
  },
];

/** Common questions about identity theft. */
@Component({
  selector: 'identity-questions',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <section class="qf-card" aria-labelledby="questions-title">
      <div class="qf-card-head">
        <h2 id="questions-title">Questions and Answers</h2>
      </div>
      <ul>
        @for (entry of questions; track entry.question) {
          <li class="question" [class.opened]="expanded().includes($index)">
            <button type="button" [attr.aria-expanded]="expanded().includes($index)" (click)="toggleQna($index)">
              <span>{{ entry.question }}</span>
              <qf-icon [src]="caret" />
            </button>
            @if (expanded().includes($index)) {
              <div class="answer qf-support">
                {{ entry.answer }}
                @if (entry.feature && is_basic()) {
                  <button
                    class="qf-link plain"
                    type="button"
                    ad-pixel
                    #ad="adPixel"
                    ad-type="upgrade"
                    adview-section="identity-theft-answer"
                    [addl-queries]="{ nickname: nickname() }"
                    (click)="OnClickUpgradeLink(entry.feature, ad)"
                  >
                    Upgrade to Premium
                  </button>
                }
              </div>
            }
          </li>
        }
      </ul>
    </section>
  `,
  styleUrl: 'sections.scss',
})
export class IdentityQuestions {
  /**
   * Affects only the upgrade button. The questions and answers are the same on every plan.
   */
  readonly is_basic = input.required<boolean>();
  /**
   * Used only for the queries of the ad pixel, so the questions work without it.
   */
  readonly nickname = input<string | undefined>('');

  protected readonly caret = caret;
  /**
   * A template reaches only members of its class, so the constant list needs a field, and so does
   * the imported icon above.
   */
  protected readonly questions = questions;
  /**
   * Positions in the list of questions, not their texts. Empty means that all answers are closed.
   * Because it is a list, several can be open together: [0, 2] shows the first and the third
   * answer.
   */
  protected readonly expanded = signal<number[]>([]);
  private readonly _dialog = dialogHost();

  protected toggleQna(index: number): void {
    // toggleItem has to return a new array. If it changed the old one in place, the signal would
    // see the same reference and the page wouldn't update.
    this.expanded.update((all) => toggleItem(all, index));
  }

  protected OnClickUpgradeLink(feature: Feature, ad: AdPixelViewDirective): Promise<void> {
    // The pixel isn't triggered here, unlike on the page's other upgrade buttons; openUpsell
    // receives it along with the feature.
    return openUpsell(this._dialog, feature, { ad });
  }
}
