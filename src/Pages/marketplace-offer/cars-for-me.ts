/*
 * Derives what the page shows from one loaded record: the credit report and the offers go through
 * PageDataSet, and the flags and links are computed from its result. The dialogs for a loan's
 * terms and for its car are imported when they are first opened. Nothing is patched locally after
 * a dialog; the record is loaded again, and the computed values follow the new data.
 */
import { Component, computed, viewChild } from '@angular/core';
import type { LoanOffer, OffersRecord } from '../../../contract/offers.ts';
import type { BureauReport } from '../../../contract/report.ts';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { LockNote } from '../../shared/credit-lock/lock-note';
import { ProductLogo } from '../../shared/compare/product-logo';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { VelmoraPage } from '../../shared/page/route-page';
import { MoneyFormat } from '../../shared/pipes/money-format';
import { mayEdit } from '../../shared/session/user-session';
import { type CarLoan, PageDataSet } from './car-loans';
import type { Application } from '../../shared/listing/loan-offer';
import { Marketplace } from './marketplace';
import { Offer } from './offer';
import { VerifyEmail } from '../../shared/settings/verify-email';
import { SavingsHint } from './savings-hint';

export interface CarLoansData {
  report: BureauReport;
  offer: OffersRecord;
  email: string;
}

/** Offers for refinancing the member's car loans. */
@Component({
  selector: 'cars-for-me',
  imports: [
    DisclosureComponent,
    LockNote,
    Marketplace,
    MoneyFormat,
    Offer,
    pageParts,
    ProductLogo,
    SavingsHint,
    VerifyEmail,
  ],
  templateUrl: 'cars-for-me.html',
  styleUrls: ['loans.scss', 'cars-for-me.scss'],
})
export class CarsForMe extends VelmoraPage<CarLoansData> {
  protected readonly may_edit = mayEdit();
  protected readonly isUnverified = computed(() => this.data().report.userData.reportStatus === 'UNVERIFIED_EMAIL');
  protected readonly page = computed(() => PageDataSet(this.data().report, this.data().offer));
  /**
   * Loans in the page's others list don't count here, although all_offers can still use one of
   * them.
   */
  protected readonly nooffers = computed(() => !this.page().carLoansAcc.length && !this.page().offersGeneral.length);

  /** All offers for the first of these loans, or else for any car. */
  protected readonly all_offers = computed(() => {
    // Loans in carLoansAcc come before the others, and loan is undefined if both lists are empty.
    // A first loan with a balance of 9000 adds "&pt=r&ra=9000" to the address; without a loan,
    // nothing is added.
    const [loan] = [...this.page().carLoansAcc, ...this.page().others];
    const replaces = loan ? `&pt=r&ra=${loan.balance}` : '';
    return `/car-loans/rates/?utm_action=view-all&utm_page=offers${replaces}`;
  });

  private readonly _disclosure = viewChild(DisclosureComponent);
  private readonly _dialog = dialogHost();

  protected DisclosureScrollTo(): void {
    this._disclosure()?.scrollTo('disclosure');
  }

  protected async Edit({ id, headname, apr, payment, balance }: CarLoan): Promise<void> {
    const { LoanEditDialog } = await import('./loan-edit-dialog');
    // The balance is passed twice: once to be shown, and once as mprange, the highest monthly
    // payment that the dialog accepts.
    const data = { id, apr, payment, balance, loanname: headname, mprange: balance };
    // The dialog answers true only after saving. Cancelling, or submitting unchanged values, gives
    // null and spares the reload.
    if (await this._dialog.Ask(LoanEditDialog, data)) await this.OnDataReload();
  }

  /** Lenders need details of the car before the member can apply. Later, the member can correct them. */
  protected async AskForCar(loan: CarLoan, application?: { offer: LoanOffer } & Application): Promise<void> {
    const { CarLoanEdit } = await import('./car-loan-edit');
    // Without known car values the form starts from an empty list instead of whatever the loan
    // holds.
    const vehicle = loan.hascarvalues ? loan.vehicle : [];
    await this._dialog.Ask(CarLoanEdit, { tradeId: loan.id, vehicle, application });
    // Unlike in Edit, the answer of the dialog isn't looked at, so the page reloads even if the
    // member just closes it.
    await this.OnDataReload();
  }

  /** Offers depend on the credit report, so both are loaded again. The page stays visible in the meantime. */
  protected async OnDataReload(): Promise<void> {
    await this.DataRetry();
  }
}
