import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import type { OffersRecord, PrequalSearch } from '../../../contract/offers.ts';
import { HttpFailure } from '../../shared/api/api';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { OffersHead } from '../../shared/cards/offers-head';
import { GetPrequalOffers, PrequalStart } from '../../shared/data/prequal-data';
import { CleanHTML } from '../../shared/directives/clean-html';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Plume } from '../../shared/display/plume';
import { VelmoraPage } from '../../shared/page/route-page';
import type { Pairs } from '../../shared/pixels/pixel';
import { LoanGroups } from './loan-groups';
import { LoanLoading } from './loan-loading';
import { namesInText } from './loan-texts';
import { Marketplace } from './marketplace';
import { PartnerLoans } from './partner-loans';
import { VerifyEmail } from '../../shared/settings/verify-email';

export interface LoansData {
  firstName: string;
  email: string;
  isUnverified: boolean;
  offer: OffersRecord;
  search: PrequalSearch;
  /** Of a link that began the request elsewhere. */
  start?: string;
}

/** Between two questions whether more lenders have answered. */
const pause = 900;

/** Personal loans for which the member prequalifies. */
@Component({
  selector: 'loans-for-me',
  imports: [
    CleanHTML,
    DisclosureComponent,
    LoanGroups,
    LoanLoading,
    Marketplace,
    OffersHead,
    PartnerLoans,
    Plume,
    RouterLink,
    TouchGestures,
    VerifyEmail,
  ],
  templateUrl: 'loans-for-me.html',
  styleUrl: 'loans.scss',
})
export class LoansForMe extends VelmoraPage<LoansData> {
  protected readonly search = linkedSignal<PrequalSearch>(() => this.data().search);
  /** The lenders couldn't be heard. */
  protected readonly failed = signal(false);
  /** The offers came while the member waited: a screen reader has to hear of them. */
  protected readonly searched = signal(false);
  protected readonly searching = computed(() => this.search().status === 'PENDING');
  protected readonly result = computed(() => this.search().value);
  protected readonly offers_count = computed(() => this.result()?.offerCount ?? 0);
  protected readonly has_offers = computed(() => this.offers_count() > 0);
  /** Nobody could be asked. */
  protected readonly no_lenders = computed(() => !this.searching() && !this.result());
  protected readonly noOfferLenders = computed(() => namesInText(this.result()?.noOfferLenders ?? []));
  protected readonly disclosed = computed(() => this.result()?.disclosures.map(({ lender }) => lender) ?? []);
  protected readonly partners = computed(() => this.data().offer.personalLoansEd);
  protected readonly queries = computed((): Pairs => ({ adview_pq_start_view_id: this._start ?? this.data().start }));

  private readonly _start = PrequalStart.take();
  private readonly _destroyed = inject(DestroyRef);
  private readonly _disclosure = viewChild(DisclosureComponent);

  constructor() {
    super();
    effect(() => {
      if (this.search().status === 'PENDING') untracked(() => void this.FollowSearch());
    });
  }

  /** Each answer that isn't the last one leads to the next question. */
  protected async FollowSearch(): Promise<void> {
    this.failed.set(false);
    this.searched.set(true);
    await new Promise((resolve) => setTimeout(resolve, pause));
    if (this._destroyed.destroyed) return;
    try {
      this.search.set(await GetPrequalOffers());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }

  protected ToDisclosure(): void {
    this._disclosure()?.scrollTo('disclosure');
  }

  protected PageDataReload = (): Promise<void> => this.DataRetry();
}
