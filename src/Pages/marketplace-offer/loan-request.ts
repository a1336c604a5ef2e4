import { Component, computed, type ElementRef, linkedSignal, signal, viewChild } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { loanRange, type LoanRequestRecord, type OffersRecord } from '../../../contract/offers.ts';
import { HttpFailure } from '../../shared/api/api';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { events } from '../../shared/core/events';
import { onForget } from '../../shared/core/forget';
import { navigateTo } from '../../shared/core/navigate';
import {
  GetSavedRequest,
  PrequalEligible,
  PrequalStart,
  SaveLoanRequest,
  SuggestedAmount,
} from '../../shared/data/prequal-data';
import { Busy } from '../../shared/directives/busy';
import { NumberField } from '../../shared/forms/number/number-field';
import { QpField } from '../../shared/forms/qp/qp-field';
import { stepBackFirst } from '../../shared/overlay/ask-before-leaving';
import { VelmoraPage } from '../../shared/page/route-page';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { getSignOn, hasSession } from '../../shared/session/user-session';
import { ChoiceField } from './choice-field';
import { Marketplace } from './marketplace';
import { PartnerLoans } from './partner-loans';
import { choices, fieldsOf, type InputErrors, type InputFields, requestErrors, requestOf } from './request-fields';

export interface LoanRequestData {
  /** What partners offer to everybody. */
  offer: OffersRecord | null;
  /** What we already know about the member. */
  known: LoanRequestRecord;
  /** The number of offers that lenders have made to the member, if they were asked. */
  offers_count?: number;
}

/** What has been typed since the last request. It is still there when somebody leaves the form and comes back. */
let typed: Partial<InputFields> = {};
onForget(() => (typed = {}));

/** Asks in two steps how much somebody wants to borrow. Visitors can fill it in before they join. */
@Component({
  selector: 'loan-request',
  imports: [
    AdPixelViewDirective,
    Busy,
    ChoiceField,
    DisclosureComponent,
    LockNote,
    Marketplace,
    MatButtonToggle,
    MatButtonToggleGroup,
    NumberField,
    PartnerLoans,
    QpField,
  ],
  templateUrl: 'loan-request.html',
  styleUrls: ['loans.scss', 'loan-request.scss'],
})
export class LoanRequest extends VelmoraPage<LoanRequestData> {
  protected override readonly _needs_session = false;

  protected readonly inputFields = linkedSignal<LoanRequestData, InputFields>({
    source: this.data,
    computation: ({ known }, before) => before?.value ?? { ...fieldsOf({ ...known, ...GetSavedRequest() }), ...typed },
  });
  protected readonly inputErrors = signal<InputErrors>({});
  protected readonly form_step = signal<1 | 2>(1);
  protected readonly ajaxload = signal(false);
  protected readonly failure = signal('');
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
    const ideal_loan = SuggestedAmount.take();
    if (ideal_loan) typed = { ...typed, ideal_loan };
    stepBackFirst(
      () => this.form_step() === 2,
      () => this.FormRestart(),
    );
  }

  protected InputSet<Name extends keyof InputFields>(value: InputFields[Name], name: Name): void {
    // Until the form is begun, this page is one of the tabs for offers, with the same bar at the bottom.
    events.emit('$page:vlm:tabs:mobnav', false);
    typed = { ...typed, [name]: value };
    this.inputFields.update((fields) => ({ ...fields, ...typed }));
    this.inputErrors.update((errors) => ({ ...errors, [name]: undefined }));
  }

  protected ValidateForm(): boolean {
    const errors = requestErrors(this.form_step(), this.inputFields());
    this.inputErrors.set(errors);
    return Object.keys(errors).length === 0;
  }

  protected async RequestSubmit(event: Event): Promise<void> {
    event.preventDefault();
    if (this.ajaxload() || !this.ValidateForm()) return;
    if (this.form_step() === 1) {
      void this._start()?.TriggerClickPixel({ should_return: true });
      return this._GoTo(2);
    }
    const saved = GetSavedRequest();
    SaveLoanRequest({ ...saved, ...requestOf(this.inputFields()) });
    typed = {};
    if (!this.is_logged) return navigateTo('/join?from=loan-request');

    this.ajaxload.set(true);
    this.failure.set('');
    try {
      navigateTo((await PrequalEligible()) ? '/marketplace/loan-consent' : '/marketplace/loans-for-me');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failure.set(failure.message);
    } finally {
      this.ajaxload.set(false);
    }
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
