/*
 * Base for pages that list bank accounts: it looks up the kind of list by the address's `base` in
 * the subclass's table, and announces the page type when created.
 */
import { computed, Directive } from '@angular/core';
import { events } from '../../shared/core/events';
import type { ListingAddress } from '../../shared/listing/listing-guard';
import type { ProductKind } from '../../shared/listing/product-kind';
import { RoutePage } from '../../shared/page/route-page';

/** A list of bank accounts. The address says of which kind. */
@Directive()
export abstract class BankingPage extends RoutePage<ListingAddress> {
  protected abstract readonly kinds: Record<string, ProductKind>;

  /**
   * Has to stay lazy: a subclass sets its `kinds` field only after this constructor has finished.
   */
  protected readonly kind = computed(() => {
    const kind = this.kinds[this.data().base];
    if (!kind) throw new Error(`No list at "${this.data().base}"`);
    return kind;
  });

  constructor() {
    super();
    events.emit('$page:type', 'banking');
  }
}
