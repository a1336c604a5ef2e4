/*
 * Registers, as a side effect of being imported, the handler that clears report, profile, timeline
 * and debt-tool data, and passes on AccountsChanged from the core module.
 */
import { registerAccountsChanged } from '../core/accounts-changed';
import { DataModule } from '../data/data-module';
import { ProfileClear } from '../data/profile-data';
import { ClearTimelineEvents, TuReportClear } from '../data/report-clear';

registerAccountsChanged(() => {
  TuReportClear();
  ProfileClear();
  ClearTimelineEvents();
  DataModule.Remove('response:/debt-tool-eligibility');
  DataModule.Remove('response:/debt-tool:/*');
});

export { AccountsChanged } from '../core/accounts-changed';
