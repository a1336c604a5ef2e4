import type { TransactionRecord } from '../../contract/transactions.ts';

/** How some banks write a purchase or a transfer. The rest of the text is about how it was paid. */
const written = [
  /^debit card purchase at (.+?) on \d{6} from card#/i,
  /^(?:point of sale|pos|external|debit card) (?:withdrawal|deposit|purchase)(?: -| x+\d{4}| \S+ \d\d:\d\d[ap] #\d+)? (.+?)(?: - card ending in \d+)?$/i,
  /^debit (?:card purchase|pos), \S+ aut \d{6} (?:visa )?dda pur(?:chase)? (.+)$/i,
  /^pos debit- (?:debit|visa check) card \d{4} (.+)$/i,
  /^(?:web authorized pmt|electronic (?:deposit|withdrawal|pmt-web,)|ach (?:debit|deposit),|(?:recurring )?debit purchase(?: -visa)?) (.+)$/i,
  /^(?:purchase(?: return)?|recurring payment) authorized on \S+ (.+?)(?: card \d+)?$/i,
  /^(?:checkcard|(?:mobile )?purchase) \d{4} (.+)$/i,
  /^(.+?) \d\d\/\d\d (?:mobile )?purchase\b/i,
  /^(transfer (?:to|from) .+?) \d\d\/\d\d \d\d:\d\d[ap] /i,
  /^\w+ des:inst xfer id:(.+?) indn:/i,
  /^(.+?) des:/i,
  /^orig co name:(.+?) orig id:/i,
  /^([^~]+)~/,
  /^(.+? (?:payment|pmt) (?:to|from) .+?) (?:for "|conf#|(?=\S*\d)\w{9,}$)/i,
  /^.+? transfer conf# \w+; (.+)$/i,
  /^\w+ (?:debit|credit) pay id:.+? name:(.+)$/i,
  /^dbt crd \d{4} \S+ \d+ (.+?)(?: c#\d+)?$/i,
  /^bill pay check \d+: (.+)$/i,
  /^(.+? \*ride) (?:mon|tue|wed|thu|fri|sat|sun) \d/i,
];
/** With these words alone, a text only says how something was paid. */
export const ways = new Set(
  'ach atm card credit debit deposit electronic external of online payment point pos purchase sale transfer withdrawal'.split(
    ' ',
  ),
);
const date = /^(?:\d\d?\/\d\d?(?:\/\d{2,4})?|\d\d-\d\d)$/;
/** Some online shops add a code to each order: "US*2K4RT5GZ1". What follows in "TAP*CORNERS24" is a name. */
const order = /\*(?![a-z]+\d\d$)(?=[a-z]*\d)[a-z\d]{9}$/i;
/** Codes mix letters and digits more often than names do. */
const turns = /[a-z](?=\d)|\d(?=[a-z])/gi;

/** Whether a word is a number, a date or a code, such as "12/05", "#RP0Y1ABCD", "M4822", "ABC1D2" and "6semjabc123". */
function isReference(word: string): boolean {
  if (date.test(word) || /^(?:#\w{6,}|[a-z]\d{4})$/i.test(word) || word.replace(/\D/g, '').length > 4) return true;
  if (/^\d+[a-z]{4,}\d+$/i.test(word)) return true;
  return /^\w{6,}$/.test(word) && (word.match(turns) ?? []).length > 2;
}

/** Codes that look like names. What some banks write before or after them gives them away. */
const codes = [
  // "Conf# a1b2c3d4e" and "REF # WFCT0ABCDEFG"
  /(?<=\b(?:conf\w*|ref )# )\S+/gi,
  // "WEB PMTS B7XKLM" and "WEB PMTS 270122 HNLGFK"
  /(?<=\bweb pmts (?:\d{6} )?)\w{6}\b/gi,
  // "PAYROLL 270122 B7XKLM", but not the shop in "PURCHASE 270122 FOREVER21"
  /(?<=\b2\d[01]\d[0-3]\d )(?<!\bpurchase \d{6} )(?=\S*\d)\w{6,}(?!\S)/gi,
  // "B7XKLM WEB ID: 9000592652", but not the shop in "INST XFER STUDIO54 WEB ID: …"
  /(?<=\S )(?<!inst xfer )(?=\S*\d)\w{6,}(?= (?:ccd|ppd|tel|web) id:)/gi,
];
const addition = /^(?:#?\d{4,}|on|ref|\S*[#:])$/i;

/** The merchant in a bank's text, without dates and numbers that each purchase has anew. */
export function merchantIn(text: string): string {
  const inner = written.map((form) => form.exec(text)?.[1]).find(Boolean) ?? text;
  const rest = codes.reduce((words, code) => words.replace(code, ''), inner);
  const words = rest.split(' ').map((word) => word.replace(order, ''));
  // Each check goes to somebody else. Credit unions call them drafts.
  if (/^check$/i.test(words[0] ?? '') || /\b(?:check|draft) #?\d+$/i.test(inner)) return text;
  const lasting = words.filter((word, i) => {
    const is_date = /^on$/i.test(word) && date.test(words[i + 1] ?? '');
    return word && !isReference(word) && !is_date;
  });
  const last = lasting.findLastIndex((word) => !addition.test(word));
  return last < 0 ? text : lasting.slice(0, last + 1).join(' ');
}

/** Whether somebody has taken cash out of an account. */
export const isWithdrawal = ({ merchantName }: TransactionRecord): boolean =>
  /\batm\b|\bcash withdrawal\b/i.test(merchantName);

/** Whether somebody has cashed a check. Credit unions call them drafts. */
export const isCheck = ({ merchantName }: TransactionRecord): boolean =>
  /^check\b(?! (?:card|crd)\b)|\b(?:check|draft) #? ?\d/i.test(merchantName);
