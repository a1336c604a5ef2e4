/*
 * Explains one change in the score between two reports. The guard first asks for the whole
 * comparison, picks out the change named in the address, and only then asks for the details of
 * that change. The page fetches nothing itself: its picture, impact, values and tables are all
 * computed from what the guard returned.
 */
import { Component, computed } from '@angular/core';
import type { ScoreChange, ScoreChangeDetails } from '../../../../contract/score-changes.ts';
import { addressOf } from '../../../shared/core/navigate';
import { ngTruncate } from '../../../shared/display/truncate/ng-truncate';
import { pageParts } from '../../../shared/forms/page-parts';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { GetChangeDetails, keyOf, pairs, pictureOf } from './change-details';
import { type Dates, GetScoreChanges, impactOf } from './score-changes';

interface ChangeOfScore {
  record: ScoreChange;
  details: ScoreChangeDetails;
  dates: Dates;
}

class ChangeGuard extends RouteGuard<ChangeOfScore> {
  async onEnter({ params, query: { from, to } }: Address): Promise<ChangeOfScore> {
    const { delta, objectDateFrom, objectDateTo } = await GetScoreChanges({ from, to });
    const key = keyOf(String(params['key']));
    // The key comes from the address, so a plain lookup of "constructor" would find something
    // inherited; hasOwn prevents that. The entry vantage_score is the score itself and has no page
    // of its own here.
    const record = Object.hasOwn(delta, key) && key !== 'vantage_score' ? delta[key] : undefined;
    if (!record) redirectTo('credit-score-changes');
    // The dates are those of the answer, because the address may lack them and the comparison then
    // falls back to the newest two reports.
    const dates = { from: objectDateFrom, to: objectDateTo };
    return { record, details: await GetChangeDetails(key, dates), dates };
  }
}

/** One change between two reports: what it means, and which accounts are behind it. */
@Component({
  selector: 'credit-score-change',
  imports: [ngTruncate, pageParts],
  templateUrl: 'credit-score-change.html',
  styleUrl: 'credit-score-change.scss',
})
export class CreditScoreChange extends VelmoraPage<ChangeOfScore> {
  protected readonly details = computed(() => this.data().details);
  protected readonly picture = computed(() => pictureOf(this.details().groupName));
  protected readonly impact = computed(() => {
    const { arrow } = this.data().record;
    const words = { Up: 'Helps your score', Down: 'Hurts your score', Neutral: 'May help or hurt your score' };
    return { ...impactOf(arrow), text: words[arrow] };
  });
  protected readonly values = computed(() => {
    const { formattedValueLeft = '', formattedValueRight } = this.details();
    const { from, to } = this.data().dates;
    // A side without text is dropped, so there can be fewer than two entries. In the rest,
    // "<i>5</i>" becomes "<span>5</span>"; the captured slash keeps closing tags closed.
    return [
      { date: DateToText(from, { shortM: true }), text: formattedValueLeft },
      { date: DateToText(to, { shortM: true }), text: formattedValueRight },
    ]
      .filter(({ text }) => text)
      .map(({ date, text }) => ({ date, text: text.replace(/<(\/?)i>/g, '<$1span>') }));
  });
  /**
   * A row without an id keeps that empty id as its tradeline, so no address is built for it.
   */
  protected readonly accounts = computed(() =>
    (this.details().eventsType1 ?? []).map((row) => ({
      ...row,
      tradeline: row.tradeLineLogicalId && addressOf`/credit-report/account/${row.tradeLineLogicalId}`,
    })),
  );
  protected readonly tableValues = computed(() => {
    const { eventsType2Column1, eventsType2Column2 } = this.details();
    return pairs(eventsType2Column1, eventsType2Column2);
  });
}

export const RoutePageModule = pageRoutes(CreditScoreChange, ChangeGuard);
