import type { ProductDetails } from '../../../contract/cards.ts';
import { baseUrl } from '../../shared/core/addresses';
import { HttpFailure } from '../../shared/http/failure';
import { $http } from '../../shared/http/http-module';
import { type Address, RouteGuard } from '../../shared/page/route-guard';
import { uniqid } from '../../shared/util/uniqid';

/** What the page needs for counting its visits. */
export interface Visited {
  /** The view of the offer that led here. */
  viewReferrer?: string;
}

/** The id at the end of a slug: "gold-rewards-card-1234c" is the product 1234c. */
export const productId = (slug: string): string => slug.slice(slug.lastIndexOf('-') + 1);

/** Loads the data of a product's page from a prepared file. If there is none, the service generates the data. */
export abstract class DetailsGuard<T extends ProductDetails> extends RouteGuard<T & Visited> {
  override readonly access = 'any';

  /**
   * The folder of the prepared files. `GeneratorOf` is the address that generates the data. Both are relative to the
   * base.
   */
  protected abstract readonly folder: string;
  protected abstract GeneratorOf(slug: string): { path: string; query: Record<string, string> };
  protected abstract IsComplete(answer: Partial<T>): boolean;

  async onEnter({ params, query }: Address): Promise<T & Visited> {
    const slug = String(params['id']);
    const file = `${this.folder}/${encodeURIComponent(productId(slug))}/data.json`;
    const page = await this._Load(file, { stamp: uniqid() }).catch(() => {
      const request = this.GeneratorOf(slug);
      return this._Load(request.path, request.query);
    });
    return { ...page, viewReferrer: query['viewId'] as string | undefined };
  }

  private async _Load(path: string, query: Record<string, string>): Promise<T> {
    const answer = await $http<T & { error?: boolean }>({
      url: baseUrl() + path,
      method: 'GET',
      query,
      events: false,
      retry: 1,
    });
    // Unknown addresses are answered with an HTML page instead of data.
    if (!answer || typeof answer !== 'object' || answer.error || !this.IsComplete(answer)) throw new HttpFailure(404);
    return answer;
  }
}
