import { Component, input, output } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { containing, ngAutoCompleteInput, takenText } from '../../shared/forms/autocomplete/ng-auto-complete-input';
import { DropDown } from '../../shared/forms/dropdown/dropdown';
import { DropDownMultiple } from '../../shared/forms/dropdown/dropdown-multiple';
import { FieldMessage } from '../../shared/forms/field-message';
import { NumberField } from '../../shared/forms/number/number-field';
import { QpField } from '../../shared/forms/qp/qp-field';
import { uniqid } from '../../shared/util/uniqid';
import type { Answer, Answers, Problems, Question } from './questions';

/** A list of questions, each with a field for its kind of answer. */
@Component({
  selector: 'question-list',
  imports: [
    DropDown,
    DropDownMultiple,
    FieldMessage,
    MatButtonToggle,
    MatButtonToggleGroup,
    ngAutoCompleteInput,
    NumberField,
    QpField,
  ],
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
  readonly answers = input.required<Answers>();
  readonly problems = input<Problems>({});
  readonly answered = output<{ name: string; value: Answer }>();

  protected readonly id = uniqid('question-');
  protected readonly placeholders: Record<string, string> = { dollars: '$0', percent: '0%' };
  protected readonly looks = { dollars: 'dollarPos', number: 'plain', percent: 'percent' } as const;

  protected readonly typed = takenText;
  protected readonly containing = containing;
  protected readonly texts = (options: readonly (readonly [string, string])[]): string[] =>
    options.map(([, text]) => text);
  protected readonly values = (options: readonly (readonly [string, string])[]): string[] =>
    options.map(([value]) => value);
  protected readonly choices = (options: readonly (readonly [string, string])[]) =>
    options.map(([id, text]) => ({ id, text }));
}
