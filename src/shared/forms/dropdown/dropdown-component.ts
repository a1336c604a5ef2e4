import {
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import type { ValidationError } from '@angular/forms/signals';
import { Popup } from '../../directives/popup';
import { uniqid } from '../../util/uniqid';

/**
 * What every picker is built on. Its template has a `dropdown-head`, which shows the choice and takes the id over for
 * labels, and a template `#list`, which opens below it.
 */
@Directive({ host: { '[attr.id]': 'null' } })
export abstract class DropDownComponent {
  readonly placeholder = input('');
  /** Of the element that names it. With an `id`, a label can name it too. */
  readonly labelledby = input('');
  readonly id = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly invalid = input(false, { transform: booleanAttribute });
  /** Of a `[formField]`, which is wrong before anybody was there. */
  readonly touched = input<boolean>();
  readonly errors = input<readonly ValidationError[]>([]);
  readonly touch = output();
  readonly clearable = input(false, { transform: booleanAttribute });
  /** An entry after all choices, which leads elsewhere. */
  readonly hasExternalLinkOption = input(false, { transform: booleanAttribute });
  readonly externalLinkOptionText = input('Add new');

  /** In rows: without a box around it. */
  readonly third = input(false, { transform: booleanAttribute });
  // Callers name these too. All fields look alike here, and no list leaves the screen.
  readonly second = input<unknown>();
  readonly dark_borders = input<unknown>(undefined, { alias: 'dark-borders' });
  readonly bounds_check = input<unknown>(undefined, { alias: 'bounds-check' });

  /** After each tap on the head, so that the page can read `opened`, `open` it or `close` it. */
  readonly onTapped = output<this>();
  readonly onExternalLinkTap = output();

  readonly wrong = computed(() => this.invalid() && this.touched() !== false);
  readonly opened = signal(false);
  readonly optionid = uniqid('option-');
  /** What the closed picker shows; may have markup. */
  readonly display_value = linkedSignal(() => this._DisplayValue());
  readonly noselection = computed(() => !this.display_value());

  protected readonly _list = viewChild.required<TemplateRef<unknown>>('list');
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _destroy = inject(DestroyRef);
  private readonly _popup = new Popup();
  private _turn = 0;

  protected abstract _DisplayValue(): string;

  /** For hosts that changed a record of their list in place. */
  UpdateDisplayValue(): void {
    this.display_value.set(this._DisplayValue());
  }

  async open(): Promise<void> {
    if (this.opened() || this.disabled()) return;
    const turn = (this._turn += 1);
    this.opened.set(true);
    const label = document.getElementById(this.labelledby())?.textContent.trim() || this.placeholder();
    await this._popup.Open(this._host, this._list(), { wide: true, label });
    if (turn !== this._turn || this._destroy.destroyed) return;
    this.opened.set(false);
    this.touch.emit();
  }

  close(): void {
    this.opened.set(false);
    void this._popup.Close();
  }

  /** Opens or closes the list, whichever is due, or as `force` says. */
  controlList(_event?: Event, force = !this.opened()): void {
    if (force) void this.open();
    else this.close();
    this.onTapped.emit(this);
  }

  /** What it leads to may close the overlay around the picker: the list has to be gone by then, or the page goes too. */
  async clickExternalLink(event?: Event): Promise<void> {
    event?.stopPropagation();
    this.opened.set(false);
    await this._popup.Close();
    this.onExternalLinkTap.emit();
  }

  Clear(event?: Event): void {
    event?.stopPropagation();
  }
}
