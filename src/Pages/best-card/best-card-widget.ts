import { Component, computed, input, output, signal } from '@angular/core';
import arrow from '@phosphor-icons/core/regular/arrow-counter-clockwise.svg';
import type { BestCardGroups } from '../../../contract/best-of.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { ngMinCred } from '../../shared/cards/min-credit-popup';
import { ajaxUrl } from '../../shared/core/addresses';
import { accepted } from '../../shared/data/data-module';
import { ngFocus } from '../../shared/directives/focus';
import { pageParts } from '../../shared/forms/page-parts';
import { ngModalPopup } from '../../shared/overlay/modal-popup';
import { ngBestCard } from './best-card';
import { creditLevels, type CreditLevel, findCards, needsOf } from './rules';

const shown_at_first = 3;

/** Asks two questions and shows the best cards for the answers. */
@Component({
  selector: 'best-card-widget',
  imports: [ngBestCard, ngFocus, ngModalPopup, pageParts],
  templateUrl: 'best-card-widget.html',
  styleUrl: 'best-card-widget.scss',
})
export class BestCardWidgetComponent {
  /** The address of the page that shows this widget. */
  readonly urlpath = input.required<string>();
  /** True while the widget's cards replace the page's own. */
  readonly showResult = output<boolean>();
  readonly scrollToDisclosure = output();

  protected readonly arrow = arrow;
  protected readonly cat_lis = creditLevels;
  protected readonly ngMinCred = ngMinCred;
  protected readonly filter_credit = signal<CreditLevel | null>(null);
  /** The chosen level in a sentence: "Good credit", "No Credit". */
  protected readonly credit = computed(() =>
    `${this.filter_credit()} credit`.replace(/^No Credit credit$/, 'No Credit'),
  );
  protected readonly filter_need = signal<string | null>(null);
  protected readonly loading = signal(false);
  protected readonly emptydata = signal(false);
  protected readonly ismorecards = signal(false);
  /** Set once the member has answered something: from then on, each new question is announced to screen readers. */
  protected readonly begun = signal(false);
  private readonly _groups = signal<BestCardGroups | null>(null);

  protected readonly needs = computed(() => {
    const credit = this.filter_credit();
    return credit ? needsOf(credit) : [];
  });
  protected readonly result = computed(() => {
    const [groups, credit, need] = [this._groups(), this.filter_credit(), this.filter_need()];
    return groups && credit && need ? findCards(groups, credit, need) : null;
  });
  protected readonly cards = computed(() =>
    (this.result()?.cards ?? []).slice(0, this.ismorecards() ? undefined : shown_at_first),
  );

  protected setCredit(credit: CreditLevel): void {
    this.begun.set(true);
    this.filter_credit.set(credit);
    // Loading starts while the next question is being read, so the cards are usually ready when they are needed.
    void this._getDataByUrl();
  }

  protected setMainNeed(need: string): void {
    this.filter_need.set(need);
    this.showResult.emit(true);
    if (this.emptydata()) void this._getDataByUrl();
  }

  resetFilters(): void {
    this.filter_credit.set(null);
    this.filter_need.set(null);
    this.ismorecards.set(false);
    this.showResult.emit(false);
  }

  protected showMoresResults(): void {
    this.ismorecards.set(true);
  }

  protected async _getDataByUrl(): Promise<void> {
    if (this._groups() || this.loading()) return;
    this.loading.set(true);
    this.emptydata.set(false);
    try {
      const data = { action: 'Posts.GetBestCardDataWidget', path: this.urlpath() } as const;
      const options = { url: ajaxUrl(), method: 'GET', needs_session: false, events: false, retry: 1 } as const;
      this._groups.set(accepted(await API.fetch({ ...options, id: 'best-card-data', data })));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.emptydata.set(true);
    } finally {
      this.loading.set(false);
    }
  }
}
