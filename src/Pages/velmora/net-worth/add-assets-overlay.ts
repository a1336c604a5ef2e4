/*
 * Extends the dialog for adding an account so that it serves assets and debts alike.
 * `is_debt_screen` decides where it starts: debts begin with the choice from the base class, while
 * assets begin with the list of kinds, which is choice 2 already submitted. A picked kind then
 * opens the manual form, closes the dialog with the kind as its result, or is emitted to the
 * opener. The signals for these steps are inherited, so the overrides here and the base class work
 * on the same state.
 */
import { Component, computed, input, type OnInit, output, signal } from '@angular/core';
import { AddAccountOverlay, type AddAccountData } from '../../../shared/accounts/add-account/add-account-overlay';
import { HowToAdd } from '../../../shared/accounts/add-account/how-to-add';
import { PremiumLinkOffer } from '../../../shared/accounts/add-account/premium-link-offer';
import { TradelineAdd } from '../../../shared/accounts/add-account/tradeline-add';
import { priceText } from '../../../shared/plans/plan-prices';
import { Radio } from '../../../shared/forms/toggles/radio';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import type { PriceText } from '../../../shared/plans/price-texts';

interface AddAssetsData extends AddAccountData {
  is_debt_screen?: boolean;
}

interface Kind {
  kind: string;
  label: string;
  hint?: string;
  /** The name of this kind in the form for accounts. */
  type?: string;
}

const not_listed = '(not listed on my credit report)';
const debts: Kind[] = [
  { kind: 'cc', label: 'Credit Card', hint: not_listed, type: 'Credit Card' },
  { kind: 'loan', label: 'Loan', hint: not_listed, type: 'Installment Loan' },
  { kind: 'loc', label: 'Line of Credit', hint: not_listed, type: 'Line Of Credit' },
];
/**
 * `property`, `vehicle` and `other` have no `type`, because `AddManualAcc` closes the dialog with
 * them and the opener asks for the details.
 */
const assets: Kind[] = [
  { kind: 'bank', label: 'Bank Account', type: 'Bank Account' },
  { kind: 'invst', label: 'Investment Account', type: 'Investments' },
  { kind: 'property', label: 'Real Estate Property' },
  { kind: 'vehicle', label: 'Vehicle' },
  { kind: 'cash', label: 'Cash in Hand', type: 'Cash In Hand' },
  { kind: 'other', label: 'Other Asset', hint: '(Jewelry, Antiques, etc.)' },
];

/**
 * Adds an asset or a debt. For an asset, the first question is its kind. For a debt, it is whether to link the account
 * or to enter it manually.
 */
@Component({
  selector: 'add-assets-overlay',
  imports: [HowToAdd, PremiumLinkOffer, Radio, TradelineAdd],
  templateUrl: 'add-assets-overlay.html',
  styleUrl: '../../../shared/accounts/add-account/add-account-overlay.scss',
})
export class AddAssetsOverlay extends AddAccountOverlay implements OnInit {
  override readonly data = input.required<AddAssetsData>();
  /**
   * Emitted while the dialog stays open. `addToNetWorth` remembers the kind until an account is
   * linked.
   */
  readonly onSelectedAsset = output<'bank' | 'invst'>();

  readonly account_type_str = signal('asset');
  readonly debt_screen = signal(false);
  protected readonly kinds = (): Kind[] => (this.debt_screen() ? debts : assets);

  protected readonly upgr_offer = computed((): PriceText => {
    const { upgrade_price } = this.data();
    // The text with a price needs a price above zero and no free trial. In all other cases the
    // offer of the base class is shown.
    if (upgrade_price?.freeTrial || !upgrade_price?.effectivePrice) return this.premium_price_obj();
    const price = priceText(upgrade_price.effectivePrice);
    return {
      text: `Upgrading to Quillfin Premium for only ${price}/mo. allows you to automatically link your financial accounts and better protect your identity.`,
    };
  });

  override ngOnInit(): void {
    super.ngOnInit();
    // A required input has no value yet while the class is constructed, so this can't move into a
    // field or the constructor.
    this.debt_screen.set(!!this.data().is_debt_screen);
    if (this.debt_screen()) this.account_type_str.set('debt account');
    else this._AskKind();
  }

  override SubmitChoice(): void {
    super.SubmitChoice();
    // The check reads the choice as the base class leaves it, so it comes after the call. With a
    // kind already picked, an asset goes straight to the form.
    if (!this.debt_screen() && this.submitted_choice() === 2 && this.manual_acc_type()) this._ShowForm();
  }

  override AddManualAcc(): void {
    // On the member's own account, a bank or investment account returns to the choice, and the
    // opener learns the kind. Otherwise these two get the manual form like `cash` or the debts. An
    // empty kind matches no branch, so nothing happens.
    const kind = this.manual_acc_type();
    if (isOnOwnAccount() && (kind === 'bank' || kind === 'invst')) {
      this.CancelChoice();
      this.onSelectedAsset.emit(kind);
    } else if (['property', 'vehicle', 'other'].includes(kind)) this.closeDialog?.(kind);
    else if (kind) this._ShowForm();
  }

  /** Debts return to the first question. For assets, this list is the first question, so the dialog closes. */
  protected Back(): void {
    if (this.debt_screen()) this.CancelChoice();
    else this.closeDialog?.();
  }

  override StepBack(): boolean {
    // Debts and choice 1 step back as in the base class. For other assets, `select_choice` tells
    // whether there is a step to undo: `_AskKind` leaves it false, so on the list of kinds the
    // answer is false.
    if (this.debt_screen() || this.submitted_choice() === 1) return super.StepBack();
    if (!this.select_choice()) return false;
    this._AskKind();
    return true;
  }

  /**
   * Puts assets on their first question, both at the start and on the way back.
   */
  private _AskKind(): void {
    this.submitted_choice.set(2);
    this.select_choice.set(false);
  }

  private _ShowForm(): void {
    // The lookup uses the list of the current screen: `cc` among the debts gives "Credit Card". A
    // kind without a `type` gives an empty text. The type is set before the form is shown.
    const chosen = this.kinds().find(({ kind }) => kind === this.manual_acc_type());
    this.manual_input_acc_type.set(chosen?.type ?? '');
    this.show_manual_acc.set(true);
  }
}
