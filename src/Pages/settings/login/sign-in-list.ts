/*
 * Shows sign-in records with device, time, browser, location and IP address. The records come in
 * as an input and are mapped to display entries; the component loads nothing itself. For null it
 * shows an error instead of the list, and its button emits `retry`, after which the parent has to
 * pass in new records.
 */
import { Component, computed, input, output } from '@angular/core';
import type { SignInRecord } from '../../../../contract/settings.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { signInEntry } from './sign-in-entry';

/**
 * Offered next to a location only if the entry asks for a tip, as a country alone needs no such
 * explanation.
 */
const location_tip =
  'The location shown here is just an estimate based on the IP address used to log in to Quillfin. When using a mobile network, the precision decreases further.';

/** The latest sign-ins to the account, with device and location. */
@Component({
  selector: 'sign-in-list',
  imports: [pageParts],
  template: `
    @if (entries(); as list) {
      <ul>
        @for (entry of list; track $index) {
          <li>
            <span class="qf-tile"><qf-icon [src]="entry.icon" /></span>
            <div class="texts">
              <div class="first">
                <span class="qf-name">
                  {{ entry.type }}
                  @if (entry.current) {
                    <span class="qf-tag good">Current</span>
                  }
                </span>
                <span class="qf-support qf-muted time">{{ entry.time }}</span>
              </div>
              <div class="qf-support qf-muted">{{ entry.browser }}</div>
              <div class="qf-support qf-muted">
                {{ entry.location }}
                @if (entry.tip) {
                  <tool-tip label="About the location" [popupcontent]="tip" />
                }
              </div>
              <div class="qf-support qf-muted">IP Address: {{ entry.ip }}</div>
            </div>
          </li>
        } @empty {
          <li class="qf-muted">No sign-ins yet</li>
        }
      </ul>
    } @else {
      <p class="qf-support" role="alert">
        Oops, there was a problem retrieving data.
        <button class="qf-link" type="button" (click)="retry.emit()">Retry</button>
      </p>
    }
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      gap: 12px;
      padding: 14px 0;
    }
    li + li {
      border-top: 1px solid var(--qf-line);
    }
    .texts {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .first {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 12px;
    }
    .time {
      flex: none;
    }
    tool-tip {
      margin-left: 4px;
    }
    p {
      margin: 0;
    }
  `,
})
export class SignInList {
  /** Null if they couldn't be loaded. */
  readonly records = input.required<readonly SignInRecord[] | null>();
  /**
   * Carries no value. The error stays visible until the parent changes `records`.
   */
  readonly retry = output();

  protected readonly tip = location_tip;
  protected readonly entries = computed(() => this.records()?.map((record) => signInEntry(record, Date.now())) ?? null);
}
