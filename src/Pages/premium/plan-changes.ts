import type { Answer } from '../../../contract/calls.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { ClearUpgradePlan } from '../../shared/data/account-data';
import type { HttpAnswer } from '../../shared/http/http-module';

/** True when it was done. A refusal is shown, and reported with what helps to find out why. */
async function isDone(asked: Promise<HttpAnswer<Answer<object>>>, type: string, call = type): Promise<boolean> {
  try {
    const { data, headers } = await asked;
    if (!data.error) {
      ClearUpgradePlan();
      return true;
    }
    events.emit('$app:error', { type });
    const sentrymsg = `${call} failed${data.message ? ` - (${data.message})` : ''}`;
    const rayid = headers.get('CF-Ray') ?? '';
    events.emit('$server:error', { nooverlay: true, status: 200, rayid, data, sentrymsg });
  } catch (failure) {
    // A failed request has been shown already.
    if (!(failure instanceof HttpFailure)) throw failure;
  }
  return false;
}

/** The subscription then ends with the time that is paid for. */
export function CancelSubscription(orderId: string | undefined): Promise<boolean> {
  const data = { action: 'cancel-subscription', orderId } as const;
  return isDone(API.fetch({ data, encryptprops: ['orderId'], retry: 2, readheaders: true }), 'Cancel Subscription');
}

/** The plan then follows the current one, without a payment now. */
export function DirectChangeToPlan(nickname: string): Promise<boolean> {
  const data = { action: 'direct-change-to-plan', nickname } as const;
  return isDone(API.fetch({ data, encryptprops: ['nickname'], readheaders: true }), 'Downgrade', 'Downgrade call');
}
