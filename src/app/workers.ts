import { registerWorkers } from '../shared/core/workers';

const report = (): Worker => new Worker(new URL('../API/report-data/worker', import.meta.url), { type: 'module' });

// The paths for `webWorker.createThread()`. The computations are in `API/report-data/worker.ts`.
registerWorkers({
  'modules:/API/report-data/tu-report-worker': report,
  'modules:/API/report-data/analysis-worker': report,
  'modules:/Pages/quillmark/quillmark-worker': report,
});
