import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { json } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { changesData } from '../contract/reading.ts';
import { sendAvatar } from './people/avatars.ts';
import { calls, controls, isGone, nextFault, note } from './sample/controls.ts';
import { sendCompressed } from './core/compress.ts';
import { HttpError } from './core/errors.ts';
import { sendFile, sendPage, sendPixel } from './core/files.ts';
import './handlers/index.ts';
import { bundlePage } from './sample/updates.ts';
import { sendPartner } from './offers/partner-page.ts';
import { receiptCookies, sendReceipt } from './money/receipts.ts';
import { sendStockLogo } from './public/stock-logos.ts';
import { answer, find, type Reply } from './calls/registry.ts';
import { datedPage, dateScript, movedTime } from './sample/sample-date.ts';
import { samplePage } from './sample/sample-page.ts';
import { editShared, sendShared } from './money/shared-transaction.ts';
import { SavedState } from './sample/saved-state.ts';
import { state, textOfState, type Visit } from './state.ts';
import { readCookies, sessionCookies, visitCookie } from './calls/cookies.ts';
import { visitOf } from './people/visits.ts';
import { catchUp } from './calls/up-to-date.ts';
import { fieldsOf, opened, readable } from './core/wire.ts';

// One process serves all members, so nobody may change what all records inherit.
for (const { value } of Object.values(Object.getOwnPropertyDescriptors(Object.prototype))) Object.freeze(value);
Object.freeze(Object.prototype);

/** The origins of the app during development: the live server, and the app inside a phone. */
const development = ['http://localhost:4200', 'https://localhost', 'capacitor://localhost'];

/** The app requests these pictures to report what was seen and tapped, and to test the connection. */
const pixels = ['/pixel.png', '/mobile.png', '/quillfin/mobile.png'];

const server = createServer((request, response) => {
  route(request, response).catch((error: unknown) => {
    if (!(error instanceof HttpError)) console.error(request.method, loggable(request.url), error);
    const status = error instanceof HttpError ? error.status : 500;
    send(response, { status, body: error instanceof HttpError ? error.message : 'The service failed' });
  });
});

/** An address without what would let a reader of the log in: its query, and the keys of shared transactions. */
const loggable = (address = ''): string => address.replace(/\?.*/s, '').replace(/^(\/txn\/).*/, '$1…');

async function route(request: IncomingMessage, response: ServerResponse): Promise<void> {
  const address = readable(() => new URL(request.url ?? '/', 'http://service'));
  const { pathname, searchParams } = address;
  const [, room, name = ''] = pathname.split('/');
  if (room === '__sample') return control(request, response, name);

  letIn(request, response);
  if (request.method === 'OPTIONS') return void response.writeHead(204).end();

  const [rpc, resource] = /^\/home\/rpc\/v[23]\/(.+)$/.exec(pathname) ?? [];
  const is_resource = pathname.startsWith('/home/rpc/v3/');
  const is_action = ['/home/rpc', '/home/mobile-rpc', '/ajax.php'].includes(pathname);
  if (is_action || rpc) {
    return call(request, response, searchParams, is_resource ? `${request.method} ${resource}` : resource);
  }
  const plain = `${request.method} ${pathname}`;
  // Insurance quotes have the same address as their page. Only requests with this parameter are for the data.
  const is_page = pathname === '/ci/results' && searchParams.get('retun_json') !== 'true';
  if (find(plain) && !is_page) return call(request, response, searchParams, plain);
  if (pixels.includes(pathname)) {
    note(plain, Object.fromEntries(searchParams));
    return isGone() ? void response.destroy() : sendPixel(response);
  }
  if (pathname.startsWith('/media/avatar/')) return sendAvatar(pathname, response);
  if (pathname.startsWith('/media/private/')) return sendReceipt(readCookies(request), address, response);
  if (pathname.startsWith('/common/investing/icons/')) return sendStockLogo(pathname, response);
  if (room === 'txn' && request.method === 'POST') {
    checkOrigin(request);
    const problem = editShared(name, await fieldsOf(request, searchParams));
    saved?.Save(state.members);
    return sendShared(name, response, problem || 'Saved');
  }
  if (room === 'txn') return sendShared(name, response);
  if (pathname === '/home/app-captcha') return sendFile('/app-captcha.html', response);
  if (room === 'r') return sendPartner(searchParams, response);
  // Updates contain the same files as the app, under an address of their own.
  const [folder = '', label] = /^\/updates\/([^/]+)(?=\/)/.exec(pathname) ?? [];
  const path = pathname.slice(folder.length);
  // Pages can look like files, but are further down: "/transactions/merchants/Amazon.com".
  if (/^\/(?:media\/)?[^/]+\.\w+$/.test(path)) return sendFile(path, response);
  return sendPage(response, label ? bundlePage(label) : datedPage);
}

async function control(request: IncomingMessage, response: ServerResponse, name: string): Promise<void> {
  if (!name || name === 'outbox') {
    catchUp();
    saved?.SaveSoon();
  }
  if (!name) return void response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(samplePage());
  if (name === 'outbox') return send(response, { status: 200, body: state.outbox });
  if (name === 'calls') return send(response, { status: 200, body: calls });
  if (name === 'state') return void response.end(heldText());
  if (name === 'now') return send(response, { status: 200, body: movedTime() });
  if (name === 'date.js')
    return void response
      .writeHead(200, { 'Content-Type': 'text/javascript', 'Cache-Control': 'no-store' })
      .end(dateScript());
  if (!Object.hasOwn(controls, name)) return send(response, { status: 404, body: 'No such control' });
  checkOrigin(request);
  controls[name as keyof typeof controls]((await json(request)) as never);
  saved?.SaveAll();
  send(response, { status: 200, body: {} });
}

/** What is held besides browsers and their requests. Members who have never signed in are left out. */
function heldText(): string {
  const known = new Set([...state.visits.values()].map(({ session }) => session?.member));
  const members = state.members.filter(({ privateId }) => known.has(privateId));
  return textOfState({ ...state, members, visits: new Map(), answered: new Map() });
}

async function call(
  request: IncomingMessage,
  response: ServerResponse,
  query: URLSearchParams,
  named?: string,
): Promise<void> {
  const cookie = readCookies(request)['qf_visit'];
  const visit = visitOf(cookie);
  const raw = await fieldsOf(request, query);
  const called = named ?? String(raw['action'] ?? query.get('user_action'));
  const noted = note(called, raw);
  if (isGone()) return void response.destroy();

  const entry = find(called);
  if (!entry) {
    console.error(`No handler for "${called}"`);
    return send(response, { status: 404, body: 'No such call' });
  }
  const fault = nextFault(entry.name);
  if (fault?.drop === 'before') return void response.destroy();

  if (request.method !== 'GET' && called !== 'GetSessionInfo') checkSender(request, visit);
  if (request.method === 'GET' && !called.startsWith('GET ') && !reads.test(called)) throw new HttpError(405);
  const header = (name: string) => request.headers[name]?.toString();
  const is_replaced = fault && (fault.answer !== undefined || fault.status);
  const reply = is_replaced
    ? { status: fault.status ?? 200, body: fault.answer ?? 'Told to fail', visit }
    : answer(entry, called, opened(raw, visit.fieldKey), { visit, header });
  if (!is_replaced) noted.status = reply.status;

  if (saved) {
    // Calls for visitors and for `self` can also change other members.
    const others = entry.by === 'visitor' || entry.by === 'self' ? state.members : [];
    // Signing up and signing in alter no figure in the app, but they mustn't get lost either.
    const mayWait = !changesData(entry.name, raw) && entry.by !== 'visitor' && entry.by !== 'joining';
    if (mayWait) saved.SaveSoon(others);
    else saved.Save(others);
  }

  // The delay comes after the handler, so that an answer can be outdated when it arrives.
  if (fault?.delay) await wait(fault.delay);
  if (fault?.drop === 'after') return void response.destroy();
  // A late answer to a request from before a sign-in or sign-out must not replace the new cookies.
  if (!reply.visit.left) response.setHeader('Set-Cookie', sessionCookies(reply.visit, called));
  if (reply.visit.id !== cookie) response.appendHeader('Set-Cookie', visitCookie(reply.visit, request));
  if (called === 'POST attachments/cf-cookies') response.appendHeader('Set-Cookie', receiptCookies(visit));
  for (const [name, value] of Object.entries(fault?.headers ?? {})) response.setHeader(name, value);
  send(response, reply);
}

/**
 * The actions that can be called with GET. Another website can make a browser follow a link, so they must not change
 * anything. Their names begin with "get", except for the one that checks whether the service is available.
 */
const reads = /(^|[./])get|^bogus-call$/i;

/** Refuses requests from other websites. */
function checkOrigin({ headers: { origin, host } }: IncomingMessage): void {
  if (origin && URL.parse(origin)?.host !== host && !development.includes(origin)) throw new HttpError(403);
}

/** Refuses requests that the app didn't send. The id in the header isn't enough, because partners know it, too. */
function checkSender(request: IncomingMessage, { qfid }: Visit): void {
  checkOrigin(request);
  const { headers } = request;
  if (!headers['x-qfid']) throw new HttpError(400, 'qfid missing');
  if (headers['x-qfid'] !== qfid) throw new HttpError(400, 'csrf');
}

function letIn({ headers }: IncomingMessage, response: ServerResponse): void {
  response.setHeader('CF-Ray', crypto.randomUUID().slice(0, 16));
  if (!headers.origin || !development.includes(headers.origin)) return;
  response.setHeader('Access-Control-Allow-Origin', headers.origin);
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, DELETE');
  response.setHeader('Access-Control-Expose-Headers', 'CF-Ray');
  response.setHeader(
    'Access-Control-Allow-Headers',
    'Content-Type, SessionID, PrivateID, ActingUserPrivateID, AccessToken, PublicID, APP-ID, X-QFID, X-Read-Only',
  );
}

function send(response: ServerResponse, { status, body }: Omit<Reply, 'visit'>): void {
  // After a sign-out, the browser's cache must not contain any of the member's data.
  response.setHeader('Content-Type', 'application/json');
  response.setHeader('Cache-Control', 'no-store');
  response.statusCode = status;
  sendCompressed(response, JSON.stringify(body));
}

const { values } = parseArgs({ options: { port: { type: 'string' }, keep: { type: 'string' } } });
let saved: SavedState | undefined;

// The service only listens on this computer, so that nobody else in the network can reach it. Port 0 means any free
// port.
server.listen(Number(values.port ?? process.env['PORT'] ?? 4300), '127.0.0.1', () => {
  // If the port is taken, another service may be using the file.
  if (values.keep) saved = new SavedState(values.keep);
  const address = server.address();
  console.log(`Quillfin: http://127.0.0.1:${typeof address === 'object' ? address?.port : address}`);
  console.log('Sign in as member@quill.test with the password Quill-Fin7');
});
