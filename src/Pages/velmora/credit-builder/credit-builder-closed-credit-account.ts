/*
 * Shows a closed credit account: its time in good standing, its dates and limit, and its activity.
 * The guard supplies the data and the page derives its texts from it with computed signals, so new
 * data updates them without further steps. The link to the statements appears if there is at least
 * one, and an account without transactions gets a sentence in place of the list.
 */
import { Component, computed } from '@angular/core';
import files from '@phosphor-icons/core/regular/files.svg';
import standing from '@phosphor-icons/core/regular/seal-check.svg';
import type { CreditAccountStatements } from '../../../../contract/credit-builder.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { CreditActivity } from './credit-activity';
import { type Fact, StatementFacts } from './statement-facts';
import { standingTime } from './statements';
import { StatementsGuard } from './statements-guard';

/** A credit account that the member has closed. */
@Component({
  selector: 'credit-builder-closed-credit-account-page',
  imports: [CreditActivity, pageParts, StatementFacts],
  template: `
    <page-head with_back title="Previous Account" />
    <div class="qf-main">
      <section class="qf-card" aria-label="Credit account">
        <div class="good">
          <qf-icon [src]="standing" />
          <div>
            <b>{{ standing_time() }}</b>
            <div class="qf-support qf-muted">Reported in good standing</div>
          </div>
        </div>
        <statement-facts [facts]="facts()" />
        @if (data().statements.length) {
          <a
            class="qf-link with-icon"
            [routerLink]="['/credit-builder/credit-account', data().creditAccountMainPageData.accountPublicId]"
          >
            <qf-icon [src]="files" /> View Statements
          </a>
        }
      </section>
      <section class="qf-card qf-rows" aria-labelledby="activity">
        <div class="qf-card-head">
          <h2 id="activity">Activity</h2>
        </div>
        @if (data().transactions.length) {
          <credit-activity [rows]="data().transactions" />
        } @else {
          <p class="text">Nothing was bought or paid with this account.</p>
        }
      </section>
    </div>
  `,
  styleUrls: ['tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderClosedCreditAccountPage extends VelmoraPage<CreditAccountStatements> {
  /**
   * A template can reach members of its class but not imports, so the icons are exposed as fields.
   */
  protected readonly files = files;
  protected readonly standing = standing;
  protected readonly standing_time = computed(() =>
    standingTime(this.data().creditAccountMainPageData.numMonthsInGoodStanding),
  );
  protected readonly facts = computed<Fact[]>(() => {
    // The dates lie on the loaded object itself, while the limit belongs to the nested account.
    // The limit arrives as text and is shown unchanged; the dates still have to be formatted.
    const { openedAt, closedAt, creditAccountMainPageData: account } = this.data();
    return [
      { label: 'Opened', value: DateToText(openedAt, { shortM: true }) },
      { label: 'Closed', value: DateToText(closedAt, { shortM: true }) },
      { label: 'Credit Limit', value: account.creditLimitStr },
    ];
  });
}

/**
 * The page reads statements, transactions and both dates without checking for them, so whichever
 * guard is used here has to deliver a complete `CreditAccountStatements`.
 */
export const RoutePageModule = pageRoutes(CreditBuilderClosedCreditAccountPage, StatementsGuard);
