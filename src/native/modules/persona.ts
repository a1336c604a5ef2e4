import { Device } from '../device';
import { withData } from '../failure-data';

/** Rejects with the status "canceled" if the member leaves. */
export const launch = (inquiryId: string, sandbox: boolean): Promise<unknown> =>
  withData(Device.persona.launch({ inquiryId, sandbox }));
