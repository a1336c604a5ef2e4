import { analyze } from '../../shared/credit/analysis';
import { prepareReport } from './tu-report';
import { workerHost } from './worker-host';

/** The worker for all computations on the bureau's report. Each computation is listed here under its path. */
const answer = workerHost(
  {
    'modules:/API/report-data/tu-report-worker': prepareReport,
    'modules:/API/report-data/analysis-worker': analyze,
    'modules:/Pages/quillmark/quillmark-worker': analyze,
  },
  (reply) => postMessage(reply),
);

addEventListener('message', ({ data }) => void answer(data));
