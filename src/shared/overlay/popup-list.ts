/*
 * Renders the entries as buttons and emits the value of the tapped one, even if it is the current
 * one. The list never changes `active` itself, so the check mark moves only when the parent passes
 * a new value.
 */
import { afterNextRender, Component, ElementRef, inject, input, output } from '@angular/core';
import check from '@phosphor-icons/core/regular/check.svg';
import { pageParts } from '../forms/page-parts';

export interface ListEntry {
  value: string;
  name: string;
}

/** A list to choose from in a small overlay. At first, the chosen entry is in the middle. */
@Component({
  selector: 'popup-list',
  imports: [pageParts],
  template: `
    @for (entry of entries(); track entry.value) {
      @let current = entry.value === active();
      <button type="button" [attr.aria-current]="current ? 'true' : null" (click)="choose.emit(entry.value)">
        {{ entry.name }}
        @if (current) {
          <qf-icon [src]="check" />
        }
      </button>
    }
  `,
  styleUrl: 'popup-list.scss',
})
export class PopupList {
  readonly entries = input.required<readonly ListEntry[]>();
  readonly active = input<string>();
  readonly choose = output<string>();

  protected readonly check = check;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const chosen = host.querySelector<HTMLElement>('[aria-current]');
      // Both offsets need the same offset parent for the difference to be a position within the
      // list. An entry 40px high at 500, in a list 200px high at 100, gives 500 - 100 - 80 = 320.
      // The browser clamps negative results to 0.
      if (chosen) host.scrollTop = chosen.offsetTop - host.offsetTop - (host.clientHeight - chosen.offsetHeight) / 2;
    });
  }
}
