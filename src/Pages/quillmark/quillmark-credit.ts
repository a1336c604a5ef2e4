/*
 * Gathers what the credit page shows, then hands it to the sections of the page. The guard joins
 * the Quillmark data, the credit report, its analysis and the improvement suggestions into one
 * CreditData, which the page reads through data(). The address can ask for a section:
 * jump_to=alerts scrolls to the suggestions and jump_to=simulator to the simulator.
 */
import { Component, computed } from '@angular/core';
import type { ImprovementAlertRecord } from '../../../contract/programme.ts';
import type { QuillmarkData } from '../../../contract/quillmark.ts';
import type { BureauReport } from '../../../contract/report.ts';
import type { CreditAnalysis } from '../../shared/credit/analysis';
import { AnalysisFetch } from '../../shared/credit/analysis-data';
import { CreditFactors } from '../../shared/credit/credit-factors';
import { SimulatorCard } from '../../shared/credit/simulator/simulator-card';
import { GetData } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { pageParts } from '../../shared/forms/page-parts';
import { SuggestionsFetch } from '../../shared/improvement/fitness-data';
import { QMImprove } from '../../shared/improvement/qm-improve';
import { SiteDisclosureBox } from '../../shared/listing/site-disclosure-box';
import { type Address, pageRoutes } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { ComponentScore } from './component-score';
import { componentsOf } from './components';
import { ScoreGuard } from './qm-guard';

interface CreditData extends QuillmarkData {
  report: BureauReport;
  analysis: CreditAnalysis;
  fitness: ImprovementAlertRecord[];
  /** The id of the section to scroll to. */
  jump_to: string;
}

class QMCreditGuard extends ScoreGuard<CreditData> {
  async onEnter({ query }: Address): Promise<CreditData> {
    // The four requests don't depend on each other, so they start together. If one of them
    // rejects, onEnter rejects too, and no partly filled CreditData is returned.
    const [data, report, analysis, fitness] = await Promise.all([
      GetData(),
      TuReportFetch(),
      AnalysisFetch('modules:/Pages/quillmark/quillmark-worker'),
      SuggestionsFetch(),
    ]);
    // The named fields come after the spread, so they win over fields of the same name in the
    // Quillmark data. Without jump_to in the address the text matches neither section, and nothing
    // is scrolled.
    return { ...data, report, analysis, fitness, jump_to: String(query['jump_to'] ?? '') };
  }
}

/** The factors behind the credit component of the score. */
@Component({
  selector: 'quillmark-credit',
  imports: [ComponentScore, CreditFactors, pageParts, QMImprove, SimulatorCard, SiteDisclosureBox],
  template: `
    <page-head with_back title="Credit" />
    <div class="qf-main">
      <component-score label="Your credit component" [entry]="component().entry" [headline]="component().headline" />
      <credit-factors [analysis]="data().analysis" [report]="data().report" />
      <qm-improve
        show-disc-link
        [data]="data().fitness"
        [report-cc-data]="cards()"
        [scroll-to]="data().jump_to === 'alerts'"
        (onDiscClick)="disclosures.scrollTo()"
      />
      <simulator-card [report]="data().report" [scroll_to]="data().jump_to === 'simulator'" />
      <site-disclosure-box #disclosures page-type="task" />
    </div>
  `,
})
export class QMCredit extends VelmoraPage<CreditData> {
  /**
   * A report without opened credit cards has no 'credit-card' group, so the empty list stands in
   * for it.
   */
  protected readonly cards = computed(() => this.data().report.accounts.tradelines.opened['credit-card'] ?? []);
  protected readonly component = computed(() => componentsOf(this.data().wallet).credit);
}

export const RoutePageModule = pageRoutes(QMCredit, QMCreditGuard);
