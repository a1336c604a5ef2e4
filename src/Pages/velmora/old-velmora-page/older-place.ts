import { Service, signal } from '@angular/core';
import type { OlderData } from './ng1-data-guard';

/** Where the older application is to be; null while the member is elsewhere. */
@Service()
export class OlderPlace {
  readonly wanted = signal<{ address: string; data: OlderData } | null>(null);
}
