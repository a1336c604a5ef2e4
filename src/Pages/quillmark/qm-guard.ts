import type { QuillmarkData } from '../../../contract/quillmark.ts';
import { GetData } from '../../shared/data/quillmark-data';
import { RouteGuard } from '../../shared/page/route-guard';

/** The base guard for the pages of the score. Only full members can open them. */
export abstract class ScoreGuard<Data extends QuillmarkData> extends RouteGuard<Data> {
  override readonly access = 'full';
}

/** For pages that only need the score. */
export class QMGuard extends ScoreGuard<QuillmarkData> {
  onEnter(): Promise<QuillmarkData> {
    return GetData();
  }
}
