import type { Answer } from '../../../contract/calls.ts';
import { API } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { ClearUpgradePlan } from '../../shared/data/account-data';
import type { HttpAnswer } from '../../shared/http/http-module';

/** A refusal is shown, and reported with what helps to find out why. */
function isDone({ data, headers }: HttpAnswer<Answer<object>>, type: string, call = type): boolean {
  if (data.error) {
    events.emit('$app:error', { type });
    const sentrymsg = `${call} failed${data.message ? ` - (${data.message})` : ''}`;
    const rayid = headers.get('CF-Ray') ?? '';
    events.emit('$server:error', { nooverlay: true, status: 200, rayid, data, sentrymsg });
    return false;
  }
  ClearUpgradePlan();
  return true;
}

/** True once the subscription ends with the time that is paid for. */
export async function CancelSubscription(orderId: string | undefined): Promise<boolean> {
  const data = { action: 'cancel-subscription', orderId } as const;
  const answer = await API.fetch({ data, encryptprops: ['orderId'], retry: 2, readheaders: true });
  return isDone(answer, 'Cancel Subscription');
}

/** True once the plan follows the current one, without a payment now. */
export async function DirectChangeToPlan(nickname: string): Promise<boolean> {
  const data = { action: 'direct-change-to-plan', nickname } as const;
  const answer = await API.fetch({ data, encryptprops: ['nickname'], readheaders: true });
  return isDone(answer, 'Downgrade', 'Downgrade call');
}
