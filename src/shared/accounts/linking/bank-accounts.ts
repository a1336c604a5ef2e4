import { TuReportClear } from '../../data/report-data';

/** The next page asks the service again what is linked. */
export function ClearBankAccounts(): void {
  TuReportClear();
}
