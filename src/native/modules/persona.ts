import { Device } from '../device';
import { withData } from '../failure-data';

/** A failure with the status "canceled" is the member leaving. */
export const launch = (inquiryId: string, sandbox: boolean): Promise<unknown> =>
  withData(Device.persona.launch({ inquiryId, sandbox }));
