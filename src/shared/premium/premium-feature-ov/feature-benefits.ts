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
        @for (feature of group.features; track feature.title) {
          <li>
            @for (part of [feature, ...(feature.other_titles ?? [])]; track part.title) {
              @if (part.description) {
                <details>
                  <summary>
                    {{ part.title }}
                    @if (feature.new && part === feature) {
                      <span class="qf-tag plan">New</span>
                    }
                  </summary>
                  <p>{{ part.description }}</p>
                </details>
              } @else {
                <span class="plain">{{ part.title }}</span>
              }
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
  readonly groups = input.required<FeatureGroup[]>();
}
