import { baseUrl } from '../core/addresses';
import { $http } from '../http/http-module';
import { HttpFailure } from '../http/failure';
import { uniqid } from '../util/uniqid';
import { type Address, RouteGuard } from './route-guard';

/** For public pages whose data is a file of its own: as a file, else from the service that makes it. */
export class PageDataGuard<T extends object> extends RouteGuard<T> {
  override readonly access = 'any';

  async onEnter({ url, query }: Address): Promise<T> {
    const [path = ''] = url.split(/[?#]/);
    const file = await $http<T & { error?: boolean }>({
      url: `${baseUrl()}/d2${path}/data.json`,
      method: 'GET',
      query: { stamp: uniqid() },
      retry: 1,
      events: false,
    }).catch(() => null);
    if (file?.error) throw new HttpFailure(200, { data: file });
    if (file) return file;

    const made = await $http<T & { error?: boolean }>({
      url: `${baseUrl()}/mobile-data`,
      method: 'GET',
      query: { ...query, urijs: path },
      retry: 2,
      events: false,
    });
    // A page in place of data: nobody knows the address.
    if (!made || typeof made !== 'object' || made.error) throw new HttpFailure(200, { data: made });
    return made;
  }
}
