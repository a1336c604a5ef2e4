/*
 * Lets the member pick an icon and a color from two groups of radio buttons. Both groups read and
 * write one two-way model: a choice in either sets a new object that copies the other half from
 * the current value, so neither choice loses the other. The icons come from the shared table, and
 * the colors are computed once, when the module loads.
 */
import { Component, model } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { numberToHexColor } from '../util/numbers';
import { categoryColor, categoryIcons } from './category-icon';

export interface Look {
  icon: string;
  /**
   * A color button is checked if this equals its generated string exactly, so any other value
   * leaves the whole group unchecked.
   */
  iconColor: string;
}

/** Twelve colors around the color wheel, far enough apart to be told from each other. */
const colors = Array.from({ length: 12 }, (_, i) => numberToHexColor((i * 100) / 12));
/**
 * Matched to the colors by position, as the label of each button, so both lists need the same
 * length and order. Yellow, at index 2, belongs to 2 * 100 / 12, about 16.7.
 */
const names = 'Red Orange Yellow Lime Green Mint Aqua Sky Blue Violet Purple Pink'.split(' ');

/** The icon and the color of a category that the member created. */
@Component({
  selector: 'category-look',
  imports: [pageParts],
  template: `
    <fieldset>
      <legend class="qf-label">Icon Selection</legend>
      @for (icon of icons; track icon.name) {
        <label [style.color]="categoryColor(look().iconColor)">
          <input
            type="radio"
            name="category-icon"
            [attr.aria-label]="icon.label"
            [checked]="icon.name === look().icon"
            (change)="look.set({ icon: icon.name, iconColor: look().iconColor })"
          />
          <qf-icon [src]="icon.src" />
        </label>
      }
    </fieldset>
    <fieldset>
      <legend class="qf-label">Color</legend>
      @for (color of colors; track color) {
        <label>
          <input
            type="radio"
            name="category-color"
            [attr.aria-label]="names[$index]"
            [checked]="color === look().iconColor"
            (change)="look.set({ icon: look().icon, iconColor: color })"
          />
          <i [style.background]="color"></i>
        </label>
      }
    </fieldset>
  `,
  styles: `
    :host {
      display: contents;
    }
    fieldset {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(44px, 1fr));
      gap: 4px;
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      margin-bottom: 6px;
      padding: 0;
    }
    label {
      position: relative;
      display: grid;
      place-items: center;
      height: 44px;
      border-radius: var(--qf-r-tile);
    }
    label:has(:checked) {
      background: var(--qf-primary-tint);
      box-shadow: inset 0 0 0 2px var(--qf-primary);
    }
    label:has(:focus-visible) {
      outline: 3px solid var(--qf-focus);
      outline-offset: 2px;
    }
    input {
      position: absolute;
      inset: 0;
      margin: 0;
      z-index: 1;
      opacity: 0;
    }
    i {
      width: 24px;
      height: 24px;
      border-radius: 50%;
    }
  `,
})
export class CategoryLook {
  readonly look = model.required<Look>();

  protected readonly categoryColor = categoryColor;
  /**
   * Hyphens become spaces in the label, so "film-slate" is announced as "film slate", while the
   * name keeps its hyphen because it is what the model stores.
   */
  protected readonly icons = Object.entries(categoryIcons).map(([name, src]) => ({
    name,
    src,
    label: name.replaceAll('-', ' '),
  }));
  protected readonly colors = colors;
  protected readonly names = names;
}
