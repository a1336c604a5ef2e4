import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, signal } from '@angular/core';
import type { LenderRating, LoanOfferGroup } from '../../../contract/offers.ts';
import type { Pairs } from '../../shared/pixels/pixel';
import { LoanOfferItem } from '../../shared/listing/loan-offer';
import { groupHeading } from '../../shared/listing/loan-texts';

/** Personal loans, grouped by amount and term. Groups with other amounts can be hidden behind a button. */
@Component({
  selector: 'loan-groups',
  imports: [LoanOfferItem],
  template: `
    @for (group of drawn(); track group.place) {
      @if (!group.hidden || show_all_offers()) {
        <section class="qf-card" [attr.aria-labelledby]="'group-prs-hd-' + group.place">
          <h2 tabindex="-1" [id]="'group-prs-hd-' + group.place">{{ group.theading }}</h2>
          @for (offer of group.offers; track offer.offerId) {
            <loan-offer
              [offer]="offer"
              [ratings]="ratings()"
              [position]="group.before + $index + 1"
              [disclosure]="disclosures().indexOf(offer.originator.lender) + 1"
              [queries]="queries()"
            />
          }
        </section>
      }
      @if (group.place === has_hidden_groups() && !show_all_offers()) {
        <button class="qf-button blue-brds" type="button" aria-expanded="false" (click)="ShowAllOffers()">
          View Offers for Other Loan Amounts
        </button>
      }
    }
  `,
  styleUrl: 'groups.scss',
  host: { class: 'qf-group' },
})
export class LoanGroups {
  readonly groups = input.required<readonly LoanOfferGroup[]>();
  readonly ratings = input<Record<string, LenderRating>>({});
  /** The indexes of the groups that are visible at first. If empty, all are. */
  readonly indexes = input<readonly number[]>([]);
  /** Lenders with a disclosure on the page, in the order of the disclosures. */
  readonly disclosures = input<readonly string[]>([]);
  readonly queries = input<Pairs>({});

  protected readonly show_all_offers = signal(false);
  private readonly _folds = computed(() => this.indexes().length > 0 && this.indexes().length !== this.groups().length);
  /** The index of the last visible group, which the button follows; null if nothing is hidden. */
  protected readonly has_hidden_groups = computed(() => (this._folds() ? (this.indexes().at(-1) ?? null) : null));
  protected readonly drawn = computed(() =>
    this.groups().map((group, place, all) => ({
      ...group,
      place,
      theading: groupHeading(group),
      hidden: this._folds() && !this.indexes().includes(place),
      before: all.slice(0, place).reduce((sum, { offers }) => sum + offers.length, 0),
    })),
  );

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _injector = inject(Injector);

  /** The button disappears, so the first group that it revealed gets the focus. */
  protected ShowAllOffers(): void {
    const first = this.drawn().find(({ hidden }) => hidden)?.place;
    this.show_all_offers.set(true);
    const heading = () => this._host.querySelector<HTMLElement>(`#group-prs-hd-${first}`);
    afterNextRender(() => heading()?.focus(), { injector: this._injector });
  }
}
