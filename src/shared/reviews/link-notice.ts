/*
 * Names the page that an account or inquiry is linked to and takes a complaint if that link is
 * wrong. The screen signal drives the flow: Incorrect opens a complaint, Cancel returns to the
 * start, and a successful Send ends with the thanks. Both the screen and the draft are tied to the
 * id of the entry.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import type { Inquiry, TradelineRecord } from '../../../contract/report.ts';
import { settings } from '../core/settings';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { textProblem } from '../data/feedback-data';
import { pageParts } from '../forms/page-parts';
import { plainText } from '../util/sanitize';
import { linkedPage } from './linked-page';

type Screen = 'linked-account' | 'inaccurate' | 'info-inaccurate' | 'name-inaccurate' | 'thanks';

/** Says which of our pages an account or inquiry is linked to, and what to do if that is the wrong one. */
@Component({
  selector: 'link-notice',
  imports: [pageParts],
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
    form {
      margin-top: 12px;
    }
  `,
})
export class TrdLinkNotice {
  readonly tradeline = input.required<TradelineRecord | Inquiry>();

  protected readonly disputes = settings.disputes;
  /**
   * Null passes through if there is no page. Otherwise, a copy gets the name without markup.
   */
  protected readonly linked = computed(() => {
    const page = linkedPage(this.tradeline());
    return page && { ...page, linkname: plainText(page.linkname) };
  });
  protected readonly kind = computed(() => ('tradeLineUserData' in this.tradeline() ? 'account' : 'inquiry'));
  /**
   * Accounts and inquiries keep their ids in different fields, and only accounts have
   * tradeLineUserData.
   */
  private readonly _tradeline_id = computed(() => {
    const entry = this.tradeline();
    return 'tradeLineUserData' in entry ? entry.tradeLineLogicalId : entry.id;
  });
  /**
   * Can be set like any signal, but returns to the first screen when the id changes. A refreshed
   * record with the same id doesn't interrupt a complaint.
   */
  protected readonly screen = linkedSignal<string, Screen>({
    source: this._tradeline_id,
    computation: () => 'linked-account',
  });

  protected readonly complaint = draft({
    start: () => ({ reason: '' }),
    about: this._tradeline_id,
    // A reason that consists only of spaces counts as missing.
    check: ({ reason }) => ({ reason: reason.trim() ? '' : 'Please tell us what is wrong.' }),
    send: ({ reason }, once): Promise<object> => {
      const entry = this.tradeline();
      // This is false for inquiries and can be undefined for accounts. Spreading either adds no
      // key, so card_id is sent only if there is one.
      const card_id = 'tradeLineUserData' in entry && entry.creditorSubInfoCardId;
      const data = {
        unlinking: true,
        tradeline: this._tradeline_id(),
        creditor_id: entry.creditorSubInfoUUID ?? '',
        ...(card_id && { card_id }),
        subscribe_code: entry.subscriberCode,
        is_inquiry: this.kind() === 'inquiry',
        reason: reason.trim(),
      } as const;
      return API.post('POST /home/submit-feedback', data, once);
    },
    says: () => ['your message', 'was sent'],
    refused: (failure) => ({ reason: textProblem(failure) }),
  });

  protected Incorrect(what: 'info' | 'name'): void {
    this.screen.set(`${what}-inaccurate`);
  }

  protected Cancel(): void {
    this.complaint.reset();
    this.screen.set('linked-account');
  }

  /**
   * The thanks appear only after a successful request; otherwise, the current screen stays.
   */
  protected async Send(): Promise<void> {
    if (await this.complaint.send()) this.screen.set('thanks');
  }
}
