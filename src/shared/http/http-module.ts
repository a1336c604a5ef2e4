import { baseUrl, isOwnHost, probeUrl, rpcUrl } from '../core/addresses';
import { events } from '../core/events';
import { LocalStorage } from '../core/stored';
import { uniqid } from '../util/uniqid';
import { HttpAborted, HttpFailure, isMaintenance, isTemporary } from './failure';
import { clearQFID, heldVisit, setVisit, type Visit } from './visit';

export { clearQFID } from './visit';

export interface HttpOptions {
  /** Without a `url`, the request goes to the RPC endpoint. */
  url?: string;
  method?: string;
  query?: Record<string, unknown>;
  /** The body; with "GET", more fields of the query. */
  data?: object;
  headers?: Record<string, string>;
  /** A name for the pending request. A new request with the same name cancels the one before. */
  id?: string;
  /**
   * The number of further attempts. Only for requests that are safe to repeat: they only read, or carry a `requestId`.
   */
  retry?: number;
  timeout?: number;
  /** false: the caller handles failures, and no event announces them. */
  events?: boolean;
  /** Failures are reported, but not shown. */
  silent?: boolean;
  /**
   * "data": the service never answers with a page, so that counts as no answer. It comes from something on the way, such
   * as a filter or a hotspot.
   */
  expectedType?: 'text' | 'data';
  /** false: leaves out the identity value of the visit. */
  xsrf?: boolean;
  /** The request is sent even if the page closes meanwhile. */
  keepalive?: boolean;
  before?: () => void;
  after?: () => void;
}

export interface HttpAnswer<T> {
  data: T;
  status: number;
  headers: Headers;
}

const default_timeout = 20_000;
/** For pictures and documents, which take long on a slow connection. */
const upload_timeout = 60_000;
/** Requests with more characters than this contain a file. */
const longest_form = 50_000;
const pause = 300;
const pending = new Map<string, AbortController>();
let current: string | undefined;
let asking: Promise<Visit> | null = null;
/** The call that ends this visit, while it is on its way. */
let ending: Promise<unknown> | null = null;

export const $http = async <T>(options: HttpOptions): Promise<T> => (await $httpWhole<T>(options)).data;

/** The service no longer knows this visit. It refused the request before doing anything, so it can be sent again. */
export const isUnknownVisit = ({ status, data }: Pick<HttpFailure, 'status' | 'data'>): boolean =>
  status === 400 && (data === 'csrf' || data === 'qfid missing');

/**
 * Like `$http`, but returns status and headers too. `prepare` runs once for each visit, however many attempts are
 * needed.
 */
export async function $httpWhole<T>(
  options: HttpOptions,
  prepare?: () => Promise<Pick<HttpOptions, 'data' | 'headers'>>,
): Promise<HttpAnswer<T>> {
  const id = options.id ?? uniqid();
  const abort = new AbortController();
  pending.get(id)?.abort(new HttpAborted());
  pending.set(id, abort);
  current = id;
  options.before?.();
  try {
    // The late answer to that call would replace the cookies of the next visit.
    if (ending && options.method !== 'GET') await ending;
    const ask = async (): Promise<HttpAnswer<T>> =>
      attempt<T>({ ...options, ...(await prepare?.()) }, abort.signal, options.retry ?? 0);
    return await ask().catch((failure: unknown) => {
      if (!(failure instanceof HttpFailure && isUnknownVisit(failure))) throw failure;
      clearQFID();
      return ask();
    });
  } catch (failure) {
    if (failure instanceof HttpFailure) report(failure, options);
    throw failure;
  } finally {
    // If a newer request has taken over this id, it is still busy, so `after` is left to it.
    if (pending.get(id) === abort || !pending.has(id)) {
      pending.delete(id);
      options.after?.();
    }
  }
}

/** Makes the call after which the service begins a new visit. Whatever a visitor sends meanwhile waits for its end. */
export async function endVisit(options: HttpOptions): Promise<void> {
  const call = $http(options).finally(() => {
    clearQFID();
    ending = null;
  });
  ending = call.catch(() => undefined);
  await call;
}

/** Without an id, cancels the newest request. */
export function $httpAbort(id = current): void {
  if (!id) return;
  pending.get(id)?.abort(new HttpAborted());
  pending.delete(id);
  if (id === current) current = undefined;
  if (asking) clearQFID();
}

async function attempt<T>(options: HttpOptions, aborted: AbortSignal, retries: number): Promise<HttpAnswer<T>> {
  try {
    return await sendOnce<T>(options, aborted);
  } catch (failure) {
    if (!(failure instanceof HttpFailure && isTemporary(failure)) || !retries) throw failure;
    await new Promise((resolve) => setTimeout(resolve, pause));
    aborted.throwIfAborted();
    return attempt(options, aborted, retries - 1);
  }
}

async function sendOnce<T>(options: HttpOptions, aborted: AbortSignal): Promise<HttpAnswer<T>> {
  const { method = 'POST', data = {}, query = {}, xsrf = true } = options;
  const address = new URL(options.url ?? rpcUrl(), location.href);
  const own = isOwnHost(address.href);
  const in_query = method === 'GET' ? { ...query, ...data } : query;
  for (const [name, value] of Object.entries(in_query))
    if (value !== undefined && value !== null) address.searchParams.set(name, String(value));

  const headers = new Headers(options.headers);
  if (own) {
    headers.set('PublicID', LocalStorage.get('pub_id') ?? '-1');
    headers.set('APP-ID', LocalStorage.get('support_id') ?? '');
    if (method !== 'GET' && xsrf) headers.set('X-QFID', (await ensureVisit()).qfid);
  }
  const body = method === 'GET' ? undefined : bodyOf(data, headers);
  const is_upload = body instanceof FormData || (typeof body === 'string' && body.length > longest_form);
  const late = AbortSignal.timeout(options.timeout ?? (is_upload ? upload_timeout : default_timeout));
  const signal = AbortSignal.any([aborted, late]);
  const { keepalive } = options;
  try {
    const asked = fetch(address, { method, headers, body, credentials: own ? 'include' : 'omit', keepalive, signal });
    const response = await Promise.race([asked, whenAborted(signal)]);
    const text = await response.text();
    const answer = options.expectedType === 'text' ? text : parse(text);
    if (isMaintenance(answer))
      throw new HttpFailure(503, { data: answer, headers: response.headers, message: answer.message });
    if (!response.ok) throw new HttpFailure(response.status, { data: answer, headers: response.headers });
    if (options.expectedType === 'data' && answer === text && /^\s*</.test(text)) throw new HttpFailure(-10);
    return { data: answer as T, status: response.status, headers: response.headers };
  } catch (error) {
    if (error instanceof HttpFailure) throw error;
    aborted.throwIfAborted();
    throw new HttpFailure(late.aborted || (await isConnected()) ? 408 : -10);
  }
}

/** Rejects when the signal fires. On a phone, `fetch` itself ignores the signal while it sends something. */
const whenAborted = (signal: AbortSignal): Promise<never> =>
  new Promise((_, reject) => {
    const stop = (): void => reject(signal.reason as Error);
    if (signal.aborted) stop();
    else signal.addEventListener('abort', stop);
  });

function bodyOf(data: object, headers: Headers): BodyInit {
  if (data instanceof FormData) return data;
  if (headers.get('Content-Type')?.includes('urlencoded')) return new URLSearchParams(data as Record<string, string>);
  headers.set('Content-Type', 'application/json');
  return JSON.stringify(data);
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

const isConnected = (): Promise<boolean> =>
  fetch(probeUrl(), { signal: AbortSignal.timeout(3000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/** Gets what identifies this visit to the service. It is requested once, however many other requests wait for it. */
export async function ensureVisit(): Promise<Visit> {
  const visit = heldVisit();
  if (visit) return visit;
  asking ??= askVisit().finally(() => (asking = null));
  return asking;
}

async function askVisit(): Promise<Visit> {
  const { __qfid, qfencrypt } = await $http<{ __qfid?: string; qfencrypt?: string }>({
    url: `${baseUrl()}/sid.php`,
    method: 'GET',
    data: { a: 1 },
    expectedType: 'data',
    events: false,
  });
  // Storing an incomplete visit would make every later request fail too.
  if (!__qfid || !qfencrypt) throw new HttpFailure(200);
  return setVisit(__qfid, qfencrypt);
}

/** Members already know that they have no connection. Other failures are ours, and are announced. */
function report(failure: HttpFailure, { events: raised = true, silent }: HttpOptions): void {
  if (!raised || failure.status < 0 || failure.status === 408 || failure.status === 401) return;
  const { status, rayid, data } = failure;
  events.emit('$server:error', { status, rayid, data, nooverlay: silent });
}
