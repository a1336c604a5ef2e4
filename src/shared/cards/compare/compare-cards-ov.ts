/*
 * Fetches the records of the chosen cards by id and puts them side by side. The ids arrive as the
 * overlay's data, the frame is given Load to run, and the answer fills the signal that the
 * comparison box reads.
 */
import { Component, signal } from '@angular/core';
import type { CardRecord } from '../../../../contract/cards.ts';
import { API } from '../../api/api';
import { CompareFrame } from '../../compare/compare-frame';
import { accepted } from '../../data/data-module';
import { OverlayContent } from '../../overlay/overlay-content';
import { ngCardsCompareBox } from './cards-compare-box';

/** Shows the chosen cards side by side. */
@Component({
  selector: 'compare-cards-ov',
  imports: [CompareFrame, ngCardsCompareBox],
  template: `
    <compare-frame [load]="Load">
      <cards-compare-box [with-choice]="false" [cards]="cards()" />
    </compare-frame>
  `,
})
export class CompareCardsOv extends OverlayContent<string[], never> {
  /**
   * Empty until Load has its answer, which gives a comparison without rows.
   */
  protected readonly cards = signal<CardRecord[]>([]);

  protected readonly Load = async (): Promise<void> => {
    const data = { ids: this.data() };
    const answer = await API.fetchV2({ action: 'cards/compare', data, needs_session: false, events: false, retry: 1 });
    this.cards.set(accepted(answer).cards);
  };
}
