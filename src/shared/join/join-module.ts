import type { LoginReply, Registration } from '../../../contract/session.ts';
import { beginSession, HttpFailure } from '../api/api';
import { addressKind } from '../core/address-kind';
import { baseUrl } from '../core/addresses';
import { events } from '../core/events';
import { addressOf, inAppPath, navigateTo } from '../core/navigate';
import { captureException } from '../core/report';
import { settings } from '../core/settings';
import { LocalStorage } from '../core/stored';
import { AppData, type JoinData } from '../http/app-data';
import { $http } from '../http/http-module';
import {
  clearUserInfo,
  getJwtStorageTtlMs,
  getSignOn,
  getUserHomepage,
  hasSession,
  lastMember,
  setStayLoggedIn,
  stayLoggedIn,
} from '../session/user-session';
import { isNativeApp } from '../util/platform';
import { uniqid } from '../util/uniqid';

/** The screens where an unfinished registration can continue. */
const regScreens = [
  'name',
  'address',
  'birthday',
  'phone',
  'ssn',
  'income',
  'ccu',
  'addtld',
  'addtlq',
  'noreport',
  'password',
  'ppc',
];
/** Screens that open directly, without a notice that the registration isn't finished. */
const directScreens = [
  'emailverify',
  'phoneverify',
  'authques',
  'reverify',
  'revalidate',
  'security-check',
  'verify-identity',
  'incorrect',
];
/** States that end the registration, some of them only for a while. */
const notices = ['incorrect', 'ofac', 'too_many_registration_attempts', 'tu_technical_difficulty', 'no_vantage_score'];
const quillpassEdit = 'quillpass/edit';
const quillpassScreens = ['verify-email', 'verify-phone', 'reverify-email', 'reverify-phone', 'validate-phone'];

const open = (base: string, screen: string, state: object): void =>
  navigateTo(`/${base}/${screen}`, { method: 'replace', state: { transition: 'fwd', ...state } });

const joinData = (more: Partial<JoinData>): void =>
  AppData.group('join-data', { ...AppData.group('join-data'), ...more });

/** Takes people who left during registration back to where they were. `base` is the address of the screens. */
export function HandleUserDropOff(base: string, screen: string): void {
  if (screen.startsWith('notice:')) return _DoNoticeRedirect(base, screen);
  if (directScreens.includes(screen) || (base === quillpassEdit && quillpassScreens.includes(screen))) {
    const data = { resend: true, no_edit: true, from_login: screen === 'validate-phone' };
    return open(base, screen, quillpassScreens.includes(screen) ? { data } : {});
  }
  joinData({ regstarted: true, basehref: base });
  open(base, 'notice', { type: getSignOn()?.invited ? 'invite' : 'welcomeback', next: screen });
}

/** Opens a notice: "notice::ofac" means the notice of type "ofac". */
function _DoNoticeRedirect(base: string, screen: string): void {
  const type = screen.split('::')[1] ?? '';
  const state: Record<string, unknown> = { type, next: type === 'welcomeback' ? 'name' : null };
  const details = LocalStorage.get('ofac_payments_url');
  if (type === 'ofac' && details) {
    LocalStorage.remove('ofac_payments_url');
    if (/^https?:/.test(details)) Object.assign(state, { ofac_url: details, ofac_origin: 'PAYMENTS' });
  }
  open(base, 'notice', state);
}

const unreported = [-1, -10, 403];

/** Shows and reports a failed step of joining, signing in or recovering an account. */
export function AppError(
  { status, data, rayid }: Pick<HttpFailure, 'status' | 'data' | 'rayid'>,
  action = '',
  out_of_registration = false,
  message = '',
  kind: boolean | string = false,
): void {
  events.emit('$app:error', {
    title: "Sorry, it's not you. It's us.",
    content: message || 'Apologies, but our engineers are working to resolve a server issue. Please try again.',
    type: typeof kind === 'string' ? kind : kind ? 'Internal Error' : null,
    hideX: true,
  });
  const http_code = (data as { http_code?: number } | undefined)?.http_code;
  if (unreported.includes(status) || !http_code) return;
  const sentrymsg = `${out_of_registration ? '' : 'Registration '}XHR Error${action && `(${action})`} - ${http_code} api status`;
  events.emit('$server:error', { status, rayid, data, sentrymsg, nooverlay: true });
}

/** Handles a failed request at the end of its promise chain. */
export function ServerError(failure: unknown, action = ''): void {
  if (!(failure instanceof HttpFailure)) captureException(failure);
  // Whoever reads that our engineers are on it would wait for them, not look at their own connection.
  else if (failure.status === -10)
    events.emit('$app:error', { title: 'No connection', content: failure.message, hideX: true });
  else AppError(failure, action);
}

const full = ['correct', 'correct_enroll_fail', 'correct_inactive'];

export function IsFullUserLogin(reply: Partial<Pick<LoginReply, 'fullUser' | 'formdata'>>): boolean {
  if (reply.fullUser !== undefined) return reply.fullUser;
  const status = reply.formdata?.registrationStatus;
  return reply.formdata?.fullUser === true && (!status || full.includes(status.toLowerCase()));
}

/** The screen or notice for a registration status. */
export function RegistrationStatusToScreen(status: string): string | undefined {
  const name = status.toLowerCase();
  if (name === 'duplicate') return 'notice::too_many_authentication_tries';
  if (notices.includes(name)) return `notice::${name}`;
  return regScreens.includes(name) || directScreens.includes(name) ? name : undefined;
}

/** Reads the test switches for the join screens. Only the sample service supports them, so other builds ignore them. */
export function ParseTestQueries(query: Record<string, string | undefined>): void {
  if (!settings.development) return;
  const test = query['test'] === 'yes';
  const error = Number(query['error']);
  const delay = Number.parseInt(query['delay'] ?? '', 10);
  joinData({
    test,
    cardUniverse: query['cardUniverse'] ?? null,
    apidelay: test && delay ? delay : 0,
    ...(test && [500, 504].includes(error) && { testError: error }),
    ...(test && query['status'] === 'FULFILL_FAIL' && { testStatus: 'FULFILL_FAIL' }),
  });
}

/** Begins a sign-up or sign-in. Whatever an earlier one left, maybe somebody else's, must not decide about it. */
export function beginJoining(data: Partial<JoinData>): void {
  const { test, cardUniverse, apidelay, testError, testStatus } = AppData.group('join-data') ?? {};
  AppData.group('join-data', { test, cardUniverse, apidelay, testError, testStatus, ...data });
}

export function SendLoginPremiumUserPixel(reply: LoginReply): void {
  const is_full = IsFullUserLogin(reply);
  const enhanced = reply.enhancedStatus;
  const flag = is_full
    ? enhanced === 'ENHANCED' && { premium_user: true }
    : enhanced && enhanced !== 'INTERCEPT' && { enhanced_user: true };
  $http({
    url: `${baseUrl()}/pixel.png`,
    method: 'GET',
    data: { page: 'login', stamp: uniqid(), ...(flag || {}) },
    expectedType: 'text',
    silent: true,
    events: false,
    retry: 1,
  }).catch(() => undefined);
}

const tokenLifetime = 30 * 60_000;

/** Stores the session of the member who has just signed in. */
export function HandleLoginData(reply: LoginReply & { remember?: boolean }): void {
  const before = lastMember();
  // Data of the previous member must never be shown to the next one.
  if (before && before !== reply.signon.id) clearUserInfo();
  setStayLoggedIn(reply.remember ?? stayLoggedIn());
  beginSession(reply);
  LocalStorage.set('userAccessToken', reply.accessToken, getJwtStorageTtlMs(reply.accessToken, tokenLifetime));
  for (const key of ['apiAccessToken', 'apiUserGroup'] as const) AppData.clearKey(key);
}

/** Passes the registration's data on to the join screens. */
export function PopulateScreensData(formdata: Registration): Promise<void> {
  joinData({ formdata });
  return Promise.resolve();
}

/** Sets where the member goes after joining, instead of their start page. */
export const AfterRegistration = (address: string): void => joinData({ redirect: address });

/**
 * Remembers the credentials, so that members can set up quick login on their phone. People who are still joining are
 * asked at the end.
 */
export function keepForQuickLogin(email: string, password: string, reg_screen?: string): void {
  if (!isNativeApp()) return;
  if (reg_screen) return AppData.group('join:/native-cred', { email, password });
  import('../../native/native-app')
    .then(({ nativeApp }) => nativeApp.StoreCredentials(email.trim(), password))
    .catch(captureException);
}

const offers = /^\/(premium|upgrade|settings\/(buy|invoice))\b/;

/** New members may be offered a paid plan first. The question about quick login waits for the page after that. */
function afterOffer(ask: () => void): void {
  const loads = events.subscribe('$page:vlm:pageload', ({ url }) => {
    if (offers.test(url)) return;
    loads.unsubscribe();
    if (hasSession()) ask();
  });
}

const joinGroups = ['join-data', 'join:/phone', 'join:/addtld', 'join:/typed', 'join:/native-cred'];

export function EndRegistration(): void {
  const { redirect, plantype, upgview_id = '', intercept } = AppData.group('join-data') ?? {};
  const typed = AppData.group('join:/native-cred');
  if (typed) afterOffer(() => keepForQuickLogin(typed.email, typed.password));
  for (const name of joinGroups) AppData.clearGroup(name);
  // First comes the page that the visitor originally wanted, then pages that they may find useful.
  const addresses = [
    inAppPath(redirect),
    plantype && addressOf`/settings/buy?plantype=${plantype}&upgview_id=${upgview_id}&signup=1`,
    getSignOn()?.invited && '/settings/authorized-users',
    intercept && '/premium/intercept',
    inAppPath(getUserHomepage(true, true, false)),
  ];
  const address = addresses.find((candidate) => candidate && addressKind(candidate) === 'page');
  navigateTo(address || '/', { method: 'replace' });
}

interface Scope {
  name: string;
  description?: string;
}

/** What a partner that uses our sign-in still has to ask permission for, as texts and as names. */
export function GetQuillpassScopes(
  missing: unknown,
  requested: string[],
): { oauth_scopes_missing: string[]; oauth_scopes: string[] } {
  const names: string[] = [];
  const lines = (Array.isArray(missing) ? (missing as (string | Scope[])[]) : []).map((item) => {
    if (typeof item === 'string') return item;
    names.push(...item.map(({ name }) => name).filter((name) => name && name !== 'display_text'));
    return item
      .filter(({ name, description }) => name !== 'app_user_id' && description)
      .map(({ description }) => description)
      .join(', ');
  });
  names.push(...requested.filter((name) => !names.includes(name)));
  return { oauth_scopes_missing: lines, oauth_scopes: names };
}

/** Leaves the sign-in for a partner, and returns to the address that the partner gave. */
export function CloseQuillpass(cancelled = false): void {
  const { oauth_mode, oauth_redirect, oauth_app_login_url } = AppData.group('qp-data') ?? {};
  const address = (cancelled && oauth_app_login_url) || oauth_redirect || `${baseUrl()}/quillpass`;
  const leaving = oauth_mode === 'popup' ? window : (window.top ?? window);
  if (/^https?:/.test(address)) leaving.location.assign(address);
}
