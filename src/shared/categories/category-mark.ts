/*
 * Draws the icon of a category, tinted if the category has a color that starts with a hash sign.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { categoryColor, categoryIcon } from './category-icon';

/** The icon of a category, for a tile. */
@Component({
  selector: 'category-mark',
  imports: [pageParts],
  template: `<qf-icon [src]="categoryIcon(of()?.icon)" [style.color]="categoryColor(of()?.iconColor)" />`,
  styles: `
    :host {
      display: contents;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class CategoryMark {
  /**
   * Must be bound, but may be null or undefined, for example without a category: then the tag
   * appears, untinted.
   */
  readonly of = input.required<{ icon?: string; iconColor?: string } | null | undefined>();

  protected readonly categoryColor = categoryColor;
  protected readonly categoryIcon = categoryIcon;
}
