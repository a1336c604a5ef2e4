import { DataModule } from './data-module';

export const TuReportClear = (): void => DataModule.Remove('response:/credit-report');

export function ClearTimelineEvents(): void {
  for (const name of ['timeline-events', 'timeline-events-by-cat:/*', 'identity-protection-events'])
    DataModule.Remove(`response:/${name}`);
}
