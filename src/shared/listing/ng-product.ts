import { Component, computed, inject, input, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import type { ProductRecord } from '../../../contract/products.ts';
import { type CompareCategory, CompareBarService } from '../compare/compare-bar-service';
import { ProductLogo } from '../compare/product-logo';
import { TouchGestures } from '../directives/touch-gestures';
import { Icon } from '../display/icon';
import { ngRating } from '../display/rating-box/rating-box';
import { ToolTipComponent } from '../display/tool-tip';
import { Checkbox } from '../forms/toggles/checkbox';
import { PhoneFormat } from '../pipes/phone-format';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { allFrom, detailsOf, figuresOf, rateTiers, ratingOf } from './product-texts';

/** One product of a list: what counts, the way to it, and on demand all the rest. */
@Component({
  selector: 'ng-product',
  imports: [AdPixelViewDirective, Checkbox, Icon, ngRating, PhoneFormat, ProductLogo, ToolTipComponent, TouchGestures],
  templateUrl: 'ng-product.html',
  styleUrl: 'ng-product.scss',
})
export class ngProduct {
  readonly product = input.required<ProductRecord>();
  readonly compare_category = input.required<CompareCategory>();
  /** How many the list has, and which one this is. */
  readonly total_items = input<number>();
  readonly item_position = input<number>();

  protected readonly caret = caret;
  protected readonly pin = pin;
  protected readonly show_more = signal(false);
  private readonly _compare = inject(CompareBarService);

  protected readonly heading = computed(() => `product-${this.product().id}`);
  protected readonly figures = computed(() => figuresOf(this.product()));
  protected readonly details = computed(() => detailsOf(this.product()));
  protected readonly tiers = computed(() => rateTiers(this.product().rateInfos));
  protected readonly qf_rating = computed(() => ratingOf(this.product()));
  protected readonly all_from = computed(() => allFrom(this.product()));
  protected readonly comparing = computed(() =>
    this._compare.isCompared(this.compare_category(), String(this.product().id)),
  );

  protected compareToggled(compare: boolean): void {
    const { id, name, inst_name } = this.product();
    const { base, sub } = this.compare_category();
    this._compare.toggleCompare({
      compare,
      item: { name, pid: String(id), img: '', img_alt: inst_name, ptype: base, psubtype: sub },
    });
  }
}
