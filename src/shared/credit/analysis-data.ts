import { today } from '../util/dates';
import { DataModule } from '../data/data-module';
import { TuReportFetch } from '../data/report-data';
import type { Thread } from '../core/web-worker';
import type { CreditAnalysis } from './analysis';

const report = 'response:/credit-report';

/** Runs the analysis in the thread. The caller must terminate the thread. */
export const AnalysisFetch = (thread: Thread): Promise<CreditAnalysis> =>
  DataModule.ResponseAsk(
    'analysis-data',
    async () => thread.request<CreditAnalysis>({ report: await TuReportFetch(), today: today() }),
    'credit-report',
  );

export const AnalysisDataClear = (): void => DataModule.Remove('response:/analysis-data');

// When the report is removed, its analysis is outdated too.
DataModule.On('remove', (key) => {
  if (key === report) AnalysisDataClear();
});
