/*
 * Backs the card for past-due accounts, which takes two answers: paid, or in need of help. Both
 * run through _Answer, which wraps the base class's _Confirming, and save a status with StatusSet.
 * StatusSet also writes that status into braindata, from which needs_help is derived, so the card
 * follows without a flag of its own. _Mark then passes the result to the host.
 */
import { Component, computed, type OnInit, signal } from '@angular/core';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import type { Once } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { BrainAlert, onlyOne } from '../brain-alert';
import { AccountLink } from './account-link';

/** Lists accounts that are past due. Instead of dismissing the alert, members say that they have paid or need help. */
@Component({
  selector: 'rda-alert',
  imports: [AccountLink, AlertFrame, MoneyFormat, pageParts],
  templateUrl: 'rda-alert.html',
  styles: `
    [summary] {
      margin-top: 8px;
    }
    td:not(:first-child) {
      white-space: nowrap;
    }
    [aria-pressed='true'] {
      background: var(--qf-sunken);
    }
  `,
  styleUrl: 'alert.scss',
})
export class RDAAlert extends BrainAlert implements OnInit {
  protected readonly tradelines = computed(() => this.extra().delinquentAccounts ?? []);
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
  /**
   * With no accounts this is true as well, because every holds for an empty list.
   */
  protected readonly only_loans = computed(() => this.tradelines().every(({ isLoan }) => isLoan));
  protected readonly needs_help = computed(() => this.braindata().alertStatus === 'UNCONFIRMED');
  protected readonly change = computed(() => {
    const { creditScoreFrom: now, creditScoreTo: then } = this.content();
    // With a score of 640 today, a projected 610 gives "drop to", 655 gives "only rise to", and
    // 640 gives "stay at". An unknown current score also gives "stay at", as there is nothing to
    // compare with.
    if (now === null || then === now) return 'stay at';
    return then < now ? 'drop to' : 'only rise to';
  });
  /** The answer that is being sent. */
  protected readonly answering = signal<'done' | 'help' | ''>('');

  ngOnInit(): void {
    // Repeats the mark for a request saved earlier, so that the host learns of it when the card is
    // created. Required inputs can't be read in the constructor yet, hence the hook.
    if (this.needs_help()) this._Mark({ text: '', unconfirmed: true });
  }

  protected Done(): Promise<void> {
    return this._Answer('done', async (once) => {
      // No mark is sent unless the new status has ended the alert. The status is saved by now, so
      // undo gets a promise that has already resolved.
      if (await this.StatusSet('EXPIRED', once)) this._Mark({ text: 'Glad to hear!', undo: Promise.resolve() });
    });
  }

  /** Asks for help, or withdraws the request. */
  protected Help(): Promise<void> {
    return this._Answer('help', async (once) => {
      // Must be read before StatusSet, which changes braindata and thereby flips needs_help.
      const needs_help = !this.needs_help();
      await this.StatusSet(needs_help ? 'UNCONFIRMED' : 'ACTIVE', once);
      if (needs_help) this._Mark({ text: '', unconfirmed: true });
    });
  }

  private async _Answer(answer: 'done' | 'help', send: (once: Once) => Promise<void>): Promise<void> {
    await this._Confirming((once) => {
      this.answering.set(answer);
      return send(once);
    });
    this.answering.set('');
  }
}
