/*
 * Draws the score card from the values that WidgetBase loads, inside the frame that WidgetCard
 * supplies. While values() is null the body renders nothing, and the frame shows its skeleton or
 * error instead. A score of 0 counts as no score, so it leads to the same prompts as a missing
 * one, worded by whether the member may edit. Both buttons use _Open, which emits a navigate event
 * instead of changing the route itself.
 */
import { Component } from '@angular/core';
import { ScoreRings } from '../../../../../shared/display/score-rings';
import { mayEdit } from '../../../../../shared/session/user-session';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** The member's overall score for their finances. */
@Component({
  selector: 'quill-mark',
  imports: [ScoreRings, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (values(); as info) {
        @if (info.overall.score) {
          <score-rings [values]="info.parts">
            <span class="qf-figure-hero">{{ info.overall.score }}</span>
            <span>{{ info.overall.rating }}</span>
          </score-rings>
          <button class="qf-link" type="button" (click)="_Open('quillmark')">See details</button>
        } @else if (!may_edit()) {
          <p class="qf-muted">The questions for this score haven't been answered yet.</p>
        } @else {
          <p class="qf-muted">A few answers, and you'll know how healthy your finances are.</p>
          <button class="qf-button blue-brds" type="button" (click)="_Open('quillmark')">
            Complete your Quillmark
          </button>
        }
      }
    </widget-card>
  `,
  styles: `
    score-rings {
      max-width: 220px;
      margin-bottom: 12px;
    }
    .qf-figure-hero {
      font-size: 44px;
    }
    p {
      margin: 0 0 12px;
    }
  `,
})
export class QuillMark extends WidgetBase<'#QUILL_MARK'> {
  /**
   * This is the function itself, not its result, so the template calls it as may_edit().
   */
  protected readonly may_edit = mayEdit;
}
