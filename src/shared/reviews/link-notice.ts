import { Component, computed, input, linkedSignal, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { Inquiry, TradelineRecord } from '../../../contract/report.ts';
import { settings } from '../core/settings';
import { FieldMessage } from '../forms/field-message';
import { API } from '../api/api';
import { change } from '../change/change';
import { textProblem } from '../data/feedback-data';
import { Busy } from '../directives/busy';
import { plainText } from '../util/sanitize';
import { uniqid } from '../util/uniqid';
import { linkedPage } from './linked-page';

type Screen = 'linked-account' | 'inaccurate' | 'info-inaccurate' | 'name-inaccurate' | 'thanks';

/** Says which of our pages an account or inquiry is linked to, and what to do if that is the wrong one. */
@Component({
  selector: 'link-notice',
  imports: [Busy, FieldMessage, RouterLink],
  templateUrl: 'link-notice.html',
  styles: `
    :host {
      display: block;

      &:empty {
        display: none;
      }
    }
    p {
      margin: 0;
    }
    .qf-link {
      display: inline;

      &::first-letter {
        text-transform: none;
      }
    }
    .qf-dialog-actions {
      margin-top: 12px;
    }
    form {
      margin-top: 12px;
    }
  `,
})
export class TrdLinkNotice {
  readonly tradeline = input.required<TradelineRecord | Inquiry>();

  /** There can be more than one of these on a page. */
  protected readonly id = uniqid('wrong-link-');
  protected readonly disputes = settings.disputes;
  protected readonly linked = computed(() => {
    const page = linkedPage(this.tradeline());
    return page && { ...page, linkname: plainText(page.linkname) };
  });
  protected readonly kind = computed(() => ('tradeLineUserData' in this.tradeline() ? 'account' : 'inquiry'));
  private readonly _tradeline_id = computed(() => {
    const entry = this.tradeline();
    return 'tradeLineUserData' in entry ? entry.tradeLineLogicalId : entry.id;
  });
  protected readonly screen = linkedSignal<string, Screen>({
    source: this._tradeline_id,
    computation: () => 'linked-account',
  });

  protected readonly complaint = change({
    send: (reason: string, once) => {
      const entry = this.tradeline();
      const card_id = 'tradeLineUserData' in entry && entry.creditorSubInfoCardId;
      const data = {
        unlinking: true,
        tradeline: this._tradeline_id(),
        creditor_id: entry.creditorSubInfoUUID ?? '',
        ...(card_id && { card_id }),
        subscribe_code: entry.subscriberCode,
        is_inquiry: this.kind() === 'inquiry',
        reason,
      } as const;
      return API.post('POST /home/submit-feedback', data, once);
    },
    says: () => ['your message', 'was sent'],
    reason: (failure) => textProblem(failure) || failure.message,
  });
  private readonly _missing = signal(false);
  protected readonly problem = computed(() =>
    this._missing() ? 'Please tell us what is wrong.' : this.complaint.problem(),
  );

  protected Incorrect(what: 'info' | 'name'): void {
    this.screen.set(`${what}-inaccurate`);
  }

  protected async Send(event: Event, reason: string): Promise<void> {
    event.preventDefault();
    this._missing.set(!reason.trim());
    if (reason.trim() && (await this.complaint.run(reason.trim()))) this.screen.set('thanks');
  }
}
