import { Component, computed, inject } from '@angular/core';
import wrong from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { accepted } from '../../../shared/data/data-module';
import { TuReportFetch } from '../../../shared/data/report-data';
import { Busy } from '../../../shared/directives/busy';
import { Icon } from '../../../shared/display/icon';
import { DropDown } from '../../../shared/forms/dropdown/dropdown';
import { formValue } from '../../../shared/forms/form-value';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { PageHead } from '../../../shared/page/page-head';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { changedMatches, chosenTwice, type MatchRow, matchRows, type TradelineMatchData } from './match-rows';

class DataGuard extends RouteGuard<TradelineMatchData> {
  override readonly access = 'full';
  override readonly editors_only = true;

  async onEnter(): Promise<TradelineMatchData> {
    const [{ accounts }, unmatched] = await Promise.all([
      TuReportFetch(),
      API.fetchV3({ method: 'GET', action: 'budgeting/accounts/tradelines-for-linking', data: {}, silent: true }).then(
        accepted,
      ),
    ]);
    const reported = Object.values(accounts.tradelines.opened)
      .flat()
      .filter(({ Key }) => Key !== 'collections' && Key !== 'unknown');
    return { reported, unmatched };
  }
}

/** Matches the member's accounts to those in the credit report, so that no debt is counted twice. */
@Component({
  selector: 'tradeline-match',
  imports: [Busy, DropDown, Icon, PageHead],
  templateUrl: 'tradeline-match.html',
  styleUrl: 'tradeline-match.scss',
})
export class TradelineMatch extends VelmoraPage<TradelineMatchData> {
  protected readonly wrong = wrong;
  private readonly _before = computed(() => matchRows(this.data()));
  protected readonly tradelines = formValue(() => this._before());
  protected readonly twice = computed(() => chosenTwice(this.tradelines()));
  protected readonly has_match_error = computed(() => this.twice().length > 0);
  protected readonly matching = change({
    send: (matches: ReturnType<typeof changedMatches>, once) =>
      API.fetchV3({ method: 'POST', action: 'budgeting/accounts/matches', data: { matches }, ...once }),
    says: () => ['your accounts', 'were matched'],
  });

  private readonly _opened = inject(CurrentPage);
  private readonly _toast = inject(Toast);

  protected TriggerMatch(match: string, entry: MatchRow): void {
    this._Change(entry, { match });
  }

  protected DropIcon(entry: MatchRow): void {
    this._Change(entry, { icon: undefined });
  }

  protected async Save(): Promise<void> {
    if (this.has_match_error()) return;
    const matches = changedMatches(this._before(), this.tradelines());
    if (!matches.length) return this._opened.Back();
    if (!(await this.matching.run(matches))) return;
    void this._toast.Show('Your accounts are matched.');
    this._opened.Back();
  }

  private _Change({ id }: MatchRow, change: Partial<MatchRow>): void {
    this.tradelines.update((rows) => rows.map((row) => (row.id === id ? { ...row, ...change } : row)));
  }
}

export const RoutePageModule = pageRoutes(TradelineMatch, DataGuard, { _datagroup: 'account-matching' });
