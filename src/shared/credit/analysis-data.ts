import { today } from '../util/dates';
import { DataModule } from '../data/data-module';
import { TuReportFetch } from '../data/report-data';
import type { Thread } from '../core/web-worker';
import type { CreditAnalysis } from './analysis';

const report = 'response:/credit-report';

/** Worked out in the thread, which stays the caller's to end. */
export const AnalysisFetch = (thread: Thread): Promise<CreditAnalysis> =>
  DataModule.ResponseAsk('analysis-data', async () =>
    thread.request<CreditAnalysis>({
      report: await TuReportFetch(),
      today: today(),
    }),
  );

export const AnalysisDataClear = (): void => DataModule.Remove('response:/analysis-data');

// An analysis of an older report is worth nothing.
DataModule.On('remove', (key) => {
  if (key === report) AnalysisDataClear();
});
