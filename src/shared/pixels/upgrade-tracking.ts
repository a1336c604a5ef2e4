import { Service } from '@angular/core';
import { priceParam } from '../plans/plan-names';
import { isServerRender } from '../util/platform';
import { uniqid } from '../util/uniqid';
import { type Pairs, sendPixel, withQuery } from './pixel';

/** Which upgrade is offered, where and to whom. */
export interface TrackingContext {
  page?: string;
  section?: string;
  /** The alert that contains the offer. */
  commId?: string;
  groupId?: string | number;
  vantageScore?: number | null;
  planType?: string;
  /** The nickname of the offered price. */
  planId?: string;
  /** Added to every pixel. */
  baseQueries?: Pairs;
}

/** The data that all upgrade offers on a page share. */
@Service()
export class UpgradeTrackingContextService {
  private _context?: TrackingContext;

  readonly get = (): TrackingContext | undefined => this._context;
  readonly set = (context: TrackingContext | undefined): void => void (this._context = context);
}

interface PixelOptions {
  queries?: Pairs;
  /** Whether the returned promise waits for the request. */
  waitForRequest?: boolean;
}

interface FlowOptions {
  appendViewId?: boolean;
  appendClickId?: boolean;
}

/**
 * Tracks a link or button that leads to an upgrade. When it is seen, when it is tapped and when checkout begins, the
 * same view id is sent.
 */
export class UpgradeTracking implements TrackingContext {
  readonly viewId: string;
  readonly clickId = uniqid();
  isViewed = false;
  isClicked = false;

  page?: string;
  section?: string;
  commId?: string;
  groupId?: string | number;
  vantageScore?: number | null;
  planType?: string;
  planId?: string;
  baseQueries?: Pairs;

  /** Values in `_own` belong to this offer only, and aren't replaced by the page's context. */
  constructor(
    private readonly _own: TrackingContext & { viewId?: string } = {},
    private readonly _shared?: UpgradeTrackingContextService,
  ) {
    const { viewId = uniqid(), ...fields } = _own;
    this.viewId = viewId;
    Object.assign(this, fields);
  }

  refreshFromContext(context = this._shared?.get()): void {
    if (!context) return;
    const free = (name: keyof TrackingContext): boolean => this._own[name] === undefined;
    for (const name of ['planType', 'planId', 'page', 'commId'] as const)
      if (free(name) && context[name]) this[name] = context[name];
    if (free('groupId') && (context.groupId || context.groupId === 0)) this.groupId = context.groupId;
    if (free('vantageScore') && (context.vantageScore || context.vantageScore === 0))
      this.vantageScore = context.vantageScore;
    if (free('baseQueries') && context.baseQueries) this.baseQueries = { ...context.baseQueries, ...this.baseQueries };
  }

  /** Sends the view only once, unless there are additional `queries`. */
  async trackView({ queries, waitForRequest }: PixelOptions = {}): Promise<string> {
    if (this.isViewed && !queries) return this.viewId;
    this.isViewed = true;
    const pairs = {
      upgview_groupid: this.groupId,
      upgview_page: this.page,
      upgview_section: this.section,
      upgview_comm_id: this.commId,
      upgview_vantage_score: this.vantageScore,
      upgview_plan_type: this.planType,
      upgview_plan_id: this.planId && priceParam(this.planId),
    };
    await this._Send(pairs, { queries, waitForRequest });
    return this.viewId;
  }

  async trackClick(options: PixelOptions = {}): Promise<string> {
    await this.trackView({ waitForRequest: options.waitForRequest });
    this.isClicked = true;
    await this._Send({ upgclick_id: this.clickId }, options);
    return this.clickId;
  }

  async trackCheckout(checkoutId = uniqid(), options: PixelOptions = {}): Promise<string> {
    await this._Send({ upgcheckout_id: checkoutId }, options);
    return checkoutId;
  }

  /** Adds the ids to an address, so that a purchase can be connected with this offer. */
  buildFlowUrl(url: string, queries: Pairs = {}, { appendViewId = true, appendClickId }: FlowOptions = {}): string {
    return withQuery(url, {
      ...(appendViewId && { upgview_id: this.viewId }),
      ...(appendClickId && { upgclick_id: this.clickId }),
      ...queries,
    });
  }

  async openUrl(
    url: string,
    options: FlowOptions & {
      target?: string;
      urlQueries?: Pairs;
      clickQueries?: Pairs;
      waitForClickPixel?: boolean;
    } = {},
  ): Promise<string> {
    const { target, urlQueries, clickQueries, waitForClickPixel = true, appendViewId, appendClickId = true } = options;
    const clicked = this.trackClick({ queries: clickQueries, waitForRequest: waitForClickPixel });
    if (waitForClickPixel) await clicked;
    return open(this.buildFlowUrl(url, urlQueries, { appendViewId, appendClickId }), target);
  }

  async openCheckoutUrl(
    url: string,
    options: {
      target?: string;
      urlQueries?: Pairs;
      checkoutId?: string;
      checkoutQueries?: Pairs;
      waitForCheckoutPixel?: boolean;
    } = {},
  ): Promise<string> {
    const { target, urlQueries, checkoutId, checkoutQueries, waitForCheckoutPixel = true } = options;
    const begun = this.trackCheckout(checkoutId, { queries: checkoutQueries, waitForRequest: waitForCheckoutPixel });
    if (waitForCheckoutPixel) await begun;
    return open(this.buildFlowUrl(url, urlQueries, { appendClickId: this.isClicked }), target);
  }

  /** Later data replaces earlier data with the same name. */
  private async _Send(pairs: Pairs, { queries, waitForRequest }: PixelOptions): Promise<void> {
    const sent = sendPixel({ upgview_id: this.viewId, ...pairs, ...this.baseQueries, ...queries });
    if (waitForRequest) await sent;
  }
}

function open(url: string, target = '_top'): string {
  if (!isServerRender()) window.open(url, target);
  return url;
}
