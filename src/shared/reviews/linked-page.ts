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
  const found = 'tradeLineUserData' in entry ? accountPage(entry) : companyPage(entry, entry.creditorSubInfoName);
  return found && addressKind(found.address) === 'page' ? found : null;
}

/** A card has a page of its own. */
function accountPage(account: TradelineRecord): LinkedPage | null {
  const { creditorSubInfoCardId, subscriber, tradeLineUserData } = account;
  const { cardId, cardIdName } = tradeLineUserData;
  const user_card_name = cardId && cardIdName;
  const linkname = user_card_name || account.creditorSubInfoName;
  const card = creditorSubInfoCardId ?? subscriber?.cardId;
  if (!card) return companyPage(account, linkname);
  if (!linkname) return null;
  return { linkname, address: `/d/cc-${card}c/`, has_inaccurate: !user_card_name && !!subscriber?.cardName };
}

const companyPage = ({ creditorSubInfoLink: link }: Creditor, linkname?: string): LinkedPage | null =>
  linkname && link ? { linkname, address: `/${link.replace(/^\//, '')}`, has_inaccurate: true } : null;
