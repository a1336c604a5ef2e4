import type { SavedCard } from '../../contract/checkout.ts';

/** What a member pays for. Days are calendar days, "YYYY-MM-DD". */
export interface OwnPlan {
  orderId: string;
  /** The name of the price. */
  nickname: string;
  /** The period that is paid for, or the trial. */
  since: string;
  until: string;
  /**
   * When the first period at this price began. All later ones are counted from it, so that no short month shifts them.
   */
  began: string;
  /** What was paid for the period, in cents. A member who leaves early gets back the rest. */
  worth: number;
  trial: boolean;
  cancelled: boolean;
  in_store: boolean;
  /** The price that applies after this period. */
  next: string | null;
}

export interface StoredCharge {
  id: string;
  day: string;
  description: string;
  cents: number;
  status: 'paid' | 'declined';
  /** The payment was declined and is still due. */
  open?: boolean;
  card: string | null;
}

/** What a price costs a member on a certain day, in cents. */
export interface Quote {
  /** "direct": the plan changes when the period ends, without a payment. "none": this member can't have this price. */
  change: 'new' | 'upgrade' | 'interval' | 'direct' | 'none';
  price: number;
  due: number;
  /** The value of unused days and earlier plans, which is deducted. */
  credit: number;
}

export interface Order {
  requestId: string;
  nickname: string;
  quote: Quote;
}

export interface Waiting {
  order?: Order;
  invoiceId?: string;
  card: SavedCard;
}

export interface Billing {
  plan: OwnPlan | null;
  cards: SavedCard[];
  default_card: string | null;
  /** The last digits of all cards by id, including removed ones, for the history. */
  digits: Record<string, string>;
  /** The newest first. */
  charges: StoredCharge[];
  /** What is left over from earlier plans, in cents. It is used for the next payments first. */
  credit: number;
  /** The `requestId` of every order so far. */
  orders: string[];
  /** Payments that the member still has to confirm with their bank, by their secret. */
  waiting: Record<string, Waiting>;
  feedback: { reasons: string[]; more_reason: string }[];
  /** Each member gets one free trial. */
  had_trial: boolean;
  /** When Premium was offered at the end of joining. */
  offered: string | null;
  /** The member wants to hear when the cash advance is available. */
  waits_for_advance: boolean;
}
