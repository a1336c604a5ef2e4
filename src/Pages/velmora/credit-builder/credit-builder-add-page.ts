/*
 * Lets a member pick payments that were found for a bill and asks the service to report them. The
 * guard loads the candidates, and a member without consent is sent to the consent page. Choosing
 * has two phases, told apart by `selectType`: first a kind and a candidate, then the
 * certification, with a document if it is needed. The chosen kind and the selected id are the
 * shared state, from which the order of the list, the chosen bill and the need for a document are
 * derived. Both are also kept while a photo is taken, so that the second phase can be restored.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { AddBillPage, BillCandidate, BillKind } from '../../../../contract/credit-builder.ts';
import type { Receipt } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { accepted } from '../../../shared/data/data-module';
import { formValue } from '../../../shared/forms/form-value';
import { Radio } from '../../../shared/forms/toggles/radio';
import { AppData } from '../../../shared/http/app-data';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { keepInput, lostInput } from '../../../shared/transactions/receipts/camera-input';
import { openReceipt } from '../../../shared/transactions/receipts/open-receipt';
import { ReceiptUploaderComponent } from '../../../shared/transactions/receipts/receipt-uploader';
import { MoneyFormat } from '../../../shared/pipes/money-format';
import { plainText } from '../../../shared/util/sanitize';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import { billKinds, isIneligibleForRent, kindOf } from './bills';
import { CreditBuilderBillAdded } from './credit-builder-overlay';

interface AddBill extends AddBillPage {
  /**
   * Taken from the address, so the page can open with a kind already chosen. Null leaves the
   * choice to the member, and `ShowSelection` insists on one.
   */
  type: BillKind | null;
}

export class CreditBuilderAddGuard extends RouteGuard<AddBill> {
  override readonly access = 'full';

  async onEnter({ query }: Address): Promise<AddBill> {
    const action = 'creditaccount/bill-candidates';
    const answer = accepted(await API.fetchV3({ method: 'GET', action, retry: 1, silent: true }));
    // Bills are only reported with the member's consent.
    if (!answer.consented) redirectTo('credit-builder/confirm');
    return { ...answer, type: kindOf(query['type']) };
  }
}

/**
 * The number of payments shown for a candidate until the member asks for more.
 */
const few = 2;

/** Finds the payments for another bill and requests that they are reported. */
@Component({
  selector: 'credit-builder-add-page',
  imports: [MoneyFormat, pageParts, Radio, ReceiptUploaderComponent],
  templateUrl: 'credit-builder-add-page.html',
  styleUrls: ['forms.scss', 'credit-builder-add-page.scss'],
})
export class CreditBuilderAddPage extends VelmoraPage<AddBill> {
  /**
   * Labels and values are split from the same pairs, so the same index in both lists means the
   * same kind.
   */
  protected readonly typeLabels = billKinds.map(([label]) => label);
  protected readonly typeValues = billKinds.map(([, kind]) => kind);
  protected readonly typeSelected = formValue<BillKind | null>(() => this.data().type);
  protected readonly selecion_error = signal(false);

  protected readonly keyword = signal('');
  /** The payments that match the search. Those that can't be rent come last if the member looks for it. */
  protected readonly results = computed(() => {
    // An empty keyword is contained in any description, so without a search nothing is filtered
    // out.
    const keyword = this.keyword().trim().toLowerCase();
    const kind = this.typeSelected();
    // `filter` returns a new array, so sorting doesn't reorder the loaded data. The flags become
    // numbers: an ineligible `a` and an eligible `b` give 1 - 0 = 1, which puts `a` after `b`.
    // Equal flags give 0 and keep their order.
    return this.data()
      .results.filter(({ description }) => plainText(description).toLowerCase().includes(keyword))
      .sort((a, b) => Number(isIneligibleForRent(a, kind)) - Number(isIneligibleForRent(b, kind)));
  });
  protected readonly selected = signal<string | null>(null);
  protected readonly show_more_transactions = signal(false);
  protected readonly blocked_by_mortgage = computed(() => this.data().has_mortgage && this.typeSelected() === 'RENT');

  /** True once the member has chosen a bill and has to certify it. */
  protected readonly selectType = signal(false);
  /** New data leaves out a bill that was added. It stays here until the member has been told so. */
  protected readonly chosen = linkedSignal<BillCandidate | null, BillCandidate | null>({
    source: () => this.data().results.find(({ id }) => id === this.selected()) ?? null,
    // `selectType` decides whether a bill that is missing from new data is kept. Because it is
    // read here, going back to the list runs this again and drops such a bill.
    computation: (bill, before) => bill ?? (this.selectType() && before ? before.value : null),
  });
  /** If the payments don't look like rent, the member has to upload the lease as proof. */
  protected readonly need_file = computed(() => isIneligibleForRent(this.chosen(), this.typeSelected()));
  protected readonly uploading = signal(false);
  /** The app was ended while the camera was open, so the page goes on with the bill that was chosen before. */
  protected readonly resumes = signal(false);
  /**
   * The draft holds just the certification and the files. Kind and candidate live in signals
   * outside it, so `AddBill` passes them to `send` as a separate argument. The check reads
   * `need_file` anew, so another kind can add or lift the need for a document.
   */
  protected readonly bill = draft({
    start: () => ({ certified: false, files: [] as Receipt[] }),
    check: ({ certified, files }) => ({
      certified: certified ? '' : 'Please certify this first.',
      files: this.need_file() && !files.length ? 'Please attach a document first.' : '',
    }),
    send: (_, once, data: { accountType: BillKind; candidate: string; document?: string }) =>
      API.fetchV3({ method: 'POST', action: 'creditaccount/AddBill', data, events: false, ...once }),
    says: () => ['your bill', 'was added'],
  });
  protected readonly certification = computed(() =>
    this.typeSelected() === 'RENT'
      ? 'I certify that this rent payment is for my primary residence, isn’t already reported on my TransUnion credit report, and that I have no active mortgages.'
      : 'I certify that I am not already reporting this account on my TransUnion credit report.',
  );

  private readonly _page = inject(CurrentPage);
  private readonly _dialog = dialogHost();
  /**
   * One switch expands the payments of all candidates together. With 5 payments, 2 are shown
   * before and 5 after. `has_more` needs more than 2, so exactly 2 payments count as complete.
   */
  protected readonly lines = <T>(payments: readonly T[]): readonly T[] =>
    this.show_more_transactions() ? payments : payments.slice(0, few);
  protected readonly has_more = computed(() =>
    this.results().some(({ transactions_ui }) => transactions_ui.length > few),
  );

  override ngOnInit(): void {
    super.ngOnInit();
    const { kind, bill } = (lostInput('bill') ?? {}) as { kind?: BillKind; bill?: string };
    // A kind without an id, or an id without a kind, can't be certified, so the page then starts
    // from the beginning.
    if (!kind || !bill) return;
    this.typeSelected.set(kind);
    this.selected.set(bill);
    // Enters the second phase directly, without `ShowSelection`, so the question about rent isn't
    // asked here.
    this.selectType.set(true);
    this.resumes.set(true);
  }

  protected KeepChosen(photographing: boolean): void {
    // Key and field names must match what `ngOnInit` reads back.
    keepInput('bill', photographing ? { kind: this.typeSelected(), bill: this.selected() } : null);
  }

  protected SelectType(kind: string): void {
    this.typeSelected.set(kindOf(kind));
    this.selecion_error.set(false);
  }

  protected SearchTransaction(text: string | null): void {
    this.keyword.set(text ?? '');
  }

  /**
   * Checks the choice before the certification is shown. If the payments don't look like rent, the
   * member is asked first. After a yes, the method calls itself with `force`, which skips the
   * question but still runs the checks for a mortgage and a missing kind. A no leaves the list as
   * it is.
   */
  protected async ShowSelection(force = false): Promise<void> {
    const kind = this.typeSelected();
    if (!force && this.need_file()) {
      const confirmed = await this._dialog.Ask(CreditBuilderBillAdded, {
        title: 'Warning',
        content: 'Are you sure this is a rent payment?',
        button: 'Yes, this is my rent',
        button_cancel: 'Cancel',
        is_confirm: true,
        confirm_blue_btn: true,
      });
      return confirmed ? this.ShowSelection(true) : undefined;
    }
    if (this.blocked_by_mortgage()) return;
    if (!kind) return this.selecion_error.set(true);
    this.selectType.set(true);
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected ToggleConfirm(certified: boolean): void {
    this.bill.patch({ certified });
  }

  protected OpenDocument(document: { url: string; name: string }): void {
    void openReceipt(this._dialog, document);
  }

  /** Another bill has to be certified anew, but its lease is often the same. */
  protected ChangeSelection(): void {
    // Must be read before the reset, because the draft starts with an empty list of files.
    const { files } = this.bill();
    this.selectType.set(false);
    this.uploading.set(false); // the uploader is gone, and what it was uploading with it
    this.bill.reset();
    this.bill.patch({ files });
  }

  protected async AddBill(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const [accountType, candidate] = [this.typeSelected(), this.selected()];
    // While a document is still uploading, its address may not be in the draft yet, so nothing is
    // sent.
    if (this.uploading() || !accountType || !candidate) return;
    // Files stay in the draft when the selection changes, so a lease from an earlier choice is
    // left out if this bill doesn't need one. Of several files, the first is sent.
    const document = this.need_file() ? this.bill().files[0]?.url : undefined;
    if (!(await this.bill.send({ accountType, candidate, document }))) return;
    AppData.group('credit-builder', { bill_added: true });
    this._page.BackTo('/credit-builder?tab=credit_reporting');
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderAddPage, CreditBuilderAddGuard);
