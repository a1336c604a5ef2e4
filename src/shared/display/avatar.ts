import { Component, computed, input, linkedSignal } from '@angular/core';
import { atService } from '../core/addresses';

/** A person's picture, or their initials if there is none. Screen readers skip it, because the name is next to it. */
@Component({
  selector: 'qf-avatar',
  template: `
    @if (shown(); as src) {
      <img [src]="src" alt="" (error)="shown.set('')" />
    } @else {
      <span>{{ initials() }}</span>
    }
  `,
  styles: `
    :host {
      flex: none;
      display: grid;
      place-items: center;
      container-type: size;
      width: 52px;
      height: 52px;
      overflow: hidden;
      border-radius: 50%;
      background: var(--qf-ink);
      color: #fab688;
      font-size: 1.0625rem;
      font-weight: 640;
    }
    /* The letters fit into the circle, however large the text is. */
    span {
      font-size: min(1em, 42cqw);
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class Avatar {
  readonly name = input.required<string>();
  readonly src = input('');

  protected readonly shown = linkedSignal(() => this.src() && atService(this.src()));
  protected readonly initials = computed(() =>
    this.name()
      .split(' ')
      // Skips signs, as in "Wolcott & Daughters".
      .filter((word) => /^[\p{L}\d]/u.test(word))
      .map(([first]) => first)
      .slice(0, 2)
      .join(''),
  );
}
