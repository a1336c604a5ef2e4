/*
 * Shows product names in a carousel, each with an icon and, where there is a suitable address, a
 * link. The icon comes from matching the name against an ordered list of patterns, the address
 * from looking the name up in the departments. Both are worked out in items, which the template
 * draws.
 */
import { Component, computed, input } from '@angular/core';
import bank from '@phosphor-icons/core/regular/bank.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import heart from '@phosphor-icons/core/regular/heartbeat.svg';
import house from '@phosphor-icons/core/regular/house-line.svg';
import piggy from '@phosphor-icons/core/regular/piggy-bank.svg';
import scroll from '@phosphor-icons/core/regular/scroll.svg';
import type { CompanyProfile } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { NGCarousel } from '../../shared/display/carousel/ng-carousel';
import { pageParts } from '../../shared/forms/page-parts';

/** The first pattern that matches decides. */
const icons: [RegExp, string][] = [
  [/credit card/i, card],
  [/\b(car|auto|boat|travel)\b/i, car],
  [/home|house|estate|mortgage|jumbo|fha|va loans|refinanc|renters|condos|buyer|seller|rentals|relocation/i, house],
  [/saving|certificate|retirement|college|investment|trust/i, piggy],
  [/life|health|pet/i, heart],
  [/checking|bank/i, bank],
];

/** The products on offer. They link to our own comparison pages where we have one. */
@Component({
  selector: 'offers-list',
  imports: [NGCarousel, pageParts, TouchGestures],
  template: `
    <ng-carousel [arrows]="items().length > 2" [items-total]="items().length" [carousel-options]="options">
      @for (item of items(); track item.name) {
        <div class="item">
          <span class="qf-tile"><qf-icon [src]="item.icon" /></span>
          @if (item.address) {
            <a class="qf-link" zing-url [href]="item.address">{{ item.name }}</a>
          } @else {
            {{ item.name }}
          }
        </div>
      }
    </ng-carousel>
  `,
  styles: `
    .item {
      display: grid;
      align-content: start;
      justify-items: start;
      gap: 10px;
      padding: 14px;
      border-radius: 16px;
      background: var(--qf-page);
      font-weight: 580;
    }
    .qf-tile {
      background: var(--qf-card);
    }
  `,
})
export class OffersList {
  /**
   * The names also identify the rows in the template's loop, so they should be unique.
   */
  readonly policies = input.required<readonly string[]>();
  /**
   * Keyed by product name, spelled exactly as in the policies. With the default, no product has a
   * link.
   */
  readonly departments = input<CompanyProfile['departments']>({});

  protected readonly options = { type: 'slider', perPage: 2, gap: 10 } as const;
  /**
   * The order of the patterns matters: "Travel Credit Card" also fits the pattern for cars, but
   * gets the card because that one is tried first. In the same way "Home Savings" gets the house,
   * not the piggy bank. A name that fits none gets the scroll.
   */
  protected readonly items = computed(() =>
    this.policies().map((name) => ({
      name,
      icon: icons.find(([form]) => form.test(name))?.[1] ?? scroll,
      address: this.getDepartmentLink(name),
    })),
  );

  protected getDepartmentLink(name: string): string {
    // A name without an entry gives '', the same as an entry that is empty.
    const address = this.departments()[name] ?? '';
    // Addresses of another kind than 'page' are dropped, and the template then shows the name as
    // plain text.
    return address && addressKind(address) === 'page' ? address : '';
  }
}
