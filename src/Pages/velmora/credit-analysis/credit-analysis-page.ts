/*
 * Shows the score from the credit report first and adds the heavier parts, the analysis and the
 * suggestions, once that score is on screen. The guard fetches the report before the page opens
 * and passes it on together with the section to scroll to. An effect in the page then loads the
 * rest for each new report, unless the report is missing or has nothing to analyze. Report,
 * analysis and suggestions are stored in one signal, so the cards appear together. A failure shows
 * only while there are no earlier cards to keep.
 */
import { Component, computed, effect, signal, viewChild } from '@angular/core';
import type { BureauReport } from '../../../../contract/report.ts';
import type { ImprovementAlertRecord } from '../../../../contract/programme.ts';
import { HttpFailure } from '../../../shared/api/api';
import type { CreditAnalysis } from '../../../shared/credit/analysis';
import { AnalysisFetch } from '../../../shared/credit/analysis-data';
import { CreditFactors } from '../../../shared/credit/credit-factors';
import { SimulatorCard } from '../../../shared/credit/simulator/simulator-card';
import { captureException } from '../../../shared/core/report';
import { TuReportClear, TuReportFetch } from '../../../shared/data/report-data';
import { ScoreRing } from '../../../shared/display/score-ring';
import { pageParts } from '../../../shared/forms/page-parts';
import { SuggestionsFetch } from '../../../shared/improvement/fitness-data';
import { loadAlert } from '../../../shared/improvement/improvement-alert';
import { QMImprove } from '../../../shared/improvement/qm-improve';
import { SiteDisclosureBox } from '../../../shared/listing/site-disclosure-box';
import { FailureBlock } from '../../../shared/page/failure-block';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { DateToText } from '../../../shared/util/dates';
import { afterPaint } from '../../../shared/util/when-quiet';
import { MissingReport } from '../credit-report/missing-report';
import { hasReport } from '../credit-report/report-accounts';

interface AnalysisPageData {
  /**
   * It may be a report that hasReport rejects, so the page checks it again before showing anything
   * from it.
   */
  report: BureauReport;
  /** The id of the section to scroll to. */
  jump_to: string;
}

/** What the page shows below the score. */
interface Factors {
  /**
   * The report for which the analysis was requested. The cards read it from here rather than from
   * the page data, which may have moved on to a newer report.
   */
  report: BureauReport;
  analysis: CreditAnalysis;
  /** Suggestions for a better score. */
  fitness: ImprovementAlertRecord[];
}

/** Also loads the code of the first suggestion, so that the cards below it stay where they are. */
async function askSuggestions(): Promise<ImprovementAlertRecord[]> {
  const fitness = await SuggestionsFetch();
  // An empty list has no first suggestion to prepare. If loading its code fails, the suggestions
  // are still returned; only a failure of the request above rejects.
  if (fitness[0]) await loadAlert(fitness[0].alertType).catch(() => undefined);
  return fitness;
}

/**
 * Both requests run side by side. If either fails, the whole promise rejects, so the page gets
 * both results or neither.
 */
const askFactors = (): Promise<[CreditAnalysis, ImprovementAlertRecord[]]> =>
  Promise.all([AnalysisFetch('modules:/API/report-data/analysis-worker'), askSuggestions()]);

class CreditAnalysisGuard extends RouteGuard<AnalysisPageData> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<AnalysisPageData> {
    void askSuggestions(); // The page needs them right after its first paint.
    const report = await TuReportFetch();
    // The rejected report is still returned below, and the page shows its missing-report notice
    // because of it.
    if (!hasReport(report)) TuReportClear();
    // Without the parameter, the text matches neither "alerts" nor "simulator", so no card is told
    // to scroll.
    return { report, jump_to: (query['jump_to'] as string | undefined) ?? '' };
  }
}

/** Loads what the page shows while another page is open. */
export const prepare = askFactors;

@Component({
  selector: 'credit-analysis-page',
  imports: [
    CreditFactors,
    FailureBlock,
    MissingReport,
    pageParts,
    QMImprove,
    ScoreRing,
    SimulatorCard,
    SiteDisclosureBox,
  ],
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
          @if (factors(); as factors) {
            <qm-improve
              page-source="credit-analysis"
              show-disc-link
              [data]="factors.fitness"
              [report-cc-data]="cards()"
              [scroll-to]="data().jump_to === 'alerts'"
              (onDiscClick)="disclosures()?.scrollTo()"
            />
            <credit-factors [analysis]="factors.analysis" [report]="factors.report" />
            <simulator-card [report]="factors.report" [scroll_to]="data().jump_to === 'simulator'" />
          } @else if (!failed()) {
            <p class="waiting qf-muted" role="status">Analyzing your report…</p>
          }
        </div>
        @if (factors()) {
          <site-disclosure-box page-type="task" />
        } @else if (failed()) {
          <failure-block />
        }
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
    /* Usually, the analysis is there before anybody could read this. */
    .waiting {
      margin: 0;
      text-align: center;
      animation: appear var(--qf-move) 0.5s backwards;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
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
  /** Null until the score has been painted. */
  protected readonly factors = signal<Factors | null>(null);
  /**
   * Looked at only after factors in the template, so cards that are there take precedence over the
   * failure notice.
   */
  protected readonly failed = signal(false);
  protected readonly disclosures = viewChild(SiteDisclosureBox);
  /**
   * The group is absent for members without an open credit card, hence the empty list.
   */
  protected readonly cards = computed(() => this.data().report.accounts.tradelines.opened['credit-card'] ?? []);
  protected readonly updated = computed(() => DateToText(this.data().report.userData.reportDate, { shortM: true }));
  protected readonly is_missing = computed(() => !hasReport(this.data().report));
  /**
   * The template and the effect both ask is_missing first, so this isn't computed for a report
   * that hasReport rejects. A single inquiry or public record is enough to make the report count
   * as not empty, even without a score.
   */
  protected readonly is_empty = computed(() => {
    const { accounts, inquiries, publicRecords, userData } = this.data().report;
    const { opened, closed } = accounts.tradelines;
    // Opened and closed tradelines are lists grouped by kind. A group may exist and still be
    // empty, so the lengths are tested and not the number of groups.
    const entries = [...Object.values(opened), ...Object.values(closed), inquiries, publicRecords];
    // Reported rent and bills can lead to a score without any accounts.
    return !userData.vantageScore && !entries.some(({ length }) => length);
  });

  constructor() {
    super();
    // Runs again when the report changes. Signals that _ShowFactors reads after its first await
    // are not tracked, so setting factors or failed doesn't start another round.
    effect(() => {
      const { report } = this.data();
      if (!this.is_missing() && !this.is_empty()) void this._ShowFactors(report);
    });
  }

  private async _ShowFactors(report: BureauReport): Promise<void> {
    // Lets the browser draw the score before the analysis begins to compete with it.
    await afterPaint();
    try {
      const [analysis, fitness] = await askFactors();
      // The page may have received another report during the wait. The effect has handled that one
      // separately, and this late result must not replace its cards.
      if (report !== this.data().report) return;
      this.factors.set({ report, analysis, fitness });
      // Clears the mark of an earlier failed attempt.
      this.failed.set(false);
    } catch (failure) {
      // Failed requests are an expected case and only shown to the member. Anything else, such as
      // an error in the code, is also reported.
      if (!(failure instanceof HttpFailure)) captureException(failure);
      // Cards from an earlier round stay, and failed remains false. Without any, it becomes true
      // and the failure notice takes the place of the waiting text.
      this.failed.set(!this.factors());
    }
  }
}

export const RoutePageModule = pageRoutes(CreditAnalysisModule, CreditAnalysisGuard);
