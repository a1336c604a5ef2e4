import { Component, computed, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import award from '@phosphor-icons/core/fill/medal-fill.svg';
import type { ProfileQuery, ReviewedProfile } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { PrevNextBox } from '../../shared/display/prev-next-box';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { pageParts } from '../../shared/forms/page-parts';
import { SiteDisclosureBox } from '../../shared/listing/site-disclosure-box';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { ReviewsComp } from '../../shared/reviews/reviews-comp';
import { getSignOn } from '../../shared/session/user-session';
import { ContactInfo } from './contact-info';
import { Header } from './profile-header';
import { ngSendMessagePopup } from '../../shared/share/send-message-popup';

/**
 * The parts that all reviewed profiles have in common. Content that only some have goes inside, and appears after the
 * description.
 */
@Component({
  selector: 'reviewed-profile',
  imports: [
    ContactInfo,
    Header,
    ngTruncate,
    pageParts,
    PrevNextBox,
    QnAComp,
    ReviewsComp,
    SiteDisclosureBox,
    TouchGestures,
  ],
  templateUrl: 'reviewed-profile.html',
  styleUrl: 'reviewed-profile.scss',
  host: { '(click)': 'OnLinkCLick($event)' },
})
export class ReviewedProfilePage {
  readonly data = input.required<ReviewedProfile>();
  /** Such as "Credit Union" or "Bankruptcy Attorney". */
  readonly profileType = input.required<string>();
  /** The owner of the profile reads messages that are sent from here. */
  readonly messages = input(false);

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _scroller = inject(ScrollerService);
  private readonly _dialog = dialogHost();
  protected readonly current = inject(CurrentPage);

  protected readonly award = award;
  protected readonly qnacount = linkedSignal(() => this.data().qna.total_questions);
  protected readonly is_own = computed(() => this.data().id === getSignOn()?.id);
  protected readonly place = computed(() => {
    const { city, state } = this.data();
    return [city, state].filter(Boolean).join(', ');
  });
  protected readonly breadcrumb = computed(() =>
    this.data().breadcrumb.filter(({ href }) => addressKind(href) === 'page'),
  );
  protected readonly navTabs = computed(() => [
    { navFragment: 'reviews', name: 'Reviews', navCount: this.data().reviews.summary.total },
    { navFragment: 'qna', name: 'Q&A', navCount: this.qnacount() },
    { navFragment: 'contact-info', name: 'Contact', navCount: 0 },
  ]);

  constructor() {
    const { fragment, snapshot } = inject(ActivatedRoute);
    const { answer_id, question_id, review, p } = snapshot.queryParams as ProfileQuery;
    // The lists themselves show the answer or the review that the address asks for.
    const target = !answer_id && !review && (question_id || (p && 'qna'));
    fragment.pipe(takeUntilDestroyed()).subscribe((section) => {
      const place = section ?? target;
      // The delay lets the page finish sliding in.
      if (place) setTimeout(() => this.JumpTo(place), 300);
    });
  }

  /** Scrolls to a section, or to a question, answer or review, by its id. */
  JumpTo(place: string): boolean {
    const target = this._host.querySelector<HTMLElement>(`[id="${CSS.escape(place)}"]`);
    if (!target) return false;
    target.focus({ preventScroll: true });
    void this._scroller.scrollTo({ target, offset: 16 });
    return true;
  }

  /** Links to a section scroll to it, including links in the description. */
  protected OnLinkCLick(event: Event): void {
    const link = event.target instanceof Element ? event.target.closest('a[href^="#"]') : null;
    if (link && this.JumpTo(link.getAttribute('href')?.slice(1) ?? '')) event.preventDefault();
  }

  protected SendMessage(message = ''): void {
    const { id, name } = this.data();
    this._dialog.Open(ngSendMessagePopup, { id, name, message });
  }

  protected GetQuote(service: string): void {
    this.SendMessage(service ? `I would like a quote for: ${service}.` : 'I would like a quote.');
  }
}
