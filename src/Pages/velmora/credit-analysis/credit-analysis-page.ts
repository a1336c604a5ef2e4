import { Component, computed } from '@angular/core';
import type { BureauReport } from '../../../../contract/report.ts';
import type { ImprovementAlertRecord } from '../../../../contract/programme.ts';
import type { CreditAnalysis } from '../../../shared/credit/analysis';
import { AnalysisFetch } from '../../../shared/credit/analysis-data';
import { CreditFactors } from '../../../shared/credit/credit-factors';
import { SimulatorCard } from '../../../shared/credit/simulator/simulator-card';
import { TuReportClear, TuReportFetch } from '../../../shared/data/report-data';
import { Plume } from '../../../shared/display/plume';
import { ScoreRing } from '../../../shared/display/score-ring';
import { SuggestionsFetch } from '../../../shared/improvement/fitness-data';
import { QMImprove } from '../../../shared/improvement/qm-improve';
import { SiteDisclosureBox } from '../../../shared/listing/site-disclosure-box';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { webWorker } from '../../../shared/core/web-worker';
import { MissingReport } from '../credit-report/missing-report';
import { hasReport } from '../credit-report/report-accounts';

interface AnalysisPageData {
  report: BureauReport;
  analysisData: CreditAnalysis;
  /** Suggestions for a better score. */
  fitness: ImprovementAlertRecord[];
  /** The id of the section to scroll to. */
  jump_to: string;
}

class CreditAnalysisGuard extends RouteGuard<AnalysisPageData> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<AnalysisPageData> {
    const thread = webWorker.createThread('modules:/API/report-data/analysis-worker');
    try {
      const [report, analysisData, fitness] = await Promise.all([
        TuReportFetch(),
        AnalysisFetch(thread),
        SuggestionsFetch(),
      ]);
      if (!hasReport(report)) TuReportClear();
      return { report, analysisData, fitness, jump_to: (query['jump_to'] as string | undefined) ?? '' };
    } finally {
      thread.terminate();
    }
  }
}

@Component({
  selector: 'credit-analysis-page',
  imports: [CreditFactors, MissingReport, PageHead, Plume, QMImprove, ScoreRing, SimulatorCard, SiteDisclosureBox],
  template: `
    <page-head title="Credit Analysis" />
    <div class="qf-main own">
      @if (is_missing()) {
        <missing-report />
      } @else if (is_empty()) {
        <div class="qf-state">
          <qf-plume kind="begin" />
          <h2>Nothing to analyze yet</h2>
          <p>As soon as lenders report an account of yours, you'll see here what makes up your score.</p>
        </div>
      } @else {
        <div class="factors">
          <section class="qf-card qf-ink" aria-label="Your score">
            <qf-score-ring [score]="data().report.userData.vantageScore">
              <span class="updated">VantageScore, {{ updated() }}</span>
            </qf-score-ring>
          </section>
          <qm-improve
            page-source="credit-analysis"
            show-disc-link
            [data]="data().fitness"
            [report-cc-data]="cards()"
            [scroll-to]="data().jump_to === 'alerts'"
            (onDiscClick)="disclosures.scrollTo()"
          />
          <credit-factors [analysis]="data().analysisData" [report]="data().report" />
          <simulator-card [report]="data().report" [scroll_to]="data().jump_to === 'simulator'" />
        </div>
        <site-disclosure-box #disclosures page-type="task" />
      }
    </div>
  `,
  styles: `
    /* The cards have different heights and are arranged in columns if there is room. */
    .factors {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
    .updated {
      text-align: center;
    }
    @media (width >= 900px) {
      .qf-main {
        max-width: 1152px;
      }
      .factors {
        display: block;
        columns: 21rem 3;
        column-gap: var(--qf-5);
      }
      .qf-ink,
      qm-improve,
      simulator-card {
        break-inside: avoid;
        margin-bottom: var(--qf-5);
      }
    }
  `,
})
export class CreditAnalysisModule extends VelmoraPage<AnalysisPageData> {
  protected readonly cards = computed(() => this.data().report.accounts.tradelines.opened['credit-card'] ?? []);
  protected readonly updated = computed(() => DateToText(this.data().report.userData.reportDate, { shortM: true }));
  protected readonly is_missing = computed(() => !hasReport(this.data().report));
  protected readonly is_empty = computed(() => {
    const { report, analysisData } = this.data();
    const { collection_rating, divers } = analysisData;
    return !divers.kinds.length && collection_rating === 'Excellent' && !report.inquiries.length;
  });
}

export const RoutePageModule = pageRoutes(CreditAnalysisModule, CreditAnalysisGuard);
