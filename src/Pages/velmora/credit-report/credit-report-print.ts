/*
 * Builds a printable document from the report and sends it to the browser's print dialog. Computed
 * signals sort the accounts into titled groups, each with a sentence for when it is empty where
 * one is needed. After the first render, the constructor's callback moves the element to the end
 * of the body and prints. The parent learns through `onPrintingDone` that it can remove the
 * component.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import type { BureauReport } from '../../../../contract/report.ts';
import { DateToText } from '../../../shared/util/dates';
import { plainText } from '../../../shared/util/sanitize';
import { AccountDetails } from './account-details';
import {
  _mapAccountsToView,
  addressLines,
  billsOf,
  nameOf,
  orderEmployerByDate,
  statementsOf,
} from './report-accounts';
import { SecurityFreeze } from './security-freeze';

/** The complete report as one document. It starts printing by itself, and emits an event afterwards. */
@Component({
  selector: 'credit-report-print',
  imports: [AccountDetails, SecurityFreeze],
  templateUrl: 'credit-report-print.html',
  styleUrl: 'credit-report-print.scss',
  // The document is next to the app in the page, and the global styles hide the app while printing.
  encapsulation: ViewEncapsulation.None,
})
export class CreditReportPrintComponent {
  readonly report = input.required<BureauReport>();
  readonly fullname = input.required<string>();
  readonly onPrintingDone = output();

  protected readonly userData = computed(() => this.report().userData);
  protected readonly statements = computed(() => statementsOf(this.report()));
  /**
   * Bills get a group only if there are some. Collections combine open and closed ones, so their
   * sentence depends on both: with no open and two closed ones it says that there are no open
   * collections, and with none at all that there are no collections.
   */
  protected readonly groups = computed(() => {
    const [opened, closed] = [_mapAccountsToView(this.report(), 'opened'), _mapAccountsToView(this.report(), 'closed')];
    const none = (kind: string, of: readonly unknown[]): string =>
      of.length ? '' : `There are no ${kind} on this report.`;
    const bills = billsOf(this.report());
    return [
      { title: 'Open Accounts', accounts: opened.accounts, none: none('open accounts', opened.accounts) },
      { title: 'Closed Accounts', accounts: closed.accounts, none: none('closed accounts', closed.accounts) },
      ...(bills.length ? [{ title: 'Rent & Utilities', accounts: bills }] : []),
      {
        title: 'Collections',
        accounts: [...opened.collections, ...closed.collections],
        collection: true,
        none: none(closed.collections.length ? 'open collections' : 'collections', opened.collections),
      },
    ];
  });
  protected readonly names = computed(() => this.userData().names.map(nameOf));
  protected readonly employers = computed(() => orderEmployerByDate(this.userData().employers));

  protected readonly addressLines = addressLines;
  protected readonly plainText = plainText;
  protected readonly day = (day: string): string => DateToText(day, { shortM: true });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Removes the `afterprint` listener if the component is destroyed first, so a later print of
    // something else can't trigger the output.
    const done = new AbortController();
    inject(DestroyRef).onDestroy(() => done.abort());
    // Printing has to wait for the first render, or the document would still be empty.
    afterNextRender(() => {
      document.body.append(host);
      // In some browsers, `print` returns before printing is finished.
      addEventListener('afterprint', () => this.onPrintingDone.emit(), { once: true, signal: done.signal });
      // This comes last: the element must already be in its place, and in browsers where `print`
      // blocks, `afterprint` can fire before the call returns.
      print();
    });
  }
}
