import { heldVisit } from '../http/visit';
import { type Pairs, withQuery } from '../pixels/pixel';
import { getSignOn } from '../session/user-session';
import type { CreditCard } from './credit-card';

interface PixelIds {
  viewId: string;
  clickId: string;
}

/**
 * The address where a member applies. An issuer's partner gets a single id that says who sent the member. Our own
 * address gets the ids of the pixels, the member's group, and where the offer was shown.
 */
export function applyAddress(card: CreditCard, { viewId, clickId }: PixelIds, utm: Pairs = {}): string {
  const { tracking_url, quorlan_id } = card.data;
  if (!tracking_url)
    return withQuery(card.getApplyLink(), { clickId, viewId, adview_groupid: getSignOn()?.groupId, ...utm });
  if (tracking_url.includes('quorlan_ptid')) return tracking_url;
  return withQuery(tracking_url, {
    quorlan_id,
    quorlan_ptid: `${heldVisit()?.qfid ?? ''}I${card.getId()}_${clickId}`,
  });
}
