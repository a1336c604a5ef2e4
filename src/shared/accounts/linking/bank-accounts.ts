import { TuReportClear } from '../../data/report-data';

/** Makes the next page ask the service again which accounts are linked. */
export function ClearBankAccounts(): void {
  TuReportClear();
}
