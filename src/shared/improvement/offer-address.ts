import type { OfferCard } from '../../../contract/programme.ts';
import { type Pairs, withQuery } from '../pixels/pixel';

/** Where a member applies: the issuer's own address, else our tracking address, which leads there. */
export function offerAddress(card: OfferCard, qfid: string, click: string, utm: Pairs): string {
  if (card.applylink) return withQuery(card.applylink, utm);
  return withQuery(card.tracking_url ?? '', {
    ...(card.quorlanId && { quorlan_id: card.quorlanId }),
    quorlan_ptid: `${qfid}I${card.id}_${click}`,
  });
}
