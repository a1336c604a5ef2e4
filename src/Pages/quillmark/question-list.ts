/*
 * Shows a list of questions and connects their fields to a draft of answers that the parent owns.
 * Questions and draft come in as inputs, and values that the form doesn't take by itself leave
 * through the answered output. The remaining members are lookups by kind of question and helpers
 * that reshape options for the template.
 */
import { Component, input, output } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import type { Draft } from '../../shared/change/draft';
import { AutoComplete } from '../../shared/forms/autocomplete/auto-complete-directive';
import { containing } from '../../shared/forms/autocomplete/ng-auto-complete-input';
import { valueOf } from '../../shared/forms/autocomplete/suggestion';
import { DropDownMultiple } from '../../shared/forms/dropdown/dropdown-multiple';
import { pageParts } from '../../shared/forms/page-parts';
import { uniqid } from '../../shared/util/uniqid';
import type { Answer, Answers, Question } from './questions';

/** A list of questions, each with a field for its kind of answer. */
@Component({
  selector: 'question-list',
  imports: [AutoComplete, DropDownMultiple, MatButtonToggle, MatButtonToggleGroup, pageParts],
  templateUrl: 'question-list.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
    p {
      margin: 6px 0 0;
    }
  `,
})
export class QuestionList {
  readonly questions = input.required<readonly Question[]>();
  readonly form = input.required<Draft<Answers, unknown>>();
  /** For fields whose value the form doesn't take by itself. */
  readonly answered = output<{ name: string; value: Answer }>();

  protected readonly id = uniqid('question-');
  /**
   * Kinds without an entry give undefined, so they have no placeholder.
   */
  protected readonly placeholders: Record<string, string> = { dollars: '$0', percent: '0%' };
  protected readonly looks = { dollars: 'dollarPos', number: 'plain', percent: 'percent' } as const;

  /**
   * Templates can only reach members of the class, so the imported functions are exposed here.
   */
  protected readonly valueOf = valueOf;
  protected readonly containing = containing;
  /**
   * An option is a pair of value and text. Both lists keep the order of the options, so the same
   * index refers to the same option in each.
   */
  protected readonly texts = (options: readonly (readonly [string, string])[]): string[] =>
    options.map(([, text]) => text);
  protected readonly values = (options: readonly (readonly [string, string])[]): string[] =>
    options.map(([value]) => value);
  protected readonly choices = (options: readonly (readonly [string, string])[]) =>
    options.map(([id, text]) => ({ id, text }));
}
