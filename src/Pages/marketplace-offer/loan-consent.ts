/*
 * Shows the member's loan request and sends it to lenders once they agree. The request arrives as
 * the page's data; facts turns it into rows, and Consent passes the same record to search, so what
 * was shown is what is sent. The state of search drives the button, the progress text and the
 * error message. A request that succeeds leads on to the loan offers.
 */
import { Component, computed } from '@angular/core';
import type { LoanRequestRecord } from '../../../contract/offers.ts';
import { change } from '../../shared/change/change';
import { navigateTo } from '../../shared/core/navigate';
import { StartPrequalSearch } from '../../shared/data/prequal-data';
import { pageParts } from '../../shared/forms/page-parts';
import { VelmoraPage } from '../../shared/page/route-page';
import { numberToCurrency } from '../../shared/util/numbers';
import { isWeb } from '../../shared/util/platform';
import { Marketplace } from './marketplace';

/** Shows which data lenders will get. No lender is contacted before the member agrees. */
@Component({
  selector: 'loan-consent',
  imports: [Marketplace, pageParts],
  template: `
    <marketplace-hub title="Ask our lending partners" step>
      <div class="qf-main narrow">
        <section class="qf-card" aria-labelledby="consent-request">
          <h2 id="consent-request">Your request</h2>
          <dl class="qf-facts">
            @for (fact of facts(); track fact.label) {
              <div>
                <dt>{{ fact.label }}</dt>
                <dd>{{ fact.value }}</dd>
              </div>
            }
          </dl>
          <a routerLink="/marketplace/loan-request">Change your request</a>
        </section>
        <p class="text">
          With your consent, Quillfin shares this request, your contact information and your credit report with its
          lending partners, so that they can tell which loans you prequalify for. They use a soft inquiry:
          <b>it doesn't affect your credit score.</b>
        </p>
        <div role="status">
          @if (search.busy()) {
            <p class="text">
              We're contacting our lending partners.
              {{ is_web ? 'Please keep this page open' : 'Please keep the app open' }}.
            </p>
          }
        </div>
        @if (search.problem(); as text) {
          <p class="qf-message bad" role="alert">{{ text }}</p>
        }
        <button class="qf-button" type="button" [busy]="search.busy()" (click)="Consent()">Agree and Continue</button>
      </div>
    </marketplace-hub>
  `,
  styleUrl: 'loans.scss',
  styles: `
    dl + a {
      display: inline-block;
      padding: 12px 0;
    }
    .text {
      margin: 0;
      padding: 0 4px;
    }
  `,
})
export class LoanConsent extends VelmoraPage<LoanRequestRecord> {
  /**
   * Only picks the wording for the wait: web users are asked to keep the page open, others the
   * app.
   */
  protected readonly is_web = isWeb();
  /**
   * Holds busy and problem for the template, which needs both from a single place: the status area
   * stays in the page while its text comes and goes, so that screen readers can announce the
   * change.
   */
  protected readonly search = change({
    send: StartPrequalSearch,
    says: () => ['your request for loan offers', 'was sent'],
  });
  /**
   * Rows without a value are dropped by the filter at the end. A monthly payment of null or 0 is
   * turned into an empty text first, so that row disappears instead of showing an amount the
   * member never gave.
   */
  protected readonly facts = computed(() => {
    const { idealAmount, idealMonthlyPayment, reason, employment, annualIncome, ownership } = this.data();
    return [
      { label: 'Loan', value: numberToCurrency(idealAmount) },
      { label: 'Monthly payment', value: idealMonthlyPayment ? numberToCurrency(idealMonthlyPayment) : '' },
      { label: 'For', value: reason },
      { label: 'Employment', value: employment },
      { label: 'Yearly income', value: numberToCurrency(annualIncome) },
      { label: 'Home', value: ownership },
    ].filter(({ value }) => value);
  });

  protected async Consent(): Promise<void> {
    // Moves on only if run reports success; otherwise the member stays here, can read the problem
    // and may press the button again. The method replace asks for this page's place in the
    // history, so that going back doesn't lead to a consent that was already given.
    if (await this.search.run(this.data())) navigateTo('/marketplace/loans-for-me', { method: 'replace' });
  }
}
