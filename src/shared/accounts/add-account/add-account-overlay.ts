import { Component, computed, type OnInit, signal } from '@angular/core';
import type { ShownPrice } from '../../plans/plan-prices';
import type { TransactionsService } from '../../money/transactions-service';
import { Radio } from '../../forms/toggles/radio';
import { OverlayContent } from '../../overlay/overlay-content';
import { isOnOwnAccount } from '../../session/user-session';
import { accountTypes } from '../account-types';
import { HowToAdd } from './how-to-add';
import { offer } from './offer';
import { PremiumLinkOffer } from './premium-link-offer';
import { type NewAccountAnswer, TradelineAdd } from './tradeline-add';

export interface AddAccountData {
  /** The member's plan doesn't include automatic linking, so they see what it costs. */
  is_user_basic?: boolean;
  upgrade_price?: Partial<ShownPrice>;
  /** If given, the new account is added to its lists. */
  transactionsService?: TransactionsService;
  hide_add_manual_acc_option?: boolean;
  /** If both are true, the overlay starts with the form. */
  account_add?: boolean;
  show_manual_acc?: boolean;
  /** 1 is automatic, 2 is manual. With `direct`, this choice is used without asking. */
  choice?: 1 | 2;
  direct?: boolean;
  /** The bank from whose account the member started. */
  issuer?: string;
  close_on_manual?: boolean;
  /** The type of account to add. Without it, the overlay asks. */
  type?: string;
}

/**
 * "finicity": link accounts. "premium": upgrade first. "manual": add it manually on another page. Otherwise the new
 * account's id.
 */
export type AddAccountResult = string;

@Component({
  selector: 'add-account-overlay',
  imports: [HowToAdd, PremiumLinkOffer, Radio, TradelineAdd],
  templateUrl: 'add-account-overlay.html',
  styleUrl: 'add-account-overlay.scss',
})
export class AddAccountOverlay extends OverlayContent<AddAccountData, AddAccountResult> implements OnInit {
  readonly select_choice = signal(true);
  readonly choice = signal<1 | 2>(1);
  readonly submitted_choice = signal<1 | 2 | null>(null);
  readonly show_manual_acc = signal(false);
  readonly manual_acc_type = signal('');
  readonly manual_input_acc_type = signal('');

  protected readonly user_basic = computed(() => !!this.data().is_user_basic);
  protected readonly premium_price_obj = computed(() => offer(this.data().upgrade_price ?? {}));
  protected readonly types = accountTypes;

  ngOnInit(): void {
    const { choice, direct, account_add, show_manual_acc } = this.data();
    this.choice.set(choice ?? 1);
    if (account_add && show_manual_acc) {
      this.select_choice.set(false);
      this.show_manual_acc.set(true);
    } else if (!isOnOwnAccount()) {
      this.choice.set(2);
      this.SubmitChoice();
    } else if (direct && choice === 1) this.SubmitChoice();
  }

  SelectChoice(n: 1 | 2): void {
    this.choice.set(n);
  }

  SubmitChoice(): void {
    const choice = this.choice();
    if (choice === 1 && !this.user_basic()) return this.closeDialog?.('finicity');
    if (choice === 2 && this.data().close_on_manual) return this.closeDialog?.('manual');
    this.submitted_choice.set(choice);
    this.select_choice.set(false);
    const { type } = this.data();
    if (choice === 2 && type) {
      this.manual_acc_type.set(type);
      this.AddManualAcc();
    }
  }

  CancelChoice(): void {
    // Only the owner of an account links banks, so guests have no choice.
    if (!isOnOwnAccount()) return this.closeDialog?.();
    this.submitted_choice.set(null);
    this.select_choice.set(true);
  }

  override StepBack(): boolean {
    if (this.select_choice() || this.show_manual_acc() || this.data().direct || !isOnOwnAccount()) return false;
    this.CancelChoice();
    return true;
  }

  SetManualAccType(type: string): void {
    this.manual_acc_type.set(type);
  }

  AddManualAcc(): void {
    if (!this.manual_acc_type()) return;
    this.manual_input_acc_type.set(this.manual_acc_type());
    this.show_manual_acc.set(true);
  }

  OnAccountAdd(account: NewAccountAnswer): void {
    this.data().transactionsService?.PushNewAccount(account);
    this.closeDialog?.(account.id);
  }
}

export const AddAccountOverlayModule = [AddAccountOverlay, TradelineAdd] as const;
