import { Component, computed, type OnInit, signal } from '@angular/core';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { BrainAlert, onlyOne } from '../brain-alert';
import { AccountLink } from './account-link';

/** Accounts that are past due. It asks for an answer in place of a reason, and helps who needs it. */
@Component({
  selector: 'rda-alert',
  imports: [AccountLink, AlertFrame, MoneyFormat],
  templateUrl: 'rda-alert.html',
  styleUrl: 'alert.scss',
})
export class RDAAlert extends BrainAlert implements OnInit {
  protected readonly tradelines = computed(() => this.extra().delinquentAccounts ?? []);
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
  protected readonly needs_help = computed(() => this.braindata().alertStatus === 'UNCONFIRMED');
  /** The answer that is on its way. */
  protected readonly answering = signal<'EXPIRED' | 'UNCONFIRMED' | ''>('');

  ngOnInit(): void {
    if (this.needs_help()) this._Mark({ text: '', unconfirmed: true });
  }

  protected async Answer(status: 'EXPIRED' | 'UNCONFIRMED'): Promise<void> {
    await this._Confirming(async () => {
      this.answering.set(status);
      const expired = await this.StatusSet(status);
      this._Mark(expired ? { text: 'Glad to hear!' } : { text: '', unconfirmed: true });
    });
    this.answering.set('');
  }
}
