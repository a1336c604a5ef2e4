import type { LoginReply } from '../../../contract/session.ts';

export interface NavigateRequest {
  /** The whole address as one encoded value: see `navigateTo`. */
  url: string;
  method?: 'replace' | 'navigate';
  state?: Record<string, unknown>;
  /** The page is about the member. If they are using a shared account, they return to their own first. */
  own?: boolean;
}

/** The texts of the common error dialog. Without any, it says that the service failed. */
export interface AppError {
  title?: string | null;
  content?: string;
  btnText?: string;
  /** Shown with the address of our support team. */
  type?: string | null;
  rayid?: string;
  hideX?: boolean;
  /** The button asks whether the service is back, and closes the dialog only then. */
  retry?: true;
  /** false: leaves out the usual texts. */
  generic?: boolean;
}

export interface ServerError {
  status: number;
  /** The edge proxy's id for the request, which the member can quote. */
  rayid?: string;
  data?: unknown;
  sentrymsg?: string;
  /** The error is reported, but not shown. */
  nooverlay?: boolean;
}

/** Everything that one part of the app, including the older application, can announce to the others. */
export interface AppEvents {
  '$page:navigate': [NavigateRequest];
  '$page:navigate:error': [];
  /** The member wants fresh data: everything that is held about them is dropped. */
  '$page:dataclear': [];
  /** A page has been opened and has its data. */
  '$page:vlm:pageload': [{ url: string }];
  /** Show or hide the loading bar. */
  '$page:vlm:transition': [loading: boolean];
  /** The next three hold until another page module opens. */
  '$page:vlm:tabs': [shown: boolean];
  '$page:vlm:tabs:mobnav': [shown: boolean];
  '$page:vlm:leftnav': [shown: boolean];
  '$page:vlm:tabs:locchange': [area: string];
  /** An issuer wants applicants to sign in to their bank. Members who don't agree no longer see its cards. */
  $cardBankCred: [agreed: boolean, issuer: string];

  /** A call or a page needs a member, and nobody is signed in. */
  '$api:invalid-session': [address?: string];
  '$api:expiring-session': [no_extend?: boolean];
  '$api:expired-session': [];
  '$api:renew-session': [];
  /** Another tab has extended the session, so a warning here is no longer true. */
  '$api:extended-session': [];
  '$api:in-session': [];
  /** null when the session was restored at the start. */
  '$login:success': [LoginReply | null];
  '$signup:next': [{ screen: string; data?: Record<string, unknown> }];
  '$app:redirect': [{ reg_screen?: string; url?: string }];
  /** With true, another part signs the member out, and this event only announces it. */
  '$app:logout': [told_only?: boolean];
  '$app:alerts': [unread: number | null];

  '$app:error': [AppError];
  '$server:error': [ServerError];
  '$api:customFail': [];

  '$native:lock': [];
  '$native:lock:unlock': [];
  '$native:lock:logout': [];
  '$native:lock:on': [];
  '$native:lock:off': [];
  /** Never log or report this event: it holds a password. */
  '$native:lock-setup:open': [{ email: string; password: string }];
  '$native:lock-setup:done': [];
  '$native:need-session': [{ type: string; redirect?: string }];
  '$native:inforeground': [];
  '$native:modal-full': [state: 'open' | 'close', flag?: boolean];
  '$native:pull-refresh:disabled': [disabled: boolean];

  'header:visibility': [visible: boolean, force?: boolean];
  '$app:modal-opened': [dialog: unknown];
  '$app:modal-closing': [dialog: unknown];

  // Public, but without effect: nothing in this app sends them, or nothing hears them.
  '$page:reload': [options?: { keepdata?: boolean; manual?: boolean }];
  '$page:refreshing': [];
  '$page:vlm:transition:block': [blocked: boolean];
  '$page:vlm:skipchecknav': [skip: boolean];
  '$page:type': [kind: 'banking' | 'loans' | 'professionals'];
  '$shortcodes:set': [];
  '$user:dashboard-refresh': [names: string[], changed: true];
  '$signup:start': [];
  'header:position-change': [pixels: number];
  'header:reload': [true];
  'header:reset-tabs-element': [true];
  'header:reset-position': [];
  'footer:hasextrabottompadding': [boolean];
  'footer:native:hasextrabottompadding': [boolean];
  'footer:novox': [true];
}

type Handler = (...values: never[]) => void;
const handlers = new Map<keyof AppEvents, Set<Handler>>();

export interface Subscription {
  unsubscribe(): void;
}

export const events = {
  /** Calls every handler before it returns, in the order in which they subscribed. */
  emit<N extends keyof AppEvents>(name: N, ...values: AppEvents[N]): void {
    for (const handle of [...(handlers.get(name) ?? [])]) {
      try {
        handle(...(values as never[]));
      } catch (error) {
        // If one handler fails, the others are still called.
        reportError(error);
      }
    }
  },

  /** Pages must unsubscribe when they are closed, or they stay in memory and go on listening. */
  subscribe<N extends keyof AppEvents>(name: N, handle: (...values: AppEvents[N]) => void): Subscription {
    const own: Handler = (...values) => handle(...(values as AppEvents[N]));
    handlers.set(name, (handlers.get(name) ?? new Set()).add(own));
    return { unsubscribe: () => void handlers.get(name)?.delete(own) };
  },

  /** Removes all handlers of this event. */
  terminate: (name: keyof AppEvents): void => void handlers.delete(name),
};
