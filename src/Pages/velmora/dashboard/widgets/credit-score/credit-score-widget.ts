/*
 * Prepares the member's score card: the date, the change in points, the state of the report lock
 * and links to related pages. The values come from WidgetBase, but a lock state known to the
 * credit lock module goes before them. Switching the lock is left to the ManageCreditLock child,
 * and the tip about wrong data is loaded when it is asked for.
 */
import { Component, computed, viewChild } from '@angular/core';
import lock from '@phosphor-icons/core/fill/lock-simple-fill.svg';
import open from '@phosphor-icons/core/fill/lock-simple-open-fill.svg';
import { addressKind } from '../../../../../shared/core/address-kind';
import { currentLock } from '../../../../../shared/credit-lock/credit-lock';
import { ManageCreditLock } from '../../../../../shared/credit-lock/manage-credit-lock';
import { ScoreRing } from '../../../../../shared/display/score-ring';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { dialogHost } from '../../../../../shared/overlay/modal-dialog';
import { is6600Group } from '../../../../../shared/session/user-session';
import { formatDay } from '../../../../../shared/util/dates';
import { counted } from '../../../../../shared/util/numbers';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

const locks = {
  unlocked: 'Report Unlocked',
  locked: 'Report Locked',
  frozen: 'Report Frozen',
  frozen_or_locked: 'Report Frozen / Locked',
};
const changes = 'credit-score-changes';
const improve = 'quillmark/credit';
const cards = 'marketplace/cards-for-me';

/** The member's score, which is the main number of the dashboard. */
@Component({
  selector: 'credit-score-widget',
  imports: [ManageCreditLock, pageParts, ScoreRing, WidgetCard],
  templateUrl: 'credit-score-widget.html',
  styleUrl: 'credit-score-widget.scss',
})
export class CreditScoreWidget extends WidgetBase<'#CREDIT_SCORE'> {
  private readonly _dialog = dialogHost();
  /**
   * Reading this throws if the view has no ManageCreditLock, so the template must contain it
   * whenever the lock can be switched.
   */
  private readonly _lock = viewChild.required(ManageCreditLock);

  protected readonly updated = computed(() => formatDay(this.values()?.updated ?? '', this.widgetService.today()));
  protected readonly report = computed(() => {
    // The current state wins over the one loaded with the card. If neither is known, the report is
    // shown as locked.
    const status = currentLock() ?? this.values()?.lock ?? 'locked';
    // Only "unlocked" gets the open icon; the frozen and the combined states share the closed one.
    return { text: locks[status], icon: status === 'unlocked' ? open : lock };
  });
  /**
   * The sign is dropped, so -12 and 12 both count as 12 points, and a missing change counts as 0.
   */
  protected readonly points = computed(() => counted(Math.abs(this.values()?.change ?? 0), 'Point'));
  /**
   * Determined once, when the card is created. addressKind gets the address with a leading slash,
   * _Open without it.
   */
  protected readonly has_changes = addressKind(`/${changes}`) === 'page';
  protected readonly can_improve = addressKind(`/${improve}`) === 'page';
  protected readonly has_cards = addressKind(`/${cards}`) === 'page';

  protected readonly eligible_report_lock_toggle = !is6600Group();

  protected ToggleReportLock = (): Promise<void> => this._lock().lockUnlockToggle();
  protected GoToChanges = (): void => this._Open(changes);
  protected ImproveScore = (): void => this._Open(improve);
  protected OpenCreditCard = (): void => this._Open(cards);

  protected async InaccurateTip(): Promise<void> {
    // Imported here and not at the top, so that the tip is loaded only when it is opened.
    const { InaccurateTipContentComponent } = await import('./inaccurate-tip');
    this._dialog.Open(InaccurateTipContentComponent);
  }
}
