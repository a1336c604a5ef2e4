import type { BureauReport } from '../../../contract/report.ts';
import { loansFor } from '../../shared/assets/asset-data';
import { GetData, GetGlossary } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import type { SourceData } from './sources';

const loansOf = (report: BureauReport): SourceData['loans'] =>
  (['property', 'vehicle'] as const).flatMap((kind) => loansFor(kind, report).map((loan) => ({ ...loan, kind })));

/**
 * The data for the pages and forms about income and assets. The forms also work without explanations from the glossary.
 */
export async function sourceData(): Promise<SourceData> {
  const [data, report, glossary] = await Promise.all([
    GetData(),
    TuReportFetch(),
    GetGlossary().catch((): SourceData['glossary'] => ({})),
  ]);
  return { ...data, loans: loansOf(report), glossary };
}
