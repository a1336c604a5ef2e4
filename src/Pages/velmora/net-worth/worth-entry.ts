/*
 * Shows one account or asset as a row with an icon, a linked name and either its value or a note
 * that it is closed. The computed signals turn the entry and the period into what the template
 * shows. A non-empty `note` hides the value and the change. The row edits nothing itself: a click
 * on the payoff terms is passed to the parent through `edit`.
 */
import { Component, computed, input, output } from '@angular/core';
import car from '@phosphor-icons/core/regular/car.svg';
import gem from '@phosphor-icons/core/regular/diamond.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import type { NetWorthAccountEntry, NetWorthPeriod } from '../../../../contract/net-worth.ts';
import { accountIcons } from '../../../shared/accounts/account-icons';
import { pageParts } from '../../../shared/forms/page-parts';
import { cents, formatMoney } from '../../../shared/util/money';
import { plainText } from '../../../shared/util/sanitize';
import { closedNote } from './history';

/**
 * The icons listed after the spread win if `accountIcons` has the same keys. The type demands an
 * icon for each kind of account.
 */
const icons: Record<NetWorthAccountEntry['kind'], string> = {
  ...accountIcons,
  property: house,
  vehicle: car,
  other: gem,
};

/** An account or asset with a link to its page. */
@Component({
  selector: 'worth-entry',
  imports: [pageParts],
  template: `
    <span class="qf-tile" aria-hidden="true"><qf-icon [src]="icon()" /></span>
    <span class="qf-row-main">
      <a class="qf-name" [routerLink]="['/accounts', entry().id]">{{ name() }}</a>
      @if (may_edit() && entry().tradeLineLogicalId) {
        <span>
          <button class="qf-link" type="button" [attr.aria-label]="'Payoff terms of ' + name()" (click)="edit.emit()">
            payoff terms
          </button>
        </span>
      }
      @if (note(); as note) {
        <span class="note qf-support qf-muted">{{ note }}</span>
      }
    </span>
    @if (!note()) {
      <span class="qf-row-end">
        <span class="qf-money">{{ value() }}</span>
        @if (change()) {
          <qf-delta [change]="change()!" [better]="better()" />
        } @else if (change() === null) {
          <span class="qf-support qf-muted">New</span>
        }
      </span>
    }
  `,
  styleUrl: 'worth-entry.scss',
  host: { class: 'qf-row' },
})
export class WorthEntry {
  readonly entry = input.required<NetWorthAccountEntry>();
  readonly period = input.required<NetWorthPeriod>();
  /** Whether an increase or a decrease is good news. */
  readonly better = input.required<'up' | 'down'>();

  /**
   * Not enough by itself: the button also needs an entry with a `tradeLineLogicalId`.
   */
  readonly may_edit = input(false);
  /** The member wants to enter how a debt is paid off. */
  readonly edit = output();

  protected readonly icon = computed(() => icons[this.entry().kind]);
  protected readonly name = computed(() => plainText(this.entry().name));
  protected readonly value = computed(() => formatMoney(cents(this.entry().value)));
  protected readonly change = computed(() => {
    // Zero, null and undefined stay as they are, because the template tells them apart: null is
    // shown as "New", while zero and undefined show nothing.
    const change = this.entry().changes[this.period()];
    return change ? cents(change) : change;
  });
  protected readonly note = computed(() => {
    const { monthsSinceClose } = this.entry();
    // Compared with undefined because 0 is a valid number of months: it means closed this month
    // and has its own note.
    return monthsSinceClose === undefined ? '' : closedNote(monthsSinceClose);
  });
}
