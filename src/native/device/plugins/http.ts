/*
 * Sends requests through the phone's native HTTP client and returns the body as text. `upload`
 * reads a file and passes it on to `send`, so an id can cancel it too, while `download` uses the
 * file system plugin and takes no part in this. `send` and `cancel` share the map `waiting`, which
 * holds the reject function of a request with an id while its caller waits.
 */
import { CapacitorCookies, CapacitorHttp } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { decoded } from '../../../shared/util/query-text';
import { isNativeIOS } from '../../../shared/util/platform';
import type { Device, HttpRequest, HttpResponse } from '../device';

/** The plugin can't cancel a request, but its caller can stop waiting. */
const waiting = new Map<string, (cancelled: object) => void>();

async function send({ url, method = 'GET', data, headers, id }: HttpRequest): Promise<HttpResponse> {
  const in_query = method === 'GET' && data ? (data as Record<string, string>) : undefined;
  const request = CapacitorHttp.request({
    url,
    method,
    headers,
    responseType: 'text',
    params: in_query,
    data: in_query ? undefined : data,
  });
  // Without an id this promise never settles, and the request alone decides the race. Running
  // requests need different ids, since a second entry replaces the first.
  const cancelled = new Promise<never>((_, reject) => id && waiting.set(id, reject));
  try {
    const answer = await Promise.race([request, cancelled]);
    // A body can arrive as a parsed object, which is turned back into text: `{ a: 1 }` becomes
    // `{"a":1}`.
    return { ...answer, data: typeof answer.data === 'string' ? answer.data : JSON.stringify(answer.data) };
  } finally {
    if (id) waiting.delete(id);
  }
}

export const http: Device['http'] = {
  send,
  async upload({ path, name = 'file', data, ...request }) {
    const { data: content } = await Filesystem.readFile({ path });
    // The content type comes last, so it wins over one from the caller. The file travels as a
    // Base64 field of the JSON body.
    return send({
      ...request,
      method: 'POST',
      headers: { ...request.headers, 'Content-Type': 'application/json' },
      data: { ...(data as object), [name]: content },
    });
  },
  async download({ url, headers, path }) {
    const file = await Filesystem.downloadFile({ url, headers, path, directory: Directory.Cache });
    return file.path ?? path;
  },
  async cookies(url) {
    const cookies = await CapacitorCookies.getCookies({ url });
    // Android has decoded them already.
    if (!isNativeIOS()) return cookies;
    return Object.fromEntries(Object.entries(cookies).map(([name, value]) => [name, decoded(value)]));
  },
  cancel(id) {
    // An id that is unknown or already answered does nothing.
    waiting.get(id)?.({ errorcode: -999, errorinfo: 'Cancelled' });
    return Promise.resolve();
  },
};
