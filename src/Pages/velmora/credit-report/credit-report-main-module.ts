/*
 * Loads the credit report and the member's profile before the page opens, and derives what the
 * page shows from them. The guard handles special addresses first, then fetches the data; the page
 * receives its result as `data()`. From there, computed signals lead from the report, corrected by
 * the current credit lock, to the lists of accounts, the names and the statements. The id in the
 * address decides which closed lists start unfolded and whether the linked entry is missing.
 * Printing and the folding of lists are the only state that the page itself changes.
 */
import { Location, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal, type WritableSignal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import envelope from '@phosphor-icons/core/regular/envelope-simple.svg';
import locked from '@phosphor-icons/core/regular/lock-simple.svg';
import unlocked from '@phosphor-icons/core/regular/lock-simple-open.svg';
import printer from '@phosphor-icons/core/regular/printer.svg';
import type { BureauReport } from '../../../../contract/report.ts';
import type { Profile } from '../../../../contract/profile.ts';
import { currentLock, isFrozen, loadCreditLock, lockedAgain, lockLabel } from '../../../shared/credit-lock/credit-lock';
import { ManageCreditLock } from '../../../shared/credit-lock/manage-credit-lock';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { TuReportClear, TuReportFetch } from '../../../shared/data/report-data';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { TrdLinkNotice } from '../../../shared/reviews/link-notice';
import { hasCreditReport, isOnOwnAccount } from '../../../shared/session/user-session';
import { decrypted } from '../../../shared/settings/decrypted';
import { VerifyEmail } from '../../../shared/settings/verify-email';
import { DateToText } from '../../../shared/util/dates';
import { counted } from '../../../shared/util/numbers';
import { isNativeApp } from '../../../shared/util/platform';
import { plainText } from '../../../shared/util/sanitize';
import { AccountDetails } from './account-details';
import { confirmEmail } from './confirm-email';
import { CreditReportPrintComponent } from './credit-report-print';
import {
  _mapAccountsToView,
  type AccountItem,
  addressLines,
  billsOf,
  fullName,
  hasReport,
  isBill,
  isDue,
  nameOf,
  statementsOf,
} from './report-accounts';
import { MissingReport } from './missing-report';
import { ReportEntry } from './report-entry';
import { SecurityFreeze } from './security-freeze';
import { SendCreditReportDialog } from './send-credit-report-dialog';

interface CreditReport {
  report: BureauReport;
  profile: Profile;
  /** The id of the entry in the address, which opens expanded. */
  linked_id: string;
}

/**
 * Produces the data that `CreditReportPage` works with. Both are typed with `CreditReport`, so a
 * new field has to be added there and returned by `onEnter`.
 */
export class CreditReportGuard extends RouteGuard<CreditReport> {
  override readonly access = 'enhanced';

  async onEnter({ params, query }: Address): Promise<CreditReport> {
    const key = query['confirm-email-key'] as string | undefined;
    // `confirmEmail` ends in a redirect or an error and never returns normally. Nothing below runs
    // for such an address, so the report isn't requested before the email address is confirmed.
    if (key) await confirmEmail(key);
    // Older links for changes in the report use this address.
    if (query['timeline'] === 'true') redirectTo('/timeline');
    // The requests run side by side. If the report or the profile fails, the page doesn't open.
    // The third result is ignored here, since the page reads the lock through `currentLock`; for
    // members without a full report it is just `false`, and nothing is requested.
    const [report, profile] = await Promise.all([
      TuReportFetch(),
      ProfileFetch(),
      // If the credit lock can't be loaded, the report still opens. Tapping the lock loads it again.
      hasCreditReport() && loadCreditLock().catch(() => null),
    ]);
    // The report may be available later, so this answer isn't stored.
    if (!hasReport(report)) TuReportClear();
    // An empty `linked_id` means that the address points to no entry, and `is_gone` relies on
    // that.
    return { report, profile, linked_id: (params['id'] as string | undefined) ?? '' };
  }
}

@Component({
  selector: 'credit-report-page',
  imports: [
    AccountDetails,
    CreditReportPrintComponent,
    ManageCreditLock,
    MissingReport,
    NgTemplateOutlet,
    pageParts,
    ReportEntry,
    SecurityFreeze,
    TrdLinkNotice,
    VerifyEmail,
  ],
  templateUrl: 'credit-report-main-module.html',
  styleUrl: 'credit-report-main-module.scss',
})
export class CreditReportPage extends VelmoraPage<CreditReport> {
  protected readonly caret = caret;
  protected readonly envelope = envelope;
  protected readonly printer = printer;
  /** Printing isn't possible in the phone app. */
  protected readonly isWeb = !isNativeApp();
  /**
   * True while the printable document is wanted. `PrintReport` sets it and `OnPrintingDone` clears
   * it.
   */
  protected readonly printing = signal(false);
  private readonly _dialog = dialogHost();
  protected readonly counted = counted;
  protected readonly isBill = isBill;
  protected readonly isDue = isDue;
  protected readonly addressLines = addressLines;
  protected readonly plainText = plainText;
  private readonly _scroller = inject(ScrollerService);
  private readonly _location = inject(Location);

  /**
   * Everything below reads the report through this signal instead of `data()`, so a changed lock
   * shows up everywhere. The nested objects are copied, because the loaded report must stay as it
   * was. Any lock other than "unlocked" counts as frozen.
   */
  protected readonly report = computed(() => {
    const { report } = this.data();
    const lock = currentLock();
    // The member may have changed the lock since the report was loaded.
    return lock
      ? { ...report, consumerStatement: { ...report.consumerStatement, frozen: lock !== 'unlocked' } }
      : report;
  });
  /** The member hasn't verified their email address. It may belong to somebody else, so the report stays hidden. */
  protected readonly isUnverified = computed(() => this.report().userData.reportStatus === 'UNVERIFIED_EMAIL');
  /**
   * The call inside refers to the imported function, not to this field of the same name.
   */
  protected readonly hasReport = computed(() => hasReport(this.report()));
  protected readonly email = computed(() => decrypted(this.data().profile.email));
  protected readonly linked_id = computed(() => this.data().linked_id);
  /**
   * One pass over the report gives both accounts and collections. The four lists below share these
   * two results instead of splitting the report again.
   */
  private readonly _opened = computed(() => _mapAccountsToView(this.report(), 'opened'));
  private readonly _closed = computed(() => _mapAccountsToView(this.report(), 'closed'));
  protected readonly accounts = computed(() => this._opened().accounts);
  protected readonly closedAccounts = computed(() => this._closed().accounts);
  protected readonly collectionAccounts = computed(() => this._opened().collections);
  protected readonly closedCollectionAccounts = computed(() => this._closed().collections);
  protected readonly bills = computed(() => billsOf(this.report()));

  protected readonly userData = computed(() => this.report().userData);
  protected readonly customerStatement = computed(() => this.report().consumerStatement);
  protected readonly statements = computed(() => statementsOf(this.report()));
  protected readonly names = computed(() => this.userData().names.map(nameOf));
  protected readonly fullName = computed(() => fullName(this.userData(), this.data().profile));
  protected readonly updated = computed(() => DateToText(this.userData().reportDate, { shortM: true }));

  /**
   * True if the address names an entry that is in none of the four lists and isn't a public record
   * either, for example because it has left the report since the link was made. Without an id in
   * the address this is false.
   */
  protected readonly is_gone = computed(() => {
    const { accounts, closedAccounts, collectionAccounts, closedCollectionAccounts } = this;
    const lists = [accounts(), closedAccounts(), collectionAccounts(), closedCollectionAccounts()];
    const has_record = this.report().publicRecords.some(({ id }) => id === this.linked_id());
    return !!this.linked_id() && !has_record && !lists.some((list) => this._Holds(list));
  });

  protected readonly is_full = hasCreditReport();
  protected readonly is_own = isOnOwnAccount();
  protected readonly lock_state = computed(() => {
    const lock = currentLock();
    // Until the lock is known, there is no label and the lock counts as off, although the icon is
    // the closed one.
    if (!lock) return { label: '', is_on: false, icon: locked };
    const is_on = lock !== 'unlocked';
    // The label and the icon come from the same `is_on`, so they can't disagree. `isFrozen` only
    // refines the label.
    return { label: lockLabel(is_on, isFrozen(lock)) + lockedAgain(), is_on, icon: is_on ? locked : unlocked };
  });

  private readonly _asks_account = computed(() => this._Holds(this.closedAccounts()));
  private readonly _asks_collection = computed(() => this._Holds(this.closedCollectionAccounts()));
  /**
   * Starts unfolded if the linked entry is among the closed accounts, as it would be hidden
   * otherwise. The member can still fold the list: that choice holds until the computed answer
   * itself changes, not whenever the report does.
   */
  protected readonly showClosedAccounts = linkedSignal(() => this._asks_account());
  protected readonly showClosedCollections = linkedSignal(() => this._asks_collection());

  /**
   * Nothing is printed here. `CreditReportPrintComponent` opens the print dialog itself once it
   * has rendered.
   */
  protected PrintReport(): void {
    this.printing.set(true);
  }

  protected OnPrintingDone(): void {
    this.printing.set(false);
  }

  protected SendEmail(): void {
    this._dialog.Open(SendCreditReportDialog);
  }

  /** The member has closed the entry that the address points to, so the address becomes that of the whole report. */
  protected Closed(): void {
    // Replacing the address adds no step to the browser's history. The current history state is
    // passed along, because it would be lost otherwise.
    this._location.replaceState('/credit-report', '', this._location.getState());
  }

  private _Holds(list: AccountItem[]): boolean {
    return list.some(({ tradeLineLogicalId }) => tradeLineLogicalId === this.linked_id());
  }

  /**
   * Works for either closed list, as the caller passes the signal. The page scrolls only when the
   * list has just been opened, so the new value has to be set before it is read.
   */
  protected Toggle(shown: WritableSignal<boolean>, target: HTMLElement): void {
    shown.update((was) => !was);
    if (shown()) void this._scroller.scrollTo({ target, timing: 150, offset: 45 });
  }

  protected readonly day = (day: string): string => DateToText(day, { shortM: true });
}

export const RoutePageModule = pageRoutes(CreditReportPage, CreditReportGuard);
