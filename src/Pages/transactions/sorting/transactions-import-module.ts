/*
 * Leads the member through an import whose steps and state are kept in `ImportFlow`, which the
 * page provides, so each visit has its own. The page itself deals with what surrounds the flow: it
 * takes a file from the picker, from a drop or from `AppData`, asks before a started import is
 * left, and decides where Back and the final buttons lead. A visit that began in the budget
 * returns there.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import upload from '@phosphor-icons/core/regular/upload-simple.svg';
import remove from '@phosphor-icons/core/regular/x.svg';
import { AccountPicker } from '../../../shared/accounts/account-picker';
import { API, HttpFailure } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import type { BudgetAccount } from '../../../shared/money/budget-store';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { AppData } from '../../../shared/http/app-data';
import { askBeforeLeaving, stepBackFirst } from '../../../shared/overlay/ask-before-leaving';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isNativeAndroid } from '../../../shared/util/platform';
import { ImportCategories } from './import/import-categories';
import { ImportColumns } from './import/import-columns';
import { ImportFlow } from './import/import-flow';
import { ImportReview } from './import/import-review';

class ImportPageResolver extends RouteGuard<BudgetAccount[]> {
  override readonly access = 'enhanced';
  override readonly editors_only = true;
  private readonly _service = inject(TransactionsService);

  async onEnter(): Promise<BudgetAccount[]> {
    // Both are loaded at the same time. Only a missing answer for the accounts stops the page from
    // opening; the result for the categories isn't looked at.
    const [accounts] = await Promise.all([this._service.LoadAccounts(), this._service.LoadCategories()]);
    if (!accounts) throw new HttpFailure(0);
    return this._service.GetAccounts();
  }
}

/** Imports transactions from a file, step by step. */
@Component({
  selector: 'transactions-import-page',
  imports: [AccountPicker, ImportCategories, ImportColumns, ImportReview, pageParts],
  providers: [ImportFlow],
  templateUrl: 'transactions-import-page.html',
  styleUrl: 'transactions-import-page.scss',
})
export class TransactionImport extends VelmoraPage<BudgetAccount[]> {
  protected readonly icons = { back, remove, upload };
  /** Android goes by the type that the sender gave the file, and banks often call a CSV file something else. */
  protected readonly acceptedFileTypes = isNativeAndroid() ? '' : '.csv,.tsv,.txt,text/csv';

  protected readonly flow = inject(ImportFlow);
  private readonly _page = inject(CurrentPage);
  private readonly _query = inject(ActivatedRoute).snapshot.queryParams;
  /**
   * Taken from the address once, when the page is created, so later changes to the query don't
   * affect it.
   */
  protected readonly from_budget = this._query['from'] === 'budget';

  protected readonly drafting = change({
    send: (data: object, once) => API.fetchV3({ method: 'POST', action: 'budget/regenerate-budget', data, ...once }),
    says: () => ['your budget', 'was calculated'],
  });

  constructor() {
    super();
    // The file's name stands for work that could be lost. On screen 3 with "may.csv" this is
    // "may.csv"; on screen 6 it is empty, because the import is over.
    const now = (): string => (this.flow.screen() === 6 ? '' : this.flow.fileName());
    askBeforeLeaving({
      now,
      // Nothing counts as saved before the last screen, so a chosen file by itself makes a
      // difference to `now`.
      saved: () => '',
      sent: () => (this.flow.importing() ? now() : null),
      // A step may have loaded during the question. The page closes all the same.
      discard: () => this.flow.RemoveFile(),
    });
    // Only screens 2 to 5 have a step to go back to. From screen 1 and screen 6 the member leaves
    // the page, and while a step is loading, the flow isn't moved.
    stepBackFirst(
      () => this.flow.screen() > 1 && this.flow.screen() < 6 && !this.flow.loading(),
      () => this.Back(),
    );
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // Both events go out in a later task, after `ngOnInit` has finished.
    setTimeout(() => {
      events.emit('$page:vlm:tabs', false);
      events.emit('$page:vlm:leftnav', false);
    });
    const handed_over = AppData.getKey('transactionsFile');
    // The file is removed before it is known whether it will be used, so a later visit can't
    // import it by accident.
    AppData.clearKey('transactionsFile');
    // Without `auto` in the address, a file that was handed over is ignored.
    if (handed_over && this._query['auto']) this.flow.SetFile(handed_over);
  }

  protected Choose(files: FileList | null | undefined): void {
    // Takes the first file if there are several. A cancelled picker or a drop without files gives
    // nothing, and the flow keeps what it has.
    const [file] = files ?? [];
    if (file) this.flow.SetFile(file);
  }

  protected Drop(event: DragEvent): void {
    // Otherwise the browser would open the dropped file in place of the page.
    event.preventDefault();
    this.Choose(event.dataTransfer?.files);
  }

  protected Back(): void {
    // The flow goes first. Only if it has no step to go back to does the page itself close.
    if (this.flow.Back()) return;
    // Replacing the entry keeps the finished or abandoned import out of the history, so going back
    // from the budget doesn't lead here again.
    if (this.from_budget) navigateTo('/budget?from=import-back', { method: 'replace' });
    else this._page.Back();
  }

  protected ViewTransactions(): void {
    navigateTo('/transactions?dateText=all-time', { method: 'replace' });
  }

  /** The setup of the budget goes on with amounts that are based on the imported transactions. */
  protected async ReturnToBudget(): Promise<void> {
    // If the calculation fails, the member stays on this page and can start it again.
    if (await this.drafting.run({})) navigateTo('/budget?from=import-back', { method: 'replace' });
  }
}

export const RoutePageModule = pageRoutes(TransactionImport, ImportPageResolver, {
  failure: 'There was an error in trying to retrieve your data',
});
