import type { Creditor, Inquiry, TradelineRecord } from '../../../contract/report.ts';
import { addressKind } from '../core/address-kind';

export interface LinkedPage {
  /** Under which it is shown. */
  linkname: string;
  address: string;
  /** The member may say that it is the wrong one. */
  has_inaccurate: boolean;
}

/** Our page of who is behind an account or an inquiry; null where there is none to show. */
export function linkedPage(entry: TradelineRecord | Inquiry): LinkedPage | null {
  const found = 'tradeLineUserData' in entry ? accountPage(entry) : companyPage(entry);
  return found && addressKind(found.address) === 'page' ? found : null;
}

/** A card has a page of its own. Which one it is, the member knows best. */
function accountPage(account: TradelineRecord): LinkedPage | null {
  const { creditorSubInfoName, creditorSubInfoCardId, subscriber, tradeLineUserData } = account;
  const { cardId, cardIdName } = tradeLineUserData;
  if (cardId && cardIdName) return { linkname: cardIdName, address: cardPage(cardId), has_inaccurate: false };
  const card = creditorSubInfoCardId ?? subscriber?.cardId;
  if (!card || !creditorSubInfoName) return companyPage(account);
  return { linkname: creditorSubInfoName, address: cardPage(card), has_inaccurate: !!subscriber?.cardName };
}

const cardPage = (id: string): string => `/d/cc-${id}c/`;

const companyPage = ({ creditorSubInfoName: linkname, creditorSubInfoLink: link }: Creditor): LinkedPage | null =>
  linkname && link ? { linkname, address: `/${link.replace(/^\//, '')}`, has_inaccurate: true } : null;
