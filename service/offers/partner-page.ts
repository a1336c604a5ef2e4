/*
 * Answers an offer's link with a small HTML page built from a title, a sentence and optional rows.
 * The id in the query is looked up as a loan, an insurer and a card. The status depends on all
 * three lookups, and then the first match in that order writes the body. For a card, the query
 * also chooses between the application page and the table of rates and fees.
 */
import type { ServerResponse } from 'node:http';
import { cardById, cardRecord } from './cards.ts';
import { insurerById } from './insurance.ts';
import { loans } from '../seed/loan-offers.ts';

const page = (title: string, text: string, rows: [string, string][] = []): string => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>:root{color-scheme:light dark;font:16px/1.5 system-ui}body{margin:2rem auto;max-width:36rem;padding:0 1rem}
dt{margin-top:1rem}dd{margin:0;font-weight:600}</style>
<h1>${title}</h1><p>${text}</p>
<dl>${rows.map(([name, value]) => `<dt>${name}</dt><dd>${value}</dd>`).join('')}</dl></html>`;

/** Our tracking address normally leads to the issuer's own site. The sample shows this page instead. */
export function sendPartner(query: URLSearchParams, response: ServerResponse): void {
  const loan = loans.find(({ offer }) => `${offer.id}l` === query.get('id'));
  // The last letter tells the kinds of offer apart: for 301c, cardById gets 301, but insurerById
  // gets the whole 301c.
  const insurer = insurerById(query.get('id')?.replace(/i$/, '') ?? '');
  const seed = cardById(query.get('id')?.replace(/c$/, '') ?? '');
  // The status has to be written before a body is sent, so all lookups come first.
  response.writeHead(seed || loan || insurer ? 200 : 404, { 'Content-Type': 'text/html; charset=utf-8' });
  if (loan) {
    const { inst_name, name } = loan.offer;
    return void response.end(page(inst_name, `Here you apply for the ${name}. This is a sample: nothing is sent.`));
  }
  if (insurer)
    return void response.end(page(insurer.name, 'Here you get your quote. This is a sample: nothing is sent.'));
  if (!seed) return void response.end(page('No such offer', 'This offer is no longer available.'));
  const { name, issuer } = seed;
  // Only the presence of rf counts, not its value.
  if (!query.has('rf'))
    return void response.end(page(name, `Here ${issuer} takes your application. This is a sample: nothing is sent.`));
  const card = cardRecord(seed);
  const rates: [string, string | undefined][] = [
    ['APR for purchases', card.regular_apr],
    ['Introductory APR for purchases', card.p_intro_apr],
    ['Introductory APR for balance transfers', card.bt_intro_apr],
    ['Balance transfer fee', card.bt_fee],
    ['Annual fee', card.annual_fee],
    ['Monthly fee', card.monthly_fee],
    ['Foreign transaction fee', card.foreign_fee],
  ];
  // An empty text becomes None too, which ?? would let through.
  const rows = rates.map(([label, value]): [string, string] => [label, value || 'None']);
  response.end(page(`${name}: rates and fees`, `Terms of ${issuer}.`, rows));
}
