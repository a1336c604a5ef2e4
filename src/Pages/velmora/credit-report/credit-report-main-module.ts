import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal, viewChild, type WritableSignal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import envelope from '@phosphor-icons/core/regular/envelope-simple.svg';
import printer from '@phosphor-icons/core/regular/printer.svg';
import type { BureauReport, TradelineRecord } from '../../../../contract/report.ts';
import type { Profile } from '../../../../contract/profile.ts';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { TuReportFetch } from '../../../shared/data/report-data';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { Icon } from '../../../shared/display/icon';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { isNativeApp } from '../../../shared/util/platform';
import { plainText } from '../../../shared/util/sanitize';
import { AccountDetails } from './account-details';
import { CreditReportPrintComponent } from './credit-report-print';
import {
  _mapAccountsToView,
  type AccountItem,
  addressLines,
  counted,
  fullName,
  nameOf,
  statementsOf,
} from './report-accounts';
import { ReportEntry } from './report-entry';
import { SecurityFreeze } from './security-freeze';
import { SendCreditReportDialog } from './send-credit-report-dialog';

interface CreditReport {
  report: BureauReport;
  profile: Profile;
  /** The entry that the address names. */
  asked: string;
}

export class CreditReportGuard extends RouteGuard<CreditReport> {
  override readonly access = 'enhanced';

  async onEnter({ params }: Address): Promise<CreditReport> {
    const [report, profile] = await Promise.all([TuReportFetch(), ProfileFetch()]);
    return { report, profile, asked: (params['id'] as string | undefined) ?? '' };
  }
}

@Component({
  selector: 'credit-report-page',
  imports: [
    AccountDetails,
    CreditReportPrintComponent,
    Icon,
    ngModalDialog,
    NgTemplateOutlet,
    PageHead,
    ReportEntry,
    SecurityFreeze,
  ],
  templateUrl: 'credit-report-main-module.html',
  styleUrl: 'credit-report-main-module.scss',
})
export class CreditReportPage extends VelmoraPage<CreditReport> {
  protected readonly caret = caret;
  protected readonly envelope = envelope;
  protected readonly printer = printer;
  /** The phone's web view can't print. */
  protected readonly isWeb = !isNativeApp();
  protected readonly printing = signal(false);
  private readonly _host = viewChild.required(ngModalDialog);
  protected readonly counted = counted;
  protected readonly addressLines = addressLines;
  protected readonly plainText = plainText;
  private readonly _scroller = inject(ScrollerService);

  protected readonly report = computed(() => this.data().report);
  protected readonly asked = computed(() => this.data().asked);
  private readonly _opened = computed(() => _mapAccountsToView(this.report(), 'opened'));
  private readonly _closed = computed(() => _mapAccountsToView(this.report(), 'closed'));
  protected readonly accounts = computed(() => this._opened().accounts);
  protected readonly closedAccounts = computed(() => this._closed().accounts);
  protected readonly collectionAccounts = computed(() => this._opened().collections);
  protected readonly closedCollectionAccounts = computed(() => this._closed().collections);

  protected readonly userData = computed(() => this.report().userData);
  protected readonly customerStatement = computed(() => this.report().consumerStatement);
  protected readonly statements = computed(() => statementsOf(this.report()));
  protected readonly names = computed(() => this.userData().names.map(nameOf));
  protected readonly fullName = computed(() => fullName(this.userData(), this.data().profile));
  protected readonly updated = computed(() => DateToText(this.userData().reportDate, { shortM: true }));

  private readonly _asks_account = computed(() => this._Holds(this.closedAccounts()));
  private readonly _asks_collection = computed(() => this._Holds(this.closedCollectionAccounts()));
  protected readonly showClosedAccounts = linkedSignal(() => this._asks_account());
  protected readonly showClosedCollections = linkedSignal(() => this._asks_collection());

  protected PrintReport(): void {
    this.printing.set(true);
  }

  protected OnPrintingDone(): void {
    this.printing.set(false);
  }

  protected SendEmail(): void {
    this._host().Open(SendCreditReportDialog);
  }

  private _Holds(list: AccountItem[]): boolean {
    return list.some(({ tradeLineLogicalId }) => tradeLineLogicalId === this.asked());
  }

  protected Toggle(shown: WritableSignal<boolean>, target: HTMLElement): void {
    shown.update((was) => !was);
    if (shown()) void this._scroller.scrollTo({ target, timing: 150, offset: 45 });
  }

  protected isDue({ amountPastDue }: TradelineRecord): boolean {
    return amountPastDue > 0;
  }

  protected readonly day = (day: string): string => DateToText(day, { shortM: true });
}

export const RoutePageModule = pageRoutes(CreditReportPage, CreditReportGuard);
