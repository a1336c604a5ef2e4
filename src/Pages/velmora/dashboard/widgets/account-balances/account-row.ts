/*
 * Shows one account as a row with its logo, name, type, syncing state, balance and latest change.
 * The displayed values are derived from the `row` input, so a new row updates them together. The
 * row's `link` value picks the status text; an expired link, or a value without its own case,
 * shows something only if the member is eligible. Clicks leave through `fix` and `sync`, and the
 * parent does the linking.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import type { BalanceRow } from '../../../../../../contract/dashboard.ts';
import { accountIcons } from '../../../../../shared/accounts/account-icons';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../../../shared/pixels/ad-pixel-view';
import { cents, formatMoney } from '../../../../../shared/util/money';

@Component({
  selector: 'account-row',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <span class="qf-tile" aria-hidden="true">
      @if (logo(); as src) {
        <img [src]="src" alt="" (error)="logo.set(null)" />
      } @else {
        <qf-icon [src]="icon()" />
      }
    </span>
    <span class="qf-row-main">
      @if (address(); as address) {
        <a class="qf-name" [routerLink]="address">{{ row().accountName }}</a>
      } @else {
        <span class="qf-name">{{ row().accountName }}</span>
      }
      <span class="qf-support qf-muted">{{ type() }}</span>
      <span class="qf-support qf-muted">
        @switch (row().link) {
          @case ('bank-issue') {
            {{ row().tooltipText || 'Your bank has a problem' }}
          }
          @case ('expired') {
            @if (eligible()) {
              {{ row().dateReportedShort }} ·
              <button class="qf-link" type="button" (click)="fix.emit()">Fix Issue</button>
            }
          }
          @case ('synced') {
            {{ row().dateReportedShort }} · Synced
          }
          @case ('paused') {
            {{ row().dateReportedShort }} · Updates paused
          }
          @case ('manual') {
            Manual
          }
          @default {
            @if (eligible()) {
              {{ row().dateReportedShort }} ·
              <button
                class="qf-link"
                type="button"
                ad-pixel
                #offer="adPixel"
                ad-type="upgrade"
                adview-section="account-widget-sync-account"
                [ad-disabled]="!is_offer()"
                (click)="sync.emit(offer.viewId)"
              >
                Sync Account
              </button>
            }
          }
        }
      </span>
    </span>
    <span class="qf-row-end">
      <span class="qf-money">{{ balance() }}</span>
      @if (change()) {
        <qf-delta [change]="change()" [better]="better()" />
      }
    </span>
  `,
  styles: `
    .qf-row-end {
      display: grid;
      justify-items: end;
    }
    /* The whole row links to the account's page. Its buttons are above that link. */
    a {
      color: inherit;
      text-decoration: none;
    }
    a::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    button {
      position: relative;
      z-index: 1;
    }
    /* The button's tap area starts below the account's name, so that the name still opens the account. */
    button::after {
      top: calc(50% + 9px);
    }
    img {
      width: 100%;
      border-radius: inherit;
    }
  `,
  host: { class: 'qf-row' },
})
export class AccountRow {
  /**
   * Required inputs can't be read while the class is being constructed. The fields below read it
   * inside computed functions, which run later.
   */
  readonly row = input.required<BalanceRow>();
  /** The member can link accounts from here. */
  readonly eligible = input(false);
  /** The address of the account's page. */
  readonly address = input<string | null>(null);
  /** The member's plan doesn't include linking, so they see an offer first. */
  readonly is_offer = input(false);
  /** Emits the id under which the offer was viewed. */
  readonly sync = output<string>();
  /**
   * Comes only from the 'expired' case, whereas `sync` comes from the default case, so a row never
   * offers both buttons at once.
   */
  readonly fix = output();

  /**
   * Stands in for the logo if the row has none or its image fails to load.
   */
  protected readonly icon = computed(() => accountIcons[this.row().Key]);
  /** In credit reports, a card and a loan can both have just the name of their bank. */
  protected readonly type = computed(() => {
    const { qfLoanType, qfAccountType } = this.row();
    // One unknown field is enough, in any letter case: 'Unknown' beside a known type still gives
    // 'Other'. Both fields must be strings, since null would throw here.
    const is_unknown = [qfLoanType, qfAccountType].some((type) => type.toLowerCase() === 'unknown');
    // An empty loan type falls through to the account type.
    return is_unknown ? 'Other' : qfLoanType || qfAccountType;
  });
  /**
   * Writable, unlike a computed: the image's error handler sets it to null, which brings up the
   * icon. A new row resets it to that row's address, so the image gets another try.
   */
  protected readonly logo = linkedSignal(() => this.row().creditorSubInfoIcon);
  protected readonly balance = computed(() => formatMoney(cents(this.row().balance)));
  protected readonly change = computed(() => {
    const { lastBalanceDiff, lastBalanceDir } = this.row();
    // The direction supplies the sign: 'down' negates the amount, and any other value leaves it as
    // it is. A result of zero is falsy, so the template leaves out the change altogether.
    return cents(lastBalanceDiff) * (lastBalanceDir === 'down' ? -1 : 1);
  });
  /** The record says whether this change is good news. */
  protected readonly better = computed((): 'up' | 'down' => {
    const { lastBalanceDir, lastBalanceClr } = this.row();
    // Any other colour, or none, counts as bad news.
    const good = lastBalanceClr === 'color-light-green-3';
    // Finds the direction that would be good for this account. A debt that went 'down' in the good
    // colour compares false with true and gives 'down'; one that went 'down' in another colour
    // compares false with false and gives 'up'.
    return (lastBalanceDir === 'up') === good ? 'up' : 'down';
  });
}
