import { untracked } from '@angular/core';
import type {
  Action,
  CallName,
  Calls,
  Fields,
  Method,
  Path,
  Plain,
  Refused,
  Reply,
  Request,
  Resource,
  Verb,
} from '../../../contract/calls.ts';
import type { ReadingCall, SavesWith } from '../../../contract/reading.ts';
import type { SessionInfo } from '../../../contract/session.ts';
import { readNativeCookies } from '../../native/native-cookies';
import { baseUrl, cfUrl, rpcUrl, rpcV2Url, rpcV3Url, stocksRPC } from '../core/addresses';
import { Cookies } from '../core/cookies';
import { events } from '../core/events';
import { onForget } from '../core/forget';
import { changeBegins, dataChanged, isInBackground } from '../core/revision';
import { settings } from '../core/settings';
import { LocalStorage } from '../core/stored';
import { AppData } from '../http/app-data';
import { accepted, HttpFailure } from '../http/failure';
import { $httpWhole, ensureVisit, type HttpAnswer, type HttpOptions } from '../http/http-module';
import { apiSession, type ApiSession, shownAccount, takeSession } from '../session/api-session';
import { leaveAccount, signOnCookie, startOverForOther } from '../session/other-tab';
import { askPassword } from '../session/password-question';
import { ExpireSession, getSignOn, markSession, setUserDetails } from '../session/user-session';
import { uniqid } from '../util/uniqid';
import { armSession } from './session-timer';

export { HttpFailure } from '../http/failure';
export { apiSession } from '../session/api-session';

/** The options that every call takes besides its fields. */
export interface CallOptions extends Pick<
  HttpOptions,
  'headers' | 'id' | 'retry' | 'timeout' | 'events' | 'silent' | 'before' | 'after'
> {
  /** false if visitors may make the call, too, or if it brings its own access token. */
  needs_session?: boolean;
  skip_access_token?: boolean;
  /** Fields that are encrypted with the visit's key, at any depth. */
  encryptprops?: readonly string[];
  /** Fields that only the service can open. */
  apiencryptprops?: readonly string[];
  /**
   * Returns the `requestId` for this call. `change()` provides it, so that the service carries out the call only once.
   */
  once?: (name: CallName, address: string, data: object) => Promise<string>;
}

/** The options for the calls of a change: `API.fetch({ …, ...once })`. */
export type Once = CallOptions & Required<Pick<CallOptions, 'once'>>;

/** The fields of a call. `requestId` can be left out if `once` provides it. */
type Sent<N extends CallName> =
  Request<N> extends { data: infer Data extends object }
    ? 'requestId' extends keyof Data
      ? | Request<N>
        | (Omit<Request<N>, 'data'> & { data: Omit<Data, 'requestId'>; once: NonNullable<CallOptions['once']> })
      : Request<N>
    : Request<N>;

/** Calls that change something are only made with an id from `change()`. */
type ByChange<N extends CallName> = [N] extends [ReadingCall]
  ? object
  : [N] extends [keyof SavesWith]
    ? { data: Partial<Record<SavesWith[N], undefined>> } | Pick<Once, 'once'>
    : Pick<Once, 'once'>;

type ActionOptions<N extends Action> = {
  data: { action: N } & Fields<N>;
  method?: 'GET' | 'POST';
  url?: string;
  /** Sent as part of the address. */
  query?: Record<string, string>;
} & CallOptions &
  ByChange<N>;

/** With an id from `change()`, a call succeeds or throws: its answer is never a refusal. */
type Changing = Pick<Once, 'once'>;
type Done<N extends CallName> = Promise<Calls[N]['answer']>;

/** With `readheaders`, the whole answer is returned, even if it is a refusal. */
function fetchAction<N extends Action>(
  options: ActionOptions<N> & { readheaders: true },
): Promise<HttpAnswer<Reply<N>>>;
function fetchAction<N extends Action>(options: ActionOptions<N> & Changing): Done<N>;
function fetchAction<N extends Action>(options: ActionOptions<N>): Promise<Reply<N>>;
async function fetchAction<N extends Action>({
  method = 'POST',
  url = rpcUrl(),
  query = {},
  readheaders,
  ...options
}: ActionOptions<N> & { readheaders?: true }): Promise<HttpAnswer<Reply<N>> | Reply<N>> {
  const named = method === 'GET' ? {} : { user_action: options.data.action };
  const answer = await send<Reply<N>>(options.data.action, { method, url, query: { ...query, ...named } }, options);
  return readheaders ? answer : payload(answer, options);
}

type MethodOptions<N extends Method> = { action: N } & Sent<N> & CallOptions & ByChange<N>;

function fetchMethod<N extends Method>(options: MethodOptions<N> & Changing): Done<N>;
function fetchMethod<N extends Method>(options: MethodOptions<N>): Promise<Reply<N>>;
async function fetchMethod<N extends Method>(options: MethodOptions<N>): Promise<Reply<N>> {
  const url = `${rpcV2Url()}/${options.action}`;
  return payload(await send<Reply<N>>(options.action, { method: 'POST', url }, options), options);
}

type ResourceOptions<V extends Verb, P extends Path<V>> = {
  method: V;
  action: P;
  params?: Record<string, string>;
} & Sent<Resource<V, P>> &
  CallOptions &
  ByChange<Resource<V, P>>;

function fetchResource<V extends Verb, P extends Path<V>>(
  options: ResourceOptions<V, P> & Changing,
): Done<Resource<V, P>>;
function fetchResource<V extends Verb, P extends Path<V>>(
  options: ResourceOptions<V, P>,
): Promise<Reply<Resource<V, P>>>;
async function fetchResource<V extends Verb, P extends Path<V>>(
  options: ResourceOptions<V, P>,
): Promise<Reply<Resource<V, P>>> {
  const { method } = options;
  const name = `${method} ${String(options.action)}` as Resource<V, P>;
  const path = String(options.action)
    .replace(/^\//, '')
    .replace(/:(\w+)/g, (_, name) => encodeURIComponent(options.params?.[name] ?? ''));
  return payload(await send<Reply<Resource<V, P>>>(name, { method, url: `${rpcV3Url()}/${path}` }, options), options);
}

/**
 * The three ways to call the service. A call that changes something throws if it is refused. Other refusals arrive as
 * answers; data modules turn them into failures.
 */
export const API = {
  fetch: fetchAction,
  fetchV2: fetchMethod,
  fetchV3: fetchResource,

  /** For the few changes with an address of their own. Visitors can make them, too. */
  async post<N extends Extract<Plain, `POST ${string}`>>(name: N, data: Fields<N> & object, once: Once): Done<N> {
    const url = baseUrl() + name.replace('POST ', '');
    const options = { data, needs_session: false, ...once };
    return payload(await send<Calls[N]['answer']>(name, { method: 'POST', url }, options), options);
  },
};

function payload<T extends object>({ data, headers }: HttpAnswer<T>, { once }: CallOptions): T {
  if (once) accepted(data, headers);
  return data;
}

let epoch = 0;
onForget(() => (epoch += 1));
/**
 * Never settles. Calls return it when the member has signed out before the answer arrived, so nothing after them runs.
 */
const dropped = new Promise<never>(() => undefined);

async function send<T>(
  name: CallName,
  to: Pick<HttpOptions, 'method' | 'url' | 'query'>,
  { data, once, ...options }: { data?: object } & CallOptions,
): Promise<HttpAnswer<T>> {
  const { needs_session = true, silent = isInBackground() } = options;
  const begun = epoch;
  let headers: Record<string, string> = {};
  if (once) data = withId(data, await once(name, `${to.method} ${to.url}`, data ?? {}));
  const changeEnds = once && mayChange(name, data) ? changeBegins() : undefined;
  let end: 'made' | 'refused' | 'unsure' = 'unsure';
  try {
    const prepare = async (): Promise<Pick<HttpOptions, 'data' | 'headers'>> => {
      const session = needs_session ? await neededSession() : apiSession();
      headers = { ...identify(session, options), ...options.headers };
      return { headers, data: await concealed(data, options) };
    };
    // A call made in an effect must not make that effect depend on the session.
    const ask = () => untracked(() => $httpWhole<T>({ ...options, silent, expectedType: 'data', ...to }, prepare));
    let answer = await ask().catch(async (failure: unknown) => {
      if (begun !== epoch || !(await hasNewSession(failure, headers['SessionID']))) throw failure;
      return ask();
    });
    if (needsPassword(answer.data) && (await askPassword())) answer = await ask();
    end = (answer.data as Partial<Refused> | null)?.error ? 'refused' : 'made';
    if (begun !== epoch) return await dropped;
    noteSession(answer.data, needs_session);
    return answer;
  } catch (failure) {
    if (begun !== epoch) return await dropped;
    if (failure instanceof HttpFailure && failure.status === 401) {
      if (await hasLostAccess(headers)) return await dropped;
      throw unauthorizedEmit(headers);
    }
    throw failure;
  } finally {
    changeEnds?.(end);
    // A call that failed may have changed something, too.
    void noteChange(name, data);
  }
}

/** The service refuses some changes until the member has typed the password. */
const needsPassword = (answer: unknown): boolean => (answer as Partial<Refused> | null)?.message === 'password needed';

/** Whether the call was refused only because the same member has signed in again since, here or in another tab. */
async function hasNewSession(failure: unknown, sent_with?: string): Promise<boolean> {
  const before = apiSession();
  // No session is held while another refused call looks for the new one.
  if (!(failure instanceof HttpFailure && failure.status === 401) || !(before ?? looking)) return false;
  if (before && before.sess_id !== sent_with) return true;
  if (startOverForOther()) return dropped;
  if (!Cookies.get('cy_sess_active')) return false;
  apiSession(null);
  const now = (await getUserSession().catch(() => null)) ?? apiSession();
  // Without another session, the answer was meant as it is.
  if (!now) apiSession(before);
  return now !== null && now.sess_id !== sent_with;
}

function withId(data: object | undefined, requestId: string): object {
  if (!(data instanceof FormData)) return { ...data, requestId };
  data.set('requestId', requestId);
  return data;
}

let changesData: ((name: CallName, data?: object) => boolean) | undefined;
const mayChange = (name: CallName, data?: object): boolean => changesData?.(name, data) ?? true;

/** The list of reading calls is loaded with the first answer. After that, this function finishes synchronously. */
async function noteChange(name: CallName, data?: object): Promise<void> {
  changesData ??= await import('../../../contract/reading.ts').then(
    (list) => list.changesData,
    () => undefined,
  );
  if (mayChange(name, data)) dataChanged();
}

/** These fields are never sent unencrypted: without a key this fails, and so does the call. */
async function concealed(data: object | undefined, options: CallOptions): Promise<object | undefined> {
  if (!data || data instanceof FormData || !(options.encryptprops || options.apiencryptprops)) return data;
  const [{ enciphered }] = await Promise.all([import('./encryption'), ensureVisit()]);
  return enciphered(data, options);
}

/** The headers that say who is asking, and about whose account: members can use an account that is shared with them. */
export function identify(session: ApiSession | null, { skip_access_token }: CallOptions = {}): Record<string, string> {
  const token = skip_access_token ? undefined : LocalStorage.get('userAccessToken');
  const own = session?.pvt_id;
  const acting_on = shownAccount();
  return {
    ...(session && { SessionID: session.sess_id, PrivateID: session.pvt_id }),
    ...(token && { AccessToken: token }),
    ...(own && acting_on && acting_on !== own && { PrivateID: acting_on, ActingUserPrivateID: own }),
  };
}

function noteSession(answer: unknown, in_session: boolean): void {
  const session = apiSession();
  const told = (answer ?? {}) as { sessionId?: string; expiresIn?: number; canExtend?: boolean };
  if (session && told.sessionId) apiSession({ ...session, sess_id: told.sessionId });
  if (told.expiresIn && told.canExtend !== undefined) armSession(told.expiresIn, told.canExtend);
  else if (in_session) events.emit('$api:in-session');
}

/**
 * Whether the call was refused because the account that it was about is no longer shared with the member. The sign-on
 * record comes with the refusal, and then says that they are on their own account.
 */
async function hasLostAccess(headers: Record<string, string>): Promise<boolean> {
  if (!headers['ActingUserPrivateID']) return false;
  await readNativeCookies();
  if (signOnCookie()?.authUser !== null) return false;
  leaveAccount();
  return true;
}

/**
 * An answer of 401: the session is over, or this member may not do that on a shared account. The service removes the
 * cookie of a session that is over.
 */
function unauthorizedEmit(headers: Record<string, string>): HttpFailure {
  if (headers['ActingUserPrivateID'] && Cookies.get('cy_sess_active')) {
    if (headers['X-Read-Only'] !== 'true')
      events.emit('$app:error', {
        title: 'Missing Permission',
        content: "Oops. You don't have permission to make edits on this account.",
        btnText: 'Got it',
      });
    // The member has been told. Whatever shows the message of a failure stays silent.
    return new HttpFailure(401, { type: 'session', data: 'noaccess', message: '' });
  }
  ExpireSession();
  events.emit('$api:invalid-session');
  return new HttpFailure(401, { type: 'session' });
}

let looking: Promise<ApiSession> | null = null;

/** The current session. It is looked up only once, even if several calls need it at the same time. */
export async function getUserSession(): Promise<ApiSession> {
  const held = apiSession();
  if (held) return held;
  looking ??= lookUp().finally(() => (looking = null));
  return looking;
}

async function lookUp(): Promise<ApiSession> {
  const { data } = await $httpWhole<Reply<'GetSessionInfo'>>({
    url: `${rpcV2Url()}/GetSessionInfo`,
    query: { user_action: 'GetSessionInfo', stamp: uniqid() },
    expectedType: 'data',
    events: false,
    xsrf: false,
  });
  // Only a refusal means that there is no session. After a lost connection, the call can be tried again.
  if (data.error) throw new HttpFailure(-1, { type: 'session', data: 'get-session-info' });
  return beginSession(data);
}

/** Stores a session that was found or has just begun. */
export function beginSession(info: SessionInfo): ApiSession {
  const session = takeSession(info);
  const shown = shownAccount();
  // After a new sign-in, the record is about the member's own account. If this tab still shows a shared one, what is
  // known about that stays until the next answer.
  const before = getSignOn();
  if (info.signon.authUser === shown || before?.authUser !== shown) {
    // What other tabs hold may be older than that.
    if (before && before.changes !== info.signon.changes) dataChanged();
    setUserDetails({ ...info.signon, authUser: shown });
  }
  markSession(true);
  armSession(info.expiresIn, info.canExtend);
  return session;
}

async function neededSession(): Promise<ApiSession> {
  try {
    return await getUserSession();
  } catch (failure) {
    // The member may have signed in while the service was looking.
    const begun = apiSession();
    if (begun) return begun;
    if (failure instanceof HttpFailure && failure.type === 'session') {
      ExpireSession();
      events.emit('$api:invalid-session');
    }
    throw failure;
  }
}

/** Loads the environment once at the start, before any other call. */
export function Set(): void {
  AppData.setKey('cdn_url', window.CDN_URL);
  AppData.setKey('cdn_static_url', window.CDN_URL);
  AppData.setKey('fb_app_id', settings.socialAppId);
  LocalStorage.group('cy');
  AppData.pageLoadPopulate();
  baseUrl(window.QF_HOST.replace(/\/$/, ''));
  cfUrl('/invest');
  stocksRPC('/stocks/api/v1');
}

/** Members who arrive with an access token get it shortly after the page has opened. */
export async function waitForUserAccessToken(timeout = 1_500, interval = 50): Promise<boolean> {
  const end = Date.now() + timeout;
  while (!LocalStorage.get('userAccessToken')) {
    if (Date.now() >= end) return false;
    await new Promise((resolve) => setTimeout(resolve, interval));
  }
  return true;
}
