import { JsonFetch } from '../data/json-fetch';
import { HttpFailure } from '../http/failure';
import { type Address, RouteGuard } from './route-guard';

/**
 * The guard of public pages whose data is a single JSON file. If there is no such file, the service generates the data.
 */
export class PageDataGuard<T extends object> extends RouteGuard<T> {
  override readonly access = 'any';

  async onEnter({ url, query }: Address): Promise<T> {
    const answer = await JsonFetch<T & { error?: boolean; message?: string }>({ url, query });
    if (answer.error) throw new HttpFailure(200, { data: answer, message: answer.message });
    return answer;
  }
}
