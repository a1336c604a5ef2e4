import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, switchMap } from 'rxjs';
import type { SplitTransaction, TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { events } from '../../core/events';
import { LocalStorage } from '../../core/stored';
import { type Drag, dragsOn } from '../../directives/drag';
import { OverlayContent } from '../../overlay/overlay-content';
import { cents } from '../../util/money';
import { counted } from '../../util/numbers';
import { wait } from '../../util/turns';
import { TransactionEdit } from '../editing/transaction-edit';
import { dayText } from '../row/row-texts';
import { decided, type Deck, pulled, withoutFirst } from './deck';

export interface ReviewData {
  transactions: Deck;
  back_text: string;
  /** Called for each transaction after it was confirmed. */
  onConfirmed: (item: TransactionRecord) => void;
}

/** How long a card needs to leave, in milliseconds; 0 if the member prefers reduced motion. */
const leave_time = (): number => (matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : 240);

/**
 * Reviews new transactions one by one. A swipe to the right confirms, to the left skips. Returns "all" if the member
 * wants the list.
 */
@Component({
  selector: 'review-ov',
  imports: [pageParts, TransactionEdit],
  templateUrl: 'review-ov.html',
  styleUrl: 'review-ov.scss',
})
export class ReviewOv extends OverlayContent<ReviewData, 'all'> {
  private readonly _service = inject(TransactionsService);
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _card = viewChild<ElementRef<HTMLElement>>('card');
  private readonly _form = viewChild(TransactionEdit);

  protected readonly deck = linkedSignal((): Deck => this.data().transactions);
  protected readonly left = computed(() => counted(this.deck().length, 'transaction'));
  protected readonly active_transaction = computed(() => this.deck()[0]);
  protected readonly show_merchant_confirm_btn = LocalStorage.get('tr_review_sett')?.requireMode.startsWith('ALL');

  protected readonly busy = signal<'confirm' | 'merchant' | 'skip' | null>(null);
  /** What happened to the last card, shown in its place and announced to screen readers. */
  protected readonly mark = signal('');
  private readonly _deltaX = signal(0);
  protected readonly pull = computed(() => pulled(this._deltaX()));
  protected readonly direction = computed(() => Math.sign(this._deltaX()));
  private readonly _exclusion = change({
    send: (merchantName: string, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/review/update-settings',
        data: { merchantName, excludeMerchant: true },
        ...once,
      }),
    says: (name) => [name, 'was left out of your reviews'],
  });
  /** The touch began in a text field, so it isn't a swipe. */
  private _in_field = false;

  protected readonly cents = computed(() => cents(this.active_transaction()?.amount ?? 0));
  protected readonly detail = computed(() => {
    const item = this.active_transaction();
    if (!item) return '';
    return [dayText(item.transactionDatetime), this._service.GetAccountName(item.accountId)]
      .filter(Boolean)
      .join(' · ');
  });

  constructor() {
    super();
    events.emit('$native:pull-refresh:disabled', true);
    inject(DestroyRef).onDestroy(() => events.emit('$native:pull-refresh:disabled', false));
    toObservable(this._card)
      .pipe(
        switchMap((card) => (card ? dragsOn(card.nativeElement) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((drag) => this.OnPan(drag));
    // Scrolls to the top of the next card.
    afterRenderEffect(() => {
      if (this.active_transaction()) this._host.closest('.qf-sheet')?.scrollTo(0, 0);
    });
  }

  protected BeginPan({ target }: Event): void {
    this._in_field = target instanceof Element && target.closest('input, textarea') !== null;
  }

  protected OnPan({ kind, deltaX, deltaY }: Drag): void {
    const scrolls = Math.abs(deltaY) > Math.abs(deltaX);
    if (this.busy() || this._in_field || scrolls || kind !== 'move') this._deltaX.set(0);
    else this._deltaX.set(deltaX);
    if (kind !== 'end' || this.busy() || this._in_field || scrolls) return;
    const decision = decided(deltaX);
    if (decision === 'confirm') void this.Confirmed();
    else if (decision === 'skip') void this.Skip();
  }

  /** Skips a transaction. Nothing is sent, so it appears again next time. */
  protected async Skip(): Promise<void> {
    if (this.busy()) return;
    this.busy.set('skip');
    if (await this._MayDiscard()) {
      await this._Leave(-1, 'Skipped');
      this.deck.update((deck) => withoutFirst(deck));
    }
    this.busy.set(null);
  }

  protected async ViewAll(): Promise<void> {
    if (!this.busy() && (await this._MayDiscard())) this.closeDialog?.('all');
  }

  protected async Confirmed(exclude_merchant = false): Promise<void> {
    if (this.busy()) return;
    this.busy.set(exclude_merchant ? 'merchant' : 'confirm');
    const item = await this._form()?.Confirm();
    if (item) {
      const excluded = exclude_merchant && (await this._ExcludeMerchant(item));
      void this.Renew();
      this.data().onConfirmed(item);
      await this._Leave(1, 'Confirmed');
      this.deck.update((deck) => withoutFirst(deck, excluded));
    } else this._host.querySelector('.qf-message')?.scrollIntoView({ block: 'center' });
    this.busy.set(null);
  }

  /** A rule that was made, changed or deleted on one card has also changed other cards of the merchant. */
  protected async Renew(): Promise<void> {
    const renewed = new Map((await this._service.GetTransactionToReview())?.map((item) => [item.id, item]));
    this.deck.update((deck) => deck.map((item) => renewed.get(item.id) ?? item));
  }

  /** The service takes a transaction that was split as reviewed, and so are its parts. */
  protected async Regrouped({ item }: SplitTransaction): Promise<void> {
    this.busy.set('confirm');
    this._service.UpdatePendingReview([item]);
    this.data().onConfirmed(item);
    await this._Leave(1, 'Confirmed');
    this.deck.update((deck) => withoutFirst(deck));
    this.busy.set(null);
  }

  /**
   * Stops reviewing a merchant. The transaction is already confirmed, so if this fails, only the merchant's next ones
   * are reviewed again.
   */
  private async _ExcludeMerchant(item: TransactionRecord): Promise<boolean> {
    if (!(await this._exclusion.run(item.qfDisplayMerchantName))) return false;
    this._service.UpdatePendingReview([item], true);
    return true;
  }

  private async _MayDiscard(): Promise<boolean> {
    return (await this._form()?.mayDiscard()) ?? true;
  }

  private async _Leave(direction: 1 | -1, mark: string): Promise<void> {
    this.mark.set(mark);
    this._deltaX.set(direction * innerWidth);
    await wait(leave_time());
    this._deltaX.set(0);
  }
}
