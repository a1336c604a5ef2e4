/*
 * Offers a check box that puts one product into the shared comparison or takes it out. The box
 * keeps no state of its own: a click changes the service's list, and the list decides whether the
 * box is checked. So it also follows changes made elsewhere, such as clearing the category.
 */
import { Component, computed, inject, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { type CompareCategory, CompareBarService } from './compare-bar-service';

/** What must be known about a product to compare it later. */
export interface Comparable {
  id: string;
  name: string;
  issuer: string;
}

/** Adds a product to the comparison, or removes it. */
@Component({
  selector: 'compare-check',
  imports: [pageParts],
  template: `
    <ng-checkbox
      [label]="label()"
      [arialabel]="label() + ' ' + item().name + ', ' + item().issuer"
      [checked]="checked()"
      (checkedChange)="Toggle($event)"
    />
  `,
})
export class CompareCheck {
  readonly category = input.required<CompareCategory>();
  readonly item = input.required<Comparable>();
  readonly label = input('Add to Compare');

  private readonly _service = inject(CompareBarService);
  protected readonly checked = computed(() => this._service.isCompared(this.category(), this.item().id));

  protected Toggle(compare: boolean): void {
    const { id, name, issuer } = this.item();
    const { base, sub } = this.category();
    // The category is stored with the product, because lookups match on both of its parts.
    this._service.toggleCompare({
      compare,
      item: { name, pid: id, img: '', img_alt: issuer, ptype: base, psubtype: sub },
    });
  }
}
