/*
 * Explains why there is no report and offers the step that fits the member. Two session values,
 * read once when the component is created, choose the branch of the template. A full member sees a
 * notice and a failure with ways to log out or write to support. Otherwise the account's owner
 * gets a link to request a report, and a guest gets a sentence without a link.
 */
import { Component } from '@angular/core';
import { events } from '../../../shared/core/events';
import { ReportWait } from '../../../shared/credit/report-wait';
import { settings } from '../../../shared/core/settings';
import { LocalStorage } from '../../../shared/core/stored';
import { pageParts } from '../../../shared/forms/page-parts';
import { FailureBlock } from '../../../shared/page/failure-block';
import { hasCreditReport, isOnOwnAccount } from '../../../shared/session/user-session';
import { ReportNotice } from './report-notice';

/**
 * Shown to members without a report. Every full member should have one, so for them something went wrong. Members with
 * a light account can request one, but not their guests.
 */
@Component({
  selector: 'missing-report',
  imports: [FailureBlock, pageParts, ReportNotice, ReportWait],
  template: `
    @if (is_full) {
      <report-notice title="Full Credit Report Unavailable">
        Oops! TransUnion© did not return your full credit report. Please contact TransUnion© directly at
        <a class="qf-link" href="tel:+18009168800">800-916-8800</a> and ask if they have multiple files under your name.
        If this is a mistake, that’s often the cause.
      </report-notice>
      <failure-block text="Whoops! There was a problem retrieving your credit data." reason="Please try again.">
        <button class="qf-link" type="button" (click)="logout()">Log Out</button>
        <p class="qf-support">
          If the issue persists, please email us at: <a class="qf-link plain" [href]="mail">{{ support }}</a>
          @if (id) {
            and mention ID: {{ id }}
          }
        </p>
      </failure-block>
    } @else {
      <div class="qf-state">
        <qf-plume kind="begin" />
        <h2>No credit report yet</h2>
        @if (is_own) {
          <report-wait>
            <p>It's free, and looking at it doesn't affect your score. We need a few details to find yours.</p>
            <a class="qf-button" routerLink="/join">Get My Report</a>
          </report-wait>
        } @else {
          <p>Only the owner of this account can request it.</p>
        }
      </div>
    }
  `,
})
export class MissingReport {
  protected readonly is_full = hasCreditReport();
  protected readonly is_own = isOnOwnAccount();
  /**
   * Only announces the wish to log out. The work is done by whoever listens to this event.
   */
  protected readonly logout = (): void => events.emit('$app:logout');
  /**
   * Shown as the text of the link, while `mail` holds the complete address with subject and body.
   */
  protected readonly support = settings.support;
  /** The id with which customer support can find the member. */
  protected readonly id = LocalStorage.get('pub_id') && `NR-${LocalStorage.get('pub_id')}`;
  /**
   * Subject and body are encoded, because characters such as spaces or "&" would otherwise break
   * or cut off the link. With a stored id of 12 the body ends in " ID: NR-12"; without one, that
   * part is left out. This field must stay below `id`, since fields are initialized in order.
   */
  protected readonly mail = `mailto:${settings.support}?subject=${encodeURIComponent('Credit Report Error')}&body=${encodeURIComponent(
    `Please help me with an error I encountered while using Quillfin${this.id ? ` ID: ${this.id}` : ''}`,
  )}`;
}
