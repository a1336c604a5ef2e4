import type { QuillmarkData } from '../../../contract/quillmark.ts';
import { GetData } from '../../shared/data/quillmark-data';
import { RouteGuard } from '../../shared/page/route-guard';

/** Who may see the pages of the score. */
export abstract class ScoreGuard<Data extends QuillmarkData> extends RouteGuard<Data> {
  override readonly access = 'full';
}

/** For pages that need the score alone. */
export class QMGuard extends ScoreGuard<QuillmarkData> {
  onEnter(): Promise<QuillmarkData> {
    return GetData();
  }
}
