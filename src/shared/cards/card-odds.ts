import { booleanAttribute, Component, computed, input, viewChild } from '@angular/core';
import info from '@phosphor-icons/core/regular/info.svg';
import { Icon } from '../display/icon';
import { ToolTipComponent } from '../display/tool-tip';
import { ngModalPopup } from '../overlay/modal-popup';
import { ApprovalTip, QFApprovalTip } from './approval-tips';
import type { CreditCard } from './credit-card';
import { ngMinCred } from './min-credit-popup';

const tones: Record<string, string> = {
  'ultra-appr': 'good',
  'high-appr': 'good',
  'med-appr': 'plan',
  'low-appr': 'warn',
};
const withoutCredit = (text: string): string => text.replace('Credit', '').trim();

/** How likely this member gets the card; for who has no score, what credit it asks for. */
@Component({
  selector: 'card-odds',
  imports: [Icon, ngModalPopup, ToolTipComponent],
  template: `
    @if (has_odds()) {
      <span class="qf-support">{{ is_own() ? 'Quillfin' : 'Lender' }} Approval Odds {{ is_own() ? '†' : '††' }}</span>
      <tool-tip label="About approval odds" [popupcontent]="is_own() ? qf_odds_text : lender_odds_text" />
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
    <b class="qf-tag" [class]="level().cls + ' ' + (tones[level().cls] ?? '')">{{ level().text }}</b>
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
export class CardOdds {
  readonly card = input.required<CreditCard>();
  readonly my_score = input<number | null>(null);
  /** Never odds, always the minimum. */
  readonly hide_odds = input(false, { transform: booleanAttribute });

  private readonly _mincred = viewChild.required<ngModalPopup>('mincred');

  protected readonly has_odds = computed(
    () => !this.hide_odds() && (this.card().hasApprovalOdds() || Boolean(this.my_score())),
  );
  /** Our own estimate, else the lender's. */
  protected readonly is_own = computed(
    () => !this.card().hasApprovalOdds() || this.card().data.internalApprovalOdds === true,
  );
  protected readonly level = computed(() => {
    const card = this.card();
    const { text, cls } = this.has_odds()
      ? card.getApprovalOdds(this.my_score())
      : { text: card.getMinCreditRequired(), cls: card.getMinCreditRequired(true) };
    return { text: withoutCredit(text), cls };
  });
  protected readonly tones = tones;
  protected readonly qf_odds_text = QFApprovalTip;
  protected readonly lender_odds_text = ApprovalTip;
  protected readonly info = info;

  protected MinCredtTip(): void {
    const card = this.card();
    this._mincred().Open(ngMinCred, { name: card.getNameVO(), accepted: card.getMinCreditTexts().split(', ') });
  }
}
