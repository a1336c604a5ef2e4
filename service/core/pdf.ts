import type { CreditStatement, StatementTransaction } from '../../contract/credit-builder.ts';

/**
 * Replaces characters that the built-in fonts of PDF readers may lack, and escapes those with a meaning in PDF. Phones
 * type a curly apostrophe in names such as "O’Brien".
 */
const escapePdf = (text: string): string =>
  text
    .replaceAll('’', "'")
    .replace(/[^\x20-\x7e\xa1-\xff]/g, '?')
    .replace(/[\\()]/g, '\\$&');

/** A PDF file of one page with these lines, in Base64. */
export function pdfOf(lines: string[]): string {
  const text = lines.map((line) => `(${escapePdf(line)}) '`).join('\n');
  const content = `BT /F1 12 Tf 20 TL 60 780 Td\n${text}\nET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, i) => {
    const place = file.length;
    file += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const start = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`;
  return Buffer.from(file, 'latin1').toString('base64');
}

export const statementPdf = (name: string, statement: CreditStatement, rows: StatementTransaction[]): string =>
  pdfOf([
    'Quillfin Credit Account',
    name,
    `Statement ${statement.periodStartDate} - ${statement.periodEndDate}`,
    '',
    `Balance: ${statement.balanceStr}`,
    `Minimum amount due: ${statement.minimumAmountDueStr}`,
    ...(statement.paymentDueDateStr ? [`Payment due date: ${statement.paymentDueDateStr}`] : []),
    `Credit limit: ${statement.creditLimitStr}`,
    '',
    ...rows.map(
      (transaction) => `${transaction.effectiveDateStr}   ${transaction.display_name}   ${transaction.amountStr}`,
    ),
  ]);
