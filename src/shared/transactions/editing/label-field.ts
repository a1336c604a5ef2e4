import { Component, inject, input, output } from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import { AutoComplete } from '../../forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../forms/autocomplete/suggestion';
import { Tag } from '../../forms/toggles/tag';
import { withLabel } from '../notes/hashtags';

const most_suggestions = 5;

/** The labels of a transaction. Typing an unknown label creates it. */
@Component({
  selector: 'label-field',
  imports: [AutoComplete, Tag],
  template: `
    @if (labels().length) {
      <div class="chips">
        @for (label of labels(); track label) {
          <ng-tag tagged [text]="label" (taggedChange)="RemoveLabel(label)" />
        }
      </div>
    }
    <div class="qf-field">
      <input
        #field
        type="text"
        placeholder="Add a label"
        maxlength="50"
        ngAcMinChars="1"
        ngAcSelectOrEnter
        [id]="input_id()"
        [ngAcSrc]="suggest"
        (ngAcSelect)="Add(field, $event)"
        (blur)="Add(field, field.value)"
      />
    </div>
  `,
  styles: `
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-bottom: 8px;
    }
  `,
})
export class LabelField {
  readonly labels = input.required<readonly string[]>();
  readonly input_id = input.required<string>();
  readonly labelsChange = output<string[]>();

  private readonly _service = inject(TransactionsService);

  protected readonly suggest = (term: string): string[] =>
    this._service
      .GetLabels(term)
      .map(({ labelText }) => labelText)
      .filter((text) => !this.labels().includes(text))
      .slice(0, most_suggestions);

  protected Add(field: HTMLInputElement, suggestion: Suggestion): void {
    const typed = valueOf(suggestion).trim();
    field.value = '';
    if (!typed) return;
    const known = this._service.GetLabels().map(({ labelText }) => labelText);
    const labels = withLabel(this.labels(), typed, known);
    if (labels.length > this.labels().length) this.labelsChange.emit(labels);
  }

  protected RemoveLabel(label: string): void {
    this.labelsChange.emit(this.labels().filter((one) => one !== label));
  }
}
