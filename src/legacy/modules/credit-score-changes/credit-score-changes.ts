/*
 * Sets two reports side by side and lets the member choose other months. The guard loads the
 * comparison for the dates in the address, and the lists of months, the scores and the rows are
 * computed from it. A choice goes through ChangeScore, which corrects the pair of dates, and then
 * through Compare, which asks for the new comparison. Compare doesn't use the answer itself: it
 * puts the new dates in the address, which is where the guard reads them.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import { type ScoreComparison, scoreVariables } from '../../../../contract/score-changes.ts';
import { HttpFailure } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { highestScore, lowestScore } from '../../../../contract/score.ts';
import { ScoreRings } from '../../../shared/display/score-rings';
import { pageParts } from '../../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText, sameMonth } from '../../../shared/util/dates';
import { counted } from '../../../shared/util/numbers';
import { inOrder } from '../../../shared/util/objects';
import {
  type Dates,
  detailsOf,
  flagOf,
  GetScoreChanges,
  monthsFor,
  ParseChange,
  pointsOf,
  settled,
} from './score-changes';

interface ScoreChanges {
  comparison: ScoreComparison;
  /** The dates in the address. */
  dates: Partial<Dates>;
}

class ScoreChangesGuard extends RouteGuard<ScoreChanges> {
  async onEnter({ query: { from, to } }: Address): Promise<ScoreChanges> {
    return { comparison: await GetScoreChanges({ from, to }), dates: { from, to } };
  }
}

/** Two of the member's reports side by side: the scores, and what has changed between them. */
@Component({
  selector: 'credit-score-changes',
  imports: [pageParts, ScoreRings],
  templateUrl: 'credit-score-changes.html',
  styleUrl: 'credit-score-changes.scss',
})
export class CreditScoreChanges extends VelmoraPage<ScoreChanges> {
  /** The page that led here may have asked for the member to come back to it. */
  protected readonly back_to = 'go_back' in inject(ActivatedRoute).snapshot.queryParams ? '' : '/dashboard';
  protected readonly detailsOf = detailsOf;
  protected readonly caret = caret;

  private readonly _comparison = computed(() => this.data().comparison);
  protected readonly can_compare = computed(() => this._comparison().reportHistoryDates.length > 1);
  protected readonly months = computed(() => {
    const months = monthsFor(this._comparison().reportHistoryDates, new Date());
    // Both lists keep the same order, so the text at one index belongs to the date at that index.
    const split = (side: keyof Dates) => ({
      texts: months[side].map(({ text }) => text),
      dates: months[side].map(({ date }) => date),
    });
    return {
      ...months,
      sides: [
        { side: 'from' as const, label: 'From', ...split('from') },
        { side: 'to' as const, label: 'To', ...split('to') },
      ],
    };
  });
  /**
   * The left side has at least last month in it, so a list of one leaves nothing to choose.
   */
  protected readonly changeReadOnly = computed(() => this.months().from.length < 2);

  /**
   * Starts afresh from the address whenever new data arrive, which discards what the member had
   * chosen.
   */
  protected readonly inputs = linkedSignal((): Dates => {
    const { dates } = this.data();
    // "Latest Report" has the day on which it was chosen.
    const chosen = (side: keyof Dates): string => {
      const months = this.months()[side];
      const date = dates[side];
      // Matching goes by month, not by day: on December 21, an address with 2026/12/01 selects the
      // entry dated 2026/12/21. Without a date the newest month is taken, and a date that matches
      // no month gives an empty choice.
      return (date ? months.find((month) => sameMonth(month.date, date)) : months[0])?.date ?? '';
    };
    return { from: chosen('from'), to: chosen('to') };
  });
  /** The member has chosen only one of the two months. What is shown isn't about it. */
  protected readonly lacks_month = computed(() => !this.inputs().from || !this.inputs().to);
  protected readonly scoreChanging = signal(false);
  /**
   * Takes the data as its source only so that new data clear an earlier failure.
   */
  protected readonly failed = linkedSignal({ source: this.data, computation: () => false });

  /**
   * The percentage is the place between the lowest and the highest score, so a score halfway gives
   * 50. A missing score counts as the lowest for this and gives 0, while score itself stays null.
   */
  protected readonly scores = computed(() => {
    const { delta, objectDateFrom, objectDateTo } = this._comparison();
    const { valueFrom = null, valueTo = null } = delta['vantage_score'] ?? {};
    return [
      { score: valueFrom, date: objectDateFrom },
      { score: valueTo, date: objectDateTo },
    ].map(({ score, date }) => ({
      score,
      date: DateToText(date, { shortM: true }),
      percent: (((score ?? lowestScore) - lowestScore) * 100) / (highestScore - lowestScore),
    }));
  });
  /** null when it isn't known for the chosen reports. */
  protected readonly diffScore = computed(() => (this.failed() ? null : pointsOf(this._comparison())));
  protected readonly points = computed(() => counted(Math.abs(this.diffScore() ?? 0), 'Point'));
  /**
   * Holds 'rose', 'fell' or null, not true or false.
   */
  protected readonly hasFlag = computed(() => flagOf(this._comparison()));
  /**
   * The score has its own place in scores, so it is left out of the rows. The dates are in their
   * long form because ParseChange puts them into the text that is read aloud.
   */
  protected readonly creditChanges = computed(() => {
    const { delta, objectDateFrom, objectDateTo } = this._comparison();
    const dates = { from: DateToText(objectDateFrom), to: DateToText(objectDateTo) };
    return Object.entries(inOrder(delta, scoreVariables)).flatMap(([key, record]) =>
      record && key !== 'vantage_score' ? ParseChange(record, key, dates) : [],
    );
  });

  /**
   * The other side may change too. With September and October chosen, picking November as the
   * start moves the end to the next newer month. Compare also runs when a side has become empty,
   * because it resets the signals.
   */
  protected ChangeScore(side: keyof Dates, date: string): void {
    const before = this.inputs();
    if (before[side] === date) return;
    this.inputs.set(settled(side, { ...before, [side]: date }, this.months()));
    void this.Compare();
  }

  /** The page keeps showing the old comparison until the new one has arrived. */
  protected async Compare(): Promise<void> {
    // Kept as an object, because every choice sets a new one. Comparing identity after the wait
    // notices a later choice even if its dates are the same.
    const chosen = this.inputs();
    const { from, to } = chosen;
    this.failed.set(false);
    // With a month missing, this also ends the waiting that an earlier call began. That call
    // returns early once the inputs have changed and never resets the signal.
    this.scoreChanging.set(Boolean(from && to));
    if (!from || !to) return;
    let failed = false;
    try {
      await GetScoreChanges(chosen);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      failed = true;
    }
    // The member may have chosen other reports in the meantime.
    if (chosen !== this.inputs()) return;
    this.scoreChanging.set(false);
    this.failed.set(failed);
    // After a failure the address stays as it was, so the old comparison remains and diffScore is
    // null.
    if (!failed) navigateTo(`/credit-score-changes?from=${from}&to=${to}`, { method: 'replace' });
  }
}

export const RoutePageModule = pageRoutes(CreditScoreChanges, ScoreChangesGuard);
