/*
 * Shows one score with its label, rating, bar and headline, above the content that the parent puts
 * inside. Without a score, there is a dash and the bar stays empty.
 */
import { Component, computed, input } from '@angular/core';
import type { ScoreEntry } from '../../../contract/quillmark.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { ratingText } from './components';

/** The rating of one component of the score, at the top of its page. Its content appears below. */
@Component({
  selector: 'component-score',
  imports: [pageParts],
  template: `
    <p class="qf-muted">{{ label() }}</p>
    <p class="figure">
      <span class="qf-figure-hero">{{ entry().score ?? '—' }}</span>
      <span>{{ rating() }}</span>
    </p>
    <qf-quill-bar [share]="(entry().score ?? 0) / 100" />
    <p class="qf-support">{{ headline() }}</p>
    <ng-content />
  `,
  styles: `
    p {
      margin: 0;
    }
    .figure {
      display: flex;
      align-items: baseline;
      gap: 12px;
      margin: 4px 0 8px;
      font-weight: 580;
    }
    .qf-support {
      margin-top: 12px;
    }
  `,
  host: { class: 'qf-card qf-ink', role: 'region', '[attr.aria-label]': 'label()' },
})
export class ComponentScore {
  readonly label = input.required<string>();
  /**
   * The bar needs a share of 1, so scores are expected to run from 0 to 100: 85 becomes 0.85.
   */
  readonly entry = input.required<ScoreEntry>();
  readonly headline = input('');

  /**
   * "InProgress" reads "Not complete yet"; other ratings appear as they are.
   */
  protected readonly rating = computed(() => ratingText(this.entry()));
}
