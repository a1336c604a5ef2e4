import { Component, computed, effect, type ElementRef, inject, viewChild } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import type { BureauReport } from '../../../../contract/report.ts';
import type { ImprovementAlertRecord } from '../../../../contract/programme.ts';
import type { CreditAnalysis } from '../../../shared/credit/analysis';
import { AnalysisFetch } from '../../../shared/credit/analysis-data';
import { CreditFactors } from '../../../shared/credit/credit-factors';
import { CreditSimulator } from '../../../shared/credit/simulator/credit-simulator';
import { scenarios, simulatorData } from '../../../shared/credit/simulator/scenarios';
import { TuReportFetch } from '../../../shared/data/report-data';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { Icon } from '../../../shared/display/icon';
import { Plume } from '../../../shared/display/plume';
import { ScoreRing } from '../../../shared/display/score-ring';
import { EventsFetch } from '../../../shared/improvement/fitness-data';
import { QMImprove } from '../../../shared/improvement/qm-improve';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { webWorker } from '../../../shared/web-worker';

interface AnalysisPageData {
  report: BureauReport;
  analysisData: CreditAnalysis;
  /** What could lift the score. */
  fitness: ImprovementAlertRecord[];
  /** The part of the page that the address asks for. */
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
        // The analysis is there without suggestions.
        EventsFetch().then(
          ({ creditImprovementAlerts }) => creditImprovementAlerts,
          () => [],
        ),
      ]);
      return { report, analysisData, fitness, jump_to: (query['jump_to'] as string | undefined) ?? '' };
    } finally {
      thread.terminate();
    }
  }
}

@Component({
  selector: 'credit-analysis-page',
  imports: [CreditFactors, CreditSimulator, Icon, PageHead, Plume, QMImprove, ScoreRing],
  template: `
    <page-head title="Credit Analysis" />
    <div class="qf-main">
      @if (is_empty()) {
        <div class="qf-state">
          <qf-plume kind="begin" />
          <h2>Nothing to analyze yet</h2>
          <p>As soon as lenders report an account of yours, you see here what makes your score.</p>
        </div>
      } @else {
        <div class="factors">
          <section class="qf-card qf-ink" aria-label="Your score">
            <qf-score-ring [score]="data().report.userData.vantageScore">
              <span class="updated">VantageScore, {{ updated() }}</span>
            </qf-score-ring>
          </section>
          <qm-improve [data]="data().fitness" [report-cc-data]="cards()" [scroll-to]="data().jump_to === 'alerts'" />
          <credit-factors [analysis]="data().analysisData" [report]="data().report" />
          @if (simulated(); as data) {
            <section #section class="qf-card qf-rows simulator" aria-labelledby="simulator">
              <div class="qf-card-head"><h2 id="simulator">Credit Score Simulator</h2></div>
              <p class="qf-support qf-muted">See what a step would do to your score before you take it.</p>
              @for (scenario of scenarios; track scenario.type) {
                <button class="scenario" type="button" (click)="simulator.OpenSimulator(data, scenario.type)">
                  {{ scenario.title }}
                  <qf-icon [src]="caret" />
                </button>
              }
            </section>
          }
        </div>
      }
    </div>
    <credit-simulator #simulator />
  `,
  styles: `
    /* Cards of any height, side by side where there is room. */
    .factors {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
    .updated {
      text-align: center;
    }
    .simulator > p {
      margin: 0 20px 8px;
    }
    .scenario {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      width: 100%;
      min-height: 56px;
      padding: 8px 20px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 580;
      text-align: left;
      cursor: pointer;
    }
    .scenario qf-icon {
      width: 18px;
      height: 18px;
      color: var(--qf-muted);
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
      .simulator {
        break-inside: avoid;
        margin-bottom: var(--qf-5);
      }
    }
  `,
})
export class CreditAnalysisModule extends VelmoraPage<AnalysisPageData> {
  protected readonly caret = caret;
  protected readonly scenarios = scenarios;
  protected readonly cards = computed(() => this.data().report.accounts.tradelines.opened['credit-card'] ?? []);
  protected readonly simulated = computed(() => simulatorData(this.data().report));
  private readonly _jump_to = computed(() => this.data().jump_to);
  private readonly _section = viewChild<ElementRef<HTMLElement>>('section');

  constructor() {
    super();
    const scroller = inject(ScrollerService);
    effect(() => {
      const target = this._section()?.nativeElement;
      // After the page has found its own place.
      if (this._jump_to() === 'simulator' && target) setTimeout(() => void scroller.scrollTo({ target, offset: 64 }));
    });
  }

  protected readonly updated = computed(() => DateToText(this.data().report.userData.reportDate, { shortM: true }));
  protected readonly is_empty = computed(() => {
    const { report, analysisData } = this.data();
    const { collection_rating, divers } = analysisData;
    return !divers.kinds.length && collection_rating === 'Excellent' && !report.inquiries.length;
  });
}

export const RoutePageModule = pageRoutes(CreditAnalysisModule, CreditAnalysisGuard);
