/*
 * Lets the member choose which budgeting account belongs to each loan in the credit report.
 * DataGuard loads both sides, matchRows turns them into rows, and a draft holds the rows while
 * they are edited. TriggerMatch puts each choice into the draft, from which the duplicates are
 * computed again. Save sends only the rows that differ from the start.
 */
import { Component, computed, inject } from '@angular/core';
import wrong from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { accepted } from '../../../shared/data/data-module';
import { TuReportFetch } from '../../../shared/data/report-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { changedMatches, chosenTwice, type MatchRow, matchRows, type TradelineMatchData } from './match-rows';

class DataGuard extends RouteGuard<TradelineMatchData> {
  override readonly access = 'full';
  override readonly editors_only = true;

  async onEnter(): Promise<TradelineMatchData> {
    // Both are loaded at once and neither has a fallback: if one fails, onEnter rejects, since
    // rows can't be built from one side alone.
    const [{ accounts }, unmatched] = await Promise.all([
      TuReportFetch(),
      API.fetchV3({ method: 'GET', action: 'budgeting/accounts/tradelines-for-linking', data: {}, silent: true }).then(
        accepted,
      ),
    ]);
    // The open tradelines are stored in lists by group, so they are flattened into one before
    // filtering.
    const reported = Object.values(accounts.tradelines.opened)
      .flat()
      .filter(({ Key }) => Key !== 'collections' && Key !== 'unknown');
    return { reported, unmatched };
  }
}

/** Matches the member's accounts to those in the credit report, so that no debt is counted twice. */
@Component({
  selector: 'tradeline-match',
  imports: [pageParts],
  templateUrl: 'tradeline-match.html',
  styleUrl: 'tradeline-match.scss',
})
export class TradelineMatch extends VelmoraPage<TradelineMatchData> {
  protected readonly wrong = wrong;
  protected readonly matching = draft({
    start: () => ({ tradelines: matchRows(this.data()) }),
    check: () => ({ form: this.has_match_error() ? 'Please fix the errors above.' : '' }),
    send: ({ tradelines }, once): Promise<object> => {
      // Rows are compared by position, so edits must keep their order and number.
      const matches = changedMatches(this.matching.before().tradelines, tradelines);
      return API.fetchV3({ method: 'POST', action: 'budgeting/accounts/matches', data: { matches }, ...once });
    },
    says: () => ['your accounts', 'were matched'],
  });
  protected readonly tradelines = computed((): MatchRow[] => this.matching().tradelines);
  protected readonly twice = computed(() => chosenTwice(this.tradelines()));
  protected readonly has_match_error = computed(() => this.twice().length > 0);

  private readonly _opened = inject(CurrentPage);
  private readonly _toast = inject(Toast);

  protected TriggerMatch(match: string, { id }: MatchRow): void {
    // Copies the changed row instead of writing to it, which leaves the row that it is later
    // compared with as it was.
    const tradelines = this.tradelines().map((row) => (row.id === id ? { ...row, match } : row));
    this.matching.patch({ tradelines });
  }

  protected async Save(): Promise<void> {
    // Without changes there is nothing to send, so this just goes back.
    if (!this.matching.changed()) return this._opened.Back();
    // A failed or refused send keeps the page open with the choices still in the draft.
    if (!(await this.matching.send())) return;
    void this._toast.Show('Your accounts are matched.');
    this._opened.Back();
  }
}

export const RoutePageModule = pageRoutes(TradelineMatch, DataGuard, { _datagroup: 'account-matching' });
