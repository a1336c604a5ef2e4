/*
 * Shows a line that links to the first account with incomplete savings details and, if given, to
 * the list of all offers. `lacking` looks through `accounts` again when they change and gives the
 * link its target.
 */
import { Component, computed, input } from '@angular/core';
import type { TradelineRecord } from '../../../contract/report.ts';
import { savingPercent, savingsQuestions } from '../../shared/card-savings/savings-questions';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { mayEdit } from '../../shared/session/user-session';

/**
 * An account is complete at exactly 100 percent. The questions depend on the account's `Key` and
 * on the answers so far.
 */
const isComplete = ({ Key, tradeLineUserData: facts }: TradelineRecord): boolean =>
  savingPercent(savingsQuestions(Key, facts), facts) === 100;

/** Says how the offers get better, and where all of them are. */
@Component({
  selector: 'savings-hint',
  imports: [pageParts, TouchGestures],
  template: `
    @if (may_edit) {
      For more personalized offers,
      <a [fragment]="lacking() ? 'savings-details' : undefined" [routerLink]="lacking() ?? '/accounts'"
        >enable savings monitoring</a
      >
      on all your accounts.
    }
    @if (all_offers(); as address) {
      {{ may_edit ? 'Alternatively,' : 'You can' }} <a zing-url [href]="address">view all offers</a> available on
      Quillfin.
    }
  `,
  styles: `
    :host {
      display: block;
      margin: 0 20px 4px;
      color: var(--qf-muted);
    }
  `,
})
export class SavingsHint {
  /** The member's cards or loans. */
  readonly accounts = input.required<readonly TradelineRecord[]>();
  /**
   * When this is empty, the sentence with the link is left out.
   */
  readonly all_offers = input('');

  /**
   * Read once, when the component is created. It also decides how the second sentence begins,
   * since "Alternatively" needs the first one.
   */
  protected readonly may_edit = mayEdit();
  /** The account whose savings details are the first to be incomplete. */
  protected readonly lacking = computed(() => {
    // The order of `accounts` decides which one is linked.
    const account = this.accounts().find((trade) => !isComplete(trade));
    // Null makes the template link to `/accounts`, without a fragment.
    return account ? `/accounts/${account.tradeLineLogicalId}` : null;
  });
}
