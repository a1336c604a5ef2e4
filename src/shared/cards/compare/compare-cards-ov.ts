import { Component, type OnInit, signal } from '@angular/core';
import type { CardRecord } from '../../../../contract/cards.ts';
import { API } from '../../api/api';
import { accepted } from '../../data/data-module';
import { HttpFailure } from '../../http/failure';
import { OverlayContent } from '../../overlay/overlay-content';
import { ngCardsCompareBox } from './cards-compare-box';

/** The cards that were chosen, side by side. */
@Component({
  selector: 'compare-cards-ov',
  imports: [ngCardsCompareBox],
  template: `
    <div class="qf-dialog">
      <h2>Compare</h2>
      @if (failed()) {
        <div class="qf-state" role="alert">
          <p>Oops, there was a problem retrieving data</p>
          <button class="qf-button" type="button" (click)="Load()">Retry</button>
        </div>
      } @else if (cards(); as cards) {
        <cards-compare-box [with-choice]="false" [cards]="cards" />
      } @else {
        <p class="qf-skeleton" role="status"><span class="cdk-visually-hidden">Loading</span></p>
      }
    </div>
  `,
  styles: `
    cards-compare-box {
      display: block;
      margin-top: 20px;
    }
    .qf-skeleton {
      height: 240px;
    }
  `,
})
export class CompareCardsOv extends OverlayContent<string[], never> implements OnInit {
  protected readonly cards = signal<CardRecord[] | null>(null);
  protected readonly failed = signal(false);

  ngOnInit(): void {
    void this.Load();
  }

  protected async Load(): Promise<void> {
    this.failed.set(false);
    try {
      const data = { ids: this.data() };
      const answer = await API.fetchV2({
        action: 'cards/compare',
        data,
        needs_session: false,
        events: false,
        retry: 1,
      });
      this.cards.set(accepted(answer).cards);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }
}
