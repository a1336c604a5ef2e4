/*
 * Shows the disclosures that belong to one type of page, and lets other code bring the reader to
 * them. The page type selects a list of texts, and the template draws one paragraph for each. A
 * call to `scrollTo` highlights the first paragraph, moves the focus to the heading and then
 * scrolls there.
 */
import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { ScrollerService } from '../directives/scroller-service';

const profileAndInstitutionText =
  'Some of the companies on this page pay us to be shown, or when you become their customer. What they pay can decide where they appear, but not how we or our members rate them.';
const nonCCPagesText =
  'Offers marked “Sponsored” come from companies that pay us when you apply. That can decide which offers you see first, but not our ratings. We don’t show every product there is.';
const notAdvisorText =
  'Quillfin isn’t a financial advisor. What you read here is meant to inform you, and isn’t advice for your own case.';
const accuracyAdText =
  'Rates and fees change. We keep them up to date as well as we can; before you apply, read the terms of the institution.';
const taskText =
  'Some of the cards and loans that we show come from companies that pay us when you apply. That may decide which offers you see and where they appear, but not what we say about your credit report.';
const creditScoreEstimateText =
  'How much your score may change is an estimate. Lenders may look at another score than the one that you see here.';
const savingsDisclosureText =
  'What you can save is calculated from your profile and the terms of each offer. What you really save may differ.';
const approvalOddDisclosure = 'Approval odds are an estimate, not a promise: the lender decides.';

/**
 * The order matters: paragraphs appear as listed, and only the first one is highlighted, so the
 * text about payments comes first. Within a list each text must be different, because the template
 * tracks paragraphs by their text.
 */
const pages = {
  profile: [profileAndInstitutionText, notAdvisorText, accuracyAdText],
  'profile-v2': [profileAndInstitutionText, notAdvisorText, accuracyAdText],
  'product-search': [nonCCPagesText, accuracyAdText],
  task: [
    taskText,
    notAdvisorText,
    creditScoreEstimateText,
    savingsDisclosureText,
    accuracyAdText,
    approvalOddDisclosure,
  ],
};

/** Explains who pays us for offers, and what that means. Links elsewhere on the page scroll here. */
@Component({
  selector: 'site-disclosure-box',
  template: `
    <section aria-labelledby="disclosures">
      <h2 id="disclosures" #main tabindex="-1">Important Disclosures</h2>
      @for (text of texts(); track text) {
        <p class="qf-caption qf-muted" [class.flash]="$first && flashDisc()">{{ text }}</p>
      }
    </section>
  `,
  styles: `
    section {
      padding: 0 4px;
    }
    h2 {
      margin: 0;
      outline: none;
      font-size: 0.9375rem;
      font-weight: 640;
    }
    p {
      margin: 6px 0 0;
    }
    .flash {
      color: var(--qf-text);
    }
  `,
})
export class SiteDisclosureBox {
  /**
   * The keys of `pages` are the only values allowed, so a new type of page needs an entry there
   * first.
   */
  readonly page_type = input.required<keyof typeof pages>({ alias: 'page-type' });

  protected readonly texts = computed(() => pages[this.page_type()]);
  /** The member has followed a link to the disclosures, so highlight them. */
  protected readonly flashDisc = signal(false);
  private readonly _main = viewChild.required<ElementRef<HTMLElement>>('main');
  private readonly _scroller = inject(ScrollerService);

  /**
   * Call this only once the view exists, because reading the required `_main` query before then
   * throws an error.
   */
  async scrollTo(): Promise<void> {
    const target = this._main().nativeElement;
    this.flashDisc.set(true);
    // The heading can take the focus from code because of its `tabindex` of -1, which keeps it out
    // of the tab order. Without `preventScroll` the browser would jump to it at once, ahead of the
    // scroller.
    target.focus({ preventScroll: true });
    await this._scroller.scrollTo({ target, offset: 16 });
  }
}
