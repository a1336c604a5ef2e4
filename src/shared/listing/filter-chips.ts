/*
 * Shows the current sort order and the changed filters as a row of chips, and reports clicks
 * without changing anything itself. The parent supplies the texts and tags, opens the dialogs and
 * works out the new filter values. A removed tag therefore leaves the list only when the parent
 * passes new tags.
 */
import { Component, input, output } from '@angular/core';
import sort from '@phosphor-icons/core/regular/arrows-down-up.svg';
import sliders from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import { pageParts } from '../forms/page-parts';
import { Tag } from '../forms/toggles/tag';
import type { FilterTag } from './filters';

/**
 * The bar above a list, with its filters, the sort order and the changed filters. The page can add chips as content.
 */
@Component({
  selector: 'filter-chips',
  imports: [pageParts, Tag],
  template: `
    <div class="qf-chips" role="group" aria-label="Filters">
      <button
        class="qf-chip"
        type="button"
        aria-haspopup="dialog"
        [attr.aria-label]="'Filter ' + type()"
        (click)="toggleSidebar.emit()"
      >
        <qf-icon [src]="sliders" />
        Filter
      </button>
      <button
        class="qf-chip"
        type="button"
        aria-haspopup="dialog"
        [attr.aria-label]="'Sort By: ' + srtValue()"
        (click)="SortToggle.emit()"
      >
        <qf-icon [src]="sort" />
        {{ srtValue() }}
      </button>
      <ng-content />
      @for (tag of tags(); track tag.id) {
        <ng-tag tagged [text]="tag.text" (taggedChange)="removeTag.emit(tag.id)" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .qf-chips {
      scroll-padding: 16px;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class FilterChips {
  /** The name of the listed products. */
  readonly type = input.required<string>();
  readonly srtValue = input.required<string>();
  /**
   * The template tracks tags by id, so ids must be unique. Filters of the kind "all" meet this by
   * adding the choice, as in "ftr/a" and "ftr/c".
   */
  readonly tags = input.required<readonly FilterTag[]>();

  readonly toggleSidebar = output();
  readonly SortToggle = output();
  /**
   * Emits the tag's id unchanged, in the form that withoutTag splits at the slash.
   */
  readonly removeTag = output<string>();

  /**
   * Templates can read only members of the class, so the imported icons need fields.
   */
  protected readonly sliders = sliders;
  protected readonly sort = sort;
}
