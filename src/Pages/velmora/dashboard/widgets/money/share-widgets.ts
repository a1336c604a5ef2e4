import { Component, computed, signal } from '@angular/core';
import type { ShareValues, WidgetType } from '../../../../../../contract/dashboard.ts';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { cents } from '../../../../../shared/util/money';
import { counted } from '../../../../../shared/util/numbers';
import { periodName } from '../options/periods';
import { emptyText } from '../parts/empty-text';
import { FigureLink, type Selection, transactionsOf } from '../parts/figure-link';
import { isGain, spentText } from '../parts/spent-total';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

type ShareType =
  | '#SPENDING_BREAKDOWN'
  | '#SPENDING_PRIORITY'
  | '#SPENDING_LABEL'
  | '#FREQUENT_MERCHANT'
  | '#SPENDING_MERCHANT'
  | '#LARGEST_NICE_TO_HAVE_EXPENSES';

const few = 5;
const withChange: WidgetType[] = ['#SPENDING_BREAKDOWN', '#SPENDING_LABEL'];

/** The spending of a period by category or merchant, the largest first. */
@Component({
  selector: 'spending-breakdown',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class SpendingBreakdown extends WidgetBase<ShareType> {
  /** A note about the total. */
  protected readonly note: string = '';
  protected readonly nothing: string = 'No spending in this period.';
  protected readonly empty = computed(() => emptyText(this.widgetService, this.nothing));
  protected readonly timeframe = computed(() => periodName(this.widgetService.GetTimePeriod()[0]));
  /** The cards by category and by label also compare their total with the period before. */
  protected readonly with_change = computed(() => withChange.includes(this.data().type));
  private readonly _values = computed((): ShareValues | null => this.values());
  protected readonly total = computed(() => cents(this._values()?.total ?? 0));
  protected readonly isGain = isGain;
  protected readonly text = spentText;
  protected readonly transactions = computed(() => transactionsOf(this.widgetService, this._Selected()));
  protected readonly change = computed(() => {
    const before = this._values()?.previousTotal ?? null;
    return before === null ? null : this.total() - cents(before);
  });
  protected readonly rows = computed(() => {
    const rows = this._values()?.rows ?? [];
    const largest = Math.max(...rows.map(({ amount }) => amount));
    return rows.map(({ id, name, amount, previous, times }) => ({
      id,
      name,
      times: times ? counted(times, 'time') : '',
      amount: cents(amount),
      percent: amount > 0 ? (amount / largest) * 100 : 0,
      change: previous === null ? 0 : cents(amount) - cents(previous),
    }));
  });

  protected readonly few = few;
  protected readonly show_all = signal(false);
  protected readonly shown = computed(() => this.rows().slice(0, this.show_all() ? undefined : few));

  /** What this kind of card counts, apart from its settings. */
  protected _Selected(): Selection {
    return {};
  }

  protected ToggleAll(): void {
    this.show_all.update((all) => !all);
    this.event.emit({ type: 'content' });
  }
}

@Component({
  selector: 'spending-priority',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class SpendingPriority extends SpendingBreakdown {}

@Component({
  selector: 'spending-label',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class SpendingLabel extends SpendingBreakdown {
  protected override readonly note =
    'If you had multiple labels assigned to a transaction, then the total amount shown may be more than your actual total spend.';
  protected override readonly nothing = 'No spending with a label in this period.';

  protected override _Selected(): Selection {
    return { labels: this.rows().map(({ name }) => name) };
  }
}

@Component({
  selector: 'frequent-merchant',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class FrequentMerchant extends SpendingBreakdown {}

@Component({
  selector: 'spending-merchant',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class SpendingMerchant extends SpendingBreakdown {}

@Component({
  selector: 'largest-nice-to-have-expenses',
  imports: [FigureLink, pageParts, WidgetCard],
  templateUrl: 'share-widgets.html',
  styleUrl: 'share-widgets.scss',
})
export class LargestNiceToHaveExpenses extends SpendingBreakdown {
  protected override readonly nothing = 'No nice-to-have expenses in this period.';

  protected override _Selected(): Selection {
    return { importance: ['NICE_TO_HAVE'] };
  }
}
