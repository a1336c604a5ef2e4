import type { CallName } from '../../../contract/calls.ts';
import type { Once } from '../api/api';
import { onForget } from '../core/forget';
import { revision } from '../core/revision';
import { undoneBy } from './undone-by';

/** For this time, a request that may have been carried out keeps its id. */
const lifetime = 10 * 60_000;

interface OpenRequest {
  name: CallName;
  id: string;
  until: number;
  as_of: string;
}

/** Requests of changes that weren't completed, by their fingerprints. They outlive the form. */
const open = new Map<string, OpenRequest>();
onForget(() => open.clear());

/**
 * Whether a request must be carried out anew, because its effect may have been undone since it was first sent. What
 * adds something, such as a payment, is only undone by calls that remove it. Everything else can be sent twice without
 * harm, so any change counts: members who switch something on, off and on again want all three.
 */
const mayBeUndone = ({ name, as_of }: OpenRequest): boolean => !undoneBy[name] && as_of !== revision();

async function digest(content: BufferSource): Promise<string> {
  return btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.digest('SHA-256', content))));
}

const plain = async (value: FormDataEntryValue): Promise<string> =>
  typeof value === 'string' ? value : digest(await value.arrayBuffer());

/** Identifies a request without keeping its content, which may include a password. */
async function fingerprint(address: string, data: object): Promise<string> {
  const fields =
    data instanceof FormData
      ? await Promise.all([...data].map(async ([name, value]) => [name, await plain(value)]))
      : data;
  return digest(new TextEncoder().encode(address + JSON.stringify(fields)));
}

/**
 * The request ids for one attempt at a change. The service carries out each id once. If the attempt isn't completed,
 * the next one gives the same requests the same ids, unless what they did may have been undone in between.
 */
export class RequestIds {
  private readonly _earlier = new Map(
    [...open].filter(([, request]) => request.until > Date.now() && !mayBeUndone(request)),
  );
  private readonly _sent = new Map<string, Pick<OpenRequest, 'name' | 'id'>>();

  readonly once: Once = {
    events: false,
    retry: 1,
    once: async (name, address, data) => {
      const request = await fingerprint(address, data);
      let key = request;
      for (let nth = 2; this._sent.has(key); nth += 1) key = `${request} ${nth}`;
      const id = this._earlier.get(key)?.id ?? crypto.randomUUID();
      this._sent.set(key, { name, id });
      for (const [other, added] of open) if (other !== key && undoneBy[added.name]?.includes(name)) open.delete(other);
      return id;
    },
  };

  End(completed: boolean): void {
    const [until, as_of] = [Date.now() + lifetime, revision()];
    for (const [key, request] of this._sent)
      if (completed) open.delete(key);
      else open.set(key, { ...request, until, as_of });
  }
}

/**
 * Sends one choice of the member, with ids of its own. A choice that is made while others are on their way is another
 * attempt: otherwise, the failure of one would repeat the ids of those that succeeded.
 */
export async function attempt<T>(send: (once: Once) => Promise<T>): Promise<T> {
  const ids = new RequestIds();
  let completed = false;
  try {
    const answer = await send(ids.once);
    completed = true;
    return answer;
  } finally {
    ids.End(completed);
  }
}
