import { Component, computed, type ElementRef, input, signal, viewChild } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { ApprOdds } from './approval-tips';

/** The disclosures that a page with offers needs. */
export interface Disclosures {
  savings?: boolean;
  terms?: boolean;
  odds?: boolean;
  /** Names of the offers that we are paid for, as markup. */
  sponsored?: string[];
  ads?: 'general' | 'loans';
  /** On the page of a single product: whether we are paid for it. */
  product?: 'sponsored' | 'free';
}

const links = {
  information_guarantee: '/settings/legal/advertising#terms-accuracy',
  feedback: '/settings/feedback',
  paying_advertisers: '/settings/legal/advertising#advertisers',
};

const offered =
  'At Quillfin we try to present a wide array of offers, but our offers do not represent all financial services companies or products.';
const order = (what: string): string =>
  `Advertising may impact how and where ${what} appear on this site (including, for example, the order in which they appear). ${offered}`;

/** On the page of a single product: the text before and after the link that explains who pays us. */
const product_texts = {
  sponsored: {
    before: 'Offers originating from',
    after: ` are noted as “Sponsored” at the top of this page. ${order('offers')}`,
  },
  free: {
    before: 'Certain offers that appear on this site originate from',
    after: `, and this will be noted on an offer’s details page using the designation "Sponsored", where applicable. ${order('products')}`,
  },
};

/** The disclosures below a list of offers. The content holds those that only this page needs. */
@Component({
  selector: 'disclosure-box',
  imports: [pageParts, TouchGestures],
  templateUrl: 'disclosure-box.html',
  styles: `
    :host {
      display: grid;
      gap: 12px;
      padding: 0 4px;
      color: var(--qf-muted);
      font-size: 0.8125rem;
      line-height: 1.4;
    }
    p {
      margin: 0;
      border-radius: 8px;
      transition: background var(--qf-move);
    }
    .flash {
      background: var(--qf-primary-tint);
      box-shadow: 0 0 0 8px var(--qf-primary-tint);
      color: var(--qf-text);
    }
  `,
  host: { role: 'note' },
})
export class DisclosureComponent {
  readonly disclosure = input.required<Disclosures>();

  private readonly _savings = viewChild<ElementRef<HTMLElement>>('savings');
  private readonly _ads = viewChild<ElementRef<HTMLElement>>('ads');

  protected readonly odds_text = ApprOdds;
  protected readonly product_texts = product_texts;
  /** The paragraph that the member asked for, which is highlighted. */
  protected readonly flashed = signal<'savings' | 'disclosure' | null>(null);
  protected readonly sponsored_items = computed(() => this.disclosure().sponsored?.join(', ') ?? '');
  protected readonly links = links;

  scrollTo(place: 'savings' | 'disclosure'): void {
    const paragraph = (place === 'savings' ? this._savings() : this._ads())?.nativeElement;
    if (!paragraph) return;
    this.flashed.set(place);
    paragraph.scrollIntoView({ block: 'center', behavior: 'smooth' });
    paragraph.focus({ preventScroll: true });
  }
}
