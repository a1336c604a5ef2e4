/*
 * Walks through the linked accounts one at a time and asks which loan of the credit report each
 * one is. `current_lnk_acc` is the position in the list, `step` picks the screen, and `_NextLink`
 * moves on to the next account that has candidates or ends the walk. The same component also
 * handles single tasks on one account, such as changing a match or stopping its transactions;
 * these start at another step and close as soon as they are done. Saving goes through `_do`-style
 * guarded requests, and the result leaves through `Close`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, type OnInit, output, signal } from '@angular/core';
import type { Fields } from '../../../../contract/calls.ts';
import type { AccountForLinking, AccountMatch } from '../../../../contract/accounts.ts';
import type { LinkedInstitution } from '../../../../contract/linking.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { API } from '../../api/api';
import { change, type Once } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { debtTypes } from '../../money/queries';
import { ImageError } from '../../directives/images';
import { Radio } from '../../forms/toggles/radio';
import { cleanInput } from '../../util/validators';
import { bankName, idOf, nameOf } from '../../money/account';
import { isTypeUnclear } from './account-type-question';
import type { LinkingData, LinkingStatus, MatchingEnd, ReportAccount, Side } from './linking-data';

/**
 * `make-changes` concerns the account in `editAcc`, which may differ from the one being matched.
 * `only-add` is the end of the walk, when no account is left to ask about.
 */
type Step = 'selection' | 'make-changes' | 'after-stop-link' | 'only-add' | 'resume';

/** What can be saved here, with the words for the messages. */
const changes = {
  changing_link: ['the account', 'was changed'],
  deleting_data: ['the transactions', 'were deleted'],
  keeping_data: ['the transactions', 'were kept'],
  saving_link: ['your answer', 'was saved'],
} as const;
type Doing = keyof typeof changes;
/**
 * A request that hasn't been sent yet. `_change` supplies `once` when it runs, and each request
 * spreads it into its call.
 */
type Ask = (once: Once) => Promise<object>;

const syncing =
  (id: string, data: { sync: boolean; delete: boolean }): Ask =>
  (once) =>
    API.fetchV3({ method: 'POST', action: 'budgeting/accounts/:id/transaction-sync', params: { id }, data, ...once });

const none = '';

/**
 * `||` also replaces an empty logical id. The same id is used for the offered loans and for
 * `editAcc`, which lets `SelectChoice` preselect a loan by its id.
 */
const sideOf = (account: TradelineRecord): Side => ({
  id: account.tradeLineLogicalId || idOf(account),
  name: nameOf(account),
  logo: account.displayIcon ?? null,
});

/** Matches each linked account to its loan in the credit report, so that no debt is counted twice. */
@Component({
  selector: 'tradeline-linking',
  imports: [ImageError, NgTemplateOutlet, pageParts, Radio],
  templateUrl: 'tradeline-linking.html',
  styleUrl: 'tradeline-linking.scss',
})
export class TradelineLinking implements OnInit {
  readonly data = input.required<LinkingData>();
  readonly lnkAccs = input<readonly AccountForLinking[]>([]);
  readonly institutions = input<readonly LinkedInstitution[]>([]);
  /** The link to the bank has just been repaired. */
  readonly fix_linking = input(false);
  readonly onCompleted = output<MatchingEnd>();
  readonly onChanged = output();
  readonly onNext = output<string>();

  readonly step = signal<Step>('selection');
  readonly summary = signal(false);
  readonly sync_issue = signal(false);
  /**
   * -1 means that no account is current. `linkedAcc` is then undefined, and several methods take
   * that as the sign that there is no question to return to.
   */
  readonly current_lnk_acc = signal(-1);
  readonly linkedAcc = computed(() => this.lnkAccs()[this.current_lnk_acc()]);
  readonly syncedAccounts = computed(() => this._Names(false));
  readonly errorAccounts = computed(() => this._Names(true));
  readonly editAcc = signal<{ trade: Side | null; linked: Side } | null>(null);
  readonly show_account_type_ques = signal(false);

  protected readonly loan_types = debtTypes;
  protected readonly userAccounts = signal<ReportAccount[]>([]);
  /** Whether the member has kept one of the likely accounts manually. */
  protected readonly by_hand = computed(() =>
    this.linkedAcc()?.tradelines.some(
      ({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced === false,
    ),
  );
  protected readonly revealed = signal(false);
  protected readonly entering = signal(false);
  /** The chosen account of the report; empty if the member chose "none of them". */
  protected readonly chosen = signal<string | null>(null);
  protected readonly account_type = signal('');
  /**
   * `busy` is declared further down, which works because `send` reads it only when a request runs.
   * It is cleared in `finally`, so a failed request doesn't block the next attempt.
   */
  private readonly _change = change({
    send: ({ what, ask }: { what: Doing; ask: Ask }, once) => {
      this.busy.set(what);
      return ask(once).finally(() => this.busy.set(null));
    },
    says: ({ what }) => changes[what],
  });
  protected readonly invalid_error = this._change.problem;
  /** Only one request runs at a time, so a second tap does nothing. */
  protected readonly busy = signal<Doing | null>(null);
  /**
   * True when a match is to be changed but the account has no loan in the report yet.
   */
  protected readonly match_to_report = computed(() => !!this.data().changelinking && !this.editAcc()?.trade);
  /**
   * Names only banks without a failure: two give “A and B are linked.”, one gives “A is linked.”
   */
  protected readonly header = computed(() => {
    const names = this.syncedAccounts();
    if (!names.length) return 'Your accounts are linked.';
    return `${names.join(' and ')} ${names.length > 1 ? 'are' : 'is'} linked. New transactions arrive in a moment.`;
  });

  protected readonly none = none;
  /**
   * Loans that the member came for but left unmatched. `Close` reports the last one as `active_id`
   * unless a failed bank takes that place.
   */
  private readonly _skipped_report_accs: string[] = [];

  ngOnInit(): void {
    const { deletelinking, changelinking, resume_transactions, unsync_transactions, budgetingId } = this.data();
    if (resume_transactions) return this.step.set('resume');
    // These tasks concern one known account, so the walk is skipped. If that account isn't in
    // `lnkAccs`, the index is -1 and there is no current account.
    if (deletelinking || unsync_transactions || changelinking) {
      this.editAcc.set(this._Match(budgetingId ?? ''));
      this.current_lnk_acc.set(this.lnkAccs().findIndex(({ id }) => id === budgetingId));
      return this.step.set('make-changes');
    }
    // The problem screen appears only if every bank failed. With at least one working bank the
    // matching goes on, and the failures come up in the summary at the end.
    if (this.institutions().length && !this.syncedAccounts().length) return this.sync_issue.set(true);
    this._NextLink();
  }

  /**
   * Turns the final state into the result for the overlay. A general `connect-multiple-error` with
   * exactly one failed bank is narrowed to `connect-error` with that bank's id, because the
   * overlay starts a repair only when it gets an id.
   */
  Close(state?: LinkingStatus): void {
    const end: MatchingEnd = { status: state };
    if (this.data().tradelineLogicalId) end.redirect = true;
    const failed = this.institutions().filter((institution) => institution.failed);
    const alone = state === 'connect-multiple-error' && failed.length === 1;
    if (failed[0] && (state === 'connect-error' || alone))
      Object.assign(end, { status: 'connect-error', active_id: failed[0].id });
    else if (this._skipped_report_accs.length) end.active_id = this._skipped_report_accs.at(-1);
    if (this.fix_linking()) end.link_fixed = true;
    this.onCompleted.emit(end);
  }

  FixIssue(): void {
    this.Close(this.errorAccounts().length > 1 ? 'connect-multiple-error' : 'connect-error');
  }

  RevealAll(): void {
    this.revealed.set(true);
  }

  CancelChanges(): void {
    this._change.clear();
    // If the member only wanted this change, the overlay closes.
    if (this.data().changelinking || !this.linkedAcc()) return this.Close();
    // An open edit of another account leads back to the current question. The question about the
    // account type comes after that, so cancelling it moves on to the next account instead.
    if (this.editAcc() && !this.show_account_type_ques()) this._Return();
    // The account stays unmatched. The list of accounts offers to match it later.
    else this._NextLink(this.data().tradelineLogicalId);
  }

  AccChange(index: number, event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    const trade = this.userAccounts()[index];
    // Only loans that `_Offer` marked as linked can be edited here; the others have no
    // `linkedaccid`.
    if (!trade?.linkedaccid) return;
    this.editAcc.set({ trade, linked: { id: trade.linkedaccid, name: trade.linkedacc ?? '', logo: null } });
    this.chosen.set(null);
    this.step.set('make-changes');
  }

  /** Lets the member choose again which account of the report it is. */
  SelectChoice(): void {
    this.step.set('selection');
    // A changed match needs a fresh list. During the walk the existing list is kept, because
    // `Unlink` has already removed the old link from it.
    if (this.data().changelinking) return this._Offer();
    this._change.clear();
    // The member took this loan from another account, so it is already chosen for the current one.
    this.chosen.set(this.editAcc()?.trade?.id ?? null);
  }

  /** Saves which loan the account is, or that it isn't in the report. */
  async SaveMatch(): Promise<void> {
    // Null means that nothing was chosen yet, while an empty choice is a real answer. That is why
    // the check below compares with null.
    const [account, chosen] = [this.linkedAcc(), this.chosen()];
    if (!account || chosen === null || this.busy()) return;
    // Changing loan T1 to T2 for account A sends two matches: T1 with null, then T2 with A.
    // Choosing none sends only the first, and choosing T1 again sends nothing.
    const before = this.data().changelinking ? this.editAcc()?.trade?.id : undefined;
    const matches: AccountMatch[] = [];
    if (before && before !== chosen) matches.push({ tradeLineLogicalId: before, budgetingId: null });
    if (chosen && before !== chosen) matches.push({ tradeLineLogicalId: chosen, budgetingId: account.id });
    if (matches.length && !(await this._Save(matches))) return;
    // An account that isn't in the report may need a type first. The walk then waits until
    // `SaveAccountType` or `CancelChanges` continues it.
    if (!chosen && this._SetShowAccountTypeQues()) return;
    this._NextLink(chosen ? undefined : this.data().tradelineLogicalId);
  }

  async Unlink(finacc: string): Promise<void> {
    if (this.busy()) return;
    // If only the transactions are to stop, the link stays and nothing is sent yet. The request
    // follows in `DeleteData` or `KeepData`, once the member has decided about the old
    // transactions.
    if (!this.data().unsync_transactions) {
      const call = { method: 'POST', action: 'budgeting/accounts/:id/unsync', params: { id: finacc } } as const;
      const ask: Ask = (once) => API.fetchV3({ ...call, ...once });
      if (!(await this._Do('changing_link', ask))) return;
      // Frees the loan in the list on screen, so it can be chosen for the current account without
      // loading the list again.
      this.userAccounts.update((all) =>
        all.map((account) =>
          account.linkedaccid === finacc ? { ...account, linkedacc: undefined, linkedaccid: undefined } : account,
        ),
      );
      this.onChanged.emit();
    }
    this.step.set('after-stop-link');
  }

  async DeleteData(id: string): Promise<void> {
    const removal = { method: 'DELETE', action: 'budgeting/accounts/:id/transactions', params: { id } } as const;
    // Stopping the transactions and deleting the old ones is a single request. After a real
    // unlink, only the deletion is left to do.
    const ask: Ask = this.data().unsync_transactions
      ? syncing(id, { sync: false, delete: true })
      : (once) => API.fetchV3({ ...removal, ...once });
    if (this.busy() || !(await this._Do('deleting_data', ask))) return;
    this._Stopped();
  }

  async KeepData(id: string): Promise<void> {
    // The account is no longer linked, so there is nothing to send, unless only its transactions stop.
    const ask = syncing(id, { sync: false, delete: false });
    // The request is built above but sent only by `_Do`, so an unlinked account goes straight on
    // to `_Stopped`.
    if (this.busy() || (this.data().unsync_transactions && !(await this._Do('keeping_data', ask)))) return;
    this._Stopped();
  }

  async ResumeSyncTr(id: string): Promise<void> {
    const ask = syncing(id, { sync: true, delete: false });
    if (this.busy() || !(await this._Do('changing_link', ask))) return;
    this.onChanged.emit();
    this.Close('refresh');
  }

  async SaveAccountType(): Promise<void> {
    const account = this.linkedAcc();
    const qfLoanType = cleanInput(this.account_type());
    // An answer that is empty after cleaning is ignored, without a message.
    if (this.busy() || !account || !qfLoanType) return;
    const call = { method: 'POST', action: 'budgeting/accounts/account-user-data' } as const;
    const data: Fields<`${typeof call.method} ${typeof call.action}`> = {
      id: account.id,
      qfLoanType,
      modifiedFields: ['qfLoanType'],
    };
    if (!(await this._Do('saving_link', (once) => API.fetchV3({ ...call, data, ...once })))) return;
    this.account_type.set('');
    // `_Offer` resets this too, but it doesn't run when no account follows, so the question has to
    // be closed here.
    this.show_account_type_ques.set(false);
    this.onChanged.emit();
    this._NextLink(this.data().tradelineLogicalId);
  }

  /** If another account was being matched when the member stopped this one, its question is still open. */
  private _Stopped(): void {
    this.onChanged.emit();
    // For a single task `_NextLink` closes the matching rather than looking for another account.
    if (this.data().changelinking || !this.linkedAcc()) this._NextLink();
    else this._Return();
  }

  /** Returns to the question about the current account. */
  private _Return(): void {
    this.editAcc.set(null);
    this.chosen.set(null);
    this.step.set('selection');
  }

  /**
   * Sets the flag either way and returns it, so `SaveMatch` knows whether to wait for an answer.
   */
  private _SetShowAccountTypeQues(): boolean {
    const account = this.linkedAcc();
    this.show_account_type_ques.set(!!account && isTypeUnclear(account));
    return this.show_account_type_ques();
  }

  private _NextLink(skip_trade_id?: string): void {
    const { deletelinking, changelinking, unsync_transactions } = this.data();
    // Single tasks end here, before a skipped loan is noted. `refresh` makes `link` report a
    // change to the page.
    if (deletelinking || changelinking || unsync_transactions) return this.Close('refresh');
    if (skip_trade_id) this._skipped_report_accs.push(skip_trade_id);
    // Searches after the current position and passes over accounts without candidates. From -1,
    // with no candidates for the first account and two for the second, the result is 1. If nothing
    // is found, the index -1 yields no account.
    const next = this.lnkAccs().findIndex(
      ({ tradelines, moreTradelines }, i) =>
        i > this.current_lnk_acc() && tradelines.length + moreTradelines.length > 0,
    );
    const account = this.lnkAccs()[next];
    if (!account) {
      // Clears the current account, so that a later cancel closes the matching instead of
      // returning to an old question.
      this.current_lnk_acc.set(-1);
      this.summary.set(this.errorAccounts().length > 0);
      return this.step.set('only-add');
    }
    this.step.set('selection');
    this.editAcc.set(null);
    // Must come before `_Offer`, which reads the current account through `linkedAcc`.
    this.current_lnk_acc.set(next);
    this._Offer();
    this.entering.set(true);
    setTimeout(() => this.entering.set(false), 300);
    // Sent when the question appears, not when it is answered. The overlay uses it to leave this
    // account out after another bank has been linked or repaired.
    this.onNext.emit(account.id);
  }

  /** Lists the accounts of the report that the current account may be. */
  private _Offer(): void {
    // Likely loans come first and are visible; the others start as hidden. A loan carries the id
    // and bank of its linked account only while that link is synced, and `AccChange` depends on
    // this.
    const { tradelines = [], moreTradelines = [] } = this.linkedAcc() ?? {};
    const known = (hidden: boolean) => (record: TradelineRecord) => ({
      ...sideOf(record),
      balance: record.balance ?? '',
      hidden,
      ...(record.tradeLineUserData.financialAccountUserData?.synced && {
        linkedaccid: record.budgetingId,
        linkedacc: bankName(record),
      }),
    });
    this.userAccounts.set([...tradelines.map(known(false)), ...moreTradelines.map(known(true))]);
    // Hiding makes sense only if both lists have entries. With no likely loans, the others are
    // shown at once.
    this.revealed.set(!tradelines.length || !moreTradelines.length);
    this.chosen.set(null);
    this.show_account_type_ques.set(false);
    this._change.clear();
  }

  /** Which loan of the report the account is matched to now. */
  private _Match(id: string): { trade: Side | null; linked: Side } {
    // Looks for the account in the report first and then among the accounts outside it. A record
    // found only in the second group gives a `linked` side without a `trade`.
    const { reportAccounts = {}, finicity = {} } = this.data();
    const of = (groups: Partial<Record<string, TradelineRecord[]>>): TradelineRecord | undefined =>
      Object.values(groups)
        .flatMap((group) => group ?? [])
        .find(({ budgetingId }) => budgetingId === id);
    const [trade, linked] = [of(reportAccounts), of(finicity)];
    const shown = trade ?? linked;
    return {
      trade: trade ? sideOf(trade) : null,
      linked: shown
        ? { ...sideOf(shown), id, ...(trade && { name: bankName(trade) }) }
        : { id, name: this.linkedAcc()?.name ?? 'This account', logo: null },
    };
  }

  private _Names(failed: boolean): string[] {
    return this.institutions()
      .filter((institution) => institution.failed === failed)
      .map(({ name }) => name);
  }

  private async _Save(matches: AccountMatch[]): Promise<boolean> {
    const call = { method: 'POST', action: 'budgeting/accounts/matches', data: { matches } } as const;
    const saved = await this._Do('saving_link', (once) => API.fetchV3({ ...call, ...once }));
    if (saved) this.onChanged.emit();
    return saved;
  }

  /** Returns false if the request failed or was refused. The member then sees why. */
  private async _Do(what: Doing, ask: Ask): Promise<boolean> {
    return Boolean(await this._change.run({ what, ask }));
  }
}
