/*
 * Shows the buttons that confirm several alerts, or the mark with an undo once that has happened.
 * All state lives in the given widget: a successful `ConfirmAllEvents` fills `confirmed`, which
 * replaces the buttons with the mark. Undoing, or letting the mark finish, leads to
 * `AfterConfirm`, which empties `confirmed` and brings back the buttons that still apply.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { FitnessEventMarkAnimation } from '../../../../../shared/improvement/qfstride-mark';
import { mayEdit } from '../../../../../shared/session/user-session';
import type { AlertsWidget } from './alerts-widget';

/**
 * Names just the public members that the template uses, so a card fits whatever its type of alerts
 * is.
 */
type Confirming = Pick<
  AlertsWidget,
  | 'AfterConfirm'
  | 'bulks'
  | 'ConfirmAllEvents'
  | 'confirmed'
  | 'confirmed_alerts_text'
  | 'confirming_all_alerts'
  | 'UndoConfirmedAlerts'
>;

/** Confirms all alerts of a card at once, and lets the member undo that. */
@Component({
  selector: 'bulk-confirm',
  imports: [FitnessEventMarkAnimation, pageParts],
  template: `
    @if (widget().confirmed().length) {
      <qfstride-mark
        [undo-text]="widget().confirmed_alerts_text()"
        [busy]="widget().confirming_all_alerts()"
        (onUndo)="widget().UndoConfirmedAlerts()"
        (onFinish)="widget().AfterConfirm()"
      />
    } @else if (may_edit()) {
      @for (bulk of widget().bulks(); track $index) {
        <button
          class="qf-link"
          type="button"
          [busy]="widget().confirming_all_alerts()"
          (click)="widget().ConfirmAllEvents(bulk.ids)"
        >
          {{ bulk.text }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 16px 24px;
    }
    qfstride-mark {
      flex: 1;
    }
  `,
})
export class BulkConfirm {
  readonly widget = input.required<Confirming>();
  /**
   * Holds the function and not its result, so the template asks again whenever it is checked.
   */
  protected readonly may_edit = mayEdit;
}
