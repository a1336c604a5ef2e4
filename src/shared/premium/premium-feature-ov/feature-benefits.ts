/*
 * Lists the features group by group below a fixed line for the Basic plan. A feature's text
 * decides its form: with one it becomes a `details` element that opens without any script, and
 * without one it is a plain line. The "New" tag only appears on features that can be opened.
 */
import { Component, input } from '@angular/core';
import type { FeatureGroup } from '../../plans/plan-features';

/** The features of a plan. Those with an explanation can be opened. */
@Component({
  selector: 'feature-benefits',
  template: `
    <ul>
      <li class="group">Everything in Basic Plan</li>
      @for (group of groups(); track group.label) {
        <li class="group">{{ group.label }}</li>
        @for (feature of group.features; track feature.name) {
          <li>
            @if (feature.text) {
              <details>
                <summary>
                  {{ feature.name }}
                  @if (feature.new) {
                    <span class="qf-tag plan">New</span>
                  }
                </summary>
                <p>{{ feature.text }}</p>
              </details>
            } @else {
              <span class="plain">{{ feature.name }}</span>
            }
          </li>
        }
      }
    </ul>
  `,
  styleUrl: '../../display/fold.scss',
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    .group {
      padding: 20px 0 4px;
      font-weight: 640;
    }
    .plain {
      display: flex;
      align-items: center;
      min-height: var(--qf-touch);
    }
    summary,
    .plain {
      border-top: 1px solid var(--qf-line);
    }
  `,
})
export class FeatureBenefits {
  /**
   * Labels must be unique among the groups, and names within a group, because the template tracks
   * by them. An empty list leaves only the Basic line.
   */
  readonly groups = input.required<FeatureGroup[]>();
}
