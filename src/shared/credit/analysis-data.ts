import { today } from '../util/dates';
import { DataModule } from '../data/data-module';
import { TuReportFetch } from '../data/report-data';
import { webWorker } from '../core/web-worker';
import type { CreditAnalysis } from './analysis';

const report = 'response:/credit-report';

/** `worker` is the path of the worker that runs the analysis. It only starts if there is no analysis of the report yet. */
export const AnalysisFetch = (worker: string): Promise<CreditAnalysis> =>
  DataModule.ResponseAsk(
    'analysis-data',
    async () => {
      const thread = webWorker.createThread(worker);
      try {
        return await thread.request<CreditAnalysis>({ report: await TuReportFetch(), today: today() });
      } finally {
        thread.terminate();
      }
    },
    'credit-report',
  );

export const AnalysisDataClear = (): void => DataModule.Remove('response:/analysis-data');

// When the report is removed, its analysis is outdated too.
DataModule.On('remove', (key) => {
  if (key === report) AnalysisDataClear();
});
