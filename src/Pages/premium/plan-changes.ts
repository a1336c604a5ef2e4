import type { Answer } from '../../../contract/calls.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { ClearUpgradePlan } from '../../shared/data/account-data';
import type { HttpAnswer } from '../../shared/http/http-module';

/** Returns true if the change was made. A refusal is shown to the member, and reported with details of the answer. */
async function isDone(request: Promise<HttpAnswer<Answer<object>>>, type: string, call = type): Promise<boolean> {
  try {
    const { data, headers } = await request;
    if (!data.error) {
      ClearUpgradePlan();
      return true;
    }
    events.emit('$app:error', { type });
    const sentrymsg = `${call} failed${data.message ? ` - (${data.message})` : ''}`;
    const rayid = headers.get('CF-Ray') ?? '';
    events.emit('$server:error', { nooverlay: true, status: 200, rayid, data, sentrymsg });
  } catch (failure) {
    // The error message is already visible.
    if (!(failure instanceof HttpFailure)) throw failure;
  }
  return false;
}

/** Cancels the subscription at the end of the paid period. */
export function CancelSubscription(orderId: string | undefined): Promise<boolean> {
  const data = { action: 'cancel-subscription', orderId } as const;
  return isDone(API.fetch({ data, encryptprops: ['orderId'], retry: 2, readheaders: true }), 'Cancel Subscription');
}

/** Schedules the plan that follows the current one. Nothing is charged now. */
export function DirectChangeToPlan(nickname: string): Promise<boolean> {
  const data = { action: 'direct-change-to-plan', nickname } as const;
  return isDone(API.fetch({ data, encryptprops: ['nickname'], readheaders: true }), 'Downgrade', 'Downgrade call');
}
