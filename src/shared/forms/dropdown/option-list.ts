import { ListKeyManager } from '@angular/cdk/a11y';
import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  type Signal,
  type WritableSignal,
} from '@angular/core';

/** The picker that the list belongs to. */
interface Picker {
  optionid: string;
  labelledby: Signal<string>;
  placeholder: Signal<string>;
  activeidx: WritableSignal<number>;
  activeId: Signal<string | null>;
  selectItem(event: Event, index: number): void;
  clickExternalLink(event: Event): void;
}

/** The open list of single choices: taps and keys on its options. It has the focus while it is open. */
@Directive({
  selector: '[option-list]',
  host: {
    class: 'qf-options',
    role: 'listbox',
    tabindex: '0',
    '[id]': 'dropdown().optionid',
    '[attr.aria-labelledby]': 'dropdown().labelledby() || null',
    '[attr.aria-label]': 'dropdown().labelledby() ? null : dropdown().placeholder() || "Choices"',
    '[attr.aria-activedescendant]': 'dropdown().activeId()',
    '(click)': '_Tap($event)',
    '(keydown)': '_Key($event)',
  },
})
export class OptionList {
  readonly dropdown = input.required<Picker>({ alias: 'option-list' });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _keys?: ListKeyManager<{ getLabel(): string }>;

  constructor() {
    afterNextRender(() => {
      this._host.focus({ preventScroll: true });
      this._host.querySelector('.active')?.scrollIntoView({ block: 'nearest' });
      this._keys = new ListKeyManager(this._Options().map((option) => ({ getLabel: () => option.textContent.trim() })))
        .withHomeAndEnd()
        .withPageUpDown()
        .withTypeAhead();
      this._keys.updateActiveItem(this.dropdown().activeidx());
      this._keys.change.subscribe((index) => {
        this.dropdown().activeidx.set(index);
        this._Options()[index]?.scrollIntoView({ block: 'nearest' });
      });
    });
    inject(DestroyRef).onDestroy(() => this._keys?.destroy());
  }

  protected _Tap(event: Event): void {
    this._Choose(
      event,
      this._Options().findIndex((option) => option.contains(event.target as Node)),
    );
  }

  protected _Key(event: KeyboardEvent): void {
    if (event.key !== 'Enter' && (event.key !== ' ' || this._keys?.isTyping())) return this._keys?.onKeydown(event);
    event.preventDefault();
    this._Choose(event, this.dropdown().activeidx());
  }

  private _Choose(event: Event, index: number): void {
    if (index < 0) return;
    if (this._Options()[index]?.hasAttribute('data-external')) this.dropdown().clickExternalLink(event);
    else this.dropdown().selectItem(event, index);
  }

  private _Options(): HTMLElement[] {
    return [...this._host.querySelectorAll<HTMLElement>('[role=option]')];
  }
}
