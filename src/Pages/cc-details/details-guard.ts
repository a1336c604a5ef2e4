import type { ProductDetails } from '../../../contract/cards.ts';
import { baseUrl } from '../../shared/core/addresses';
import { HttpFailure } from '../../shared/http/failure';
import { $http } from '../../shared/http/http-module';
import { type Address, RouteGuard } from '../../shared/page/route-guard';
import { uniqid } from '../../shared/util/uniqid';

/** What the page needs to count who came to it. */
export interface Visited {
  /** The view of the offer that led here. */
  viewReferrer?: string;
}

/** "gold-rewards-card-1234c" is the product 1234c. */
export const productId = (slug: string): string => slug.slice(slug.lastIndexOf('-') + 1);

/** The data of a product's page: a file that was made for it, else from the service that makes it. */
export abstract class DetailsGuard<T extends ProductDetails> extends RouteGuard<T & Visited> {
  override readonly access = 'any';

  /** The folder of its files, and where it is made: the address without the base. */
  protected abstract readonly folder: string;
  protected abstract Made(slug: string): { path: string; query: Record<string, string> };
  protected abstract Has(answer: Partial<T>): boolean;

  async onEnter({ params, query }: Address): Promise<T & Visited> {
    const slug = String(params['id']);
    const file = `${this.folder}/${encodeURIComponent(productId(slug))}/data.json`;
    const page = await this._Ask(file, { stamp: uniqid() }).catch(() => {
      const made = this.Made(slug);
      return this._Ask(made.path, made.query);
    });
    return { ...page, viewReferrer: query['viewId'] as string | undefined };
  }

  private async _Ask(path: string, query: Record<string, string>): Promise<T> {
    const answer = await $http<T & { error?: boolean }>({
      url: baseUrl() + path,
      method: 'GET',
      query,
      events: false,
      retry: 1,
    });
    // A page in place of data: nobody knows the address.
    if (!answer || typeof answer !== 'object' || answer.error || !this.Has(answer)) throw new HttpFailure(404);
    return answer;
  }
}
