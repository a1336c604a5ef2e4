import { DataModule } from '../../../shared/data/data-module';
import { RouteGuard } from '../../../shared/page/route-guard';

/** The answers that the app has stored, by their keys. */
export type OlderData = Record<string, unknown>;

/**
 * The older application loads its own data. It gets the answers that the app has already stored, so that it doesn't
 * request them again.
 */
export class NG1DataGuard extends RouteGuard<OlderData> {
  onEnter(): Promise<OlderData> {
    const stored = Object.entries(DataModule.GetCache()).filter(([key]) => key.startsWith('response:/'));
    return Promise.resolve(Object.fromEntries(stored));
  }
}

export class PublicDataGuard extends NG1DataGuard {
  override readonly access = 'any';
}
