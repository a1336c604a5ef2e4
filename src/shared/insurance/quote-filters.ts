/*
 * Turns the quote filters into chips with the member's answers, and reports each new answer as a
 * key and a value. It never changes the query itself: the parent works out the new one and passes
 * it back through `filters`, from which the type, the chips and the mark on "More" are computed
 * again. The questions are constants shared by every instance. The ZIP code is typed, so it is
 * kept as a draft and checked before it is reported.
 */
import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { ageGroups, creditGroups, licenses } from '../../../contract/insurance.ts';
import { DropDownFilter } from '../forms/dropdown/dropdown-filter';
import { pageParts } from '../forms/page-parts';
import { Radio } from '../forms/toggles/radio';
import { uniqid } from '../util/uniqid';
import { hasMore, IsValidZip, typeOf } from './quote-rules';
import type { QuoteQuery } from './quotes';

interface Question {
  key: string;
  title: string;
  choices: { value: string; text: string }[];
}

/**
 * Integer-like keys come out of `Object.entries` in ascending order, wherever they stand in the
 * record. Other keys keep the order in which they were written.
 */
const question = (key: string, title: string, texts: Record<string, string>): Question => ({
  key,
  title,
  choices: Object.entries(texts).map(([value, text]) => ({ value, text })),
});
/**
 * The answers are strings, so "No" is '0', which is truthy. `queryOf` therefore keeps it, while it
 * drops an empty or undefined value.
 */
const yesNo = (key: string, title: string): Question => ({
  key,
  title,
  choices: [
    { value: '1', text: 'Yes' },
    { value: '0', text: 'No' },
  ],
});

const homeowner: Question = {
  key: 'ho',
  title: 'Homeowner?',
  choices: [
    { value: '1', text: 'Homeowner' },
    { value: '0', text: 'Renter' },
  ],
};
const general = [
  question('age', 'Age', ageGroups),
  question('score', 'Credit', creditGroups),
  {
    key: 'currently_insured',
    title: 'Insured now?',
    choices: [
      { value: '1', text: 'Insured now' },
      { value: '0', text: 'Not insured now' },
    ],
  },
];
/**
 * These keys are in `car_only` of the quote rules, so `queryOf` removes their answers for other
 * types of insurance.
 */
const driving = [
  yesNo('accident', 'Accident in the past 3 years?'),
  yesNo('dui', 'DUI in the past 3 years?'),
  yesNo('sr_22', 'Do you need SR-22?'),
  question('license', 'Status of Driver’s License', licenses),
];

/** The filters that affect the price, each as a chip. Those that matter to few drivers are behind "More". */
@Component({
  selector: 'quote-filters',
  imports: [DropDownFilter, MatButtonToggle, MatButtonToggleGroup, pageParts, Radio],
  templateUrl: 'quote-filters.html',
  styleUrl: 'quote-filters.scss',
  host: { '(pointerdown)': '_tapping.set(true)', '(keydown)': '_tapping.set(false)' },
})
export class QuoteFilterBar {
  readonly filters = input.required<QuoteQuery>();
  readonly filterChange = output<{ key: string; value: string | undefined }>();
  readonly moreCleared = output();
  /** Emits when the list of a filter closes. An open list has its own entry in the history. */
  readonly closed = output();

  protected readonly driving = driving;
  protected readonly group = uniqid('quote-');
  protected readonly type = computed(() => typeOf(this.filters()));
  /**
   * The homeowner question is added for cars alone, in line with `queryOf`, which drops `ho` for
   * the other types. With `ho` set to '0' its text is "Renter"; an answer that is missing or
   * unknown gives an empty text.
   */
  protected readonly chips = computed(() =>
    [...general, ...(this.type() === 'car' ? [homeowner] : [])].map((question) => ({
      ...question,
      text: question.choices.find(({ value }) => value === this.filters()[question.key])?.text ?? '',
    })),
  );
  protected readonly more_value = computed(() => (hasMore(this.filters()) ? 'More' : ''));
  /**
   * Follows the query but can be overwritten by typing. New filters replace the typed text, even
   * if their ZIP code is the same.
   */
  protected readonly typed_zip = linkedSignal(() => this.filters().zip ?? '');
  protected readonly invalid_zip = signal(false);

  /**
   * False while the member uses the keyboard. They move through choices that they don't want, so the list must stay
   * open.
   */
  protected readonly _tapping = signal(false);

  protected Choose(key: string, value: string, list: DropDownFilter): void {
    // A choice is reported either way; just the closing depends on the last input being a tap or
    // click.
    if (this._tapping()) list.close();
    this.filterChange.emit({ key, value });
  }

  protected SetZip(list: DropDownFilter): void {
    const zip = this.typed_zip().trim();
    // With "1220" the list stays open and nothing is reported. With " 12208 " the spaces are
    // trimmed, the list closes and "12208" is sent.
    this.invalid_zip.set(!IsValidZip(zip));
    if (this.invalid_zip()) return;
    list.close();
    this.filterChange.emit({ key: 'zip', value: zip });
  }
}
