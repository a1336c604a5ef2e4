/*
 * Puts an info button after a field's name and fills its popup from the glossary. The button hands
 * over a content key, and the popup requests the entry when it is initialised, with a skeleton in
 * the meantime. An empty answer or an HTTP failure closes the popup without a message.
 */
import { Component, input, type OnInit, signal } from '@angular/core';
import { API } from '../../../shared/api/api';
import { ajaxUrl } from '../../../shared/core/addresses';
import { pageParts } from '../../../shared/forms/page-parts';
import { HttpAborted, HttpFailure } from '../../../shared/http/failure';
import { InfoPopup } from '../../../shared/overlay/info-popup';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** The glossary's name for a content key: "card_annual-fee" becomes "annual-fee". */
export const glossaryTerm = (contentKey: string): string => contentKey.split('_')[1] ?? contentKey;

const request = 'get-tooltip-content';

/** Explains a term. It closes again if the glossary has no entry for it. */
@Component({
  selector: 'tooltip-popup',
  imports: [pageParts],
  template: `
    @if (content(); as text) {
      <div [cleanHTML]="text"></div>
    } @else {
      <span class="qf-skeleton" role="status"><span class="cdk-visually-hidden">Loading</span></span>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 14px 16px;
      min-width: 220px;
      font-size: 0.875rem;
      line-height: 1.45;
    }
    div ::ng-deep p {
      margin: 0;
    }
    div ::ng-deep p + p {
      margin-top: 8px;
    }
    .qf-skeleton {
      height: 60px;
    }
  `,
})
export class TooltipPopupComponent extends OverlayContent<{ contentKey: string }> implements OnInit {
  /**
   * Empty means both "still loading" and "nothing found"; `getContent` tells them apart by
   * checking again once the request is over.
   */
  protected readonly content = signal('');

  ngOnInit(): void {
    const { contentKey } = this.data();
    if (contentKey) void this.getContent(contentKey);
  }

  protected async getContent(contentKey: string): Promise<void> {
    try {
      const answer = await API.fetch({
        url: ajaxUrl(),
        method: 'GET',
        id: request,
        data: { action: 'Glossary.GetContent', terms: glossaryTerm(contentKey) },
        needs_session: false,
        events: false,
        retry: 1,
      });
      // Several entries are joined into one text, and an answer with an error counts as empty.
      this.content.set(answer.error ? '' : answer.terms.map(({ content }) => content).join(''));
    } catch (failure) {
      // Failed and aborted requests go on to the closing step below. Anything else is rethrown, so
      // programming errors aren't hidden.
      if (!(failure instanceof HttpFailure || failure instanceof HttpAborted)) throw failure;
    }
    // Must come after the try block, because it covers empty answers as well as failed requests.
    if (!this.content()) this.closeDialog?.();
  }
}

/** A button after the name of a field that explains the field. */
@Component({
  selector: 'field-infotip',
  imports: [InfoPopup],
  template:
    '<info-popup [label]="data().title + \' details\'" [content]="popup" [data]="{ contentKey: data().tooltip }" />',
})
export class ngFieldTip {
  /**
   * `tooltip` is a key for the glossary, not the text to show; the title only labels the button.
   */
  readonly data = input.required<{ title: string; tooltip: string }>();
  protected readonly popup = TooltipPopupComponent;
}
