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
 * The base of every picker. Its template needs a `dropdown-head`, which shows the choice and takes over the id, so that
 * labels work, and a template `#list`, which opens below it.
 */
@Directive({ host: { '[attr.id]': 'null' } })
export abstract class DropDownComponent {
  readonly label = input('');
  readonly placeholder = input('');
  /** For pickers without a `label`: the id of the element that labels them. With an `id`, a `<label>` works too. */
  readonly labelledby = input('');
  readonly id = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly invalid = input(false, { transform: booleanAttribute });
  /** What is wrong, for pickers without `[formField]`. */
  readonly problem = input<string | null | undefined>('');
  /** Set by `[formField]`, whose value can be invalid before the member has touched it. No error shows until then. */
  readonly touched = input<boolean>();
  readonly errors = input<readonly ValidationError[]>([]);
  readonly touch = output();
  readonly clearable = input(false, { transform: booleanAttribute });
  /** Adds an entry below the choices that leads to another page. */
  readonly hasExternalLinkOption = input(false, { transform: booleanAttribute });
  readonly externalLinkOptionText = input('Add new');

  /** For use in rows: hides the box around the picker. */
  readonly third = input(false, { transform: booleanAttribute });
  // These three are public, but without effect: all fields look the same, and lists always stay on the screen.
  readonly second = input<unknown>();
  readonly dark_borders = input<unknown>(undefined, { alias: 'dark-borders' });
  readonly bounds_check = input<unknown>(undefined, { alias: 'bounds-check' });

  /** Emits after each tap on the head. The page can then read `opened`, and call `open` or `close`. */
  readonly onTapped = output<this>();
  readonly onExternalLinkTap = output();

  readonly wrong = computed(() => !!this.problem() || (this.invalid() && this.touched() !== false));
  readonly message = computed(() => this.problem() || (this.wrong() && this.errors()[0]?.message) || '');
  readonly opened = signal(false);
  readonly optionid = uniqid('option-');
  /** The text of the closed picker. It may contain markup. */
  readonly display_value = linkedSignal(() => this._DisplayValue());
  readonly noselection = computed(() => !this.display_value());

  protected readonly _list = viewChild.required<TemplateRef<unknown>>('list');
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _destroy = inject(DestroyRef);
  private readonly _popup = new Popup();
  private _turn = 0;

  protected abstract _DisplayValue(): string;

  /** For pages that changed an entry of their list in place, which signals don't notice. */
  UpdateDisplayValue(): void {
    this.display_value.set(this._DisplayValue());
  }

  /** The text of the picker's label, which also names the open list. */
  GetLabel(): string {
    const head = this._host.querySelector<HTMLButtonElement>('[role=combobox]');
    const label = document.getElementById(this.labelledby()) ?? head?.labels[0];
    return label?.textContent.trim() || head?.ariaLabel || this.placeholder() || 'Choices';
  }

  async open(): Promise<void> {
    if (this.opened() || this.disabled()) return;
    const turn = (this._turn += 1);
    this.opened.set(true);
    await this._popup.Open(this._host, this._list(), { wide: true, label: this.GetLabel() });
    if (turn !== this._turn || this._destroy.destroyed) return;
    this.opened.set(false);
    this.touch.emit();
  }

  close(): void {
    this.opened.set(false);
    void this._popup.Close();
  }

  /** Opens a closed list and closes an open one, unless `force` says what to do. */
  controlList(_event?: Event, force = !this.opened()): void {
    if (force) void this.open();
    else this.close();
    this.onTapped.emit(this);
  }

  async clickExternalLink(event?: Event): Promise<void> {
    event?.stopPropagation();
    await this._CloseList();
    this.onExternalLinkTap.emit();
  }

  /**
   * The page may react to a choice by closing the overlay around the picker. The list must be closed before that, or the
   * app would also leave the page.
   */
  protected async _CloseList(): Promise<void> {
    this.opened.set(false);
    await this._popup.Close();
  }

  Clear(event?: Event): void {
    event?.stopPropagation();
  }
}
