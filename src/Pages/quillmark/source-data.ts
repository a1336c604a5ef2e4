import type { BureauReport, LoanGroup } from '../../../contract/report.ts';
import { idOf, nameOf } from '../../shared/accounts/account';
import { openAccounts } from '../../shared/credit/analysis';
import { GetData, GetGlossary } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import type { SourceData } from './sources';

const secured: [LoanGroup, SourceData['loans'][number]['kind']][] = [
  ['home', 'property'],
  ['heloc', 'property'],
  ['auto', 'vehicle'],
];

const loansOf = (report: BureauReport): SourceData['loans'] =>
  secured.flatMap(([group, kind]) =>
    openAccounts(report, group).map((one) => ({
      id: idOf(one),
      name: nameOf(one),
      kind,
    })),
  );

/** What the pages of income and assets show, and what their forms ask with. Forms work without explanations. */
export async function sourceData(): Promise<SourceData> {
  const [data, report, glossary] = await Promise.all([
    GetData(),
    TuReportFetch(),
    GetGlossary().catch((): SourceData['glossary'] => ({})),
  ]);
  return { ...data, loans: loansOf(report), glossary };
}
