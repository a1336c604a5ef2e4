import type { Once } from '../api/api';
import { onForget } from '../core/forget';
import { revision } from '../core/revision';

/** For this time, a request that may have been carried out keeps its id. */
const lifetime = 10 * 60_000;

interface OpenRequest {
  id: string;
  until: number;
  as_of: string;
}

/** Requests of changes that weren't completed, by their fingerprints. They outlive the form. */
const open = new Map<string, OpenRequest>();
onForget(() => open.clear());

async function digest(content: BufferSource): Promise<string> {
  return btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.digest('SHA-256', content))));
}

const plain = async (value: FormDataEntryValue): Promise<string> =>
  typeof value === 'string' ? value : digest(await value.arrayBuffer());

/** Identifies a request without keeping its content, which may include a password. */
async function fingerprint(call: string, data: object): Promise<string> {
  const fields =
    data instanceof FormData
      ? await Promise.all([...data].map(async ([name, value]) => [name, await plain(value)]))
      : data;
  return digest(new TextEncoder().encode(call + JSON.stringify(fields)));
}

/**
 * The request ids for one attempt at a change. The service carries out each id once. If the attempt isn't completed, the next
 * one gives the same requests the same ids, unless something else has changed in between: members who switch something on,
 * off and on again want all three.
 */
export class RequestIds {
  private readonly _earlier = new Map(
    [...open].filter(([, { until, as_of }]) => until > Date.now() && as_of === revision()),
  );
  private readonly _sent = new Map<string, string>();

  readonly once: Once = {
    events: false,
    retry: 1,
    once: async (call, data) => {
      const request = await fingerprint(call, data);
      let key = request;
      for (let nth = 2; this._sent.has(key); nth += 1) key = `${request} ${nth}`;
      const id = this._earlier.get(key)?.id ?? crypto.randomUUID();
      this._sent.set(key, id);
      return id;
    },
  };

  End(completed: boolean): void {
    const [until, as_of] = [Date.now() + lifetime, revision()];
    for (const [key, id] of this._sent)
      if (completed) open.delete(key);
      else open.set(key, { id, until, as_of });
  }
}
