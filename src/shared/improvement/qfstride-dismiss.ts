import {
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import type { TradelineRecord } from '../../../contract/report.ts';
import { HttpFailure } from '../api/api';
import { SaveTradelineInput } from '../data/report-data';
import { ngFocus } from '../directives/focus';
import { Icon } from '../display/icon';
import { Toast } from '../overlay/toast';
import { type Dismissal, DismissReasons } from './dismiss-reasons';
import { EventsClear } from './fitness-data';

const outcomes: Dismissal[] = [
  { act: DismissReasons.APPLIED_APPROVED, reason: 'Yes, I was approved' },
  { act: DismissReasons.APPLIED_DENIED, reason: 'No, I was denied' },
  { act: DismissReasons.APPLIED_UNKNOWN, reason: 'I don’t know yet' },
];

/** The reasons that lead to one. */
const questions = [DismissReasons.PIF, DismissReasons.APPLIED, DismissReasons.BETTER, DismissReasons.OTHER] as const;
type Question = (typeof questions)[number];

/** So many cards are listed before "Show all". */
const few = 3;

/** Opens inside a card that the member doesn't want, and asks why. Some reasons lead to a question of their own. */
@Component({
  selector: 'qfstride-dismiss',
  imports: [Icon, ngFocus],
  templateUrl: 'qfstride-dismiss.html',
  styleUrl: 'qfstride-dismiss.scss',
  host: { role: 'group', 'aria-label': 'Why is this not for you?' },
})
export class QfStrideDismiss {
  readonly options = input.required<Dismissal[]>();
  /** The member's cards, for the questions about them. */
  readonly pif_cc = input<TradelineRecord[]>([], { alias: 'pif-cc' });
  /** Where it begins. */
  readonly step = input<'' | 'reasons' | 'pay-in-full'>('reasons');

  readonly onFeedBack = output<Dismissal>();
  /** The cards as the member has just corrected them. */
  readonly onRefresh = output<TradelineRecord[]>();
  readonly onCancel = output();

  private readonly _toast = inject(Toast);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _other = viewChild<ElementRef<HTMLTextAreaElement>>('other');

  protected readonly caret = caret;
  protected readonly outcomes = outcomes;
  protected readonly provide_reason = linkedSignal<'' | 'reasons' | Question>(this.step);
  protected readonly giving_reason = signal(false);
  protected readonly show_all_cards = signal(false);
  protected readonly creditCards = computed(() =>
    this.show_all_cards() ? this.pif_cc() : this.pif_cc().slice(0, few),
  );
  protected readonly has_more = computed(() => this.pif_cc().length > few);
  private readonly _paid = linkedSignal(
    () => new Set(this.pif_cc().flatMap((card) => (card.tradeLineUserData.payInFull ? card.tradeLineLogicalId : []))),
  );
  /** The first answer counts, however fast the second tap is. */
  private _answered = false;

  protected Action(option: Dismissal): void {
    const step = questions.find((act) => act === option.act);
    if (step) return this.provide_reason.set(step);
    this.SendFeedback(option);
  }

  protected SendFeedback(answer: Dismissal): void {
    if (this._answered) return;
    // Its dialog can be closed again, and the other reasons are still open.
    this._answered = answer.act !== DismissReasons.EDIT_MONTHLY;
    this.onFeedBack.emit(answer);
  }

  protected Better(card: TradelineRecord): void {
    const option = this.options().find(({ act }) => act === DismissReasons.BETTER);
    if (option) this.SendFeedback({ ...option, card });
  }

  protected SendOther(): void {
    const text = this._other()?.nativeElement.value.trim();
    this.SendFeedback({ act: DismissReasons.OTHER, reason: text || 'Other' });
  }

  protected readonly isPaid = (id: string): boolean => this._paid().has(id);

  protected Toggle(id: string): void {
    this._paid.update((ids) => new Set(ids.has(id) ? [...ids].filter((one) => one !== id) : [...ids, id]));
  }

  protected async SavePif(): Promise<void> {
    if (this.giving_reason()) return;
    this.giving_reason.set(true);
    const inputs = this.pif_cc().map(({ tradeLineLogicalId }) => ({
      tradeLineLogicalId,
      payInFull: this.isPaid(tradeLineLogicalId),
    }));
    try {
      if (inputs.length) await SaveTradelineInput(inputs);
      EventsClear();
      if (this._destroyed.destroyed) return;
      this.onRefresh.emit(
        this.pif_cc().map((card, i) => ({
          ...card,
          tradeLineUserData: { ...card.tradeLineUserData, ...inputs[i] },
        })),
      );
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      this.giving_reason.set(false);
    }
  }
}
