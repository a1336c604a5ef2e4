/*
 * Draws a row for each look of the button, with its normal, busy and disabled state side by side.
 * The look is appended to the base class, so a new entry in the list is enough to add a row.
 */
import { Component } from '@angular/core';
import { pageParts } from '../../../../shared/forms/page-parts';
import type { GalleryEntry } from '../../gallery-entry';

@Component({
  imports: [pageParts],
  template: `
    @for (look of looks; track look) {
      <div>
        <button type="button" [class]="'qf-button ' + look">{{ look || 'filled' }}</button>
        <button type="button" [class]="'qf-button ' + look" [busy]="true">Busy</button>
        <button type="button" disabled [class]="'qf-button ' + look">Disabled</button>
      </div>
    }
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-bottom: 12px;
    }
  `,
})
class Buttons {
  /**
   * The empty string stands for the base class alone, and the template labels it 'filled'.
   */
  protected readonly looks = ['', 'tonal', 'quiet', 'red', 'grey-dark', 'blue-brds', 'grey-brds'];
}

export const buttons: GalleryEntry[] = [{ name: 'Buttons', component: Buttons }];
