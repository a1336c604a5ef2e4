import type { TradelineRecord } from '../../../contract/report.ts';
import { addressKind } from '../core/address-kind';

export interface LinkedPage {
  /** Under which it is shown. */
  linkname: string;
  address: string;
  /** The member may say that it is the wrong one. */
  has_inaccurate: boolean;
}

/** Our page of the company or card behind an account; null where there is none to show. */
export function linkedPage(account: TradelineRecord): LinkedPage | null {
  const { creditorSubInfoCardId, creditorSubInfoLink, subscriber, tradeLineUserData } = account;
  const { cardId, cardIdName } = tradeLineUserData;
  const user_card_name = cardId && cardIdName;
  const linkname = user_card_name || account.creditorSubInfoName;
  const card = creditorSubInfoCardId ?? subscriber?.cardId;
  if (!linkname) return null;
  const found = card
    ? { address: `/d/cc-${card}c/`, has_inaccurate: !user_card_name && !!subscriber?.cardName }
    : creditorSubInfoLink
      ? { address: `/${creditorSubInfoLink.replace(/^\//, '')}`, has_inaccurate: true }
      : null;
  return found && addressKind(found.address) === 'page' ? { linkname, ...found } : null;
}
