import { booleanAttribute, Component, computed, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import { boxAfter, type InputDefinition, spread } from './boxes';

/** A code with one box for each character. It can be pasted into any box, or filled in by the phone. */
@Component({
  selector: 'input-split',
  template: `
    @for (box of inputs(); track $index) {
      <input
        [class]="box.css?.join(' ')"
        [attr.name]="box.name"
        [type]="box.type || 'text'"
        [placeholder]="box.placeholder || ''"
        [style.flex-grow]="sizes()[$index]"
        [attr.inputmode]="numeric() ? 'numeric' : null"
        [attr.autocomplete]="$first ? autocomplete() : 'off'"
        [attr.aria-labelledby]="box.labelledby"
        [attr.aria-description]="$index + 1 + ' of ' + $count"
        [attr.aria-invalid]="box.css?.includes('ng-qf-error') ? true : null"
        [disabled]="disabled()"
        [value]="parts()[$index]"
        (beforeinput)="_Refuse($event, $index)"
        (input)="_Typed($event, $index)"
        (paste)="_Pasted($event, $index)"
        (keydown)="_Key($event, $index)"
        (focus)="_Select($event)"
        (mouseup)="_Tapped($event, $index)"
        (blur)="_Complete($index)"
      />
    }
  `,
  styleUrl: 'input-split.scss',
})
export class InputSplit {
  readonly inputs = input<readonly InputDefinition[]>([]);
  readonly numeric = input(false, { transform: booleanAttribute });
  readonly value = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** What the phone may fill in, as in the `autocomplete` attribute. */
  readonly autocomplete = input('off');
  readonly valueChange = output<{ value: string }>();

  protected readonly sizes = computed(() => this.inputs().map(({ length, maxlength }) => length ?? maxlength ?? 1));
  /**
   * The text of each box. The page only knows the joined text, so empty boxes are kept if it binds the same text again.
   */
  protected readonly parts = linkedSignal<{ value: string; sizes: number[] }, string[]>({
    source: () => ({ value: this.value(), sizes: this.sizes() }),
    computation: ({ value, sizes }, before) =>
      before?.value.length === sizes.length && before.value.join('') === value
        ? before.value
        : spread([], sizes, 0, value),
  });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  focus(): void {
    this._Focus(Math.max(0, this.parts().indexOf('')));
  }

  /**
   * Rejects characters that aren't allowed, before the browser inserts them. In a half-filled box, such as a month, they
   * lead to the next one: people type 3/2/1995.
   */
  protected _Refuse(event: Event, at: number): void {
    const { data } = event as InputEvent;
    if (!data || this._Clean(data)) return;
    event.preventDefault();
    if (this.parts()[at]?.length === 1 && this.sizes()[at] === 2) this._Focus(at + 1);
  }

  /** Puts the zero before a month or a day of one digit, once the member leaves its box. */
  protected _Complete(at: number): void {
    const parts = this.parts();
    if (this.sizes()[at] !== 2 || !/^[1-9]$/.test(parts[at] ?? '')) return;
    this.parts.set(parts.with(at, `0${parts[at]}`));
    this.valueChange.emit({ value: this.parts().join('') });
  }

  protected _Typed({ target }: Event, at: number): void {
    this._Take((target as HTMLInputElement).value, at);
  }

  protected _Pasted(event: ClipboardEvent, at: number): void {
    event.preventDefault();
    const text = this._Clean(event.clipboardData?.getData('text') ?? '');
    if (text) this._Take(text, at);
  }

  protected _Key(event: KeyboardEvent, at: number): void {
    const { value, selectionStart, selectionEnd } = event.target as HTMLInputElement;
    if (event.key === 'Backspace' && !value && at > 0) {
      event.preventDefault();
      this._Take('', at - 1);
      return this._Focus(at - 1);
    }
    const all = selectionStart === 0 && selectionEnd === value.length;
    if (event.key === 'ArrowLeft' && (all || selectionStart === 0)) this._Focus(at - 1, event);
    if (event.key === 'ArrowRight' && (all || selectionEnd === value.length)) this._Focus(at + 1, event);
  }

  /** Keeps a single character selected. Beside the cursor, a new one would push it into the next box. */
  protected _Tapped(event: Event, at: number): void {
    if (this.sizes()[at] !== 1) return;
    event.preventDefault();
    this._Select(event);
  }

  protected _Select({ target }: Event): void {
    (target as HTMLInputElement).select();
  }

  private _Take(typed: string, at: number): void {
    const text = this._Clean(typed);
    const before = this.parts();
    const parts = spread(before, this.sizes(), at, text);
    // The browser has already inserted the text into one box, and may have put in more than fits.
    this._Boxes().forEach((box, i) => (box.value = parts[i] ?? ''));
    this.parts.set(parts);
    if (parts.join() !== before.join()) this.valueChange.emit({ value: parts.join('') });
    if (text) this._Focus(boxAfter(this.sizes(), at, text.length));
  }

  private _Clean(text: string): string {
    return text.replace(this.numeric() ? /\D/g : /\s/g, '');
  }

  private _Boxes(): HTMLInputElement[] {
    return [...this._host.querySelectorAll('input')];
  }

  private _Focus(at: number, event?: Event): void {
    const box = this._Boxes()[at];
    if (!box || box === document.activeElement) return;
    event?.preventDefault();
    box.focus();
  }
}
