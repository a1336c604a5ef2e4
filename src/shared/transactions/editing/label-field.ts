import { Component, computed, inject, input, output, signal } from '@angular/core';
import { longestLabel } from '../../../../contract/labels.ts';
import { StartsAtChoice } from '../../categories/picker/dropdown-category';
import { addressKind } from '../../core/address-kind';
import { navigateTo } from '../../core/navigate';
import { DropDownComponent } from '../../forms/dropdown/dropdown-component';
import { DropDownHead } from '../../forms/dropdown/dropdown-head';
import { pageParts } from '../../forms/page-parts';
import { Tag } from '../../forms/toggles/tag';
import { TransactionsService } from '../../money/transactions-service';
import { uniqid } from '../../util/uniqid';
import { withLabel } from '../notes/hashtags';

const page = '/transactions/labels';

/** Chooses labels, and creates new ones. The chosen ones are shown above it. With `labelledby`, it has no label of its own. */
@Component({
  selector: 'label-field',
  imports: [DropDownHead, pageParts, StartsAtChoice, Tag],
  templateUrl: 'label-field.html',
  styleUrl: 'label-field.scss',
})
export class LabelField extends DropDownComponent {
  override readonly placeholder = input('Choose labels');
  override readonly id = input(uniqid('labels-'));
  readonly labels = input.required<readonly string[]>();
  readonly labelsChange = output<string[]>();

  protected readonly longest = longestLabel;
  protected readonly manages = addressKind(page) !== 'none';
  protected readonly search = signal('');
  private readonly _service = inject(TransactionsService);

  /** The member's labels, and those that were added here. The service stores new ones together with the form. */
  private readonly _all = computed(() => [...new Set([...this._service.GetLabelNames(), ...this.labels()])]);
  protected readonly matching = computed(() => {
    const words = this.search().toLowerCase().split(/\s+/).filter(Boolean);
    return this._all().filter((label) => words.every((word) => label.toLowerCase().includes(word)));
  });
  /** The searched text, if there is no such label yet. */
  protected readonly new_label = computed(() => {
    const typed = this.search().trim();
    return this._all().some((label) => label.toLowerCase() === typed.toLowerCase()) ? '' : typed;
  });

  protected override _DisplayValue(): string {
    return '';
  }

  override async open(): Promise<void> {
    this.search.set('');
    void this._service.LoadLabels();
    await super.open();
  }

  protected SelectItem(label: string, checked: boolean): void {
    if (!checked) this.RemoveLabel(label);
    else this.labelsChange.emit(withLabel(this.labels(), label, this._all()));
  }

  /** Enter ticks the first matching label. If there is none, it adds the typed one. */
  protected Enter(event: Event): void {
    event.preventDefault();
    const [first] = this.matching();
    if (!this.search().trim()) return;
    if (first) this.SelectItem(first, true);
    else this.AddLabels();
    this.search.set('');
  }

  protected AddLabels(): void {
    this.SelectItem(this.new_label(), true);
    this.search.set('');
  }

  protected RemoveLabel(label: string): void {
    this.labelsChange.emit(this.labels().filter((other) => other !== label));
  }

  protected ManageLabels(): void {
    this.close();
    navigateTo(page);
  }
}
