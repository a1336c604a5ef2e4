import { linkedSignal, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { OlderData } from './ng1-data-guard';

/** The page that the older application should show; null while the member is on one of the app's own pages. */
@Service()
export class OlderPlace {
  readonly page = signal<{ address: string; data: OlderData } | null>(null);
  /** Whether the older application couldn't start. The next visit tries again. */
  readonly failed = linkedSignal({ source: this.page, computation: () => false });
  /** Emits when the page is set aside because its session has ended. */
  readonly set_aside = new Subject<void>();
}
