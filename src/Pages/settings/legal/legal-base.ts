import { Component, computed, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { documents, type LegalDocument, type LegalKey } from './documents';

/** The text of a legal document. */
@Component({
  selector: 'legal-base',
  imports: [pageParts],
  template: `
    @for (section of document().sections; track section.id) {
      <section [id]="section.id" tabindex="-1">
        <h2>{{ section.title }}</h2>
        <p>
          {{ section.text }}
          @if (section.see; as other) {
            @if ('key' in other) {
              <a [routerLink]="path() + other.key" [fragment]="other.id">{{ documents[other.key].title }}</a>
            } @else {
              <a [routerLink]="other.address" [fragment]="other.id">{{ other.text }}</a>
            }
          }
        </p>
      </section>
    }
  `,
  styleUrl: 'legal-base.scss',
})
export class LegalBaseComponent {
  readonly key = input.required<LegalKey>();
  /** The address that the names of other documents are added to. */
  readonly path = input('/settings/legal/');

  protected readonly documents: Record<LegalKey, LegalDocument> = documents;
  protected readonly document = computed(() => this.documents[this.key()]);
}
