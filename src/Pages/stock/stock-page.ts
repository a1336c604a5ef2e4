import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { ChartRange, StockRecord } from '../../../contract/stocks.ts';
import { Chart } from '../../shared/display/chart/chart';
import type { ChartPoint } from '../../shared/display/chart/plot';
import { pageParts } from '../../shared/forms/page-parts';
import { followPrices } from '../../shared/investments/follow-prices';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { cents, formatMoney } from '../../shared/util/money';
import { chartPoints, pointText, ranges, summaryOf, ticksOf, tickText } from './quote';
import { askNews, askQuote, type NewsPage } from './stock-data';
import { StockHolding } from './stock-holding';
import { StockNews } from './stock-news';

interface StockData {
  stock: StockRecord;
  /** null if the news couldn't be loaded. The page works without it. */
  news: NewsPage | null;
}

class StokDataGuard extends RouteGuard<StockData> {
  override readonly access = 'any';

  async onEnter({ params }: Address): Promise<StockData> {
    const id = String(params['id']);
    const [stock, news] = await Promise.all([askQuote(id), askNews(id).catch(() => null)]);
    return { stock, news };
  }
}

/** The page of a security: its price with a chart, news, and the member's own shares. */
@Component({
  selector: 'stock-page',
  imports: [Chart, pageParts, StockHolding, StockNews],
  templateUrl: 'stock-page.html',
  styleUrl: 'stock-page.scss',
})
export class StockPage extends RoutePage<StockData> {
  /** After a link from outside there is no previous page, so "back" leads to the start page. */
  protected readonly back_to = inject(CurrentPage).canGoBack() ? '' : '/';
  protected readonly money = (dollars: number): string => formatMoney(cents(dollars));

  /** Loaded again regularly while the market is open. */
  protected readonly stock = linkedSignal(() => this.data().stock);
  protected readonly price = computed(() => cents(this.stock().price));
  protected readonly stock_change = computed(() => this.price() - cents(this.stock().previousPrice));
  protected readonly change_text = computed(() => {
    const { previousPrice } = this.stock();
    const percent = previousPrice ? Math.abs(this.stock_change() / previousPrice).toFixed(2) : '0.00';
    return `${formatMoney(Math.abs(this.stock_change()))} (${percent}%)`;
  });
  protected readonly stock_summary = computed(() => summaryOf(this.stock()));

  protected readonly ranges = computed(() => ranges.filter((range) => (this.stock().chart[range]?.length ?? 0) > 1));
  private readonly _chosen = signal<ChartRange>('1D');
  /** Falls back to the first range if the security is too new for the chosen one. */
  protected readonly chart_active_filter = computed(() =>
    this.ranges().includes(this._chosen()) ? this._chosen() : (this.ranges()[0] ?? '1D'),
  );
  protected readonly points = computed(() =>
    chartPoints(this.stock().chart[this.chart_active_filter()], this.stock().price),
  );
  /** The lowest and highest value, so that the line uses the full height of the chart. */
  protected readonly ends = computed(() => {
    const values = this.points().map(({ value }) => value);
    return { min: Math.min(...values), max: Math.max(...values) };
  });
  protected readonly ticks = computed(() => ticksOf(this.chart_active_filter(), this.points()));
  protected readonly tick = computed(() => {
    const range = this.chart_active_filter();
    return (date: string): string => tickText(range, date);
  });
  protected readonly tip = computed(() => {
    const range = this.chart_active_filter();
    return (point: ChartPoint): string => `${pointText(range, point)} · ${this.money(point.value)}`;
  });
  protected readonly words = computed(() => {
    const [first, last, say] = [this.points()[0], this.points().at(-1), this.tip()];
    return first && last ? `Price: from ${say(first)} to ${say(last)}` : '';
  });

  constructor() {
    super();
    followPrices(() => void this._AskPrice());
  }

  protected ChangeFilter(range: ChartRange): void {
    this._chosen.set(range);
  }

  private async _AskPrice(): Promise<void> {
    const { symbol } = this.stock();
    // If the request fails, the last price stays.
    const stock = await askQuote(symbol).catch(() => null);
    if (stock && symbol === this.stock().symbol) this.stock.set(stock);
  }
}

export const RoutePageModule = pageRoutes(StockPage, StokDataGuard);
