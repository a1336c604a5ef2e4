import { booleanAttribute, Component, computed, input, viewChild } from '@angular/core';
import info from '@phosphor-icons/core/regular/info.svg';
import { pageParts } from '../forms/page-parts';
import { ngModalPopup } from '../overlay/modal-popup';
import { ApprovalTip, QFApprovalTip } from './approval-tips';
import { lookTones, type Odds } from './credit-levels';
import { ngMinCred } from './min-credit-popup';

/** How likely the member is to be approved. If that is unknown, the credit that the offer requires. */
@Component({
  selector: 'credit-odds',
  imports: [ngModalPopup, pageParts],
  template: `
    @if (odds()) {
      <span class="qf-support"
        >{{ is_lenders() ? 'Lender' : 'Quillfin' }} Approval Odds {{ is_lenders() ? '††' : '†' }}</span
      >
      <tool-tip label="About approval odds" [popupcontent]="is_lenders() ? lender_odds_text : qf_odds_text()" />
    } @else {
      <span class="qf-support">Minimum Credit</span>
      <button
        class="qf-icon-btn"
        type="button"
        aria-label="About minimum credit"
        aria-haspopup="dialog"
        [attr.aria-expanded]="mincred.opened()"
        (click)="MinCredtTip()"
      >
        <qf-icon [src]="info" />
      </button>
    }
    <modal-popup #mincred />
    <b class="qf-tag" [class]="level().cls + ' ' + level().tone">{{ level().text }}</b>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 4px 8px;
    }
    .qf-icon-btn {
      margin: -12px;
      color: var(--qf-muted);
    }
    .qf-icon-btn qf-icon {
      width: 20px;
      height: 20px;
    }
    b {
      margin-left: auto;
    }
  `,
})
export class CreditOdds {
  readonly odds = input.required<Odds | null>();
  /** The lender's own estimate, not ours. */
  readonly is_lenders = input(false, { transform: booleanAttribute });
  /** Explains how our own estimate is made. */
  readonly qf_odds_text = input(QFApprovalTip);
  readonly minimum = input.required<Odds>();
  /** The name of the offer. */
  readonly name = input.required<string>();
  /** The levels of credit that the lender accepts. */
  readonly accepted = input.required<string[]>();

  private readonly _mincred = viewChild.required<ngModalPopup>('mincred');
  protected readonly level = computed(() => {
    const { text, cls } = this.odds() ?? this.minimum();
    return { text: text.replace('Credit', '').trim(), cls, tone: cls && lookTones[cls] };
  });
  protected readonly lender_odds_text = ApprovalTip;
  protected readonly info = info;

  protected MinCredtTip(): void {
    this._mincred().Open(ngMinCred, { name: this.name(), accepted: this.accepted() });
  }
}
