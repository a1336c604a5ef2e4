import { Component, computed, effect, type ElementRef, signal, viewChild } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { loanRange, type LoanRequestRecord, type OffersRecord } from '../../../contract/offers.ts';
import { draft } from '../../shared/change/draft';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { GetSavedRequest, PrequalStart, SaveLoanRequest, SuggestedAmount } from '../../shared/data/prequal-data';
import { pageParts } from '../../shared/forms/page-parts';
import { stepBackFirst } from '../../shared/overlay/ask-before-leaving';
import { VelmoraPage } from '../../shared/page/route-page';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { getSignOn, hasSession } from '../../shared/session/user-session';
import { Marketplace } from './marketplace';
import { PartnerLoans } from './partner-loans';
import { choices, fieldsOf, type InputFields, requestErrors, requestOf } from './request-fields';

export interface LoanRequestData {
  /** What partners offer to everybody. */
  offer: OffersRecord | null;
  /** What we already know about the member. */
  known: LoanRequestRecord;
  /** The number of offers that lenders have made to the member, if they were asked. */
  offers_count?: number;
}

/** Asks in two steps how much somebody wants to borrow. Visitors can fill it in before they join. */
@Component({
  selector: 'loan-request',
  imports: [
    AdPixelViewDirective,
    DisclosureComponent,
    LockNote,
    Marketplace,
    MatButtonToggle,
    MatButtonToggleGroup,
    pageParts,
    PartnerLoans,
  ],
  templateUrl: 'loan-request.html',
  styleUrls: ['loans.scss', 'loan-request.scss'],
})
export class LoanRequest extends VelmoraPage<LoanRequestData> {
  protected override readonly _needs_session = false;

  protected readonly form_step = signal<1 | 2>(1);
  protected readonly inputFields = draft({
    start: () => fieldsOf({ ...this.data().known, ...GetSavedRequest() }),
    keep: () => 'loan request',
    check: (input) => requestErrors(this.form_step(), input),
    send: (input): Promise<void> => {
      SaveLoanRequest({ ...GetSavedRequest(), ...requestOf(input) });
      return Promise.resolve();
    },
    says: () => ['your request', 'was saved'],
  });
  protected readonly is_logged = hasSession();
  protected readonly loanRange = loanRange;
  protected readonly choices = choices;
  protected readonly queries = {
    adview_offer_type: 'Personal_Loan_PQ_Button',
    adview_groupid: getSignOn()?.groupId,
  };

  protected readonly partners = computed(() => this.data().offer?.personalLoansEd ?? []);
  protected readonly heading = computed(() => {
    if (this.form_step() === 2) return 'A little about you';
    if (!this.is_logged) return 'See which loans you prequalify for';
    return this.partners().length ? 'Find more loans for you' : 'What would you like to borrow?';
  });

  private readonly _top = viewChild.required<ElementRef<HTMLElement>>('top');
  private readonly _start = viewChild<AdPixelViewDirective>('start');

  constructor() {
    super();
    // Until the form is begun, this page is one of the tabs for offers, with the same bar at the bottom.
    effect(() => this.inputFields.fields().dirty() && events.emit('$page:vlm:tabs:mobnav', false));
    stepBackFirst(
      () => this.form_step() === 2,
      () => this.FormRestart(),
    );
  }

  override ngOnInit(): void {
    super.ngOnInit();
    const ideal_loan = SuggestedAmount.take();
    if (!ideal_loan) return;
    this.InputSet(ideal_loan, 'ideal_loan');
    this.inputFields.saved(); // nothing is typed yet
  }

  protected InputSet<Name extends keyof InputFields>(value: InputFields[Name], name: Name): void {
    this.inputFields.patch({ [name]: value });
  }

  protected ValidateForm(): boolean {
    return this.inputFields.check();
  }

  protected async RequestSubmit(): Promise<void> {
    if (this.form_step() === 1) {
      if (!this.ValidateForm()) return;
      void this._start()?.TriggerClickPixel({ should_return: true });
      return this._GoTo(2);
    }
    if (await this.inputFields.send())
      navigateTo(this.is_logged ? '/marketplace/loan-consent' : '/join?from=loan-request');
  }

  protected FormRestart(): void {
    this._GoTo(1);
  }

  protected ToPrequalOffers(): void {
    if (this.data().offers_count) navigateTo('/marketplace/loans-for-me');
    else this.FormRestart();
  }

  /**
   * Remembers the button that started the request, for the pixels of the offers. Both ids are needed. If a button on
   * another page led here, that one started it.
   */
  protected AdSetUp({ viewid, clickid }: { viewid: string; clickid: string }): void {
    if (viewid && clickid && !PrequalStart.view()) PrequalStart.keep({ view: viewid, click: clickid });
  }

  private _GoTo(step: 1 | 2): void {
    this.form_step.set(step);
    const heading = this._top().nativeElement;
    heading.scrollIntoView({ block: 'center' });
    heading.focus({ preventScroll: true });
  }
}
