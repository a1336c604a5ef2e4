import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, Directive, input, output, type TemplateRef } from '@angular/core';
import { DropDownComponent } from './dropdown-component';
import { FilterHead } from './filter-head';

@Directive()
export abstract class DropDownFilterBase extends DropDownComponent {
  /** The active filter. It may contain markup. */
  readonly value = input<string | null>();
  /** The content of the panel: this template, or the component's own content. */
  readonly template = input<TemplateRef<unknown>>();
  /**
   * For the template: whether it ends with a link to the page that manages its entries, and whether that link stays
   * visible.
   */
  readonly show_manage_link = input(true, { alias: 'show-manage-link', transform: booleanAttribute });
  readonly anchored_manage = input(true, { alias: 'anchored-manage', transform: booleanAttribute });
  // These two are public, but without effect: the panel finds its own position, and taps don't go through it.
  readonly offset_left = input<unknown>();
  readonly delay_removing = input<unknown>();
  readonly filterCleared = output();

  protected readonly context = computed(() => ({
    show_manage_link: this.show_manage_link(),
    anchored_manage: this.anchored_manage(),
  }));

  removeSelected(event?: Event): void {
    event?.stopPropagation();
    this.close();
    this.filterCleared.emit();
  }

  override Clear(event?: Event): void {
    this.removeSelected(event);
  }

  protected override _DisplayValue(): string {
    return this.value() ?? '';
  }
}

/** A filter in the bar above a list. */
@Component({
  selector: 'ng-dropdown-filter',
  imports: [FilterHead, NgTemplateOutlet],
  template: `
    <filter-head [dropdown]="this" />
    <ng-template #list>
      <div class="qf-options">
        <ng-content />
        <ng-container *ngTemplateOutlet="template(); context: context()" />
      </div>
    </ng-template>
  `,
})
export class DropDownFilter extends DropDownFilterBase {}
