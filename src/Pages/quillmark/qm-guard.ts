import type { QuillmarkData } from '../../../contract/quillmark.ts';
import { GetData } from '../../shared/data/quillmark-data';
import { RouteGuard } from '../../shared/page/route-guard';

/** What every page of the score begins with. */
export class QMGuard<Data extends QuillmarkData = QuillmarkData> extends RouteGuard<Data> {
  override readonly access = 'full';

  onEnter(): Promise<Data> {
    return GetData() as Promise<Data>;
  }
}
