import { DataModule } from '../../../shared/data/data-module';
import { RouteGuard } from '../../../shared/page/route-guard';

/** The answers that the app holds, by their keys. */
export type OlderData = Record<string, unknown>;

/** The page itself says what it needs, and asks for it. It needn't ask for what the app already has. */
export class NG1DataGuard extends RouteGuard<OlderData> {
  onEnter(): Promise<OlderData> {
    const held = Object.entries(DataModule.GetCache()).filter(([key]) => key.startsWith('response:/'));
    return Promise.resolve(Object.fromEntries(held));
  }
}

export class PublicDataGuard extends NG1DataGuard {
  override readonly access = 'any';
}
