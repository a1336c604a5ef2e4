/*
 * Keeps a product's page in step with the reader: it counts the visit, tracks the section being
 * read and scrolls to sections on request. The `view` and `page` inputs produce one PageView,
 * which supplies the ids for both the visit pixel and the application address. Scrolling updates
 * two signals, one for the floating banner and one for the current section. Address fragments and
 * clicks on in-page links both end in `changeSection`, which finds its target among the section
 * elements on the page.
 */
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import share from '@phosphor-icons/core/regular/share-network.svg';
import { auditTime } from 'rxjs';
import type { ProductDetails } from '../../../../contract/cards.ts';
import { DisclosureComponent } from '../../../shared/cards/disclosure-box';
import { scoreText } from '../../../shared/cards/rating-bars';
import { RatingTip } from '../../../shared/cards/rating-tip';
import { baseUrl } from '../../../shared/core/addresses';
import { appLocation } from '../../../shared/core/navigate';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { MembersOnly } from '../../../shared/display/members-only';
import { PrevNextBox } from '../../../shared/display/prev-next-box';
import { pageParts } from '../../../shared/forms/page-parts';
import { ngRating } from '../../../shared/reviews/rating-box';
import { ExpertsGalleryComponent } from '../../../shared/experts/experts-gallery';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { QnAComp } from '../../../shared/reviews/questions/qna-comp';
import { ReviewsComp } from '../../../shared/reviews/reviews-comp';
import { shareLink } from '../../../shared/share/share-link';
import type { Visited } from '../details-guard';
import { ngEditorsTakeBox } from './editors-take';
import { PageView } from './page-view';
import type { ProductView, Section } from './product-view';

/**
 * The frame of every product's page. Content that only some products have goes inside: before the review, or marked
 * `more` after it.
 */
@Component({
  selector: 'product-details',
  imports: [
    DisclosureComponent,
    ExpertsGalleryComponent,
    MembersOnly,
    ngEditorsTakeBox,
    ngRating,
    pageParts,
    PrevNextBox,
    QnAComp,
    RatingTip,
    ReviewsComp,
    TouchGestures,
  ],
  templateUrl: 'product-details.html',
  styleUrl: 'product-details.scss',
  host: { '(click)': 'HandleLinks($event)' },
})
export class ProductDetailsFrame {
  readonly view = input.required<ProductView>();
  readonly page = input.required<ProductDetails & Visited>();
  readonly sections = input.required<readonly Section[]>();

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _scroller = inject(ScrollerService);
  private readonly _dialog = dialogHost();
  private readonly _disclosure = viewChild.required(DisclosureComponent);
  private readonly _header = viewChild.required<ElementRef<HTMLElement>>('header');
  private readonly _banner = viewChild.required<ElementRef<HTMLElement>>('banner');

  protected readonly current = inject(CurrentPage);
  protected readonly icons = { share };
  protected readonly score = scoreText;
  /**
   * The cached PageView keeps its ids until `view` or `page` changes. A new object in either input
   * makes a new PageView with new ids, and `apply_url` follows.
   */
  readonly visit = computed(() => new PageView(this.view().id, this.page().viewReferrer));
  readonly apply_url = computed(() => this.view().apply(this.visit()));

  /** True once the header with its button has scrolled out of sight. */
  protected readonly show_fixed_banner = signal(false);
  /**
   * The id of the section being read, or empty while the first one is still below the line in
   * `fixedTopBar`.
   */
  protected readonly in_view = signal('');

  constructor() {
    // Required inputs can't be read yet in the constructor, so the visit is counted after the
    // first render. The callback runs once, and not during server rendering.
    afterNextRender(() => this.visit().Seen());
    // Keeps the current section's name visible in the banner, which scrolls sideways.
    afterRenderEffect(() => {
      const chip = this.in_view() && this._banner().nativeElement.querySelector<HTMLElement>('.on');
      // Leaves 56 pixels before the chip, so a chip at 200 scrolls the row to 144. For a chip at
      // 20 the result is -36, which the browser treats as 0.
      if (chip) chip.parentElement?.scrollTo({ left: chip.offsetLeft - 56 });
    });
    // Measuring forces layout, so it happens at most every 100 ms. `auditTime` fires at the end of
    // each interval, so the position where scrolling stops is measured too.
    this._scroller.onScroll.pipe(auditTime(100), takeUntilDestroyed()).subscribe(() => this.fixedTopBar());
    inject(ActivatedRoute)
      .fragment.pipe(takeUntilDestroyed())
      // The delay lets the page finish sliding in.
      .subscribe((fragment) => fragment && setTimeout(() => this.changeSection(fragment), 300));
  }

  /**
   * Returns false if the page has no such section, which lets `HandleLinks` leave the click to the
   * browser.
   */
  changeSection(section: string): boolean {
    if (section === 'disclosure') {
      this._disclosure().scrollTo('disclosure');
      return true;
    }
    const target = this._Sections().find(({ id }) => id === section);
    if (!target) return false;
    // Without `preventScroll` the browser would jump to the section on focus, before the scroller
    // can apply its offset for the banner.
    target.focus({ preventScroll: true });
    void this._scroller.scrollTo({ target, offset: this._BannerHeight() + 12 });
    return true;
  }

  /** Links to a section scroll to it, including links in texts from the service. */
  protected HandleLinks(event: Event): void {
    // The click may land on an element inside the link, so the nearest enclosing link is looked
    // up. "#reviews" becomes the section "reviews".
    const link = event.target instanceof Element ? event.target.closest('a[href^="#"]') : null;
    if (link && this.changeSection(link.getAttribute('href')?.slice(1) ?? '')) event.preventDefault();
  }

  protected async ShowCustomerSupport(): Promise<void> {
    const { NgPrdDetailsContact } = await import('./contact-ov');
    const { cust_svc_phnum, cust_svc_url } = this.page();
    await this._dialog.Ask(NgPrdDetailsContact, { issuer: this.view().issuer, cust_svc_phnum, cust_svc_url });
  }

  protected async Share(): Promise<void> {
    // The link is built from the path alone, so a `viewId` in this reader's address isn't passed
    // on with it.
    await shareLink(this._dialog, { title: this.view().name, link: baseUrl() + appLocation().pathname });
  }

  protected fixedTopBar(): void {
    // Rectangles are relative to the window, so the scroller's own top edge is the reference, not
    // 0.
    const top = this._scroller.element.getBoundingClientRect().top;
    this.show_fixed_banner.set(
      !this.page().discontinued && this._header().nativeElement.getBoundingClientRect().bottom < top,
    );
    // With the scroller's top at 50 and a banner of 60, the line is at 150. The last section that
    // starts at or above it is the current one. The 40 pixels exceed the 12 in `changeSection`, so
    // a section just scrolled to counts as reached.
    const line = top + this._BannerHeight() + 40;
    const passed = this._Sections().filter((section) => section.getBoundingClientRect().top <= line);
    this.in_view.set(passed.at(-1)?.id ?? '');
  }

  /**
   * Queried on each call, so sections that appear later are found. They come in document order, on
   * which `fixedTopBar` relies.
   */
  private _Sections(): HTMLElement[] {
    return [...this._host.querySelectorAll<HTMLElement>('section[id]')];
  }

  /** The banner's own height is 0 because it floats over the page, so its content is measured. */
  private _BannerHeight(): number {
    // A discontinued product never shows the banner, so no room is kept for it.
    return this.page().discontinued ? 0 : this._banner().nativeElement.scrollHeight;
  }
}
