import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import { isForeign } from '../../../contract/account.ts';
import type { ImprovementAlertRecord } from '../../../contract/programme.ts';
import type { TradelineRecord, TradelineUserData } from '../../../contract/report.ts';
import { change } from '../change/change';
import { monthOf } from '../credit/rate-rules';
import { SaveTradelineInput } from '../data/report-data';
import { ngFocus } from '../directives/focus';
import { formValue } from '../forms/form-value';
import { pageParts } from '../forms/page-parts';
import { toggleItem } from '../util/objects';
import { type Dismissal, DismissReasons, savingsAbove } from './dismiss-reasons';
import { nameOf } from '../money/account';

const outcomes: Dismissal[] = [
  { act: DismissReasons.APPLIED_APPROVED, reason: 'Approved' },
  { act: DismissReasons.APPLIED_DENIED, reason: 'Declined' },
  { act: DismissReasons.APPLIED_UNKNOWN, reason: "I don't know yet" },
];

/** The reasons that lead to another question. */
const questions = [
  DismissReasons.PIF,
  DismissReasons.APPLIED,
  DismissReasons.BETTER,
  DismissReasons.IN_WALLET,
  DismissReasons.LOW_SAVINGS,
  DismissReasons.OTHER,
] as const;
type Question = (typeof questions)[number];

/** How many cards are listed before "Show More". */
const few = 3;

/** Asks why the member dismisses an alert. Some reasons lead to another question. */
@Component({
  selector: 'qfstride-dismiss',
  imports: [ngFocus, NgTemplateOutlet, pageParts],
  templateUrl: 'qfstride-dismiss.html',
  styleUrl: 'qfstride-dismiss.scss',
  host: { role: 'group', 'aria-label': "What don't you like?" },
})
export class QfStrideDismiss {
  protected readonly nameOf = nameOf;
  protected readonly monthOf = monthOf;
  readonly options = input.required<Dismissal[]>();
  /** The alert that the member dismisses. */
  readonly alert = input.required<ImprovementAlertRecord>();
  /** The member's cards, for the questions about them. */
  readonly pif_cc = input<TradelineRecord[]>([], { alias: 'pif-cc' });
  /** The step to start with. */
  readonly step = input<'' | 'reasons' | 'pay-in-full'>('reasons');

  readonly onFeedBack = output<Dismissal>();
  /** Emits the cards after the member has corrected them. */
  readonly onRefresh = output<TradelineRecord[]>();
  readonly onCancel = output();

  protected readonly caret = caret;
  protected readonly outcomes = outcomes;
  private readonly _offer = computed(() => this.alert().alertContent.cardData?.[0]);
  protected readonly savings = computed(() => savingsAbove(this.alert().creditCardSavingsAlert?.cardSavings ?? 0));
  protected readonly proposal = computed(() => (this._offer() ? 'recommended card' : 'recommendation'));
  protected readonly which_card = computed(() => {
    if (this.provide_reason() === DismissReasons.BETTER)
      return 'Awesome! In order to help us find you great deals, please tell us which one of your cards is better.';
    return this.alert().alertContent.riseInScore
      ? 'Awesome! Just so we can find better deals, which card is this in your wallet?'
      : `Awesome! Which of the following accounts is your ${this._offer()?.name}?`;
  });
  /** The member's own reason. */
  protected readonly other = signal('');
  protected readonly provide_reason = linkedSignal<'' | 'reasons' | Question>(this.step);
  private readonly _saving = change({
    send: (inputs: TradelineUserData[], once) => SaveTradelineInput(inputs, once),
    says: () => ['your answer about your cards', 'was saved'],
  });
  protected readonly giving_reason = this._saving.busy;
  protected readonly show_all_cards = signal(false);
  /** Somebody else pays the cards that the member may only use. */
  private readonly _cards = computed(() =>
    this.provide_reason() === DismissReasons.PIF ? this.pif_cc().filter((card) => !isForeign(card)) : this.pif_cc(),
  );
  protected readonly creditCards = computed(() =>
    this.show_all_cards() ? this._cards() : this._cards().slice(0, few),
  );
  protected readonly has_more = computed(() => this._cards().length > few);
  private readonly _paid = formValue(
    () => new Set(this.pif_cc().flatMap((card) => (card.tradeLineUserData.payInFull ? card.tradeLineLogicalId : []))),
  );
  /** Only the first answer is sent, so that a quick second tap does nothing. */
  private _answered = false;

  protected Action(option: Dismissal): void {
    const step = questions.find((act) => act === option.act);
    // Visitors who come from an email have no cards to choose from here.
    if (!step || (step === DismissReasons.IN_WALLET && !this.pif_cc().length)) return this.SendFeedback(option);
    this.provide_reason.set(step);
  }

  protected SendFeedback(answer: Dismissal): void {
    if (this._answered) return;
    // Editing the monthly amount can be cancelled. The member can then still choose another reason.
    this._answered = answer.act !== DismissReasons.EDIT_MONTHLY;
    this.onFeedBack.emit(answer);
  }

  /** Sends the answer to the current question. */
  protected Answer(answer: Pick<Dismissal, 'card' | 'minSavings'>): void {
    const option = this.options().find(({ act }) => act === this.provide_reason());
    if (option) this.SendFeedback({ ...option, ...answer });
  }

  protected SendOther(): void {
    this.SendFeedback({ act: DismissReasons.OTHER, reason: this.other().trim() || 'Other' });
  }

  protected readonly isPaid = (id: string): boolean => this._paid().has(id);

  protected Toggle(id: string): void {
    this._paid.update((ids) => new Set(toggleItem([...ids], id)));
  }

  protected async SavePif(): Promise<void> {
    const inputs = this.pif_cc().map(({ tradeLineLogicalId }) => ({
      tradeLineLogicalId,
      payInFull: this.isPaid(tradeLineLogicalId),
    }));
    if (inputs.length && !(await this._saving.run(inputs))) return;
    this.onRefresh.emit(
      this.pif_cc().map((card, i) => ({
        ...card,
        tradeLineUserData: { ...card.tradeLineUserData, ...inputs[i] },
      })),
    );
  }
}
