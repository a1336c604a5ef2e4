import { hasSession } from '../session/user-session';
import { stringCapitalize } from '../util/texts';
import { orNothing } from './or-nothing';
import { TuReportFetch } from './report-data';

/** Turns "ALBANY" into "Albany" and "NEW YORK" into "New York". */
const cityName = (city: string): string => city.trim().split(/\s+/).map(stringCapitalize).join(' ');

/** The city that the member lives in, such as "Albany, NY"; empty if it is unknown. */
export async function memberPlace(): Promise<string> {
  const report = hasSession() ? await orNothing(TuReportFetch()) : null;
  const { city = '', stateCode = '' } = report?.userData.addresses[0] ?? {};
  return city && stateCode ? `${cityName(city)}, ${stateCode}` : '';
}
