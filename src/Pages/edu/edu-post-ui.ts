/*
 * Fills the placeholders in an article's markup with components. An Initiate method looks for its
 * elements in the document as soon as it is called, so the markup must be there first. Component
 * code is imported on demand, and the methods return without waiting for it. Most of them go
 * through _Place, which handles its own failures, so one widget that fails doesn't hold up the
 * next. What needs undoing is handed to _OnDestroy and undone by Destroy, even when loading ends
 * after that call.
 */
import type { ApplicationRef, Injector, Type } from '@angular/core';
import type { EduArticle } from '../../../contract/education.ts';
import { Cookies } from '../../shared/core/cookies';
import { captureException } from '../../shared/core/report';
import type { ScrollerService } from '../../shared/directives/scroller-service';
import { injectModuleAsync } from '../../shared/display/wc-ui';

/** Pixels between the top of the visible area and a heading that was scrolled to. */
const space = 20;

/** The height of the share box or bar that may cover the top of the page. */
function covered(): number {
  // The fixed bar wins if both are in the document, and with neither the height is 0. The heights
  // aren't added up.
  const bar = document.querySelector('.edu-fixed-bar') ?? document.querySelector('.social-share-box.mobile-view');
  return bar?.getBoundingClientRect().height ?? 0;
}

/**
 * Turns the marked elements of an article's markup into components. An element whose component fails to load is left
 * out.
 */
export class EduPostUI {
  /**
   * Undoes what has been placed so far. Destroy empties it.
   */
  private readonly _cleanups: (() => void)[] = [];
  private _destroyed = false;

  constructor(
    private readonly _app: ApplicationRef,
    private readonly _injector: Injector,
    private readonly _scroller: ScrollerService,
    private readonly _data: EduArticle,
  ) {}

  InitiateTableSearch(): void {
    // Ids come from data, so they are escaped before they go into a selector. The download turns
    // on for "true", "1" or 1. An empty text counts as 0 and "false" as NaN, so both leave it off.
    for (const { id, list, index, download } of this._data.tablesearchdata ?? [])
      this._Place(`[data-ts-id="${CSS.escape(id)}"]`, async () => (await import('./edu-table-search')).EduTableSearch, {
        items: list,
        index,
        download: download === 'true' || Number(download) === 1,
      });
  }

  InitiateHorizontalCharts(): void {
    for (const { chartId, chartData, hasToolTip, chartMax, tooltipLabel, title } of this._data.horizontal_charts ?? [])
      this._Place(
        `[data-h-chart-id="${CSS.escape(chartId)}"]`,
        async () => (await import('./edu-horizontal-chart')).EduHorizontalChart,
        { items: chartData, showTooltip: hasToolTip, max: chartMax, tooltipLabel, title },
      );
  }

  InitiateGeoCharts(): void {
    for (const { mapId, title, table } of this._data.state_maps ?? [])
      this._Place(`[data-map-id="${CSS.escape(mapId)}"]`, async () => (await import('./edu-state-map')).EduStateMap, {
        title,
        table,
      });
  }

  InitiateTableSorting(): void {
    const tables = document.querySelectorAll<HTMLTableElement>('table.tolbane-edu-table.sortable');
    // Without a sortable table, the sorting code isn't fetched at all.
    if (tables.length)
      void import('./sortable-table').then(({ sortable }) => tables.forEach(sortable), captureException);
  }

  InitiateExpertsDev(): void {
    const { experts } = this._data;
    if (!experts) return;
    // The offset is measured once, at this call: a bar of 56 pixels gives 20 + 56 = 76, and a
    // later change of the bar doesn't alter it.
    this._Place(
      'div#experts-gallery',
      async () => (await import('../../shared/experts/experts-gallery')).ExpertsGalleryComponent,
      {
        data: experts.list,
        'scroll-offset': space + covered(),
        'back-bt-text': experts.back_link_text,
        more_btn_txt: experts.more_text,
        'max-experts': 6,
      },
    );
  }

  InitiateSharing(): void {
    this._Place('article .edu-art-main .social-share-box', async () => (await import('./edu-share-box')).EduShareBox, {
      title: this._data.title,
    });
  }

  InitiateCardBanner(): void {
    const { card } = this._data;
    if (card)
      this._Place('article .card-banner', async () => (await import('./edu-card-banner')).EduCardBanner, {
        product: card,
      });
  }

  InitiateCIWidget(): void {
    this._Place('[data-ci-widget]', async () => (await import('../../shared/insurance/ci-shortcode')).CIShortCode);
  }

  InitiateHotelCalculator(): void {
    this._Place('[data-hotel-calculator]', async () => (await import('./hotel-calculator')).HotelCalculator);
  }

  InitiateCCSections(): void {
    const sections = document.querySelectorAll<HTMLElement>('article .cc-section');
    if (!sections.length) return;
    void import('./cc-section').then(({ CCSection }) => {
      for (const element of sections) {
        const section = new CCSection(element);
        // If Destroy ran during the import, this undoes the new section at once instead of storing
        // the cleanup.
        this._OnDestroy(() => section.Destroy());
      }
    }, captureException);
  }

  /** Only for visitors who aren't signed in. */
  InitiateFreeCreditModal(): void {
    // Both cookies must be set for a visitor to count as signed in. If either is missing, the
    // offer is shown.
    if (Cookies.get('cy_signon') && Cookies.get('cy_sess_active')) return;
    const place = document.body.appendChild(document.createElement('free-credit'));
    // The article has no element for this, so the method adds its own. The removal is registered
    // before loading starts, so the element also goes away if the component never arrives.
    this._OnDestroy(() => place.remove());
    this._Place('free-credit', async () => (await import('../../shared/display/free-credit')).FreeCredit);
  }

  /** Scrolls to a part of the article. If there is no such part, the link works as usual. */
  _JumpTo(event: Event, instant = false): void {
    // The click may land on an icon or a span inside the link, so the search goes upwards from the
    // target.
    const link = event.target instanceof Element ? event.target.closest<HTMLAnchorElement>('a') : null;
    const name = CSS.escape(link?.dataset['jumpTo'] ?? '');
    const text = document.querySelector('.edu-art-content-table');
    // An empty name skips the lookup and leaves the method at the next line, before the event is
    // touched.
    const anchor = name && text?.querySelector(`a[name="${name}"]`);
    if (!anchor) return;
    event.preventDefault();
    event.stopPropagation();
    // Focus moves along with the reader, so the keyboard continues from the heading. Without
    // preventScroll the browser would jump there itself and spoil the timed scroll below.
    text?.querySelector<HTMLElement>(`h2[data-name="${name}"]`)?.focus({ preventScroll: true });
    void this._scroller.scrollTo({ target: anchor, offset: space + covered(), timing: instant ? 0 : 300 });
  }

  Destroy(): void {
    // Set before the cleanups run, so that whatever finishes loading later sees it. The splice
    // empties the list, so a second call repeats nothing.
    this._destroyed = true;
    for (const clean of this._cleanups.splice(0)) clean();
  }

  private _OnDestroy(clean: () => void): void {
    if (this._destroyed) clean();
    else this._cleanups.push(clean);
  }

  private _Place(selector: string, load: () => Promise<Type<unknown>>, inputs: Record<string, unknown> = {}): void {
    const place = async (): Promise<void> => {
      // Checked before loading, so an article without this element doesn't fetch the component's
      // code.
      if (!document.querySelector(selector)) return;
      const component = await load();
      // The article may have gone while the code was loading, and then nothing is created. If it
      // goes during the next step instead, _OnDestroy destroys the component right away.
      if (this._destroyed) return;
      const placed = await injectModuleAsync(this._app, this._injector, null, component, selector, inputs);
      this._OnDestroy(() => placed.destroy());
    };
    place().catch(captureException);
  }
}
