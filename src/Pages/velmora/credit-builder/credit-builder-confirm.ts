/*
 * Obtains consent to report payments, either for one bill or for all. The guard reads the bill and
 * the wanted kind from the address and adds the reporting data, from which the page lists the
 * eligible bills. `Enable` sends the consent and then leads to the credit reporting tab or, if the
 * wanted kind isn't among the listed bills, to the page for adding one. Linking a checking account
 * is a separate way out that gives no consent.
 */
import { Component, computed, inject } from '@angular/core';
import type { BillKind, ReportingPage } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { accepted } from '../../../shared/data/data-module';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import { billName, getIconClassName, kindOf, lastPayment } from './bills';

interface Consent {
  reporting: ReportingPage;
  /** The id of one bill, or "all". */
  account: string;
  /** The kind of bill that the member wants to add next. */
  type: BillKind | null;
}

class CreditBuilderConfirmGuard extends RouteGuard<Consent> {
  override readonly access = 'full';

  async onEnter({ query }: Address): Promise<Consent> {
    const answer = await API.fetchV3({ method: 'GET', action: 'creditaccount/reporting', retry: 1, silent: true });
    // Without an account in the address, the consent covers all bills. An id is turned into text
    // so that it can be compared with the ids of the bills.
    return { reporting: accepted(answer), account: String(query['account'] ?? 'all'), type: kindOf(query['type']) };
  }
}

/** Asks for the member's consent to report the payments of their bills. */
@Component({
  selector: 'credit-builder-confirm-page',
  imports: [pageParts],
  templateUrl: 'credit-builder-confirm.html',
  styleUrls: ['tabs.scss', 'forms.scss'],
})
export class CreditBuilderConfirmPage extends VelmoraPage<Consent> {
  protected readonly billName = billName;
  protected readonly lastPayment = lastPayment;
  protected readonly getIconClassName = getIconClassName;

  protected readonly has_account = computed(() => this.data().reporting.synced_checking_accounts.length > 0);
  protected readonly bills = computed(() => {
    const { account, reporting } = this.data();
    // An id that isn't among the eligible accounts gives an empty list.
    return reporting.eligible_accounts.filter(({ id }) => account === 'all' || id === account);
  });
  protected readonly consent = draft({
    start: () => ({ agreed: false }),
    check: ({ agreed }) => ({ agreed: agreed ? '' : 'Please agree first.' }),
    send: (_, once): Promise<object> => {
      // Sends the id or "all" from the address, not the ids of the bills on the screen.
      const data = { account: this.data().account };
      return API.fetchV3({ method: 'POST', action: 'creditaccount/EnableReporting', data, events: false, ...once });
    },
    says: () => ['Credit Builder', 'was enabled'],
  });

  private readonly _page = inject(CurrentPage);
  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();

  protected async SyncCheckingAccount(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const from = { qfLoanType: 'Bank Account' };
    if (!(await openLinking(this._dialog, from, { returnTo: '/credit-builder/confirm' }))) return;
    // That page waits until the account's bills are found. Consent that is given earlier includes none of them.
    this._page.BackTo('/credit-builder?tab=credit_reporting');
  }

  protected async Enable(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const { type } = this.data();
    // Worked out before the request, from the bills the member has seen. With the type 'RENT' and
    // no rent among them it is true. Without a type it is null, and the page goes on to the tab.
    const is_missing = type && !this.bills().some(({ accountType }) => accountType === type);
    // Consent has to be accepted before moving on, because the page for adding a bill sends
    // members without it back here.
    if (!(await this.consent.send())) return;
    void this._toast.Show('Credit Builder is enabled');
    // Replaces this page in the history, so that going back doesn't ask for a consent that was
    // already given.
    if (is_missing) return navigateTo(addressOf`/credit-builder/add?type=${type}`, { method: 'replace' });
    this._page.BackTo('/credit-builder?tab=credit_reporting');
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderConfirmPage, CreditBuilderConfirmGuard);
