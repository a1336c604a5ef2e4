/*
 * Shows a card's description, its terms and, if there is an address, a link to apply. The terms
 * are either visible at once or wait behind a button; `shows_rows` decides this from the
 * description, the issuer and the reader's click. Clicking the link opens the address in a new tab
 * and also notifies the parent through `applied`.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import lock from '@phosphor-icons/core/regular/lock-simple.svg';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { FactRows } from './blocks/fact-rows';
import { type Fact, possessive } from './card-facts';

/** Further terms of a card, and a link to apply on its issuer's site. */
@Component({
  selector: 'addl-info-box',
  imports: [FactRows, pageParts, TouchGestures],
  template: `
    <section class="qf-card" id="details" tabindex="-1" aria-labelledby="details-title">
      <div class="qf-card-head"><h2 id="details-title">Additional Info</h2></div>
      @if (descriptionArray().length) {
        <ul>
          @for (text of descriptionArray(); track $index) {
            <li [cleanHTML]="text"></li>
          }
        </ul>
      }
      @if (shows_rows()) {
        <fact-rows [facts]="addlData()" />
      } @else {
        <button class="qf-link plain" type="button" (click)="toggleInfo()">show more</button>
      }
      @if (apply(); as address) {
        <a class="qf-button tonal" zing-url target="_blank" [href]="address" (click)="applied.emit()"
          >Apply Now <qf-icon [src]="lock"
        /></a>
        @if (at_secure_site()) {
          <p class="qf-caption qf-muted" [cleanHTML]="at_secure_site()"></p>
        }
      }
    </section>
  `,
  styles: `
    section {
      display: grid;
      gap: 8px;
    }
    section:focus {
      outline: none;
    }
    .qf-card-head {
      margin: 0;
    }
    ul {
      display: grid;
      gap: 6px;
      margin: 0;
      padding-left: 20px;
    }
    button {
      justify-self: start;
    }
    .qf-button {
      margin-top: 8px;
    }
    qf-icon {
      width: 18px;
      height: 18px;
    }
    p {
      margin: 0;
      text-align: center;
    }
  `,
})
export class ngAddlInfoBox {
  readonly addlData = input.required<readonly Fact[]>();
  /**
   * Entries are rendered as HTML. Without any, the terms are shown straight away, as the box would
   * otherwise hold little but a button.
   */
  readonly descriptionArray = input<readonly string[]>([]);
  /**
   * Used twice: a name containing "Capital One", in any letter case, opens the terms, and a name
   * that isn't empty appears below the apply link.
   */
  readonly cardIssuer = input('');
  /** The address to apply at; null if applications aren't possible. */
  readonly apply = input<string | null>(null);

  /**
   * Carries no value, so the parent must know which card the box belongs to.
   */
  readonly applied = output();

  protected readonly lock = lock;
  /**
   * The button that sets this disappears as soon as the terms show, so the reader can't fold them
   * again.
   */
  protected readonly show_info = signal(false);
  /**
   * The description comes first. Capital One requires that all terms are visible, so its cards start with the terms.
   */
  protected readonly shows_rows = computed(
    () => !this.descriptionArray().length || this.show_info() || /capital one/i.test(this.cardIssuer()),
  );
  /**
   * The empty string for an unknown issuer removes the whole paragraph, which avoids a line
   * without a name.
   */
  protected readonly at_secure_site = computed(() =>
    this.cardIssuer() ? `at ${possessive(this.cardIssuer())} secure site` : '',
  );

  protected toggleInfo(): void {
    this.show_info.update((shown) => !shown);
  }
}
