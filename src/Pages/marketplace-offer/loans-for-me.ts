/*
 * Shows the result of a loan search and keeps polling while lenders are still answering. The page
 * data seeds `search`, and the counts, lender names and flags are derived from it. An effect
 * starts FollowSearch whenever the status is PENDING; storing the answer changes `search`, which
 * runs the effect again, so the loop ends once another status arrives or a request fails.
 */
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
import type { OffersRecord, PrequalSearch } from '../../../contract/offers.ts';
import { HttpFailure } from '../../shared/api/api';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { ReportWait } from '../../shared/credit/report-wait';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { OffersHead } from '../../shared/cards/offers-head';
import { GetPrequalOffers, PrequalStart } from '../../shared/data/prequal-data';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { VelmoraPage } from '../../shared/page/route-page';
import type { Pairs } from '../../shared/pixels/pixel';
import { LoanGroups } from './loan-groups';
import { LoanLoading } from './loan-loading';
import { namesInText } from '../../shared/listing/loan-texts';
import { Marketplace } from './marketplace';
import { PartnerLoans } from './partner-loans';
import { VerifyEmail } from '../../shared/settings/verify-email';
import { wait } from '../../shared/util/turns';

export interface LoansData {
  firstName: string;
  email: string;
  isUnverified: boolean;
  offer: OffersRecord;
  search: PrequalSearch;
  /** The id of the view that started the request, if that was on another page. */
  start?: string;
}

/** Milliseconds between two checks whether more lenders have answered. */
const pause = 900;

/** The personal loans that the member prequalifies for. */
@Component({
  selector: 'loans-for-me',
  imports: [
    DisclosureComponent,
    LoanGroups,
    LoanLoading,
    LockNote,
    Marketplace,
    OffersHead,
    pageParts,
    PartnerLoans,
    ReportWait,
    TouchGestures,
    VerifyEmail,
  ],
  templateUrl: 'loans-for-me.html',
  styleUrl: 'loans.scss',
})
export class LoansForMe extends VelmoraPage<LoansData> {
  /**
   * Writable, so that FollowSearch can store newer answers, yet it falls back to the search in the
   * page data whenever that data changes.
   */
  protected readonly search = linkedSignal<PrequalSearch>(() => this.data().search);
  /** The lenders' answers couldn't be loaded. */
  protected readonly failed = signal(false);
  /** Set if the member had to wait for the offers, so that screen readers announce them. */
  protected readonly searched = signal(false);
  protected readonly searching = computed(() => this.search().status === 'PENDING');
  protected readonly result = computed(() => this.search().value);
  protected readonly offers_count = computed(() => this.result()?.offerCount ?? 0);
  protected readonly has_offers = computed(() => this.offers_count() > 0);
  /** No lender could be asked. */
  protected readonly no_lenders = computed(() => !this.searching() && !this.result());
  protected readonly noOfferLenders = computed(() => namesInText(this.result()?.noOfferLenders ?? []));
  /**
   * When there is no result, the optional chain stops before `map`, so the list is empty.
   */
  protected readonly disclosed = computed(() => this.result()?.disclosures.map(({ lender }) => lender) ?? []);
  protected readonly partners = computed(() => this.data().offer.personalLoansEd);
  protected readonly queries = computed((): Pairs => ({ adview_pq_start_view_id: this._start ?? this.data().start }));

  /**
   * Read once as the page is created. `queries` prefers this id and falls back to `start` from the
   * page data.
   */
  private readonly _start = PrequalStart.take();
  private readonly _destroyed = inject(DestroyRef);
  private readonly _disclosure = viewChild(DisclosureComponent);

  constructor() {
    super();
    // `search` is meant to be the sole dependency: `untracked` keeps signals read in the first,
    // synchronous part of FollowSearch from restarting it.
    effect(() => {
      if (this.search().status === 'PENDING') untracked(() => void this.FollowSearch());
    });
  }

  /** Asks for the lenders' answers until all of them have arrived. */
  protected async FollowSearch(): Promise<void> {
    this.failed.set(false);
    this.searched.set(true);
    await wait(pause);
    // The member may leave during the pause; without this check a page that is gone would send
    // another request.
    if (this._destroyed.destroyed) return;
    try {
      this.search.set(await GetPrequalOffers());
    } catch (failure) {
      // A failed request leaves `search` as it was, still PENDING, so the effect doesn't run again
      // and polling stops. Errors of other kinds are passed on instead of being shown as a loading
      // failure.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }

  protected ToDisclosure(): void {
    this._disclosure()?.scrollTo('disclosure');
  }

  /**
   * An arrow function keeps `this` when it is handed over as a value.
   */
  protected PageDataReload = (): Promise<void> => this.DataRetry();
}
