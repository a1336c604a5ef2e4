import { longestLabel, renameHashtag, removeHashtagFromNote } from '../../contract/labels.ts';
import type { LabelRecord } from '../../contract/rules.ts';
import { refuse } from '../core/errors.ts';
import type { Member } from '../state.ts';
import type { Money } from '../records/money-records.ts';
import { everyRecord } from '../records/money-transaction.ts';

const find = ({ labels }: Money, text: string): LabelRecord | undefined =>
  labels.find(({ labelText }) => labelText.toLowerCase() === text.toLowerCase());

/** A label's text as it is stored. */
function labelNamed(text: string): string {
  const name = text.trim().replace(/\s+/g, ' ');
  if (!name) refuse('Enter a name.');
  if (name.length > longestLabel) refuse(`Enter a name of at most ${longestLabel} characters.`);
  return name;
}

/** Takes in the labels of a transaction or a rule. Existing labels keep their spelling, and new ones join the list. */
export function keepLabels(money: Money, texts: string[]): string[] {
  const names = texts.map((text) => labelNamed(text));
  return [...new Set(names.map((name) => (find(money, name) ?? addLabel(money, name)).labelText))];
}

/** The text of a new or renamed label. No two labels can have the same one, because transactions refer to it. */
export function freeName(money: Money, text: string, own?: LabelRecord): string {
  const name = labelNamed(text);
  const other = find(money, name);
  if (other && other !== own) refuse(`You already have a label called "${name}".`);
  return name;
}

export function addLabel({ labels }: Money, labelText: string): LabelRecord {
  const label = { id: Math.max(0, ...labels.map(({ id }) => id)) + 1, labelText };
  labels.push(label);
  return label;
}

/** Renames a label wherever it is used, or removes it. Notes contain it as a hashtag. */
export function replaceLabel({ money, dashboards }: Member, before: string, after: string | null): void {
  const known = money.labels.map(({ labelText }) => labelText);
  const transactions = everyRecord(money);
  const options = dashboards.flatMap(({ customizationOptions }) => customizationOptions ?? []);
  for (const holder of [...transactions, ...money.rules, ...options])
    if (holder.labels?.includes(before))
      holder.labels = holder.labels.flatMap((text) => (text === before ? (after ?? []) : text));
  for (const transaction of transactions)
    if (transaction.note?.includes('#'))
      transaction.note =
        after === null
          ? removeHashtagFromNote(transaction.note, before, known)
          : renameHashtag(transaction.note, before, after, known);
}
