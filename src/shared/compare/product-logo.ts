import { Component, computed, input, linkedSignal } from '@angular/core';

/** The logo of an institution, or its initials if there is none. Its name is next to it. */
@Component({
  selector: 'product-logo',
  template: `
    @if (shown(); as src) {
      <img [src]="src" alt="" (error)="shown.set('')" />
    } @else {
      {{ letters() }}
    }
  `,
  styles: `
    img {
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: contain;
    }
  `,
  host: { class: 'qf-tile', 'aria-hidden': 'true' },
})
export class ProductLogo {
  readonly name = input.required<string>();
  readonly src = input('');

  protected readonly shown = linkedSignal(() => this.src());
  protected readonly letters = computed(() =>
    this.name()
      .split(' ')
      .map(([first = '']) => first)
      .filter((first) => /\p{Lu}/u.test(first))
      .slice(0, 2)
      .join(''),
  );
}
