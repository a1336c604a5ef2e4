import { booleanAttribute, Component, computed, input } from '@angular/core';
import type { RuleRecord } from '../../../../contract/rules.ts';
import type { TransactionsService } from '../../money/transactions-service';

export interface Phrase {
  before: string;
  value: string;
  after?: string;
}

/** The rule with the current names of its categories and accounts. */
export const namedRule = (rule: RuleRecord, service: TransactionsService): RuleRecord => ({
  ...rule,
  userSubcategoryName: service.GetCategoryNameById(rule.userSubcategoryId) ?? rule.userSubcategoryName,
  accountNameTo: service.GetAccountName(rule.accountIdTo) || rule.accountNameTo,
});

/** "a", "a and b", or "a, b, and c". */
const listed = new Intl.ListFormat('en-US');

/** Describes a rule with one phrase per action. */
export function phrasesOf(rule: RuleRecord): Phrase[] {
  const { qfDisplayMerchantName: merchant, userDisplayMerchantName: name, userSubcategoryId: category } = rule;
  const renames = { before: 'rename to ', value: name };
  const phrases = [
    name !== merchant && renames,
    category > -1 && rule.userSubcategoryName && { before: 'categorize as ', value: rule.userSubcategoryName },
    rule.labels.length && { before: 'label as ', value: listed.format(rule.labels.map((label) => `'${label}'`)) },
    rule.accountNameTo && { before: 'assign ', value: rule.accountNameTo, after: ' as the lender' },
    rule.accountNameFrom && { before: 'assign ', value: rule.accountNameFrom, after: ' as the transfer account' },
    rule.ignored && { before: '', value: "set to 'ignore'" },
    rule.subscription && { before: '', value: 'mark as recurring' },
  ].filter((phrase) => typeof phrase === 'object');
  // A rule that does nothing else brings back our name for a merchant that the member has renamed.
  return phrases.length ? phrases : [renames];
}

/** A rule as a sentence. */
@Component({
  selector: 'rule-output',
  template: `
    @if (with_title()) {
      <div class="qf-name">{{ rule().qfDisplayMerchantName }}</div>
    }
    <div class="sentence">
      @for (phrase of phrases(); track $index) {
        <span>{{ $first ? '' : !$last ? ', ' : $count > 2 ? ', and ' : ' and ' }}{{ phrase.before }}</span
        ><b>{{ phrase.value }}</b
        ><span>{{ phrase.after }}</span>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    .qf-name {
      color: var(--qf-text);
    }
    .sentence::first-letter {
      text-transform: uppercase;
    }
    b {
      font-weight: 580;
      color: var(--qf-text);
    }
  `,
})
export class RuleOutput {
  readonly rule = input.required<RuleRecord>({ alias: 'rule-data' });
  /** Starts the sentence with the name of the merchant. */
  readonly with_title = input(false, { alias: 'rule-title', transform: booleanAttribute });
  protected readonly phrases = computed(() => phrasesOf(this.rule()));
}
