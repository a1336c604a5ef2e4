import { Component, computed, input } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import { ngFocus } from '../directives/focus';
import { pageParts } from '../forms/page-parts';
import { plainText } from '../util/sanitize';
import type { BrainAlert } from './brain-alert';
import { QfStrideDismiss } from './qfstride-dismiss';
import { ScoreProjection } from './score-projection';

/**
 * What all alert cards have in common: the title, the projected score, the details, and the ways to dismiss the alert.
 */
@Component({
  selector: 'alert-frame',
  imports: [ngFocus, pageParts, QfStrideDismiss, ScoreProjection],
  templateUrl: 'alert-frame.html',
  styleUrl: 'alert-frame.scss',
  host: { '[attr.aria-busy]': 'card().event_refresh()' },
})
export class AlertFrame {
  readonly card = input.required<BrainAlert>();
  protected readonly caret = caret;
  protected readonly toggle = computed(() => (this.card().expanded() ? 'Hide Details' : 'Learn More'));
  protected readonly title = computed(() => plainText(this.card().braindata().alertTitle));
}
