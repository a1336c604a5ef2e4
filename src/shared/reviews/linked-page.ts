import type { Creditor, Inquiry, TradelineRecord } from '../../../contract/report.ts';
import { addressKind } from '../core/address-kind';

export interface LinkedPage {
  /** The text of the link. */
  linkname: string;
  address: string;
  /** The member can report that the link is wrong. */
  has_inaccurate: boolean;
}

/** Our page about the company behind an account or an inquiry; null if there is none. */
export function linkedPage(entry: TradelineRecord | Inquiry): LinkedPage | null {
  const page = 'tradeLineUserData' in entry ? accountPage(entry) : companyPage(entry);
  return page && addressKind(page.address) === 'page' ? page : null;
}

/** The card that the member has chosen for this account, with the id under which it is rated. */
function chosenCard({ tradeLineUserData }: TradelineRecord): { uid: string; name: string } | undefined {
  const { cardId, cardIdName } = tradeLineUserData;
  return cardId && cardIdName ? { uid: `${cardId}c`, name: cardIdName } : undefined;
}

/**
 * What the member can rate for an account: the card that they have chosen, or else the company. For bills from the
 * credit builder, it is the company that they pay.
 */
export function ratedFor(account: TradelineRecord): { uid?: string; name: string } {
  const { accountName, creditBuilderMerchantName, creditorSubInfoName } = account;
  return account.isCreditBuilderReportAccount
    ? { uid: account.creditBuilderMerchantUid, name: creditBuilderMerchantName ?? accountName }
    : (chosenCard(account) ?? { uid: account.creditorSubInfoUUID, name: creditorSubInfoName ?? accountName });
}

/** Cards have pages of their own. If the member has said which card it is, that takes precedence. */
function accountPage(account: TradelineRecord): LinkedPage | null {
  const { creditorSubInfoName, creditorSubInfoCardId, subscriber, cardLink, cardLinkName } = account;
  const chosen = chosenCard(account);
  if (chosen) return { linkname: chosen.name, address: cardPage(chosen.uid), has_inaccurate: false };
  // For collections, the page of the debt collector is in fields of its own.
  if (cardLink) return companyPage({ ...account, creditorSubInfoName: cardLinkName, creditorSubInfoLink: cardLink });
  const card = creditorSubInfoCardId ?? subscriber?.cardId;
  if (!card || !creditorSubInfoName) return companyPage(account);
  return { linkname: creditorSubInfoName, address: cardPage(`${card}c`), has_inaccurate: !!subscriber?.cardName };
}

const cardPage = (uid: string): string => `/d/cc-${uid}/`;

const companyPage = ({ creditorSubInfoName: linkname, creditorSubInfoLink: link }: Creditor): LinkedPage | null =>
  linkname && link ? { linkname, address: `/${link.replace(/^\//, '')}`, has_inaccurate: true } : null;
